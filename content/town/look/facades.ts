/*
 * Builds the outer walls of houses bay by bay: street bays, upper storeys and backs over water,
 * with their doors, windows, lanterns and the things that lean on them. Shapes are placed through
 * a `Front`, whose `at` turns along, up and depth into a spot in the scene, while lights, lanterns
 * and turned shapes go to the `Scene`. A seed decides kinds, pictures and tones. `groundBay` also
 * notes its unlit walls in `scene.darkWalls`; `lightDarkWalls` reads that list and `scene.lights`,
 * so it has to run once the bays stand.
 */
import {
  BRICK,
  CLAY,
  type Colour,
  chance,
  hex,
  LEAF,
  LEAF_PALE,
  MOSS,
  mix,
  PLASTER,
  pick,
  STAIN,
  STONE,
  STONE_DARK,
  STRAW,
  shade,
  TILE,
  TILE_LIGHT,
  TIMBER,
  TIMBER_PALE,
  TIMBER_RED,
} from './colour'
import { type Front, POLE, type Spot } from './Mesh'
import { PANES } from './panes'
import type { Scene } from './Scene'

type Span = readonly [from: number, to: number]

const HAIR = 0.012

/** A wall is built in bays of a cell's width, from -BAY to BAY. */
export const BAY = 1.25

/** Whitewash that the rain has worked on, green and grey from below. Bays meet in the same tone. */
export function plaster(seed: number, low = 0, high = 3.4): (along: number, up: number) => Colour {
  // Both numbers run from 0 to 1 across the panel. `inside` is 0 at either end and 1 in the
  // middle, so the seed has no say at the edges: there the tone depends on height alone, and bays
  // of different seeds join without a seam.
  return (along, up) => {
    const height = low + (high - low) * up
    const inside = 4 * along * (1 - along)
    // Damp is strongest at height 0, 0.55 at the edges, and gone from 1.2 upwards. `low` and
    // `high` turn the panel's share into a height, so panels that start at different heights still
    // agree.
    const damp = Math.max(0, 1 - height / 1.2) * (0.55 + 0.2 * inside * chance(seed, along * 3))
    const tone = mix(PLASTER, STAIN, 0.06 + 0.1 * inside * chance(seed, along * 4, up * 4))
    return mix(tone, mix(STAIN, MOSS, 0.5), damp)
  }
}

/**
 * What years leave on a wall: notices hang on bare ones only, and nothing grows
 * before an upper storey.
 */
const MARKS = { bare: PANES.wall.slice(1), window: PANES.wall.slice(1, 5), upper: PANES.wall.slice(0, 3) }

/** A bay of whitewash with something that the years have left on it. */
export function oldWall(front: Front, [low, high]: Span, seed: number, kind: keyof typeof MARKS): void {
  // The picture lies over the whitewash tones of `plaster`, which are passed as the panel's
  // colour.
  const look = { material: 'panes' as const, picture: pick(MARKS[kind], seed, 42), isWall: true }
  front.panel([-BAY, BAY], [low, high], 0, plaster(seed, low, high), look)
}

/** Whitewash on a course of stone. */
export function whiteWall(
  front: Front,
  span: Span,
  [low, high]: Span,
  seed: number,
  kind: keyof typeof MARKS = 'bare',
): void {
  // The stone course takes the lowest 0.42 of the wall and the whitewash starts where it ends.
  const foot = low + 0.42
  const ledge = 0.03
  // The stones meet around a house's corner.
  const [from, to] = [span[0] - ledge, span[1] + ledge]
  // On the ground the stones start 0.08 below it, so that no gap shows under the wall. Higher up
  // they start exactly at `low`.
  front.panel([from, to], [low === 0 ? -0.08 : low, foot], ledge, (a) =>
    shade(STONE_DARK, 0.75 + 0.4 * chance(seed, a * 3)),
  )
  const edge = (along: number, depth: number) => front.at(along, foot, depth)
  // The stones stand 0.03 before the whitewash, and this quad closes the top of that step.
  front.mesh.quad(edge(from, ledge), edge(to, ledge), edge(to, 0), edge(from, 0), STONE_DARK)
  // Pictures go on full bays only. The narrow pieces beside an entrance get plain whitewash, which
  // would otherwise carry a picture squeezed to their width.
  if (span[0] === -BAY && span[1] === BAY) oldWall(front, [foot, high], seed, kind)
  else front.panel(span, [foot, high], 0, plaster(seed, 0.42, high - low))
}

