/*
 * Fills the scene with the loose things of the town: trees, street furniture, boats, river lamps,
 * an archway and the landmark buildings. Control starts in buildThings, which walks the lists from
 * the plan, gives a listed thing its own turned coordinate frame and seed, and hands both to its
 * entry in BUILD. The builders share a few helpers for lumps, bent trunks and lotus leaves, and
 * otherwise draw straight into the scene they are given. Variety comes from chance fed with seeds
 * and loop counters, so a shape depends on its seed and not on the order of drawing. The willow
 * and the lotus are exported for callers elsewhere.
 */
import { CELL, COLUMNS, forEachCell, GROUND_Y, ROWS } from '../grid'
import { ARCH, BOATS, LANDMARKS, THINGS, type ThingKind } from '../plan'
import {
  CINNABAR,
  type Colour,
  chance,
  hex,
  INDIGO,
  INK,
  LEAF,
  LEAF_PALE,
  MOSS,
  mix,
  PAPER,
  PLASTER,
  pick,
  STAIN,
  STONE,
  STONE_DARK,
  STRAW,
  shade,
  TILE,
  TIMBER,
  TIMBER_PALE,
  TIMBER_RED,
} from './colour'
import { coping } from './courts'
import { jar, leaves } from './facades'
import { Front, POLE, type Spot } from './Mesh'
import { tiledRoof } from './roof'
import type { Scene } from './Scene'
import { WATER_Y } from './water'

/** Its own directions on the ground, turned by quarters to the left. */
type Place = (along: number, up: number, across: number) => Spot

/**
 * The place function already holds position and quarter turn, so a builder works in local
 * distances. Whatever it adds to a finished spot by hand is in world directions and no longer
 * turns with the thing.
 */
type Build = (scene: Scene, at: Place, seed: number) => void

/** A rough ball of leaves or stone. */
function clump(
  scene: Scene,
  [x, y, z]: Spot,
  size: readonly [number, number, number],
  colour: (up: number, seed: number) => Colour,
  seed: number,
  look = {},
): void {
  // Four uneven rings of seven corners form the lump, closed by a point above and one below. The
  // rings sit at -0.8 to 0.85 of the half height, and the end points at the full half height.
  const sides = 7
  const rings = [-0.8, -0.25, 0.35, 0.85]
  const at = (ring: number, i: number): Spot => {
    const up = rings[ring] as number
    // Odd rings are turned by half a step, about 26 degrees, so corners do not stand in straight
    // columns.
    const angle = ((i + (ring % 2) / 2) / sides) * 2 * Math.PI
    // The square root gives the width of a ball at that height, so 0.6 at up = -0.8, which chance
    // then roughens. Taking i modulo sides makes corner 7 repeat corner 0; without it the last
    // strip would not meet the first.
    const out = Math.sqrt(1 - up * up) * (0.82 + 0.36 * chance(seed, ring, i % sides))
    return [
      x + Math.cos(angle) * out * size[0],
      y + up * size[1] * (0.9 + 0.2 * chance(seed, i % sides, ring, 2)),
      z - Math.sin(angle) * out * size[2],
    ]
  }
  // Height reaches the colour function in steps of a quarter, from 0.25 for the lowest band to 1
  // for the cap. The second triangle of a patch passes i + 9, which cannot collide with the first
  // triangle's 0 to 6.
  const tone = (ring: number, i: number) => colour((ring + 1) / rings.length, chance(seed, ring, i, 4))
  for (let ring = 0; ring + 1 < rings.length; ring++) {
    for (let i = 0; i < sides; i++) {
      // Corners are worked out afresh for neighbouring patches rather than stored, so the lump
      // stays closed only because the same seed and indices yield the same spot.
      const [a, b, c, d] = [at(ring, i), at(ring, i + 1), at(ring + 1, i + 1), at(ring + 1, i)]
      if (ring % 2) {
        scene.mesh.triangle(a, b, d, tone(ring, i), look)
        scene.mesh.triangle(b, c, d, tone(ring, i + 9), look)
      } else {
        scene.mesh.triangle(a, b, c, tone(ring, i), look)
        scene.mesh.triangle(a, c, d, tone(ring, i + 9), look)
      }
    }
  }
  // The lower cap takes its two ring corners in reverse order, so that it faces down while the
  // upper one faces up.
  for (let i = 0; i < sides; i++) {
    scene.mesh.triangle(at(3, i), at(3, i + 1), [x, y + size[1], z], tone(3, i), look)
    scene.mesh.triangle(at(0, i + 1), at(0, i), [x, y - size[1], z], tone(0, i), look)
  }
}

/**
 * Height counts for 70 percent of the paleness and chance for 30, so tops are lighter than
 * undersides. With both at 0.5 the mix is 0.5 and the brightness 0.975.
 */
const foliage = (dark: Colour, pale: Colour) => (up: number, by: number) =>
  shade(mix(dark, pale, up * 0.7 + by * 0.3), 0.8 + 0.35 * by)
/**
 * Ribbons, hung cloths and the stall's awning use this look too, so a change made for leaves shows
 * on them as well.
 */
const LEAFY = { thin: true, material: 'leaves' as const }

/** A trunk that bends through some places and thins out. */
function trunk(
  scene: Scene,
  line: readonly Spot[],
  from: number,
  to: number,
  colour: Colour,
  sides = 6,
): void {
  // The rings lie level however much the trunk leans. Two neighbouring segments therefore share
  // the same ring at a bend and meet without a gap.
  const ring = (at: Spot, radius: number): Spot[] =>
    Array.from({ length: sides }, (_, i) => {
      const angle = (i / sides) * 2 * Math.PI
      return [at[0] + Math.cos(angle) * radius, at[1], at[2] - Math.sin(angle) * radius]
    })
  // Segments join a point to the next, so the last point only ends one. A line of a single point
  // draws nothing, and returns before the radius would divide by zero.
  line.forEach((at, i) => {
    const next = line[i + 1]
    if (!next) return
    // Thickness falls by point and not by distance. Four points from 0.23 to 0.1 give about 0.23,
    // 0.19, 0.14 and 0.1, however unevenly they are spaced.
    const radius = (n: number) => from + ((to - from) * n) / (line.length - 1)
    scene.pillar(
      ring(at, radius(i)),
      ring(next, radius(i + 1)),
      shade(colour, 0.85 + 0.3 * chance(at[0], i)),
      false,
      POLE,
    )
  })
}

const BARK = hex('#5d5044')

