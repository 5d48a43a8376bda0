/*
 * Builds the town's ground into the scene: paving, lawns, quays, water and bridges. `buildStreets`
 * walks the grid and chooses a floor by cell, then adds the banks and the garlands; `buildWater`
 * and `buildBridges` stand on their own. Sides that face water or a garden's edge are built
 * through a `Front`, in measures along, up and out from the middle of that side. Chance is asked
 * with a cell or a position, not drawn in turn, so a new piece does not shift the others.
 */
import {
  CELL,
  COLUMNS,
  cellAt,
  forEachCell,
  GROUND_Y,
  isHall,
  isStreet,
  ROWS,
  SIDES,
  STEP,
  spaceOf,
} from '../grid'
import { bridgeHeight, bridges, sidePoint } from '../ground'
import { isUpperCell } from '../plan'
import {
  BRICK,
  type Colour,
  chance,
  EARTH,
  hex,
  INK,
  JOINT,
  LEAF,
  LEAF_PALE,
  MOSS,
  mix,
  STONE,
  STONE_DARK,
  shade,
  TIMBER,
} from './colour'
import { BAY, leaves } from './facades'
import { Front, POLE, type Spot } from './Mesh'
import type { Scene } from './Scene'
import { lotus, willow } from './things'
import { WATER_Y } from './water'

/**
 * Taken off a stone on each side, so a joint is twice this, 0.028.
 */
const GAP = 0.014

/** Flagstones in courses, like bricks in a wall: `across` stones in each of `rows` courses. */
function paving(
  scene: Scene,
  [column, row]: readonly [number, number],
  across: number,
  rows: number,
  stone: Colour,
  other: Colour,
  wet: number,
  along: boolean,
): void {
  const { mesh } = scene
  const [x0, z0] = [column * CELL, row * CELL]
  const y = GROUND_Y
  // Joints, a little under the houses too: nothing shines through where walls and stones meet.
  const floor = (up: number, grow: number): [Spot, Spot, Spot, Spot] => {
    const [w, e, n, s] = [x0 - grow, x0 + CELL + grow, z0 - grow, z0 + CELL + grow]
    return [
      [w, y + up, s],
      [e, y + up, s],
      [e, y + up, n],
      [w, y + up, n],
    ]
  }
  // A dark floor 0.02 below the stones, grown by 0.1 over the cell's edge. The gaps between the
  // stones show it as joints.
  mesh.sheet(...floor(-0.02, 0.1), CELL / 2, JOINT, { seen: 'near' })
  // From afar the stones run into each other.
  const share = (1 - (2 * GAP * across) / CELL) * (1 - (2 * GAP * rows) / CELL)
  const mean = mix(JOINT, shade(mix(stone, other, 0.5), 0.98), share)
  // The sheet begins at the south edge, so v has to be turned round to get z.
  const worn = (u: number, v: number) =>
    shade(mean, 0.85 + 0.3 * chance(x0 + u * CELL, z0 + (1 - v) * CELL, 4))
  mesh.sheet(...floor(0, 0), CELL / 2, worn, { gloss: wet * 0.67, seen: 'far' })
  for (let course = 0; course < rows; course++) {
    const [v0, v1] = [(course * CELL) / rows + GAP, ((course + 1) * CELL) / rows - GAP]
    // Odd courses move by half a stone and get one stone more; the cell's edge cuts the first and
    // the last. With three across, such a course has a half, two whole ones and a half.
    const shift = course % 2 ? 0.5 : 0
    for (let i = 0; i < across + (shift ? 1 : 0); i++) {
      const u0 = Math.max(0, ((i - shift) * CELL) / across) + GAP
      const u1 = Math.min(CELL, ((i + 1 - shift) * CELL) / across) - GAP
      // A stone cut down to almost nothing is left out.
      if (u1 - u0 < 0.05) continue
      const seed = chance(x0 + u0, z0 + v0, course)
      const colour = shade(mix(stone, other, chance(x0 + u0, z0 + v0, 2)), 0.78 + 0.4 * seed)
      const gloss = wet * (0.35 + 0.65 * chance(x0 + u0, z0 + v0, 3))
      // Turning the courses swaps the ranges, not the corners: the quad still goes south-west,
      // south-east, north-east, north-west and faces the same way as the sheets.
      const [a0, a1, b0, b1] = along ? [u0, u1, v0, v1] : [v0, v1, u0, u1]
      const corner = (u: number, v: number): Spot => [x0 + u, y, z0 + v]
      mesh.quad(corner(a0, b1), corner(a1, b1), corner(a1, b0), corner(a0, b0), colour, {
        gloss,
        seen: 'near',
      })
    }
  }
}