/** A little roof on the wall, over a door. */
function canopy(front: Front, [from, to]: Span, up: number, reach: number): void {
  const columns = Math.round((to - from) / 0.2)
  // A share of 0 is at the wall, 0.34 above `up`; a share of 1 is at the eaves, at `up` itself and
  // `reach` before the wall.
  const at = (along: number, ridge: number, share: number) =>
    front.at(along, up + 0.34 * (1 - share) ** 1.3 + ridge, reach * share)
  for (let i = 0; i < columns; i++) {
    const [a, b] = [i, i + 1].map((n) => from + ((to - from) * n) / columns) as [number, number]
    const middle = (a + b) / 2
    const colour = i % 2 ? TILE : TILE_LIGHT
    // Two quads make one column of tiles, rising 0.045 to a ridge in its middle. The second is a
    // tenth darker, so that the ridge shows without any light falling on it.
    front.mesh.quad(at(a, 0, 1), at(middle, 0.045, 1), at(middle, 0.045, 0), at(a, 0, 0), colour)
    front.mesh.quad(at(middle, 0.045, 1), at(b, 0, 1), at(b, 0, 0), at(middle, 0.045, 0), shade(colour, 0.9))
  }
  front.block([from, to], [up - 0.07, up + 0.025], [0, reach - 0.04], TIMBER, {}, 'fblr')
  front.block([from - 0.04, to + 0.04], [up + 0.33, up + 0.43], [0, 0.09], TILE, {}, 'ftlr')
}

/** Cloth with a sign on it, on a pole across the street. */
function banner(front: Front, along: number, up: number, seed: number): void {
  const reach = 0.62
  const [inner, outer] = [0.14, reach]
  front.block([along - 0.018, along + 0.018], [up, up + 0.04], [0, reach + 0.08], TIMBER, {}, 'ftblr')
  const length = 0.95
  const rows = 4
  const [left, top, width, height] = pick(PANES.cloth, seed, 4)
  for (let i = 0; i < rows; i++) {
    const [high, low] = [i, i + 1].map((n) => up - (length * n) / rows) as [number, number]
    // The sway depends on `n` alone, so the lower edge of one row is the upper edge of the next
    // and the cloth stays whole. At `n` 0 to 4 it shifts by at most 0.07 along the wall.
    const [a, b] = [i, i + 1].map((n) => along + 0.07 * Math.sin(n * 1.5 + seed)) as [number, number]
    // Each of the four rows shows its own quarter of the sign: row 2 starts at `top` plus half the
    // height.
    const look = {
      thin: true,
      material: 'panes' as const,
      picture: [left, top + (height * i) / rows, width, height / rows] as const,
    }
    front.mesh.quad(
      front.at(b, low, outer),
      front.at(b, low, inner),
      front.at(a, high, inner),
      front.at(a, high, outer),
      [1, 1, 1],
      look,
    )
    // The same row again with inner and outer swapped, which turns its face the other way. The
    // cloth needs both, as its material is not written as double-sided in the GLB, unlike that of
    // leaves.
    front.mesh.quad(
      front.at(b, low, inner),
      front.at(b, low, outer),
      front.at(a, high, outer),
      front.at(a, high, inner),
      [1, 1, 1],
      look,
    )
  }
}

/**
 * Turns an outline of radius and height pairs around an upright axis. `size` scales both, so a jar
 * of size 1.1 is 0.55 high and 0.22 in radius at its widest.
 */
export function jar(scene: Scene, foot: Spot, size: number, seed: number): void {
  const line = [
    [0.1, 0],
    [0.19, 0.16],
    [0.2, 0.3],
    [0.12, 0.46],
    [0.13, 0.5],
  ].map(([radius, up]) => [(radius as number) * size, (up as number) * size] as const)
  scene.lathe(foot, line, 7, pick([CLAY, hex('#5a4636'), hex('#6e5a48'), hex('#4d5752')], seed))
}