/** Long twigs that hang over the water. */
export function willow(scene: Scene, [x, y, z]: Spot, toward: readonly [number, number], seed: number): void {
  const [tx, tz] = toward
  // The trunk starts half a unit below its spot, so its foot is sunk in the ground. The third
  // point also moves sideways, at right angles to the lean: toward [0, 1] shifts it by -0.2 in x,
  // and the fourth point comes back into line.
  const line: Spot[] = [
    [x, y - 0.5, z],
    [x + tx * 0.15, y + 1.2, z + tz * 0.15],
    [x + tx * 0.5 - tz * 0.2, y + 2.6, z + tz * 0.5 + tx * 0.2],
    [x + tx * 0.7, y + 3.9, z + tz * 0.7],
  ]
  trunk(scene, line, 0.23, 0.1, BARK)
  const crown = line[3] as Spot
  const boughs = 5
  // Bough 0 stands upright in the middle and 0.6 above the crown point; the others stand around
  // it, 0.75 or more away and lower.
  for (let i = 0; i < boughs; i++) {
    const angle = (i / boughs) * 2 * Math.PI + seed
    const out = i === 0 ? 0 : 0.75 + 0.3 * chance(seed, i)
    const bough: Spot = [
      crown[0] + Math.cos(angle) * out,
      crown[1] + 0.25 + (i === 0 ? 0.35 : 0.25 * chance(seed, i, 2)),
      crown[2] + Math.sin(angle) * out,
    ]
    // Boughs leave from the bend below the crown, so the thin top of the trunk and the boughs
    // spread like a fork.
    trunk(scene, [line[2] as Spot, bough], 0.08, 0.03, BARK, 4)
    clump(scene, bough, [0.75, 0.4, 0.75], foliage(LEAF, LEAF_PALE), seed + i, LEAFY)
  }
  const twigs = 48
  for (let i = 0; i < twigs; i++) {
    // A turn of about 137.5 degrees per twig, with a distance that grows by the square root,
    // spreads the twigs evenly over a disc instead of in visible spokes. The distance runs from
    // about 0.49 to 1.69.
    const angle = i * 2.399963
    const out = 0.35 + 1.35 * Math.sqrt((i + 0.5) / twigs)
    const [cx, cz] = [Math.cos(angle), Math.sin(angle)]
    // Outer twigs start lower, which gives the crown a domed outline: about 0.27 above the crown
    // point for the innermost and 0.09 below it for the outermost.
    const top = crown[1] + 0.42 - out * 0.3
    const long = 1.2 + 1.5 * chance(seed, i, 3)
    const wide = 0.05 + 0.03 * chance(seed, i, 4)
    const colour = mix(LEAF, LEAF_PALE, 0.15 + 0.75 * chance(seed, i, 5))
    // Folded lengthwise: no side shows a mere line.
    const at = (share: number, side: number): Spot => {
      const narrow = wide * (1 - 0.55 * share)
      // A twig first swings out by some 0.22 and hangs straight from share 0.625 on, where the
      // minimum reaches 1. The middle line stands further out than the two edges by the half
      // width, and this makes the fold.
      const reach = out + 0.22 * Math.sin(Math.min(1, share * 1.6) * 1.5) + (side === 0 ? narrow : 0)
      return [
        crown[0] + cx * reach - cz * narrow * side,
        top - long * share ** 1.25,
        crown[2] + cz * reach + cx * narrow * side,
      ]
    }
    // Two lengths by two sides make four quads per twig. The lower length is lighter, and the side
    // from -1 to 0 is a tenth darker than its partner, so the fold shows.
    for (let k = 0; k < 2; k++) {
      const [a, b] = [k / 2, (k + 1) / 2]
      for (const side of [-1, 0]) {
        const tone = shade(colour, 0.82 + 0.18 * k + 0.1 * side)
        scene.mesh.quad(at(b, side), at(b, side + 1), at(a, side + 1), at(a, side), tone, LEAFY)
      }
    }
  }
}

/**
 * The record type demands an entry for each ThingKind, so a new kind in the plan does not compile
 * until it has a builder here. This is also why the arch has an entry that draws nothing.
 */