/** Stones along the edge of a garden. */
function edging(scene: Scene, column: number, row: number): void {
  for (const side of SIDES) {
    const [c, r] = [column + STEP[side][0], row + STEP[side][1]]
    // No edge towards another garden cell, nor towards a cell that has no space, such as water or
    // a wall.
    if (cellAt(c, r) === ',' || !spaceOf(cellAt(c, r))) continue
    const { x, z } = sidePoint(column, row, side)
    const front = new Front(scene.mesh, side, x, GROUND_Y, z)
    // Four stones of 0.625 cover 2.5 from one end of the side, with 0.01 free at both ends of a
    // stone.
    for (let i = 0; i < 4; i++) {
      const from = -BAY + i * 0.625
      front.block(
        [from + 0.01, from + 0.615],
        [-0.02, 0.07],
        [-0.14, 0.02],
        shade(STONE, 0.75 + 0.3 * chance(column, row, i)),
        { gloss: 0.3 },
        'ftk',
      )
    }
  }
}

/** Strings of small lanterns from house to house over narrow lanes. */
function garlands(scene: Scene): void {
  const isHouse = (column: number, row: number) => cellAt(column, row) === '#' && !isUpperCell(column, row)
  forEachCell((cell, column, row) => {
    if (cell !== '.' || chance(column, row, 71) > 0.17) return
    const across = isHouse(column - 1, row) && isHouse(column + 1, row)
    // With houses west and east the string runs along x. Otherwise it needs them north and south,
    // or the lane stays bare.
    if (!across && !(isHouse(column, row - 1) && isHouse(column, row + 1))) return
    const [x, z] = [(column + 0.5) * CELL, (row + 0.5) * CELL]
    const at = (share: number): Spot => {
      const way = (share - 0.5) * CELL
      // A parabola: 3.0 above the ground at the houses, 2.7 in the middle. The lanterns use the
      // same curve, so they hang on the string or very close to it, although it is drawn in four
      // straight pieces.
      const y = GROUND_Y + 3.0 - 0.3 * (1 - (2 * share - 1) ** 2)
      return across ? [x + way, y, z + 0.12] : [x + 0.12, y, z + way]
    }
    for (let i = 0; i < 4; i++) scene.beam(at(i / 4), at((i + 1) / 4), 0.012, INK, POLE)
    for (const share of [0.2, 0.5, 0.8]) scene.lantern(at(share), 0.11, chance(column, row, 72) < 0.6, 0.6)
  })
}

function lawn(scene: Scene, column: number, row: number): void {
  const [x0, z0] = [column * CELL, row * CELL]
  const y = GROUND_Y
  const at = (along: number, up: number) => {
    const [x, z] = [x0 + along * CELL, z0 + (1 - up) * CELL]
    return mix(mix(MOSS, EARTH, 0.35), LEAF, 0.5 * chance(x, z, 5))
  }
  // The colour is asked at points of the sheet by their place in the town, not in the cell, so
  // neighbouring lawns run on without a seam.
  scene.mesh.sheet([x0, y, z0 + CELL], [x0 + CELL, y, z0 + CELL], [x0 + CELL, y, z0], [x0, y, z0], 0.84, at)
  for (let i = 0; i < 5; i++) {
    // The extra 2 gives z another chance than x; without it the tufts would stand on a diagonal.
    const [x, z] = [x0 + CELL * chance(column, row, i), z0 + CELL * chance(column, row, i, 2)]
    leaves(scene, [x, y, z], 0.16 + 0.14 * chance(x, z), 5, x * z)
  }
}

/** What lies underfoot. */
export function buildStreets(scene: Scene): void {
  forEachCell((cell, column, row) => {
    const space = spaceOf(cell)
    // Nothing is laid on stairs or on '=' cells; `buildWater` puts water under the latter.
    if (!space || space === 'stairs' || cell === '=') return
    const place = [column, row] as const
    if (cell === ',') {
      lawn(scene, column, row)
      edging(scene, column, row)
    } else if (isHall(cell)) paving(scene, place, 4, 4, hex('#5a6163'), hex('#4b5254'), 0.7, true)
    else if (space !== 'street') paving(scene, place, 5, 5, BRICK, STONE_DARK, 0.5, (column + row) % 2 === 0)
    else {
      // Long stones lie across the way.
      const northSouth = !isStreet(cellAt(column - 1, row)) && !isStreet(cellAt(column + 1, row))
      // Six courses of three make stones twice as long as they are deep. A street cell to the west
      // or east is enough to lay the courses along x, so crossings do that too.
      paving(scene, place, 3, 6, STONE, STONE_DARK, 1, !northSouth)
    }
  })
  buildBanks(scene)
  garlands(scene)
}