/** Leaves that stand out from a middle: a tuft, a shrub, a potted plant. */
export function leaves(scene: Scene, [x, y, z]: Spot, size: number, count: number, seed: number): void {
  for (let i = 0; i < count; i++) {
    // Leaves share the circle evenly, then each is turned on by a draw of its own, so that tufts
    // do not look like stars.
    const angle = (i / count) * 2 * Math.PI + chance(seed, i) * 2
    const lean = 0.35 + 0.5 * chance(seed, i, 2)
    const long = size * (0.7 + 0.5 * chance(seed, i, 3))
    const [cx, cz] = [Math.cos(angle), Math.sin(angle)]
    // The more a leaf leans, the lower its tip: a lean of 0.35 puts it at 0.87 of the length, a
    // lean of 0.85 at 0.47.
    const tip: Spot = [x + cx * long * lean, y + long * (1.15 - lean * 0.8), z + cz * long * lean]
    // The two side corners lie at 0.55 of the length, set apart square to the direction in which
    // the leaf leans. With foot and tip they make a diamond.
    const middle = (side: number): Spot => [
      x + (cx * lean * 0.5 - cz * 0.16 * side) * long,
      y + long * 0.55,
      z + (cz * lean * 0.5 + cx * 0.16 * side) * long,
    ]
    const colour = mix(LEAF, LEAF_PALE, chance(seed, i, 4) * 0.6)
    const look = { thin: true, material: 'leaves' as const }
    scene.mesh.quad([x, y, z], middle(1), tip, middle(-1), colour, look)
  }
}

function pot(scene: Scene, front: Front, along: number, seed: number): void {
  const size = 0.8 + 0.4 * chance(seed)
  const foot = front.at(along, 0, 0.16)
  const line = [
    [0.09, 0],
    [0.15, 0.2 * size],
    [0.16, 0.22 * size],
  ] as const
  scene.lathe(foot, line, 6, pick([STONE, CLAY, BRICK], seed, 1))
  leaves(scene, [foot[0], foot[1] + 0.2 * size, foot[2]], 0.55 * size, 10, seed)
}

/** Things that lean on walls and take no room. */
function clutter(scene: Scene, front: Front, seed: number): void {
  // Keeps the middle within 0.75 of the bay's middle, so that things stay clear of the corners.
  const along = (chance(seed, 7) - 0.5) * 1.5
  // The numbers 0 to 6 come equally often; 6 has no test of its own and falls to the charm in the
  // last branch.
  const kind = Math.floor(chance(seed, 8) * 7)
  if (kind === 0) {
    jar(scene, front.at(along, 0, 0.2), 1.1, seed)
    jar(scene, front.at(along + 0.42, 0, 0.18), 0.8, seed + 1)
  } else if (kind === 1) pot(scene, front, along, seed)
  else if (kind === 2) {
    // Bamboo poles.
    for (let i = 0; i < 3; i++) {
      const from = front.at(along + i * 0.09, 0, 0.2)
      scene.beam(from, front.at(along + 0.25 + i * 0.05, 2.3 + i * 0.12, 0.04), 0.022, STRAW, POLE)
    }
  } else if (kind === 3) {
    // Firewood.
    for (let row = 0; row < 4; row++) {
      for (let i = 0; i < 6 - row; i++) {
        // Rows hold 6, 5, 4 and 3 logs. Each row starts half a log's step further on, so that a
        // log rests over the gap between two below.
        const a = along - 0.45 + (i + row / 2) * 0.155
        const b = row * 0.135
        front.block(
          [a, a + 0.14],
          [b, b + 0.125],
          [0, 0.2],
          shade(TIMBER_PALE, 0.6 + 0.5 * chance(seed, i, row)),
          {},
          'ftlr',
        )
      }
    }
  } else if (kind === 4) {
    pot(scene, front, along, seed)
    pot(scene, front, along + 0.4, seed + 3)
  } else if (kind === 5) {
    // A stone bench.
    front.block([along - 0.5, along + 0.5], [0.36, 0.44], [0, 0.24], STONE, { gloss: 0.3 })
    for (const foot of [-0.42, 0.3])
      front.block([along + foot, along + foot + 0.12], [0, 0.36], [0, 0.2], STONE_DARK, {}, 'flr')
  } else front.pane('charm', chance(seed, 9) * 4, [along, along + 0.15], [1.35, 1.8], 0.015)
}

