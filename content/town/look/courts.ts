/*
 * Builds the walls, gates and open halls of the courts, and the raised floors with the stairs that
 * lead to them. `buildLook` calls `buildCourtWalls`, `buildHalls` and `buildUpper` on one scene,
 * and each adds triangles and lamps to it. The layout comes from the grid, ground and plan
 * modules; here it is turned into shapes, mostly through a `Front`, which places things by how far
 * along a wall, how high and how far out they are. Details that vary are drawn from `chance` with
 * numbers made from the place, so they come out the same in each run.
 */
import { CELL, cellAt, GROUND_Y, OPPOSITE, SIDES, STEP, spaceOf, UPPER_Y } from '../grid'
import {
  allStairs,
  courtWalls,
  GATEHOUSE_DEPTH,
  hallPillars,
  halls,
  OPENING_WIDTH,
  sidePoint,
  WALL_HALF,
} from '../ground'
import { isUpperCell, type Side, UPPER } from '../plan'
import {
  CINNABAR,
  type Colour,
  chance,
  hex,
  INK,
  mix,
  PLASTER,
  STAIN,
  STONE,
  STONE_DARK,
  shade,
  TILE,
  TILE_LIGHT,
  TIMBER,
  TIMBER_PALE,
  TIMBER_RED,
} from './colour'
import { BAY, groundBay, oldWall, plaster, streetBay, wallLantern, waterBay } from './facades'
import { Front, type Look, POLE, type Spot } from './Mesh'
import { PANES, type Region } from './panes'
import { tiledRoof } from './roof'
import type { Scene } from './Scene'

const HIGH = 2.55

/** Tiles on top of a wall, sloping to both sides. */
export function coping(
  scene: Scene,
  [x0, z0, x1, z1]: readonly [number, number, number, number],
  y: number,
): void {
  // The wall runs along its longer side. `place` then hides which axis that is, so the rest is
  // written once for both directions.
  const east = x1 - x0 > z1 - z0
  const [from, to] = east ? [x0, x1] : [z0, z1]
  const middle = east ? (z0 + z1) / 2 : (x0 + x1) / 2
  const REACH = 0.3
  const place = (along: number, across: number, up: number): Spot =>
    east ? [along, y + up, middle + across] : [middle + across, y + up, along]
  const columns = Math.max(2, Math.round((to - from) / 0.28))
  for (let i = 0; i < columns; i++) {
    const [a, c] = [i, i + 1].map((n) => from + ((to - from) * n) / columns) as [number, number]
    // Each column has a crease along its middle, 0.04 higher than its edges, which makes the row
    // look rounded.
    const b = (a + c) / 2
    for (const side of [-1, 1]) {
      const quad = (...[p, q, r, s]: [Spot, Spot, Spot, Spot]) => {
        const colour = i % 2 ? TILE : TILE_LIGHT
        // Swapping the axes turns the order of the corners around, and so does changing to the
        // other slope; where both happen they cancel out. The tiles must face up on both slopes.
        if (side > 0 === east) scene.mesh.quad(p, q, r, s, colour)
        else scene.mesh.quad(q, p, s, r, colour)
      }
      quad(place(a, REACH * side, 0), place(b, REACH * side, 0.04), place(b, 0, 0.24), place(a, 0, 0.2))
      quad(place(b, REACH * side, 0.04), place(c, REACH * side, 0), place(c, 0, 0.2), place(b, 0, 0.24))
    }
  }
  for (const side of [-1, 1]) {
    const [p, q, r, s] = [
      place(from, REACH * side, 0),
      place(to, REACH * side, 0),
      place(to, 0.14 * side, -0.06),
      place(from, 0.14 * side, -0.06),
    ]
    if (side > 0 === east) scene.mesh.quad(q, p, s, r, shade(TILE, 0.7))
    else scene.mesh.quad(p, q, r, s, shade(TILE, 0.7))
  }
  scene.post(place((from + to) / 2, 0, 0.18), 0.01, 0.01, TILE)
}