const BUILD: Record<ThingKind, Build> = {
  camphor(scene, at, seed) {
    const [x, y, z] = at(0, 0, 0)
    // The half step turns the octagon so that flat sides, not corners, face along the axes. The
    // minus sign makes the corners run the same way round as in trunk.
    const ring = (radius: number, up: number): Spot[] =>
      Array.from({ length: 8 }, (_, i) => {
        const angle = -((i + 0.5) / 8) * 2 * Math.PI
        return [x + Math.cos(angle) * radius, y + up, z + Math.sin(angle) * radius]
      })
    // The tree bed is stacked from the ground: a wall to 0.46, a wider rim to 0.55 and a mossy
    // layer to 0.57. The trunk starts at 0.4, inside the bed, so no gap shows at its foot.
    scene.pillar(ring(1.32, 0), ring(1.28, 0.46), STONE)
    scene.pillar(ring(1.36, 0.46), ring(1.34, 0.55), shade(STONE, 1.15))
    scene.pillar(ring(1.1, 0.55), ring(1.05, 0.57), mix(MOSS, BARK, 0.4))
    const line: Spot[] = [
      [x, y + 0.4, z],
      [x + 0.1, y + 1.6, z - 0.05],
      [x - 0.1, y + 3, z + 0.1],
    ]
    trunk(scene, line, 0.52, 0.34, BARK, 8)
    const top = line[2] as Spot
    const crowns = 9
    // The first crown sits over the trunk at 6.1. The other eight stand 1.7 or more out, 40
    // degrees apart, and begin at 4.6.
    for (let i = 0; i < crowns; i++) {
      const angle = (i / crowns) * 2 * Math.PI
      const out = i === 0 ? 0 : 1.7 + 0.7 * chance(seed, i)
      const up = 4.6 + (i === 0 ? 1.5 : 0.9 * chance(seed, i, 2))
      const crown: Spot = [x + Math.cos(angle) * out, y + up, z + Math.sin(angle) * out]
      // The middle point is lifted 0.2 above the straight line between fork and crown, so the
      // bough arches.
      trunk(
        scene,
        [top, [(top[0] + crown[0]) / 2, (top[1] + crown[1]) / 2 + 0.2, (top[2] + crown[2]) / 2], crown],
        0.17,
        0.06,
        BARK,
        5,
      )
      clump(scene, crown, [1.35, 0.85, 1.35], foliage(shade(LEAF, 0.9), LEAF_PALE), seed + i, LEAFY)
      // Red ribbons with wishes.
      for (let k = 0; k < 4; k++) {
        const [rx, rz] = [
          crown[0] + 1.6 * (chance(seed, i, k) - 0.5),
          crown[2] + 1.6 * (chance(seed, i, k, 1) - 0.5),
        ]
        // The leaves reach 0.85 below the crown's middle, so a ribbon that starts 0.65 below it
        // near the centre has its upper end hidden among them.
        const high = crown[1] - 0.65
        const long = 0.5 + 0.5 * chance(seed, i, k, 2)
        scene.mesh.quad(
          [rx - 0.035, high - long, rz],
          [rx + 0.035, high - long, rz + 0.05],
          [rx + 0.035, high, rz],
          [rx - 0.035, high, rz],
          CINNABAR,
          LEAFY,
        )
      }
      // Crowns 1, 4 and 7 carry a lantern, which spreads three of them around the tree.
      if (i % 3 === 1) scene.lantern([crown[0], crown[1] - 0.75, crown[2]], 0.17, true, 1.6)
    }
  },
  plum(scene, at, seed) {
    const [x, y, z] = at(0, 0, 0)
    scene.lathe(
      [x, y, z],
      [
        [0.55, 0],
        [0.52, 0.3],
        [0.42, 0.32],
      ],
      7,
      STONE,
    )
    const crook: Spot[] = [
      [x, y + 0.2, z],
      [x + 0.25, y + 1, z + 0.1],
      [x - 0.05, y + 1.7, z - 0.15],
      [x + 0.2, y + 2.4, z],
    ]
    trunk(scene, crook, 0.13, 0.05, hex('#4a3c38'), 5)
    for (let i = 0; i < 7; i++) {
      // Branches start in turn from points 1, 2 and 3 of the crook. Point 0 is left out, so none
      // grows at the foot.
      const from = crook[1 + (i % 3)] as Spot
      const angle = i * 2.4 + chance(seed, i)
      const long = 0.7 + 0.6 * chance(seed, i, 2)
      const tip: Spot = [
        from[0] + Math.cos(angle) * long,
        from[1] + 0.35 + 0.5 * chance(seed, i, 3),
        from[2] + Math.sin(angle) * long,
      ]
      scene.beam(from, tip, 0.028, hex('#4a3c38'), POLE)
      for (let k = 0; k < 5; k++) {
        // Blossoms sit at 0.3, 0.47, 0.64, 0.81 and 0.98 of the branch, which leaves its first
        // third bare.
        const share = 0.3 + 0.17 * k
        // The map runs over x, y and z in turn and finds the point on the branch, then pushes it
        // up to 0.11 either way. Adding 4 to the axis gives the three pushes separate arguments.
        const spray = [0, 1, 2].map(
          (n) =>
            (from[n] as number) +
            ((tip[n] as number) - (from[n] as number)) * share +
            0.22 * (chance(seed, i, k, n + 4) - 0.5),
        ) as unknown as Spot
        const size = 0.13 + 0.1 * chance(seed, i, k)
        // Chance and a low place both make a petal redder. Halfway on both counts gives 0.575; by
        // = 1 in the lowest band would give about 1.09, hence the limit of 1.
        const bloom = (up: number, by: number) =>
          mix(hex('#fbe6e2'), hex('#d9828f'), Math.min(1, by * 0.9 + 0.25 * (1 - up)))
        clump(scene, spray, [size * 1.2, size, size * 1.2], bloom, seed + i * 9 + k, LEAFY)
      }
    }
  },
  bamboo(scene, at, seed) {
    for (let i = 0; i < 13; i++) {
      const angle = i * 2.399
      const out = 0.68 * Math.sqrt((i + 0.5) / 13)
      const foot = at(Math.cos(angle) * out, 0, Math.sin(angle) * out)
      const high = 3 + 1.7 * chance(seed, i)
      const lean = 0.35 * (chance(seed, i, 2) - 0.3)
      const tip: Spot = [foot[0] + Math.cos(angle) * lean, foot[1] + high, foot[2] + Math.sin(angle) * lean]
      scene.beam(foot, tip, 0.03, mix(hex('#6d8a4c'), STRAW, 0.4 * chance(seed, i, 3)), POLE)
      // Leaves grow at 0.4 to 0.96 of the cane, so the lower part stays bare. With k below 5, the
      // i * 5 + k in the seed never repeats within one clump of bamboo.
      for (let k = 0; k < 5; k++) {
        const share = 0.4 + 0.14 * k
        const joint = [0, 1, 2].map(
          (n) => (foot[n] as number) + ((tip[n] as number) - (foot[n] as number)) * share,
        ) as unknown as Spot
        leaves(scene, joint, 0.55, 4, seed + i * 5 + k)
      }
    }
  },
  screen(scene, at, seed) {
    // A wall that spirits cannot walk around, since they only go straight.
    const turn = at(1, 0, 0)[0] - at(0, 0, 0)[0] > 0.5
    const [x, y, z] = at(0, 0, 0)
    // The posts are centred here and are 0.42 wide, so they cover 1.25 to 1.67. The plaster panel
    // runs to 1.3 and thus ends behind them; move one and the other must follow.
    const end = 1.46
    const white = mix(PLASTER, STAIN, 0.06)
    for (const side of turn ? (['S', 'N'] as const) : (['E', 'W'] as const)) {
      const front = new Front(scene.mesh, side, x, y, z)
      front.panel([-1.3, 1.3], [0.5, 2.25], 0.14, (a, b) =>
        mix(PLASTER, STAIN, 0.3 * chance(seed, a * 3, b * 3)),
      )
      front.block([-1.7, 1.7], [0, 0.5], [0, 0.24], STONE_DARK, {}, 'ftlr')
      front.block([-end - 0.21, end + 0.21], [0.5, 2.06], [0, 0.13], white, {}, 'lr')
      for (const post of [-end, end])
        front.block([post - 0.21, post + 0.21], [0.5, 2.06], [0.13, 0.21], white, {}, 'flr')
      front.pane('grille', 1, [-0.6, 0.6], [0.95, 1.85], 0.15)
    }
    coping(scene, turn ? [x - end, z, x + end, z] : [x, z - end, x, z + end], y + 2.25)
    // Above the heads of who walks past, its posts grow wide enough to hold the ends of the tiles.
    const square = (half: number, up: number) => [half * Math.SQRT2, up] as const
    for (const post of [-end, end]) {
      const foot = at(post, 0, 0)
      scene.lathe(foot, [square(0.21, 2.06), square(0.32, 2.18), square(0.32, 2.55)], 4, white)
      // The tiles start at 2.54, a hundredth below the top of the white post, so no slit opens
      // between the two.
      const cover = [square(0.32, 2.54), square(0.39, 2.58), square(0.39, 2.64), square(0.07, 2.78)]
      scene.lathe(foot, cover, 4, TILE)
    }
  },
  cloths(scene, at, seed) {
    for (const end of [-1.9, 1.9]) {
      // The two poles of a pair cross at a height of about 2.01. The short fork above the crossing
      // holds the bar at 2.25.
      scene.beam(at(end, 0, -0.3), at(end, 2.35, 0.05), 0.04, STRAW, POLE)
      scene.beam(at(end, 0, 0.3), at(end, 2.35, -0.05), 0.04, STRAW, POLE)
    }
    scene.beam(at(-2, 2.25, 0), at(2, 2.25, 0), 0.035, STRAW, POLE)
    for (let i = 0; i < 4; i++) {
      // Cloths 0.8 wide are set 0.9 apart, so a gap of 0.1 stays between them and the row runs
      // from -1.75 to 1.75.
      const from = -1.75 + i * 0.9
      const colour = pick([INDIGO, shade(INDIGO, 1.5), INDIGO, PAPER, hex('#7f3a4a')], seed, i)
      const rows = 5
      const wide = 0.8
      for (let row = 0; row < rows; row++) {
        const [a, b] = [row, row + 1].map((n) => 2.22 - (n * 1.95) / rows) as [number, number]
        // The sway is multiplied by the share of the way down, so it is zero at the bar and
        // greatest at the hem. The i * 2 puts the cloths out of step with one another.
        const [p, q] = [row, row + 1].map((n) => 0.09 * Math.sin(n * 0.9 + i * 2) * (n / rows)) as [
          number,
          number,
        ]
        for (let k = 0; k < 2; k++) {
          const [u, v] = [from + (wide * k) / 2, from + (wide * (k + 1)) / 2]
          const tone = shade(colour, 0.9 + 0.2 * chance(seed, i, row, k))
          scene.mesh.quad(at(u, b, q), at(v, b, q * 0.4), at(v, a, p * 0.4), at(u, a, p), tone, LEAFY)
        }
      }
    }
  },
  well(scene, at) {
    const [x, y, z] = at(0, 0, 0)
    const line = [
      [0.62, 0],
      [0.6, 0.1],
      [0.46, 0.12],
      [0.44, 0.62],
      [0.48, 0.68],
    ] as const
    scene.lathe([x, y, z], line, 8, STONE)
    // The shaft is not hollow. A dark disc whose top lies at 0.69, just above the rim at 0.68,
    // passes for the depth.
    scene.lathe(
      [x, y + 0.67, z],
      [
        [0.36, 0],
        [0.35, 0.02],
      ],
      8,
      INK,
    )
    for (const side of [-0.5, 0.5]) scene.beam(at(side, 0, 0), at(side, 1.75, 0), 0.05, TIMBER, POLE)
    scene.beam(at(-0.62, 1.7, 0), at(0.62, 1.7, 0), 0.05, TIMBER, POLE)
    scene.beam(at(0, 1.65, 0), at(0, 1.05, 0), 0.012, STRAW, POLE)
    // The bucket reaches from 0.85 to 1.05, where the rope above ends; the two heights belong
    // together.
    scene.lathe(
      [x, y + 0.85, z],
      [
        [0.1, 0],
        [0.13, 0.2],
      ],
      7,
      TIMBER_PALE,
    )
  },
  stall(scene, at, seed) {
    const cloth = pick([CINNABAR, INDIGO, hex('#b98a4a')], seed)
    for (const u of [-1.15, 1.15])
      for (const v of [-0.52, 0.52])
        scene.beam(at(u, 0, v), at(u, v > 0 ? 2.15 : 2.45, v), 0.035, TIMBER, POLE)
    const table = [
      at(-1.2, 0.84, 0.58),
      at(1.2, 0.84, 0.58),
      at(1.2, 0.84, -0.58),
      at(-1.2, 0.84, -0.58),
    ] as const
    const under = table.map(([x, y, z]) => [x, y - 0.08, z] as const)
    scene.pillar(under, table, TIMBER_PALE)
    // The hanging cloth is set just behind the table's front edge and reaches up to 0.78, past the
    // underside of the board at 0.76, so no light shows between them.
    scene.mesh.quad(
      at(-1.15, 0, 0.55),
      at(1.15, 0, 0.55),
      at(1.15, 0.78, 0.55),
      at(-1.15, 0.78, 0.55),
      shade(cloth, 0.8),
      LEAFY,
    )
    const strips = 6
    for (let i = 0; i < strips; i++) {
      const [a, b] = [i, i + 1].map((n) => -1.3 + (2.6 * n) / strips) as [number, number]
      const tone = i % 2 ? cloth : PAPER
      scene.mesh.quad(at(a, 2.1, 0.75), at(b, 2.1, 0.75), at(b, 2.5, -0.6), at(a, 2.5, -0.6), tone, LEAFY)
      // The valance hangs from the same edge as its strip of awning and repeats the colour a
      // little darker, so the stripes run on over the fold.
      scene.mesh.quad(
        at(a, 1.9, 0.78),
        at(b, 1.9, 0.78),
        at(b, 2.1, 0.75),
        at(a, 2.1, 0.75),
        shade(tone, 0.85),
        LEAFY,
      )
    }
    for (let i = 0; i < 8; i++) {
      // Goods stand 0.28 apart and are at most 0.26 wide, so neighbours do not run into each
      // other.
      const [x, y, z] = at(-1 + i * 0.28, 0.84, -0.2 + 0.4 * chance(seed, i))
      const size = 0.07 + 0.06 * chance(seed, i, 2)
      scene.lathe(
        [x, y, z],
        [
          [size * 0.7, 0],
          [size, size],
          [size * 0.5, size * 2],
        ],
        6,
        pick([STRAW, CINNABAR, STONE, hex('#9aa86a')], seed, i),
      )
    }
    const lamp = at(0.9, 2.05, 0.5)
    scene.lantern(lamp, 0.17, false, 2)
  },
  jars(scene, at, seed) {
    // Five jars stand on the ground; the sixth, at 0.78, rests on top of them, so its height
    // depends on their sizes.
    for (const [u, v, up, size] of [
      [-0.55, 0.3, 0, 1.7],
      [0.05, 0.32, 0, 1.6],
      [0.6, 0.25, 0, 1.5],
      [-0.3, -0.25, 0, 1.75],
      [0.35, -0.25, 0, 1.6],
      [-0.1, 0.05, 0.78, 1.3],
    ] as const) {
      jar(scene, at(u, up, v), size, seed + u * 7 + v)
    }
  },
  vat(scene, at, seed) {
    const [x, y, z] = at(0, 0, 0)
    const line = [
      [0.34, 0],
      [0.52, 0.35],
      [0.55, 0.68],
      [0.57, 0.74],
      [0.48, 0.75],
    ] as const
    scene.lathe([x, y, z], line, 10, hex('#5b5148'))
    scene.lathe(
      [x, y + 0.7, z],
      [
        [0.47, 0],
        [0.46, 0.01],
      ],
      10,
      hex('#16262a'),
    )
    // The rim of the vat is at 0.75. Leaves lie 0.02 or more above the height given here, so they
    // clear the rim where they hang over it.
    lotus(scene, [x, y + 0.74, z], 0.42, 4, seed)
  },
  lion(scene, at, seed) {
    const stone = shade(STONE, 1.1)
    const foot = [at(-0.36, 0, 0.52), at(0.36, 0, 0.52), at(0.36, 0, -0.52), at(-0.36, 0, -0.52)]
    scene.pillar(
      foot,
      foot.map(([x, y, z]) => [x, y + 0.45, z] as const),
      STONE,
    )
    // The body reaches down to 0.42 and the plinth ends at 0.45, so the lump sinks in slightly
    // instead of balancing on a point.
    clump(scene, at(0, 0.72, -0.12), [0.26, 0.3, 0.34], () => stone, seed)
    clump(scene, at(0, 1.08, 0.16), [0.25, 0.25, 0.24], (up) => shade(stone, 0.85 + 0.2 * up), seed + 1)
    for (const side of [-0.14, 0.14]) scene.beam(at(side, 0.45, 0.3), at(side, 0.95, 0.16), 0.065, stone)
  },
  cart(scene, at, seed) {
    const bed = [at(-0.5, 0.62, 0.9), at(0.5, 0.62, 0.9), at(0.5, 0.62, -0.9), at(-0.5, 0.62, -0.9)]
    scene.pillar(
      bed.map(([x, y, z]) => [x, y - 0.08, z] as const),
      bed,
      TIMBER_PALE,
    )
    for (const side of [-0.5, 0.5]) {
      scene.beam(at(side, 0.6, -0.9), at(side * 0.8, 0.2, 1.25), 0.035, TIMBER)
      const rim = 10
      for (let i = 0; i < rim; i++) {
        const [a, b] = [i, i + 1].map((n) => (n / rim) * 2 * Math.PI) as [number, number]
        // The wheels stand at 0.56 from the middle, clear of the bed's edge at 0.5. Odd steps of
        // the rim get a spoke, which makes five.
        const spot = (angle: number) =>
          at(side * 1.12, 0.42 + 0.4 * Math.sin(angle), -0.1 + 0.4 * Math.cos(angle))
        scene.beam(spot(a), spot(b), 0.04, TIMBER)
        if (i % 2) scene.beam(spot(a), at(side * 1.12, 0.42, -0.1), 0.02, TIMBER_PALE)
      }
    }
    for (let i = 0; i < 5; i++) {
      // Bags fill two columns row by row. Numbers 0 to 3 lie at -0.6 and -0.18 across; number 4
      // comes at 0.24 and is raised by 0.25.
      const bag = at(-0.25 + 0.5 * (i % 2), 0.82 + (i > 3 ? 0.25 : 0), -0.6 + 0.42 * Math.floor(i / 2))
      clump(scene, bag, [0.28, 0.2, 0.26], (up) => mix(STRAW, PAPER, up * 0.5), seed + i)
    }
  },
  arch() {
    // Its posts belong to the arch as a whole.
  },
  stones(scene, at, seed) {
    const tone = (up: number, by: number) => shade(mix(STONE_DARK, STONE, up), 0.8 + 0.4 * by)
    // The middle of each rock is lower than half its height, so its underside is buried and it
    // seems to grow from the ground.
    clump(scene, at(-0.2, 0.55, 0), [0.5, 0.95, 0.42], tone, seed)
    clump(scene, at(0.42, 0.3, 0.1), [0.36, 0.55, 0.34], tone, seed + 1)
    clump(scene, at(-0.6, 0.2, 0.25), [0.28, 0.35, 0.3], tone, seed + 2)
    leaves(scene, at(0.1, 0, 0.42), 0.5, 9, seed)
    leaves(scene, at(0.7, 0, -0.2), 0.4, 8, seed + 1)
  },
}