/** Kinds of ground-floor bays, as often as they come. */
const STREET_BAYS = [
  'plain',
  'plain',
  'plain',
  'window',
  'window',
  'grille',
  'doors',
  'doors',
  'entrance',
  'shop',
] as const
type Bay = (typeof STREET_BAYS)[number]

/**
 * A kind comes as often as it stands in the list: plain in three cases of ten, a shop in one.
 */
export const streetBay = (seed: number): Bay => pick(STREET_BAYS, seed, 5)

/** A lantern on an arm. */
export function wallLantern(scene: Scene, front: Front): void {
  scene.beam(front.at(0.9, 2.3, 0), front.at(0.9, 2.38, 0.34), 0.02, TIMBER, POLE)
  scene.lantern(front.at(0.9, 2.38, 0.3), 0.15, false, 1.2)
}

/** Every wall has a lamp before it that is no farther. */
const DARKEST = 5.5

/** Lanterns on walls that would lie in the dark. */
export function lightDarkWalls(scene: Scene): void {
  // Walls get their lantern only after the whole list of lights is known, since a lamp of a
  // neighbouring house may already reach them.
  for (const front of scene.darkWalls) {
    const [foot, before] = [front.at(0, 2, 0), front.at(0, 2, 1)]
    const isLit = scene.lights.some(({ at, power, halo }) => {
      // `way` leads from a point 2 up the wall to the light, and `out` is its part along the
      // wall's outward direction. A light behind the wall gives a negative `out` and does not
      // count, however near it is.
      const way = at.map((value, i) => value - (foot[i] as number))
      const out = way.reduce(
        (sum, value, i) => sum + value * ((before[i] as number) - (foot[i] as number)),
        0,
      )
      return halo && power > 0.5 && out > 0.1 && Math.hypot(...way) < DARKEST
    })
    if (!isLit) wallLantern(scene, front)
  }
}