/** A round opening in a wall. */
function moonGate(front: Front, seed: number): void {
  const radius = 1.08
  const centre = 0.98
  const parts = 22
  // The circle's lowest point lies 0.1 under the ground, so the ring begins where it crosses the
  // ground: asin(-0.98 / 1.08) is about -65 degrees. From there it sweeps some 310 degrees over
  // the top, in 22 parts of about 14.
  const start = Math.asin(-centre / radius)
  const colour = plaster(seed, 0, HIGH)
  const rim = (angle: number, size: number) =>
    [Math.cos(angle) * size, centre + Math.sin(angle) * size] as const
  /** Where a ray from the middle leaves the wall's piece. */
  const border = (angle: number) => {
    const [c, s] = [Math.cos(angle), Math.sin(angle)]
    // The ray ends at the nearer of the side edge and the top or bottom edge. The tiny lower bound
    // keeps a level or upright ray from dividing by zero.
    const size = Math.min(
      BAY / Math.max(1e-6, Math.abs(c)),
      (s > 0 ? HIGH - centre : centre) / Math.max(1e-6, Math.abs(s)),
    )
    return [c * size, centre + s * size] as const
  }
  for (let i = 0; i < parts; i++) {
    const [a, b] = [i, i + 1].map((n) => start + ((Math.PI - 2 * start) * n) / parts) as [number, number]
    const [p, q, r, s] = [rim(a, radius), border(a), border(b), rim(b, radius)]
    // Nothing may go below the ground: the brick ring is wider than the opening and would start
    // about 0.12 under it.
    const at = ([along, up]: readonly [number, number], out: number) => front.at(along, Math.max(0, up), out)
    const tone = (up: number): Colour => colour(0.5 + a / 9, up / HIGH)
    front.mesh.quad(at(p, 0), at(q, 0), at(r, 0), at(s, 0), [tone(p[1]), tone(q[1]), tone(r[1]), tone(s[1])])
    // A ring of grey brick around it, and the depth of the wall.
    const [inner, outer] = [rim(a, radius + 0.13), rim(b, radius + 0.13)]
    front.mesh.quad(
      at(p, 0.03),
      at(inner, 0.03),
      at(outer, 0.03),
      at(s, 0.03),
      shade(STONE_DARK, 0.9 + 0.2 * (i % 2)),
    )
    // Reaches back only to the middle of the wall. The gate on the other face brings the other
    // half, so both must be drawn.
    front.mesh.quad(at(p, 0.03), at(s, 0.03), at(s, -WALL_HALF), at(p, -WALL_HALF), STONE_DARK)
  }
}

function gatehouse(scene: Scene, front: Front, seed: number): void {
  // Here `front` stands on the middle line of the wall, unlike in `moonGate`, where it stands on
  // the surface. So the surfaces lie `half` out, and each of the two faces draws the passage back
  // to the middle.
  const half = GATEHOUSE_DEPTH / 2
  const gap = OPENING_WIDTH / 2
  for (const face of [front, new Front(scene.mesh, OPPOSITE[front.side], ...origin(front))]) {
    for (const [from, to] of [
      [-BAY - 0.15, -gap],
      [gap, BAY + 0.15],
    ] as const) {
      face.panel([from, to], [0, 2.9], half, plaster(seed, 0, 2.9))
      face.block([from, to], [0, 0.42], [half, half + 0.05], STONE_DARK, {}, 'ftlr')
    }
    face.panel([-gap, -gap + 0.001], [0, 0.01], half, STONE)
    face.panel([-gap, gap], [2.55, 2.95], half - 0.06, shade(TIMBER, 0.8))
    face.pane('board', chance(seed, 8) * 7, [-0.66, 0.66], [2.56, 2.93], half + 0.02)
    // The inner faces of the posts, and the ceiling.
    face.mesh.quad(
      face.at(-gap, 0, half),
      face.at(-gap, 0, 0),
      face.at(-gap, 2.55, 0),
      face.at(-gap, 2.55, half),
      mix(PLASTER, STAIN, 0.6),
    )
    face.mesh.quad(
      face.at(gap, 0, 0),
      face.at(gap, 0, half),
      face.at(gap, 2.55, half),
      face.at(gap, 2.55, 0),
      mix(PLASTER, STAIN, 0.6),
    )
    face.mesh.quad(
      face.at(-gap, 2.55, 0),
      face.at(gap, 2.55, 0),
      face.at(gap, 2.55, half),
      face.at(-gap, 2.55, half),
      shade(TIMBER, 0.7),
    )
    scene.lantern(face.at(-gap - 0.08, 2.62, half + 0.28), 0.17, true, 1.3)
    scene.lantern(face.at(gap + 0.08, 2.62, half + 0.28), 0.17, true, 1.3)
  }
  const east = front.side === 'N' || front.side === 'S'
  const [x, , z] = front.at(0, 0, 0)
  const [along, across] = east ? [x, z] : [z, x]
  tiledRoof(scene, {
    east,
    from: along - BAY - 0.2,
    to: along + BAY + 0.2,
    low: across - half,
    high: across + half,
    eave: GROUND_Y + 3,
    over: [0.3, 0.3, 0.5, 0.5],
    seed,
    pitch: 0.85,
  })
}