/** Quays: walls down to the water, kerbs, railings here and there, steps for washing and for boats. */
function buildBanks(scene: Scene): void {
  forEachCell((cell, column, row) => {
    // A cell marked '=' lies over water itself and needs no quay.
    if (!spaceOf(cell) || cell === '=') return
    for (const side of SIDES) {
      const [c, r] = [column + STEP[side][0], row + STEP[side][1]]
      if (cellAt(c, r) !== '~') continue
      const { x, z } = sidePoint(column, row, side)
      const front = new Front(scene.mesh, side, x, GROUND_Y, z)
      // The side's index is added so that two banks of one cell do not look the same.
      const seed = column * 5.1 + row * 2.7 + SIDES.indexOf(side)
      const courses = 5
      for (let i = 0; i < courses; i++) {
        // Five courses of 0.332 go from -1.7 up to -0.04. The kerb starts at -0.06 and so covers
        // the upper edge of the wall.
        const [low, high] = [-1.7 + (1.66 * i) / courses, -1.7 + (1.66 * (i + 1)) / courses]
        const blocks = 3
        for (let k = 0; k < blocks; k++) {
          const from = -BAY + (2 * BAY * k) / blocks
          // The three lowest courses take more moss, as they are nearest the water.
          const tone = mix(STONE_DARK, MOSS, i < 3 ? 0.45 : 0.15)
          front.panel(
            [from, from + (2 * BAY) / blocks],
            [low, high],
            0,
            shade(tone, 0.7 + 0.45 * chance(seed, i, k)),
            {},
            9,
          )
        }
      }
      front.block([-BAY, BAY], [-0.06, 0.07], [-0.24, 0.06], STONE, { gloss: 0.5 }, 'ftblrk')
      // One number decides for the whole side, so railing, steps, lamp and willow never share a
      // place; from 0.76 on the side stays empty. The order of the tests matters, because each
      // only checks its upper bound: 0.45 is past the railing and gives steps.
      const kind = chance(seed, 3)
      if (kind < 0.4) railing(front)
      else if (kind < 0.52) washingSteps(scene, front, seed)
      else if (kind < 0.62) lampPost(scene, front)
      else if (kind < 0.76) willow(scene, front.at(0, 0, -0.04), STEP[side], seed)
      // Asked apart from `kind`, so a lotus can grow before any of them, 1.1 out on the water.
      if (chance(seed, 6) < 0.22)
        lotus(scene, [x + STEP[side][0] * 1.1, WATER_Y, z + STEP[side][1] * 1.1], 0.9, 9, seed)
    }
  })
}

function railing(front: Front): void {
  // Posts stand on the kerb, whose top is at 0.07. The outer ones are centred 0.08 from the ends
  // and 0.14 wide, so their inner faces lie 0.15 from the ends, just where the two rails stop.
  for (const along of [-BAY + 0.08, 0, BAY - 0.08]) {
    front.block([along - 0.07, along + 0.07], [0.07, 0.72], [-0.2, -0.06], STONE, {}, 'ftlrk')
    front.block([along - 0.05, along + 0.05], [0.72, 0.84], [-0.18, -0.08], shade(STONE, 1.15), {}, 'ftlrk')
  }
  front.block([-BAY + 0.15, BAY - 0.15], [0.5, 0.58], [-0.17, -0.09], STONE, {}, 'ftbk')
  front.block([-BAY + 0.15, BAY - 0.15], [0.2, 0.44], [-0.15, -0.11], shade(STONE, 0.9), {}, 'ftk')
}