/** The ground storey of a house, for one bay. */
export function groundBay(scene: Scene, front: Front, kind: Bay, high: number, seed: number): void {
  const lit = chance(seed, 11) < 0.5 ? 1 : 0
  // Stays a fraction. Panes take it as it is, while doors and verses below derive whole numbers
  // from it.
  const number = chance(seed, 3) * 60
  const all: Span = [-BAY, BAY]
  if (kind === 'plain' || kind === 'window' || kind === 'grille') {
    whiteWall(front, all, [0, high], seed, kind === 'plain' ? 'bare' : 'window')
    if (kind === 'window') {
      front.pane('window', number, [-0.56, 0.56], [1.08, 2.2], 0.04, { lit })
      front.block([-0.66, 0.66], [1.0, 1.08], [0, 0.13], STONE, {}, 'ftblr')
      if (lit) scene.light(front.at(0, 1.5, 0.9), 0.5)
    } else if (kind === 'grille') front.pane('grille', number, [-0.48, 0.48], [1.6, 2.4], 0.03)
    // Plain walls, grilles and unlit windows give no light of their own, so they are left for
    // `lightDarkWalls` to judge.
    if (kind !== 'window' || !lit) scene.darkWalls.push(front)
    if (chance(seed, 12) < 0.5) clutter(scene, front, seed)
    return
  }
  if (kind === 'entrance') {
    // A door in a stone frame under a roof of its own.
    whiteWall(front, [-BAY, -0.76], [0, 2.42], seed)
    whiteWall(front, [0.76, BAY], [0, 2.42], seed + 1)
    front.panel(all, [2.42, high], 0, plaster(seed, 2.42, high))
    for (const [from, to] of [
      [-0.76, -0.6],
      [0.6, 0.76],
    ] as const) {
      front.block([from, to], [0, 2.42], [-0.1, 0.05], STONE, {}, 'flr')
    }
    front.block([-0.6, 0.6], [2.2, 2.42], [-0.1, 0.05], STONE, {}, 'fb')
    // One number chooses both the doors and the verse. With 39.4 the rest by 2 is 1.4, so the
    // door's halves are pictures 2 and 3; half of it is 19, whose rest by 3 is 1, so the couplet
    // is pictures 2 and 3.
    const colour = number % 2 < 1 ? 0 : 2
    front.pane('door', colour, [-0.6, 0], [0.08, 2.2], -0.09)
    front.pane('door', colour + 1, [0, 0.6], [0.08, 2.2], -0.09)
    front.block([-0.8, 0.8], [0, 0.1], [-0.1, 0.22], STONE, { gloss: 0.4 }, 'ftlr')
    const verse = Math.floor(number / 2) % 3
    front.pane('couplet', verse * 2, [0.8, 1.0], [0.78, 2.1], 0.015)
    front.pane('couplet', verse * 2 + 1, [-1.0, -0.8], [0.78, 2.1], 0.015)
    canopy(front, [-1.05, 1.05], 2.56, 0.5)
    scene.lantern(front.at(-0.92, 2.52, 0.3), 0.15, true, 1.1)
    if (chance(seed, 13) < 0.6) scene.lantern(front.at(0.92, 2.52, 0.3), 0.15, true, 1.1)
    return
  }
  // Only doors and shops get this far, and they share the wooden posts.
  const red = chance(seed, 14) < 0.4
  const wood = red ? TIMBER_RED : TIMBER
  // They reach a hair around the corner: there the next wall lies in the same plane.
  for (const span of [
    [-BAY - HAIR, -BAY + 0.13],
    [BAY - 0.13, BAY + HAIR],
  ] as const)
    front.block(span, [0, high], [-0.08, 0.06], wood, {}, 'flr')
  if (kind === 'doors') {
    // Four leaves between posts.
    const wide = (2 * BAY - 0.26) / 4
    for (let i = 0; i < 4; i++) {
      const from = -BAY + 0.13 + i * wide
      // Red leaves are pictures 3 to 5, the others 0 to 2, so that they match the posts.
      front.pane('leaf', (red ? 3 : 0) + (Math.floor(number) % 3), [from, from + wide], [0.1, 2.55], -0.04, {
        lit,
        size: 1.3,
      })
    }
    front.block([-BAY, BAY], [2.55, 2.7], [-0.08, 0.04], shade(wood, 0.8), {}, 'fb')
    front.block([-BAY, BAY], [0, 0.1], [-0.1, 0.04], STONE_DARK, {}, 'ft')
    front.panel(all, [2.7, high], -0.03, plaster(seed, 2.5, high))
    if (lit) scene.light(front.at(0, 1.5, 0.95), 0.9)
    return
  }
  // A shop: a counter, shelves or shutters behind it, a board with its name, a flag.
  front.panel([-BAY + 0.13, BAY - 0.13], [0, 0.85], -0.02, (a, b) =>
    shade(BRICK, 0.7 + 0.3 * chance(seed, a * 4, b * 4)),
  )
  front.block([-BAY + 0.13, BAY - 0.13], [0.85, 0.93], [-0.1, 0.16], TIMBER_PALE, {}, 'ftb')
  // An open shop shows its shelves and lights the street; a closed one shows shutters and adds no
  // light.
  if (lit) {
    front.pane('shop', number, [-BAY + 0.13, BAY - 0.13], [0.93, 2.35], -0.07, { lit })
    scene.light(front.at(0, 1.7, 0.95), 1.4)
  } else front.pane('shutters', 0, [-BAY + 0.13, BAY - 0.13], [0.93, 2.35], -0.05)
  front.block([-BAY, BAY], [2.35, 2.47], [-0.1, 0.05], wood, {}, 'fb')
  front.panel(all, [2.47, high], -0.02, plaster(seed, 2.4, high))
  front.pane('board', number, [-0.64, 0.64], [2.52, 2.88], 0.08)
  front.block([-0.64, 0.64], [2.52, 2.88], [0, 0.08], TIMBER, {}, 'tblr')
  // The flag is 0.95 long, so at the usual limit of 3.3 it ends at 2.35. In a low storey it hangs
  // from 0.1 below the top instead.
  banner(front, BAY - 0.2, Math.min(3.3, high - 0.1), seed)
}

