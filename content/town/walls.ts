import type { Point } from './Floor'
import {
  CELL,
  cellAt,
  climbOf,
  type Flat,
  forEachCell,
  GROUND_Y,
  SIDES,
  STEP,
  toWorld,
  UPPER_Y,
} from './grid'
import {
  type CourtWall,
  courtWalls,
  hallPillars,
  halls,
  MARGIN,
  type Obstacle,
  OPENING_WIDTH,
  PILLAR_HALF,
  type Rect,
  rectAt,
  sidePoint,
  WALL_HALF,
  wallPieces,
} from './ground'
import type { Level } from './level'
import { ARCH, isUpperCell, type Side } from './plan'

/** What blocks, in the world: a corner list and three corners a triangle. */
interface Surface {
  positions: number[]
  indices: number[]
}

/** An upright end of a panel of wall. */
interface Post extends Flat {
  foot: number
  top: number
}

const HOUSE = 9
const COURT_WALL = 3
/** From here on a moon gate is too narrow to look through. */
const MOON_GATE = 1.75
const PILLAR = 4
const STAIRS = 1
const RAILING = 0.9
const LOW = 1.2
/** Roofs of open halls, with their beams and eaves, as a camera meets them. */
const [ROOF_FROM, ROOF_TO] = [2.75, 4.5]
const EAVES = 0.7
/** Walls reach below the ground, for rays that run along it. */
const FOOT = 0.5
/** Walls of the ground storey end here where a floor lies over them. */
const UNDER_FLOOR = UPPER_Y - GROUND_Y - 0.4

function addPanel({ positions, indices }: Surface, from: Post, to: Post): void {
  const first = positions.length / 3
  for (const { x, z, foot, top } of [from, to]) positions.push(x, foot, z, x, top, z)
  indices.push(first, first + 2, first + 1, first + 1, first + 2, first + 3)
}

function holds(outline: Obstacle['outline'], x: number, z: number): boolean {
  return outline.every(([ax, az], i) => {
    const [bx, bz] = outline[(i + 1) % outline.length] as [number, number]
    return (bx - ax) * (z - az) - (bz - az) * (x - ax) >= 0
  })
}

/**
 * A wall on every edge of the floor, as high as what stands behind that edge: so nothing is walked into that
 * can be seen, and nothing blocks that cannot. They stand a hair outside, for paths that end on an edge, and end a
 * hair before each other. `gaps` closes that to the camera, which would slip through into a house.
 */