function washingSteps(scene: Scene, front: Front, seed: number): void {
  const steps = 5
  for (let i = 0; i < steps; i++) {
    const top = -0.02 - i * 0.24
    front.block(
      [-0.9 + i * 0.36, 0.9],
      [-1.7, top],
      [0, 0.75],
      shade(STONE, 0.75 + 0.25 * chance(seed, i)),
      { gloss: 0.8 },
      'ftlr',
    )
  }
  if (chance(seed, 9) < 0.5) {
    const [x, y, z] = front.at(0.6, -0.98, 0.4)
    scene.lathe(
      [x, y, z],
      [
        [0.12, 0],
        [0.18, 0.16],
        [0.19, 0.2],
      ],
      7,
      hex('#7a5a3a'),
    )
  }
}

function lampPost(scene: Scene, front: Front): void {
  // On the kerb, a little inland. The post ends at 2.37, so the arm starts just below its top and
  // carries the lantern 0.3 out over the water.
  const foot = front.at(0, 0.07, -0.12)
  scene.post(foot, 0.05, 2.3, hex('#2d2a28'), 0.035, POLE)
  const arm = front.at(0, 2.3, -0.12)
  const tip = front.at(0, 2.38, 0.3)
  scene.beam(arm, tip, 0.025, TIMBER, POLE)
  scene.lantern(tip, 0.19, false, 2)
}

/** Where the water lies, in rectangles of cells; the lake goes on into the mist. */
export function buildWater(scene: Scene): void {
  const DEEP = hex('#0d1a1e')
  const surface = (x0: number, z0: number, x1: number, z1: number, size: number) =>
    scene.mesh.sheet([x0, WATER_Y, z1], [x1, WATER_Y, z1], [x1, WATER_Y, z0], [x0, WATER_Y, z0], size, DEEP, {
      material: 'water',
    })
  forEachCell((cell, column, row) => {
    // Water runs on under the bridges, cell by cell.
    if (cell !== '~' && cell !== '=') return
    surface(column * CELL, row * CELL, (column + 1) * CELL, (row + 1) * CELL, CELL)
  })
  // The plan is bent: where pieces of two sizes meet they overlap in a dark line, so they do that in the mist.
  const [east, north, south] = [COLUMNS * CELL, -10, ROWS * CELL + 60]
  // The lake, 45 wide along the whole east side, in pieces as large as those of the town's water,
  // so that no seam of two sizes lies near the houses.
  surface(east, north, east + 45, south, CELL)
  // Around the last houses, as far as one sees past them from the quay.
  surface(east - 15 * CELL, ROWS * CELL, east, south, CELL)
  // Twice as coarse. It begins where the near lake ends, which puts the one change of size 45
  // beyond the town.
  surface(east + 45, north, east + 75, south, 2 * CELL)
}