function archway(scene: Scene): void {
  const y = GROUND_Y
  const z = ARCH.row * CELL
  // The cast promises four columns, and the code below leans on that: posts 0 and 3 are the low
  // outer ones. The spans also need the columns to run from west to east, or their half widths
  // turn negative.
  const posts = ARCH.columns.map((column) => column * CELL) as [number, number, number, number]
  const stone = shade(STONE, 1.05)
  posts.forEach((x, i) => {
    const high = i === 0 || i === 3 ? 3.5 : 4.7
    const ring = (half: number, up: number): Spot[] => [
      [x - half, y + up, z + half],
      [x + half, y + up, z + half],
      [x + half, y + up, z - half],
      [x - half, y + up, z - half],
    ]
    scene.pillar(ring(0.17, 0), ring(0.15, high), stone)
    for (const side of [-1, 1]) {
      const drum: Spot = [x, y + 0.42, z + side * 0.26]
      clump(scene, drum, [0.14, 0.34, 0.16], () => STONE, i + side)
    }
  })
  const front = (side: 'S' | 'N', x: number) => new Front(scene.mesh, side, x, y, z)
  const [a, b, c, d] = posts
  for (const side of ['S', 'N'] as const) {
    for (const [from, to, up] of [
      [a, b, 2.95],
      [b, c, 3.5],
      [c, d, 2.95],
    ] as const) {
      // A face is measured from the middle of its span, so the same numbers fit the south and the
      // north side.
      const half = (to - from) / 2
      const face = front(side, (from + to) / 2)
      face.block([-half, half], [up, up + 0.22], [-0.1, 0.1], stone, {}, 'ftb')
      face.block([-half, half], [up + 0.62, up + 0.8], [-0.1, 0.1], stone, {}, 'ftb')
      // The panel fills the 0.4 between the two beams and lies 0.06 behind their faces, which
      // leaves the beams standing out.
      face.panel([-half, half], [up + 0.22, up + 0.62], 0.04, shade(STONE_DARK, 0.9))
    }
    const middle = front(side, (b + c) / 2)
    middle.pane('board', 6, [-0.82, 0.82], [3.76, 4.2], 0.09)
  }
  const roof = (from: number, to: number, up: number, seed: number) =>
    tiledRoof(scene, {
      east: true,
      from,
      to,
      low: z - 0.2,
      high: z + 0.2,
      eave: y + up,
      over: [0.3, 0.3, 0.45, 0.45],
      seed,
      pitch: 1.5,
    })
  roof(a - 0.1, b - 0.2, 3.85, 1)
  roof(c + 0.2, d + 0.1, 3.85, 2)
  roof(b - 0.25, c + 0.25, 4.6, 3)
  // The lanterns hang from the undersides of the lower beams, at the same 2.95 and 3.5 as in the
  // list of spans above.
  for (const x of [(a + b) / 2, (c + d) / 2]) scene.lantern([x, y + 2.95, z], 0.24, true, 2.6)
  scene.lantern([(b + c) / 2, y + 3.5, z], 0.26, true, 2.6)
}