const origin = (front: Front): [number, number, number] =>
  front.at(0, 0, 0) as unknown as [number, number, number]

export function buildCourtWalls(scene: Scene): void {
  buildWallEnds(scene)
  for (const wall of courtWalls()) {
    const [x, z] = [(wall.x0 + wall.x1) / 2, (wall.z0 + wall.z1) / 2]
    // Depends on the place alone. A second number beside it, as in `chance(seed, 5)`, draws a
    // separate value for another choice.
    const seed = x * 3.3 + z * 7.7
    const sides: [Side, Side] = [wall.side, OPPOSITE[wall.side]]
    const front = (side: Side) => {
      const [dx, dz] = STEP[side]
      return new Front(scene.mesh, side, x + dx * WALL_HALF, GROUND_Y, z + dz * WALL_HALF)
    }
    // A gatehouse has its own roof, so the wall's coping and lantern are skipped.
    if (wall.opening?.gate) {
      gatehouse(scene, new Front(scene.mesh, wall.side, x, GROUND_Y, z), seed)
      continue
    }
    // Decided once for both faces, or a window could be there from one side only. The seed for
    // `oldWall` does differ by side, so the faces need not look alike.
    const window = !wall.opening && chance(seed) < 0.45
    for (const side of sides) {
      const face = front(side)
      if (wall.opening) moonGate(face, seed)
      else {
        oldWall(face, [0, HIGH], seed + sides.indexOf(side), window ? 'window' : 'bare')
        face.panel([-BAY, BAY], [0, 0.36], 0.025, shade(STONE_DARK, 0.9))
        if (window) face.pane('grille', chance(seed, 2) * 3, [-0.52, 0.52], [1.0, 1.86], 0.02)
      }
    }
    const grow = 0.02
    coping(scene, [wall.x0 - grow, wall.z0 - grow, wall.x1 + grow, wall.z1 + grow], GROUND_Y + HIGH)
    if (chance(seed, 5) < 0.22) {
      wallLantern(scene, front(chance(seed, 6) < 0.5 ? sides[0] : sides[1]))
    }
  }
}

/** Posts where a wall turns or meets a house: walls are hollow. */
function buildWallEnds(scene: Scene): void {
  const ends = new Map<string, { at: Spot; walls: number }>()
  for (const wall of courtWalls()) {
    const [x, z] = [(wall.x0 + wall.x1) / 2, (wall.z0 + wall.z1) / 2]
    const face = new Front(scene.mesh, wall.side, x, GROUND_Y, z)
    // Counted apart for the two directions: where walls meet at a corner, each direction still
    // counts one end and a post goes up. Where two walls run on in line, both give the same key,
    // the count is 2 and no post is needed.
    const way = wall.side === 'N' || wall.side === 'S'
    for (const end of [-BAY, BAY]) {
      const at = face.at(end, 0, 0)
      const key = `${way} ${Math.round(at[0] * 10)} ${Math.round(at[2] * 10)}`
      ends.set(key, { at, walls: (ends.get(key)?.walls ?? 0) + 1 })
    }
  }
  for (const { at, walls } of ends.values()) {
    // A little slimmer than the wall, so its sides do not lie in one plane with the wall's faces
    // and flicker.
    if (walls === 1) scene.post(at, WALL_HALF - 0.015, HIGH, mix(PLASTER, STAIN, 0.06))
  }
}