export function buildWalls({ ground, floor, obstacles }: Level): { walls: Surface; gaps: Surface } {
  const solid = courtWalls().flatMap(wallPieces)
  const pillars = hallPillars().map((p) => rectAt(p.x, p.z, 'E', PILLAR_HALF, PILLAR_HALF))
  const HAIR = 0.002

  const heightBehind = (x: number, z: number, y: number, isUnder: boolean): number => {
    const isUpper = Math.abs(y - UPPER_Y) < 0.01
    const obstacle = obstacles.find((o) => (o.upper ?? false) === isUpper && holds(o.outline, x, z))
    if (obstacle) return obstacle.height
    const [column, row] = [Math.floor(x / CELL), Math.floor(z / CELL)]
    const cell = cellAt(column, row)
    if (isUpper) return cell === '#' && !isUpperCell(column, row) ? HOUSE : RAILING
    const inside = ({ x0, z0, x1, z1 }: Rect) => x >= x0 && x <= x1 && z >= z0 && z <= z1
    const top = isUnder || isUpperCell(column, row) ? UNDER_FLOOR : HOUSE
    if (climbOf(cell)) return y > GROUND_Y + 0.01 ? STAIRS : UNDER_FLOOR
    if (solid.some(inside)) return Math.min(top, COURT_WALL)
    if (pillars.some(inside)) return Math.min(top, PILLAR)
    if (cell === '~') return RAILING
    return top
  }

  const walls: Surface = { positions: [], indices: [] }
  /** Where walls end at each corner of the floor, and the way out there. */
  const ends = new Map<Point, { post: Post; out: readonly [x: number, z: number] }[]>()
  const addEnd = (at: Point, post: Post, x: number, z: number) =>
    ends.set(at, [...(ends.get(at) ?? []), { post, out: [x, z] }])
  for (const { a, b, face } of floor.border) {
    const corners = ground.faces[face]?.corners as readonly number[]
    const planOf = (point: Point) =>
      ground.vertices[corners.find((corner) => floor.vertices[corner] === point) as number] as Point
    const third = corners
      .map((corner) => floor.vertices[corner] as Point)
      .find((p) => p !== a && p !== b) as Point
    const [from, to] = [planOf(a), planOf(b)]
    const [nx, nz] = outward(from, to, planOf(third))
    const heightAt = (share: number) => {
      const [x, y, z] = between(from, to, share)
      const isUnder = isUpperCell(Math.floor((x - nx * 0.1) / CELL), Math.floor((z - nz * 0.1) / CELL))
      const way = MARGIN + 0.05
      return heightBehind(x + nx * way, z + nz * way, y, isUnder)
    }
    // One edge can pass several things: it is cut where the height changes.
    const steps = Math.max(1, Math.round(Math.hypot(to.x - from.x, to.z - from.z) / 0.25))
    const [ox, oz] = outward(a, b, third)
    let start = 0
    for (let step = 0; step < steps; step++) {
      const height = heightAt((step + 0.5) / steps)
      if (step + 1 < steps && heightAt((step + 1.5) / steps) === height) continue
      // Its ends stand back as well, out of the way of who goes along the next edge.
      const back = HAIR / Math.hypot(b.x - a.x, b.z - a.z)
      const [from, to] = [start, (step + 1) / steps].map((share): Post => {
        const [x, y, z] = between(a, b, Math.min(1 - back, Math.max(back, share)))
        return { x: x + ox * HAIR, z: z + oz * HAIR, foot: y - FOOT, top: y + height }
      }) as [Post, Post]
      addPanel(walls, from, to)
      if (start === 0) addEnd(a, from, ox, oz)
      if (step + 1 === steps) addEnd(b, to, ox, oz)
      start = (step + 1) / steps
    }
  }
  const gaps: Surface = { positions: [], indices: [] }
  for (const [{ x, z }, [one, ...others]] of ends) {
    for (const other of one ? others : []) {
      const height = Math.min(...[one, other].map((end) => (end ? end.post.top - end.post.foot - FOOT : 0)))
      const [ax, az, bx, bz] = [...(one?.out ?? [0, 0]), ...other.out] as const
      const isInner = (other.post.x - x) * ax + (other.post.z - z) * az < 0
      // A camera looks over low things, and close behind the hair stands a house, but for who is in the very corner.
      if (height < LOW || (height >= UNDER_FLOOR && !isInner)) continue
      // Around the corner: who stands in it is not on the line between both ends.
      const corner = { ...other.post, x: x + 3 * HAIR * (ax + bx), z: z + 3 * HAIR * (az + bz) }
      addPanel(gaps, one?.post as Post, corner)
      addPanel(gaps, corner, other.post)
    }
  }
  for (const wall of courtWalls()) if (wall.opening && !wall.opening.gate) addLintel(walls, wall)
  return { walls, gaps }
}

/** Over a moon gate the wall goes on: whoever walks through it has his camera as high as that. */
function addLintel(walls: Surface, { side, x0, z0, x1, z1 }: CourtWall): void {
  const [x, z] = [(x0 + x1) / 2, (z0 + z1) / 2]
  const face = rectAt(x, z, side, WALL_HALF, OPENING_WIDTH / 2)
  const post = (x: number, z: number): Post => ({
    ...toWorld(x, z),
    foot: GROUND_Y + MOON_GATE,
    top: GROUND_Y + COURT_WALL,
  })
  const near = side === 'E' ? post(face.x0, face.z1) : post(face.x1, face.z0)
  const far = side === 'E' ? post(face.x1, face.z0) : post(face.x0, face.z1)
  addPanel(walls, post(face.x0, face.z0), near)
  addPanel(walls, far, post(face.x1, face.z1))
}

/** Panels of house fronts are no longer than so many cells, to follow the bend of the streets. */
const FRONT_CELLS = 3