/** Round leaves on the water, and a flower now and then. */
export function lotus(scene: Scene, [x, y, z]: Spot, reach: number, count: number, seed: number): void {
  for (let i = 0; i < count; i++) {
    const angle = i * 2.399
    const out = reach * Math.sqrt((i + 0.3) / count)
    const radius = 0.13 + 0.12 * chance(seed, i)
    const [cx, cz] = [x + Math.cos(angle) * out, z + Math.sin(angle) * out]
    // Lifting every third leaf by a chance amount keeps leaves that overlap from all lying in one
    // plane.
    const up = y + 0.02 + (i % 3 === 0 ? 0.12 * chance(seed, i, 2) : 0)
    const corners = 7
    // The rim is 0.015 above the centre, so a leaf is a shallow dish. The negative turn orders the
    // corners so that its face looks up.
    const rim = (k: number): Spot => {
      const turn = -(k / corners) * 2 * Math.PI
      return [cx + Math.cos(turn) * radius, up + 0.015, cz + Math.sin(turn) * radius]
    }
    const colour = mix(LEAF, LEAF_PALE, 0.5 * chance(seed, i, 3))
    // Only six of the seven wedges are drawn; the open one is the notch of the leaf.
    for (let k = 0; k < corners - 1; k++)
      scene.mesh.triangle([cx, up, cz], rim(k), rim(k + 1), colour, { thin: true })
    // Leaves 1, 5, 9 and so on bear a flower, so the vat with its four leaves gets exactly one.
    if (i % 4 !== 1) continue
    for (let k = 0; k < 6; k++) {
      const turn = (k / 6) * 2 * Math.PI
      // Share runs from the flower's middle to the petal's tip and side runs across it. The petal
      // is widest at 0.6 and rises from 0.16 to 0.28 above the leaf.
      const petal = (share: number, side: number): Spot => [
        cx + (Math.cos(turn) * share - Math.sin(turn) * side) * 0.11,
        up + 0.16 + share * 0.12,
        cz + (Math.sin(turn) * share + Math.cos(turn) * side) * 0.11,
      ]
      scene.mesh.quad(
        petal(0, 0),
        petal(0.6, -0.4),
        petal(1, 0),
        petal(0.6, 0.4),
        mix(hex('#f6dfe0'), hex('#dd93a2'), 0.3 * (k % 2)),
        { thin: true, material: 'leaves' },
      )
    }
  }
}