/** Open halls: a roof on posts over one side of each court. */
export function buildHalls(scene: Scene): void {
  const EAVE = 3.45
  for (const { column, row, columns, rows, open } of halls()) {
    const [x0, z0] = [column * CELL, row * CELL]
    const [x1, z1] = [x0 + columns * CELL, z0 + rows * CELL]
    const faces = (side: Side) => open.includes(side)
    const over = (side: Side) => (faces(side) ? 0.7 : 0.1)
    const east = columns > rows
    tiledRoof(scene, {
      east,
      from: east ? x0 : z0,
      to: east ? x1 : z1,
      low: east ? z0 : x0,
      high: east ? z1 : x1,
      eave: GROUND_Y + EAVE,
      over: east
        ? [over('W'), over('E'), over('N'), over('S')]
        : [over('N'), over('S'), over('W'), over('E')],
      seed: x0 + z0,
      open: true,
    })
    for (const side of SIDES) {
      const length = side === 'N' || side === 'S' ? columns : rows
      const middle = {
        N: [(x0 + x1) / 2, z0],
        S: [(x0 + x1) / 2, z1],
        W: [x0, (z0 + z1) / 2],
        E: [x1, (z0 + z1) / 2],
      }[side] as [number, number]
      const front = new Front(scene.mesh, side, middle[0], GROUND_Y, middle[1])
      const half = (length * CELL) / 2
      if (!faces(side)) continue
      front.block([-half, half], [EAVE - 0.34, EAVE - 0.08], [-0.12, 0.12], TIMBER_RED, {}, 'ftblrk')
      for (const along of [-half + 0.16, half - 0.16]) pillar(scene, front.at(along, 0, -0.05))
      // Carved braces under the beam.
      for (let i = 0; i < length; i++) {
        const from = -half + i * CELL + 0.16
        const to = from + CELL - 0.32
        for (const out of [0.02, -0.02]) {
          const face = out > 0 ? front : new Front(scene.mesh, OPPOSITE[side], ...origin(front))
          const bars = 9
          for (let k = 0; k <= bars; k++) {
            const at = from + ((to - from) * k) / bars
            // The bars hang lowest at the ends of the cell and are shortest in its middle, like an
            // arch: 0.16 + 0.3 = 0.46 at k = 0, and about 0.164 at k = 4.
            const drop = 0.16 + 0.3 * Math.abs(k / bars - 0.5) ** 2 * 4
            face.panel([at - 0.018, at + 0.018], [EAVE - 0.34 - drop, EAVE - 0.34], 0.02, TIMBER, {}, 9)
          }
          face.panel([from, to], [EAVE - 0.47, EAVE - 0.44], 0.022, TIMBER, {}, 9)
        }
      }
      for (let i = 0; i < length; i++) {
        const at = front.at(-half + (i + 0.5) * CELL, EAVE - 0.4, 0.02)
        // Lanterns hang in every other cell. Their colour depends on the hall and not on the cell,
        // so one hall has one colour.
        if ((i + column) % 2 === 0) scene.lantern([at[0], at[1], at[2]], 0.22, (column + row) % 2 === 0, 2.3)
      }
    }
    // An altar's glow at the back.
    const back = SIDES.find((side) => faces(OPPOSITE[side])) ?? 'N'
    const at = {
      N: [(x0 + x1) / 2, z0],
      S: [(x0 + x1) / 2, z1],
      W: [x0, (z0 + z1) / 2],
      E: [x1, (z0 + z1) / 2],
    }[back] as [number, number]
    // A house's wall stands on the line between the cells, a court's reaches over it.
    const [dx, dz] = STEP[back]
    // Looks at the cell just beyond the back, at the hall's first column or row: for a back to the
    // east that is `column + columns`, to the north `row - 1`. Before a court wall everything
    // moves `WALL_HALF` into the hall, or the scroll and the table would sink into it.
    const isHouse = cellAt(dx > 0 ? column + columns : column + dx, dz > 0 ? row + rows : row + dz) === '#'
    const wall = new Front(scene.mesh, OPPOSITE[back], at[0], GROUND_Y, at[1]).moved(
      0,
      0,
      isHouse ? 0 : WALL_HALF,
    )
    wall.pane('scroll', chance(x0, z0) * 2, [-0.5, 0.5], [1.15, 2.75], 0.06)
    wall.block([-0.9, 0.9], [0.78, 0.86], [0, 0.24], TIMBER_RED, { gloss: 0.4 })
    wall.block([-0.8, -0.7], [0, 0.78], [0, 0.2], TIMBER, {}, 'flr')
    wall.block([0.7, 0.8], [0, 0.78], [0, 0.2], TIMBER, {}, 'flr')
    for (const along of [-0.6, 0.6]) {
      wall.block([along - 0.03, along + 0.03], [0.86, 1.06], [0.1, 0.16], CINNABAR, {}, 'ftlr')
      wall.block(
        [along - 0.016, along + 0.016],
        [1.07, 1.13],
        [0.11, 0.14],
        hex('#ffd27a'),
        { shines: true },
        'ftlr',
      )
    }
    // The flames themselves light nothing; this lamp does it for them. As it has no halo, the bake
    // does not cut the mesh finer around it.
    scene.light(wall.at(0, 1.4, 0.5), 1.2)
  }
  for (const { x, z } of hallPillars()) pillar(scene, [x, GROUND_Y, z])
}