/** Humpbacked bridges of stone. */
export function buildBridges(scene: Scene): void {
  const { mesh } = scene
  for (const bridge of bridges()) {
    const { east } = bridge
    const [from, to] = east ? [bridge.x0, bridge.x1] : [bridge.z0, bridge.z1]
    const [left, right] = east ? [bridge.z0, bridge.z1] : [bridge.x0, bridge.x1]
    const size = to - from
    const middle = (left + right) / 2
    // Lets the rest be written once for both directions: `along` is a share of the length from 0
    // to 1, while `across` and `y` are places in the town.
    const place = (along: number, across: number, y: number): Spot =>
      east ? [from + along * size, y, across] : [across, y, from + along * size]
    // Swapping x and z mirrors a face and would turn it away, so for bridges that run north and
    // south the corners are given in the other sense.
    const quad = (a: Spot, b: Spot, c: Spot, d: Spot, colour: Colour, gloss = 0) =>
      east ? mesh.quad(a, b, c, d, colour, { gloss }) : mesh.quad(b, a, d, c, colour, { gloss })
    const deck = (along: number) => bridgeHeight(bridge, along)
    // A length of 5 gives 11.9 and so 12 pieces. Each slopes from the deck's height at its start
    // to that at its end, so the slabs follow the hump.
    const steps = Math.round(size / 0.42)
    for (let i = 0; i < steps; i++) {
      const [a, b] = [i / steps, (i + 1) / steps]
      for (let k = 0; k < 2; k++) {
        const [p, q] = k === i % 2 ? [left, middle + 0.25] : [middle + 0.25, right]
        const [l, r] = p < q ? [p, q] : [q, p]
        const tone = shade(STONE, 0.8 + 0.35 * chance(from, i, k))
        quad(
          place(a, r, deck(a) + 0.01),
          place(b, r, deck(b) + 0.01),
          place(b, l, deck(b) + 0.01),
          place(a, l, deck(a) + 0.01),
          tone,
          0.8,
        )
      }
    }
    // The arch, its faces and its underside.
    const parts = 14
    const wide = 0.4
    // Half an ellipse over the middle 0.8 of the bridge, on piers where it stays at 0.1. On a
    // bridge longer than 6 the crown is at 2.15, and at 0.26 along, where `way` is -0.6, the
    // height is 0.1 + 2.05 * 0.8 = 1.74.
    const arch = (along: number) => {
      const way = (along - 0.5) / wide
      return Math.abs(way) >= 1 ? 0.1 : 0.1 + 2.05 * Math.sqrt(1 - way * way) * (size > 6 ? 1 : 0.9)
    }
    for (const side of [-1, 1] as const) {
      const edge = side < 0 ? left + 0.02 : right - 0.02
      // The two sides mirror each other, so one of them needs its corners in the other sense to
      // face outwards.
      const face = (a: Spot, b: Spot, c: Spot, d: Spot, colour: Colour) =>
        side > 0 ? quad(a, b, c, d, colour) : quad(b, a, d, c, colour)
      for (let i = 0; i < parts; i++) {
        const [a, b] = [i / parts, (i + 1) / parts]
        // Kept at least 0.22 below the deck, so that the face, which ends 0.14 below it, does not
        // turn inside out where the deck is low.
        const under = (along: number) => Math.min(arch(along), deck(along) - 0.22)
        const tone = shade(mix(STONE_DARK, STONE, 0.5), 0.8 + 0.3 * chance(from, i, side))
        face(
          place(a, edge, under(a)),
          place(b, edge, under(b)),
          place(b, edge, deck(b) - 0.14),
          place(a, edge, deck(a) - 0.14),
          tone,
        )
        // A course of pale stone along the deck, and the parapet on it.
        const out = edge + side * 0.05
        const inner = edge - side * 0.16
        const rail = (along: number) => deck(along) + 0.5
        face(
          place(a, out, deck(a) - 0.14),
          place(b, out, deck(b) - 0.14),
          place(b, out, deck(b) + 0.04),
          place(a, out, deck(a) + 0.04),
          shade(STONE, 1.1),
        )
        face(
          place(a, edge, deck(a) + 0.04),
          place(b, edge, deck(b) + 0.04),
          place(b, edge, rail(b)),
          place(a, edge, rail(a)),
          STONE,
        )
        // From b to a, unlike the faces before it, because this one looks inwards at the people on
        // the bridge.
        face(
          place(b, inner, deck(b)),
          place(a, inner, deck(a)),
          place(a, inner, rail(a)),
          place(b, inner, rail(b)),
          shade(STONE, 0.95),
        )
        // The top of the parapet, 0.05 higher on the inside than on the outside.
        face(
          place(a, out, rail(a)),
          place(b, out, rail(b)),
          place(b, inner, rail(b) + 0.05),
          place(a, inner, rail(a) + 0.05),
          shade(STONE, 1.15),
        )
        // The underside spans the whole width, so one of the two sides has to draw it and the
        // other must not. Its corners run against those of the deck, so it faces down.
        if (side > 0) {
          quad(
            place(a, left, under(a)),
            place(b, left, under(b)),
            place(b, right, under(b)),
            place(a, right, under(a)),
            shade(STONE_DARK, 0.7),
          )
        }
      }
      // Five posts a side, at 0.02, 0.26, 0.5, 0.74 and 0.98 of the length. They start 0.02 inside
      // the deck, so no gap shows on the slope, and a small cap sits on each.
      for (let i = 0; i <= 4; i++) {
        const along = 0.02 + (0.96 * i) / 4
        const at = place(along, edge - side * 0.06, deck(along) - 0.02)
        scene.post(at, 0.1, 0.72, shade(STONE, 1.05))
        scene.post([at[0], at[1] + 0.72, at[2]], 0.075, 0.14, shade(STONE, 1.2), 0.03)
      }
    }
    // A lamp at each end, on opposite sides.
    for (const [along, across] of [
      [0.03, left + 0.06],
      [0.97, right - 0.06],
    ] as const) {
      // About where the shaft of the end post stops, 0.7 above the deck, so the pole seems to grow
      // out of that post.
      const [x, y, z] = place(along, across, deck(along) + 0.68)
      scene.post([x, y, z], 0.03, 1.5, INK, 0.03, POLE)
      scene.lantern([x, y + 1.5, z], 0.17, false, 2)
    }
  }
}

export { LEAF_PALE }