/** A paper flower with a light in it, set on the water for somebody who is gone. */
function riverLamp(scene: Scene, [x, y, z]: Spot, seed: number): void {
  const petals = 6
  for (let i = 0; i < petals; i++) {
    const angle = (i / petals) * 2 * Math.PI + seed
    const at = (out: number, up: number, turn = 0): Spot => [
      x + Math.cos(angle + turn) * out,
      y + up,
      z - Math.sin(angle + turn) * out,
    ]
    const paper = mix(hex('#ff9a76'), hex('#ffd9a0'), chance(seed, i))
    // Petals are 60 degrees apart, or 1.05 radians, and each spreads 0.5 to either side, so
    // neighbours almost touch and the light between them is held in.
    scene.mesh.quad(at(0.05, 0.02), at(0.14, 0.09, -0.5), at(0.2, 0.2), at(0.14, 0.09, 0.5), paper, {
      shines: true,
      material: 'leaves',
    })
  }
  scene.light([x, y + 0.14, z], 0.3, 0.45)
}

/** They drift in small groups; beyond the town one sees nothing of them but their light. */
function riverLamps(scene: Scene): void {
  forEachCell((cell, column, row) => {
    const isLake = column > 41
    // A water cell gets lamps in about 30 of 100 cases beyond column 41 and in 11 of 100
    // elsewhere. The first lamp of a chosen cell is certain, the other two come with a chance of
    // 0.6.
    if (cell !== '~' || chance(column, row, 81) > (isLake ? 0.3 : 0.11)) return
    for (let i = 0; i < 3; i++) {
      const [x, z] = [1, 2].map((k) => chance(column, row, i, k) * 0.8 + 0.1) as [number, number]
      if (i === 0 || chance(column, row, i, 3) < 0.6)
        riverLamp(scene, [(column + x) * CELL, WATER_Y, (row + z) * CELL], column + row * 3.1 + i)
    }
  })
  for (let i = 0; i < 60; i++) {
    // The power of 1.5 draws the lights towards the town: a chance of 0.5 gives about 7.8 columns
    // out instead of 11. Height, size and strength repeat those in riverLamp, so near and far
    // lights match.
    const [x, z] = [COLUMNS + 1 + 22 * chance(i, 82) ** 1.5, 13 + (ROWS + 8) * chance(i, 83)]
    scene.light([x * CELL, WATER_Y + 0.14, z * CELL], 0.3, 0.45)
  }
}