function pillar(scene: Scene, [x, y, z]: Spot): void {
  const foot = [
    [0.22, 0],
    [0.24, 0.08],
    [0.17, 0.16],
  ] as const
  scene.lathe([x, y, z], foot, 8, STONE)
  const shaft = [
    [0.13, 0],
    [0.12, 3.2],
  ] as const
  // Starts 0.02 inside the foot. Its top comes to 3.34 over the ground, inside the beam on a
  // hall's open side, which spans 3.11 to 3.37.
  scene.lathe([x, y + 0.14, z], shaft, 8, TIMBER_RED)
}

/** Floors above the ground, what carries them, and the stairs up. */
export function buildUpper(scene: Scene): void {
  const { mesh } = scene
  const y = UPPER_Y
  for (const [row, from, to] of UPPER) {
    for (let column = from; column <= to; column++) {
      const [x0, z0] = [column * CELL, row * CELL]
      // A dark layer under the planks: without it one could look down through the gaps of 0.02
      // between them.
      mesh.quad(
        [x0, y - 0.06, z0 + CELL],
        [x0 + CELL, y - 0.06, z0 + CELL],
        [x0 + CELL, y - 0.06, z0],
        [x0, y - 0.06, z0],
        INK,
      )
      const planks = 8
      for (let i = 0; i < planks; i++) {
        const [a, b] = [z0 + (CELL * i) / planks + 0.01, z0 + (CELL * (i + 1)) / planks - 0.01]
        const tone = shade(TIMBER_PALE, 0.55 + 0.4 * chance(column, row, i))
        mesh.quad([x0, y, b], [x0 + CELL, y, b], [x0 + CELL, y, a], [x0, y, a], tone, { gloss: 0.35 })
      }
      const solid = cellAt(column, row) === '#'
      if (!solid) {
        mesh.sheet(
          [x0, y - 0.22, z0],
          [x0 + CELL, y - 0.22, z0],
          [x0 + CELL, y - 0.22, z0 + CELL],
          [x0, y - 0.22, z0 + CELL],
          1.25,
          shade(TIMBER, 0.75),
        )
        for (const share of [0.2, 0.8]) {
          scene.beam([x0, y - 0.3, z0 + share * CELL], [x0 + CELL, y - 0.3, z0 + share * CELL], 0.08)
        }
        if ((column + row) % 2 === 0) scene.lantern([x0 + CELL / 2, y - 0.3, z0 + CELL / 2], 0.2, true, 2)
      }
      for (const side of SIDES) {
        const [c, r] = [column + STEP[side][0], row + STEP[side][1]]
        const middle = sidePoint(column, row, side)
        const front = new Front(mesh, side, middle.x, GROUND_Y, middle.z)
        const beyond = cellAt(c, r)
        const seed = column * 7.3 + row * 3.1 + SIDES.indexOf(side)
        // A house under the floor gets its ground-floor wall here, towards whatever is not a
        // house: one kind over water, one on a street, a plain one elsewhere. It stops 0.2 under
        // the floor.
        if (solid && beyond !== '#' && !(isUpperCell(c, r) && beyond === '#')) {
          if (beyond === '~') waterBay(scene, front, y - GROUND_Y - 0.2, seed)
          else
            groundBay(
              scene,
              front,
              spaceOf(beyond) === 'street' ? streetBay(seed) : 'plain',
              y - GROUND_Y - 0.2,
              seed,
            )
        }
        if (isUpperCell(c, r)) continue
        // A stair arrives here if it climbs towards this cell and the middle of the edge lies
        // within its ground plan: one that climbs north opens a south edge. There the railing is
        // left out, but the edge board stays.
        const stairs = allStairs().some(
          (s) =>
            s.climb === OPPOSITE[side] &&
            middle.x >= s.x0 &&
            middle.x <= s.x1 &&
            middle.z >= s.z0 &&
            middle.z <= s.z1,
        )
        front.block(
          [-BAY, BAY],
          [y - GROUND_Y - 0.24, y - GROUND_Y + 0.02],
          [-0.02, 0.1],
          TIMBER,
          {},
          'ftblr',
        )
        // The railing measures from its own foot, so the front is lifted from the ground to the
        // floor.
        if (!stairs && beyond !== '#') balustrade(front.moved(0, y - GROUND_Y))
        else if (!stairs && !isUpperCell(c, r)) balustrade(front.moved(0, y - GROUND_Y))
      }
    }
  }
  for (const stairs of allStairs()) {
    const [dx, dz] = STEP[stairs.climb]
    const length = dx ? stairs.x1 - stairs.x0 : stairs.z1 - stairs.z0
    const foot = {
      x: dx ? (dx > 0 ? stairs.x0 : stairs.x1) : (stairs.x0 + stairs.x1) / 2,
      z: dz ? (dz > 0 ? stairs.z0 : stairs.z1) : (stairs.z0 + stairs.z1) / 2,
    }
    // Looking up the stairs: out of the wall is back down.
    const front = new Front(mesh, OPPOSITE[stairs.climb], foot.x, GROUND_Y, foot.z)
    const steps = 18
    const rise = (UPPER_Y - GROUND_Y) / steps
    const run = length / steps
    for (let i = 0; i < steps; i++) {
      // Going up is going into the wall, so depths are negative. The last step ends level with the
      // upper floor, and the risers start 0.02 lower to overlap the step before.
      const depth = [-(i + 1) * run, -i * run] as const
      front.block(
        [-1.12, 1.12],
        [i * rise - 0.02, (i + 1) * rise],
        depth,
        shade(STONE, 0.75 + 0.3 * chance(foot.x, i)),
        { gloss: 0.4 },
        'ft',
      )
    }
    for (const side of [-1, 1]) {
      /** A place on the wall beside the steps: its share of the way up, the height over the steps, and how far out. */
      const at = (share: number, up: number, out: number) =>
        front.at(side * out, share * (UPPER_Y - GROUND_Y) + up, -share * length)
      // Measures height from the ground, not from the steps: `at` adds the rise and this takes it
      // off again, so `flat(1, 0.36, 1.28)` ends 0.36 over the ground.
      const flat = (share: number, up: number, out: number) =>
        at(share, up - share * (UPPER_Y - GROUND_Y), out)
      const face = (
        corners: readonly [Spot, Spot, Spot, Spot],
        isOuter: boolean,
        colour: Colour,
        look?: Look,
      ) => {
        const [a, b, c, d] = corners
        // Corners are given from foot to top, which runs left to right on one side of the stairs
        // and right to left on the other, and inner faces look the opposite way. Where both apply,
        // the order is right again.
        if (isOuter === side < 0) mesh.quad(b, a, d, c, colour, look)
        else mesh.quad(a, b, c, d, colour, look)
      }
      const whitewash = plaster(foot.x + side, 0, 3)
      const outer = [flat(0, 0, 1.25), flat(1, 0, 1.25), at(1, 0.4, 1.25), at(0, 0.4, 1.25)] as const
      // On one side the list starts at the top of the stairs, so that the sheet looks outwards.
      // That is why the colour turns `along` round there: 0 must be the foot, where the wall is
      // lowest and `up` has to shrink with it.
      const [a, b, c, d] = side < 0 ? [outer[1], outer[0], outer[3], outer[2]] : outer
      mesh.sheet(a, b, c, d, 0.7, (along, up) => whitewash(along, up * (side < 0 ? 1 - along : along)))
      // A course of stone below, tiles on top: one sees from afar that it is stairs.
      face([flat(0, 0, 1.28), flat(1, 0, 1.28), flat(1, 0.36, 1.28), flat(0, 0.36, 1.28)], true, STONE_DARK)
      const parts = 8
      for (let i = 0; i < parts; i++) {
        const [from, to] = [i / parts, (i + 1) / parts]
        const tiles = i % 2 ? TILE : TILE_LIGHT
        // Stands at 1.1 while the steps reach 1.12, so no slit opens between them.
        face(
          [at(from, 0, 1.1), at(to, 0, 1.1), at(to, 0.4, 1.1), at(from, 0.4, 1.1)],
          false,
          mix(PLASTER, STAIN, 0.5),
        )
        face(
          [at(from, 0.38, 1.33), at(to, 0.38, 1.33), at(to, 0.5, 1.33), at(from, 0.5, 1.33)],
          true,
          shade(tiles, 0.8),
        )
        face(
          [at(from, 0.38, 1.04), at(to, 0.38, 1.04), at(to, 0.5, 1.04), at(from, 0.5, 1.04)],
          false,
          shade(tiles, 0.8),
        )
        face(
          [at(from, 0.38, 1.25), at(to, 0.38, 1.25), at(to, 0.38, 1.33), at(from, 0.38, 1.33)],
          true,
          shade(TILE, 0.6),
        )
        face([at(from, 0.5, 1.33), at(to, 0.5, 1.33), at(to, 0.5, 1.04), at(from, 0.5, 1.04)], true, tiles)
      }
      const window = { material: 'panes' as const, picture: PANES.grille[side < 0 ? 1 : 2] as Region }
      // Both are shares of the way up, so 0.95 units are divided by the length: the window stays
      // as wide on longer stairs.
      const [near, far] = [0.7, 0.7 + 0.95 / length]
      face(
        [flat(near, 1.15, 1.27), flat(far, 1.15, 1.27), flat(far, 1.95, 1.27), flat(near, 1.95, 1.27)],
        true,
        [1, 1, 1],
        window,
      )
    }
    // Stands on the tiles at the foot of one wall, whose top is 0.5 high there. The lantern's body
    // spans 1.335 to 1.65 above this place, so the post's head at 1.5 ends inside it.
    const lamp = front.at(1.18, 0.5, 0)
    scene.post(lamp, 0.06, 1.5, TIMBER, 0.06, POLE)
    scene.lantern([lamp[0], lamp[1] + 1.75, lamp[2]], 0.18, false, 1.4)
  }
}

/**
 * The front must have its foot at floor height. Depths are negative, so the railing stands over
 * the floor and not over the drop.
 */
function balustrade(front: Front): void {
  for (const along of [-BAY + 0.06, BAY - 0.06]) {
    front.block([along - 0.06, along + 0.06], [0, 1.02], [-0.16, -0.04], TIMBER_RED, {}, 'ftlrk')
  }
  front.block([-BAY, BAY], [0.86, 0.94], [-0.15, -0.05], TIMBER_RED, {}, 'ftbk')
  front.block([-BAY, BAY], [0.12, 0.17], [-0.13, -0.07], TIMBER, {}, 'ftk')
  const bars = 11
  // Runs from 1 to 10, as the end posts take the places at both edges. The bars fill just the
  // space from the lower rail at 0.17 to the handrail at 0.86.
  for (let i = 1; i < bars; i++) {
    const at = -BAY + (2 * BAY * i) / bars
    front.block([at - 0.022, at + 0.022], [0.17, 0.86], [-0.12, -0.08], TIMBER, {}, 'fk')
  }
  front.block([-BAY, BAY], [0.5, 0.54], [-0.125, -0.075], TIMBER, {}, 'fk')
}