/**
 * Houses, behind what stands at them. Where that is low, or water, nobody walks there, but a camera would get in; and
 * it would slip through between two walls. And the outer posts of the arch.
 */
export function houseFronts(): Surface {
  const fronts: Surface = { positions: [], indices: [] }
  /** How high the house on that side is, or 0. */
  const houseAt = (column: number, row: number, side: Side): number => {
    const beyond = [column + STEP[side][0], row + STEP[side][1]] as const
    if (cellAt(column, row) === '#' || cellAt(...beyond) !== '#') return 0
    return isUpperCell(column, row) || isUpperCell(...beyond) ? UNDER_FLOOR : HOUSE
  }
  forEachCell((_, column, row) => {
    for (const side of SIDES) {
      const height = houseAt(column, row, side)
      const [dc, dr] = STEP[side][0] ? [0, 1] : [1, 0]
      const isPart = (cells: number) => houseAt(column + dc * cells, row + dr * cells, side) === height
      const left = FRONT_CELLS - ((dc ? column : row) % FRONT_CELLS)
      if (height === 0 || (left < FRONT_CELLS && isPart(-1))) continue
      let cells = 1
      while (cells < left && isPart(cells)) cells++
      const { x, z } = sidePoint(column, row, side)
      const heights = { foot: GROUND_Y - FOOT, top: GROUND_Y + height }
      const [from, to] = [-0.5, cells - 0.5].map((way) => ({
        ...toWorld(x + dc * way * CELL, z + dr * way * CELL),
        ...heights,
      })) as [Post, Post]
      addPanel(fronts, from, to)
    }
  })
  for (const column of [ARCH.columns[0], ARCH.columns[3]]) {
    const { x0, z0, x1, z1 } = rectAt(column * CELL, ARCH.row * CELL, 'E', PILLAR_HALF, PILLAR_HALF)
    const post = (x: number, z: number) => ({ ...toWorld(x, z), foot: GROUND_Y, top: GROUND_Y + PILLAR })
    const posts = [post(x0, z0), post(x1, z0), post(x1, z1), post(x0, z1)] as const
    posts.forEach((from, i) => {
      addPanel(fronts, from, posts[(i + 1) % 4] as Post)
    })
  }
  return fronts
}

/** Over the open halls: whoever stands there and looks down would have his camera between their beams. */
export function hallRoofs(): Surface {
  const roofs: Surface = { positions: [], indices: [] }
  for (const { column, row, columns, rows, open } of halls()) {
    const reach = (side: Side) => (open.includes(side) ? EAVES : 0)
    const [x0, x1] = [column * CELL - reach('W'), (column + columns) * CELL + reach('E')]
    const [z0, z1] = [row * CELL - reach('N'), (row + rows) * CELL + reach('S')]
    const first = roofs.positions.length / 3
    for (const up of [ROOF_FROM, ROOF_TO]) {
      for (const point of [toWorld(x0, z0), toWorld(x1, z0), toWorld(x1, z1), toWorld(x0, z1)])
        roofs.positions.push(point.x, GROUND_Y + up, point.z)
    }
    const quads = [[0, 1, 2, 3], ...[0, 1, 2, 3].map((i) => [i, (i + 1) % 4, ((i + 1) % 4) + 4, i + 4])]
    for (const [a, b, c, d] of quads as [number, number, number, number][])
      roofs.indices.push(...[a, b, c, a, c, d].map((corner) => first + corner))
  }
  return roofs
}

const between = (a: Point, b: Point, share: number): [number, number, number] => [
  a.x + (b.x - a.x) * share,
  a.y + (b.y - a.y) * share,
  a.z + (b.z - a.z) * share,
]

/** Across an edge, away from the triangle's third corner. */
function outward(a: Point, b: Point, third: Point): [number, number] {
  const size = Math.hypot(b.x - a.x, b.z - a.z)
  const [x, z] = [(b.z - a.z) / size, -(b.x - a.x) / size]
  return x * (third.x - a.x) + z * (third.z - a.z) > 0 ? [-x, -z] : [x, z]
}