function boat(scene: Scene, [column, row, degrees]: (typeof BOATS)[number]): void {
  const seed = column * 3 + row
  const angle = (degrees * Math.PI) / 180
  const [c, s] = [Math.cos(angle), Math.sin(angle)]
  // Positive degrees turn a boat to the right seen from above: at 90 its length points south,
  // whereas one quarter turn of a thing points north.
  const at = (along: number, up: number, across: number): Spot => [
    column * CELL + c * along - s * across,
    WATER_Y + up,
    row * CELL + s * along + c * across,
  ]
  const hull = hex('#2b2622')
  const parts = 8
  // Gives one cross-section of the hull. Amidships it is 0.58 to a side, with the keel at -0.12
  // and the rim at 0.3; at both ends it narrows to about 0.16 while the keel rises to 0.1 and the
  // rim to 0.58.
  const line = (i: number) => {
    const along = -2.2 + (4.4 * i) / parts
    const share = Math.abs(along) / 2.2
    return {
      along,
      half: 0.58 * (1 - share ** 3 * 0.72),
      keel: -0.12 + 0.22 * share ** 2,
      rim: 0.3 + 0.28 * share ** 2.4,
    }
  }
  for (let i = 0; i < parts; i++) {
    const [p, q] = [line(i), line(i + 1)]
    for (const side of [-1, 1]) {
      // Mirroring a flank would turn its faces round, so for the other side the corners are
      // swapped in pairs. Callers can then list them as for the positive side; the inner wall is
      // listed from q to p because it faces inwards.
      const quad = (a: Spot, b: Spot, d: Spot, e: Spot, colour: Colour) =>
        side > 0 ? scene.mesh.quad(a, b, d, e, colour) : scene.mesh.quad(b, a, e, d, colour)
      quad(
        at(p.along, p.keel, side * p.half * 0.7),
        at(q.along, q.keel, side * q.half * 0.7),
        at(q.along, q.rim, side * q.half),
        at(p.along, p.rim, side * p.half),
        hull,
      )
      quad(
        at(q.along, 0.06, side * q.half * 0.75),
        at(p.along, 0.06, side * p.half * 0.75),
        at(p.along, p.rim, side * p.half * 0.93),
        at(q.along, q.rim, side * q.half * 0.93),
        shade(hull, 1.4),
      )
      quad(
        at(p.along, p.rim, side * p.half),
        at(q.along, q.rim, side * q.half),
        at(q.along, q.rim, side * q.half * 0.93),
        at(p.along, p.rim, side * p.half * 0.93),
        TIMBER_PALE,
      )
    }
    scene.mesh.quad(
      at(p.along, 0.08, p.half * 0.8),
      at(q.along, 0.08, q.half * 0.8),
      at(q.along, 0.08, -q.half * 0.8),
      at(p.along, 0.08, -p.half * 0.8),
      TIMBER,
    )
  }
  // The black canopy.
  const ribs = 7
  for (let k = 0; k < 3; k++) {
    // Sections start 0.6 apart and are 0.61 long with the added 0.06, so they overlap by a
    // hundredth. The middle one is 0.06 higher, so its edge stands over the other two.
    const [a, b] = [-0.95 + k * 0.6, -0.4 + k * 0.6]
    for (let i = 0; i < ribs; i++) {
      const [u, v] = [i, i + 1].map((n) => (n / ribs) * Math.PI) as [number, number]
      const high = 0.95 + (k === 1 ? 0.06 : 0)
      const spot = (along: number, turn: number) =>
        at(along, 0.28 + Math.sin(turn) * (high - 0.28), Math.cos(turn) * 0.56)
      const tone = shade(hex('#2e2d2b'), 0.9 + 0.25 * chance(seed, i, k))
      scene.mesh.quad(spot(a, u), spot(b + 0.06, u), spot(b + 0.06, v), spot(a, v), tone, { thin: true })
      // The same patch in reverse order is the inside of the canopy, darker than the outside.
      scene.mesh.quad(spot(b + 0.06, u), spot(a, u), spot(a, v), spot(b + 0.06, v), shade(tone, 0.6), {
        thin: true,
      })
    }
  }
  scene.beam(at(1.5, 0.3, 0.1), at(1.75, 1.5, 0.15), 0.025, TIMBER)
  scene.lantern(at(1.75, 1.5, 0.15), 0.15, chance(seed) < 0.4, 1.7)
  // The far end goes 0.05 under the water and lies 0.75 from the middle, outside the hull, which
  // is 0.58 wide there at most.
  scene.beam(at(-2.3, 0.55, 0), at(-0.2, -0.05, 0.75), 0.025, TIMBER_PALE)
}

/** The opera's stage: a platform behind posts, empty and lit. */
function stage(scene: Scene, x0: number, z0: number, x1: number, z1: number): void {
  const y = GROUND_Y
  const middle = (x0 + x1) / 2
  const half = (x1 - x0) / 2
  const front = new Front(scene.mesh, 'S', middle, y, z1)
  const deep = z1 - z0
  front.panel([-half, half], [0, 1.1], -0.05, (a, b) => shade(STONE, 0.7 + 0.3 * chance(a * 9, b * 3)))
  for (const side of ['E', 'W'] as const) {
    const wall = new Front(scene.mesh, side, side === 'E' ? x1 : x0, y, (z0 + z1) / 2)
    wall.panel([-deep / 2, deep / 2], [0, 1.1], -0.05, (a, b) =>
      shade(STONE, 0.7 + 0.3 * chance(a * 9, b * 3)),
    )
  }
  scene.mesh.sheet(
    [x0, y + 1.1, z1],
    [x1, y + 1.1, z1],
    [x1, y + 1.1, z0],
    [x0, y + 1.1, z0],
    0.8,
    (a) => shade(TIMBER_PALE, 0.7 + 0.4 * chance(a * 14)),
    { gloss: 0.5 },
  )
  // This edge covers the seam between the boards at 1.1 and the wall below, and stands 0.04 above
  // the boards.
  front.block([-half - 0.1, half + 0.1], [1.0, 1.14], [-0.1, 0.12], TIMBER_RED, {}, 'ftblr')
  // The back, with two doors for coming and going.
  const back = new Front(scene.mesh, 'S', middle, y + 1.1, z0 + 1)
  back.panel([-half, half], [0, 3.6], 0, (a) => shade(TIMBER_RED, 0.75 + 0.25 * chance(a * 8)))
  back.pane('scroll', 0, [-0.9, 0.9], [0.7, 2.9], 0.03)
  for (const side of [-1, 1]) {
    back.pane('leaf', 4, [side * 2.5 - 0.45, side * 2.5 + 0.45], [0, 2.4], 0.04, { lit: 1 })
    back.pane('board', side > 0 ? 4 : 5, [side * 2.5 - 0.7, side * 2.5 + 0.7], [2.5, 2.9], 0.05)
    scene.light(back.at(side * 2.5, 1.5, 0.7), 1.2)
  }
  for (const u of [-half + 0.2, -1.45, 1.45, half - 0.2]) {
    const [x, , z] = front.at(u, 0, -0.25)
    // The columns stand on the boards and end at 4.6 above the ground, inside the beam that spans
    // 4.35 to 4.65.
    scene.lathe(
      [x, y + 1.1, z],
      [
        [0.2, 0],
        [0.15, 0.14],
        [0.14, 0.16],
        [0.13, 3.5],
      ],
      8,
      TIMBER_RED,
    )
  }
  front.block([-half, half], [4.35, 4.65], [-0.4, -0.1], shade(TIMBER_RED, 0.9), {}, 'ftblrk')
  front.pane('board', 0, [-1.2, 1.2], [4.05, 4.72], 0.02)
  for (const u of [-2.4, -0.8, 0.8, 2.4]) scene.lantern(front.at(u, 4.32, 0.05), 0.24, true, 2.6)
  tiledRoof(scene, {
    east: true,
    from: x0,
    to: x1,
    low: z0,
    high: z1,
    eave: y + 4.75,
    over: [0.8, 0.8, 0.3, 1],
    seed: 3,
    pitch: 0.8,
    open: true,
  })
}