/** The upper storey: a band of windows or a bare wall, from `low` to `high`. */
export function upperBay(scene: Scene, front: Front, [low, high]: Span, seed: number): void {
  const kind = chance(seed, 21)
  const lit = chance(seed, 22) < 0.42 ? 0.85 : 0
  const number = chance(seed, 23) * 60
  if (kind < 0.4) {
    oldWall(front, [low, high], seed, 'upper')
    front.block([-BAY, BAY], [low - 0.05, low + 0.05], [0, 0.06], TILE, {}, 'ftb')
    // `kind` is below 0.4 here, so a quarter of the range has a small window and the rest of this
    // branch stays bare. The window adds no light to the scene, even when lit.
    if (kind < 0.25) front.pane('window', number, [-0.42, 0.42], [low + 0.7, low + 1.55], 0.02, { lit })
    return
  }
  const red = chance(seed, 24) < 0.35
  const wood = red ? TIMBER_RED : TIMBER
  front.block([-BAY, BAY], [low - 0.06, low + 0.1], [-0.02, 0.14], shade(wood, 0.8), {}, 'ftb')
  front.panel([-BAY, BAY], [low + 0.1, low + 0.72], 0, (a) => shade(wood, 0.8 + 0.3 * chance(seed, a * 6)))
  // Windows end 1.8 above the floor, or lower where the storey is low, so that at least 0.15 is
  // left for the boards above them.
  const top = Math.min(high - 0.15, low + 1.8)
  for (let i = 0; i < 3; i++) {
    const from = -BAY + (i * 2 * BAY) / 3
    // Draws 0 to 4 for three windows: with 3 or 4 none of them is dark.
    const dark = i === Math.floor(chance(seed, 25) * 5)
    // Even pictures go with plain timber and odd ones with red: 37.4 becomes 36, or 37 on a red
    // house.
    front.pane(
      'window',
      Math.floor(number / 2) * 2 + (red ? 1 : 0),
      [from, from + (2 * BAY) / 3],
      [low + 0.72, top],
      0.02,
      { lit: dark ? 0 : lit },
    )
  }
  front.panel([-BAY, BAY], [top, high], -0.01, shade(wood, 0.7))
  if (lit) scene.light(front.at(0, low + 1.2, 0.95), 0.5)
}

/** The back of a house, out of the water. */
export function waterBay(scene: Scene, front: Front, high: number, seed: number): void {
  // Moss is strongest at the foot, where `b` is 0, and gone at the top.
  const stones = (a: number, b: number) =>
    shade(mix(STONE_DARK, MOSS, 0.4 * (1 - b)), 0.7 + 0.45 * chance(seed, a * 3, b * 5))
  // The stones reach down to -1.3, well below the street at 0.
  front.panel([-BAY, BAY], [-1.3, -0.2], 0.12, stones, {}, 0.8)
  front.block([-BAY, BAY], [-0.2, 0], [0, 0.18], STONE, {}, 'ft')
  oldWall(front, [0, high], seed, 'window')
  const kind = chance(seed, 31)
  // From here on there is a window: a wide one below 0.4, a narrow one up to 0.7.
  if (kind > 0.7) return
  const lit = chance(seed, 32) < 0.6 ? 1 : 0
  const wide = kind < 0.4 ? 0.75 : 0.4
  front.pane('window', chance(seed, 33) * 60, [-wide, wide], [0.95, 2.0], 0.03, { lit })
  front.block([-wide - 0.12, wide + 0.12], [0.84, 0.93], [0, 0.2], TIMBER, {}, 'ftblr')
  if (lit) scene.light(front.at(0, 1.4, 0.95), 0.6)
}