/** The tower that is seen from everywhere. */
function pagoda(scene: Scene, x0: number, z0: number, x1: number, z1: number): void {
  const [x, z] = [(x0 + x1) / 2, (z0 + z1) / 2]
  let y = GROUND_Y
  // Half widths and height of each storey. Only the lowest follows the plot; the others are fixed,
  // so the plot must be wide enough for the tower to narrow upwards.
  const tiers = [
    [(x1 - x0) / 2 - 0.2, (z1 - z0) / 2 - 0.2, 4.2],
    [2.3, 1.9, 3],
    [1.9, 1.6, 2.7],
    [1.5, 1.3, 2.5],
  ] as const
  tiers.forEach(([hx, hz, high], tier) => {
    for (const side of ['N', 'E', 'S', 'W'] as const) {
      // One is half the length of the face, the other its distance from the middle. The east face
      // of the second storey is 1.9 to either side and stands 2.3 out.
      const wide = side === 'N' || side === 'S' ? hx : hz
      const far = side === 'N' || side === 'S' ? hz : hx
      const front = new Front(
        scene.mesh,
        side,
        x + (side === 'E' ? far : side === 'W' ? -far : 0),
        y,
        z + (side === 'S' ? far : side === 'N' ? -far : 0),
      )
      front.panel([-wide, wide], [0, high], 0, (a, b) =>
        mix(PLASTER, STAIN, 0.35 * chance(tier, a * 5, b * 5)),
      )
      front.block([-wide, wide], [0, 0.5], [0, 0.06], tier ? TIMBER_RED : STONE_DARK, {}, 'ftlr')
      // A bay is about 1.6 wide: a half width of 2.3 gives three, centred at -1.53, 0 and 1.53.
      // There is at least one, so a narrow face still gets its window.
      const count = Math.max(1, Math.round(wide / 0.8))
      for (let i = 0; i < count; i++) {
        const middle = -wide + ((i + 0.5) * 2 * wide) / count
        if (tier > 0)
          front.pane('window', 4 + i, [middle - 0.45, middle + 0.45], [0.8, 1.85], 0.04, { lit: 1 })
        else if (i % 2) front.pane('grille', i, [middle - 0.45, middle + 0.45], [2, 2.8], 0.04)
      }
      if (tier > 0) scene.lantern(front.at(0, high - 0.25, 0.6), 0.22, false, 1.6)
    }
    // The ridge follows the longer side. When that runs north to south, x and z change places in
    // all four limits.
    const east = hx >= hz
    const ridge = {
      east,
      from: (east ? x : z) - (east ? hx : hz),
      to: (east ? x : z) + (east ? hx : hz),
      low: (east ? z : x) - (east ? hz : hx),
      high: (east ? z : x) + (east ? hz : hx),
    }
    const last = tier === tiers.length - 1
    tiledRoof(scene, {
      ...ridge,
      eave: y + high,
      over: [0.9, 0.9, 0.9, 0.9],
      seed: tier,
      pitch: last ? 1.1 : 0.42,
      open: false,
    })
    // Leaves 0.35 for a lower roof before the next storey starts. After the last storey nothing is
    // added, so y ends at the top eave, 13.45 above the ground, and the finial below is measured
    // from there.
    y += high + (last ? 0 : 0.35)
  })
  scene.lathe(
    [x, y + 1.3, z],
    [
      [0.24, 0],
      [0.12, 0.3],
      [0.22, 0.5],
      [0.08, 0.8],
      [0.14, 1],
      [0.02, 1.7],
    ],
    8,
    hex('#b58a3c'),
  )
}

export function buildThings(scene: Scene): void {
  THINGS.forEach(([kind, column, row, turn = 0], i) => {
    const [x, z] = [column * CELL, row * CELL]
    // The cosine and sine of the quarter turns are written out, so they are exact. At turn 1 the
    // along axis points north and what faced south faces east. Turns of 4 and more wrap round, but
    // a negative one would find no row.
    const [c, s] = [
      [1, 0],
      [0, -1],
      [-1, 0],
      [0, 1],
    ][turn % 4] as [number, number]
    const at: Place = (along, up, across) => [
      x + c * along - s * across,
      GROUND_Y + up,
      z + s * along + c * across,
    ]
    // The seed comes from the place in the list, so a thing inserted in the middle of THINGS
    // changes the look of those after it.
    BUILD[kind](scene, at, i * 2.7 + 0.4)
  })
  for (const each of BOATS) boat(scene, each)
  riverLamps(scene)
  archway(scene)
  for (const [kind, column, row, lastColumn, lastRow] of LANDMARKS) {
    const build = kind === 'stage' ? stage : pagoda
    // The last column and row belong to the landmark, so one is added to reach their far edge:
    // columns 3 to 5 span 3 to 6 cells.
    build(scene, column * CELL, row * CELL, (lastColumn + 1) * CELL, (lastRow + 1) * CELL)
  }
}
