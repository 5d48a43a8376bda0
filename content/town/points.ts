import { TriangleTree } from '../../src/engine/scene/TriangleTree'
import type { Floor, Point } from './Floor'
import {
  CELL,
  COLUMNS,
  cellAt,
  type Flat,
  GROUND_Y,
  isHall,
  MIDDLE,
  ROWS,
  STEP,
  spaceOf,
  toWorld,
  turnAt,
  UPPER_Y,
} from './grid'
import { sidePoint } from './ground'
import type { Level } from './level'
import { AREAS, OPENINGS, UPPER } from './plan'
import { isPortalSeen, PEDESTAL_TO_ARRIVAL, portalPlaces, SOUL_TO_PEDESTAL, toArrival } from './portal'
import { buildWalls } from './walls'

type Triple = [number, number, number]
type Quad = [number, number, number, number]
interface Placement {
  position: Triple
  rotation: Quad
}

/** Lies nowhere near anything that must stay free. */
interface Spot extends Point {
  planX: number
  planZ: number
  /** To the nearest wall or edge. */
  clearance: number
  /** The way it looks: away from that wall. */
  yaw: number
}

const round = (value: number) => Math.round(value * 1000) / 1000
const triple = ({ x, y, z }: Point): Triple => [round(x), round(y), round(z)]
/** Models look along +z at yaw 0. */
const turned = (yaw: number): Quad => [0, round(Math.sin(yaw / 2)), 0, round(Math.cos(yaw / 2))]
const placed = (point: Point, yaw: number): Placement => ({ position: triple(point), rotation: turned(yaw) })
const apart = (a: Flat, b: Flat) => Math.hypot(a.x - b.x, a.z - b.z)

const CELLS_BY_AREA = new Map<string, number>()
const UPPER_CELLS = new Set(
  UPPER.flatMap(([row, from, to]) => range(from, to).map((column) => `${column},${row}`)),
)

function range(from: number, to: number): number[] {
  return Array.from({ length: to - from + 1 }, (_, i) => from + i)
}

const cellOf = (planX: number, planZ: number) => [Math.floor(planX / CELL), Math.floor(planZ / CELL)] as const

/** Which area a cell belongs to on a storey; 0 for none. */
function areaAt(column: number, row: number, upper: boolean): number {
  const key = `${column},${row},${upper}`
  let area = CELLS_BY_AREA.get(key)
  if (area === undefined) {
    const space = spaceOf(cellAt(column, row))
    const found = Object.entries(AREAS).find(
      ([, { court, upper: isUpper = false, streets = [] }]) =>
        isUpper === upper &&
        (court
          ? space === court
          : (upper || space === 'street') &&
            streets.some(([c0, r0, c1, r1]) => column >= c0 && column <= c1 && row >= r0 && row <= r1)),
    )
    area = found ? Number(found[0]) : 0
    CELLS_BY_AREA.set(key, area)
  }
  return area
}

/** Places all over the town, `step` apart, that keep off bridges, stairs and the ways through walls. */
function spots(floor: Floor, step: number, storey: number): Spot[] {
  const keepFree = OPENINGS.map(({ column, row, side }) => sidePoint(column, row, side))
  const found: Spot[] = []
  for (let planX = step / 2; planX < COLUMNS * CELL; planX += step) {
    for (let planZ = step / 2; planZ < ROWS * CELL; planZ += step) {
      const flat = toWorld(planX, planZ)
      const y = floor.heightAt(flat.x, flat.z, storey)
      if (y === undefined || Math.abs(y - storey) > 1e-3) continue
      if (storey === GROUND_Y && cellAt(...cellOf(planX, planZ)) === '=') continue
      if (keepFree.some((p) => apart(p, { x: planX, z: planZ }) < 2)) continue
      const edge = floor.nearestEdge({ ...flat, y })
      const yaw = Math.atan2(flat.x - edge.x, flat.z - edge.z)
      found.push({ ...flat, y, planX, planZ, clearance: edge.distance, yaw })
    }
  }
  return found
}

/** As many places as fit with a distance between them, or the `count` that lie farthest from each other. */
function scattered(from: Spot[], distance: number, count = Number.POSITIVE_INFINITY): Spot[] {
  const chosen: Spot[] = []
  const gap = from.map(() => Number.POSITIVE_INFINITY)
  let next = 0
  while (chosen.length < count && from.length > 0) {
    const spot = from[next] as Spot
    if ((gap[next] as number) < distance) break
    chosen.push(spot)
    from.forEach((other, i) => {
      gap[i] = Math.min(gap[i] as number, apart(spot, other))
    })
    next = gap.indexOf(Math.max(...gap))
  }
  return chosen
}

/** Free space toward the south, from where the camera looks at a pedestal. */
const CAMERA_ROOM = 3.2

/** Whether the sky is open over a place and over the camera that will look at it. */
function isOpen({ planX, planZ }: Spot): boolean {
  const [column, row] = cellOf(planX, planZ)
  const space = spaceOf(cellAt(column, row))
  for (let way = 0; way <= CAMERA_ROOM; way += CELL / 5) {
    const [c, r] = cellOf(planX, planZ + way)
    const cell = cellAt(c, r)
    if (isHall(cell) || UPPER_CELLS.has(`${c},${r}`) || (cell !== '~' && spaceOf(cell) !== space))
      return false
  }
  return true
}

/** Each may also be where the portal stands: then it must be seen. */
function pedestals(level: Level, souls: readonly Point[]): Spot[] {
  const walls = TriangleTree.of(buildWalls(level).walls)
  const open = spots(level.floor, 0.625, GROUND_Y).filter(
    (spot) =>
      spot.clearance > 0.9 &&
      isOpen(spot) &&
      toArrival(ARRIVAL_RANGE, spot) >= PEDESTAL_TO_ARRIVAL &&
      souls.every((soul) => apart(spot, soul) >= SOUL_TO_PEDESTAL),
  )
  const seen = new Set(open.filter((spot) => isPortalSeen(walls, spot)))
  // The roomiest first, so that squares are filled from their middle.
  open.sort((a, b) => Number(seen.has(b)) - Number(seen.has(a)) || b.clearance - a.clearance)
  const chosen: Spot[] = []
  for (const spot of open) if (chosen.every((other) => apart(spot, other) > 1)) chosen.push(spot)
  const hidden = portalPlaces(chosen).filter((place) => !seen.has(place))
  return chosen.filter((place) => !hidden.includes(place))
}

const pedestalPoint = (spot: Spot) => {
  const placement = placed(spot, 0)
  return { ...placement, props_lotuspod01: placement }
}

const boxSpot = (point: Point, yaw: number) => {
  const placement = placed(point, yaw)
  return { ...placement, props_ghost01: placement }
}

/** How many groups of spots each area has. */
const GROUPS = [
  6, 4, 8, 8, 5, 6, 5, 6, 8, 5, 5, 10, 5, 10, 7, 5, 3, 4, 8, 17, 9, 5, 6, 7, 2, 5, 7, 6, 8, 7, 2,
]
const SPOTS_IN_GROUP = 3

/** Ghosts seldom come into the corners of the town: nobody can work there undisturbed for minutes. */
const FARTHEST_SOUL = 72
/** So much of each area, the part farthest from the town's middle, holds its souls: the ways between them are long. */
const OUTER_PART = 0.3

function outerPart(area: Spot[]): Spot[] {
  const ways = area.map((spot) => apart(spot, MIDDLE)).sort((a, b) => b - a)
  const least = ways[Math.floor(ways.length * OUTER_PART)] ?? 0
  return area.filter((spot) => apart(spot, MIDDLE) >= least)
}

/** Lone souls wait along walls and in corners, in groups of neighbouring spots. */
export function boxInfo(floor: Floor): Record<string, ReturnType<typeof boxSpot>[][]> {
  const byArea = new Map<number, Spot[]>()
  for (const storey of [GROUND_Y, UPPER_Y]) {
    for (const spot of spots(floor, 0.5, storey)) {
      if (spot.clearance < 0.3 || spot.clearance > 0.85 || apart(spot, MIDDLE) > FARTHEST_SOUL) continue
      const area = areaAt(...cellOf(spot.planX, spot.planZ), storey === UPPER_Y)
      const list = byArea.get(area)
      if (list) list.push(spot)
      else byArea.set(area, [spot])
    }
  }
  const taken: Spot[] = []
  const isFree = (spot: Spot) => taken.every((other) => apart(spot, other) > 1.2)
  return Object.fromEntries(
    GROUPS.map((count, i) => {
      const from = outerPart((byArea.get(i + 1) ?? []).filter(isFree))
      const centres = scattered(from, 1.3, count)
      taken.push(...centres)
      const groups = centres.map((centre) => {
        const group = [centre]
        const near = from
          .filter((spot) => apart(spot, centre) < 4)
          .sort((a, b) => apart(b, centre) - apart(a, centre))
        for (const spot of near) {
          if (group.length === SPOTS_IN_GROUP) break
          if (!isFree(spot)) continue
          group.push(spot)
          taken.push(spot)
        }
        return group
      })
      return [String(i + 1), groups.map((group) => group.map((spot) => boxSpot(spot, spot.yaw)))]
    }),
  )
}

export interface GatePoint extends Placement {
  Range: Placement & { radius: number }
  PathFace: Placement & { radius: number }
  OutSide: Placement
  InSide: Placement
}

/** The gates: where they are worked, and where one stands before and behind them. */
export function gates(): Record<string, GatePoint> {
  const AWAY = 1.1
  return Object.fromEntries(
    OPENINGS.filter((opening) => opening.gate)
      .sort((a, b) => (a.gate as number) - (b.gate as number))
      .map(({ column, row, side, gate }) => {
        const middle = sidePoint(column, row, side)
        const [dx, dz] = STEP[side]
        // Counted from the side of the street; the gate looks into it.
        const yaw = Math.atan2(-dx, -dz) + turnAt(middle.x, middle.z)
        const at = (way: number) => ({ ...toWorld(middle.x + dx * way, middle.z + dz * way), y: GROUND_Y })
        const here = placed(at(0), yaw)
        return [
          `broken_${String(gate).padStart(2, '0')}`,
          {
            ...here,
            Range: { ...here, radius: 1.5 },
            PathFace: { ...here, radius: 0.25 },
            OutSide: placed(at(-AWAY), yaw + Math.PI),
            InSide: placed(at(AWAY), yaw),
          },
        ]
      }),
  )
}

interface PathPoint {
  position: Triple
  nextPoint: number[]
}

/** A patrol goes on to one of the next points of its round, or across to a later part of it: nobody can foretell it. */
const nextOnRound = (length: number) => [1, 2, 3, Math.floor(length / 3)]

/**
 * A round through every street, court and house. A walk that could turn back at once would keep to one corner.
 *
 * On even ground a ghost begins its walk at one of the first ten points, wherever it stands: those that lie farthest
 * from each other.
 */
function patrol(floor: Floor, distance: number): PathPoint[] {
  const open = spots(floor, 1.25, GROUND_Y).filter(({ clearance }) => clearance > 0.7)
  const points = scattered(open, distance)
  const round = shortRound(points)
  return points.map((point) => {
    const at = round.indexOf(point)
    const next = nextOnRound(round.length).map((stride) => round[(at + stride) % round.length] as Spot)
    return { position: triple(point), nextPoint: next.map((other) => points.indexOf(other) + 1) }
  })
}

/** The points in an order in which a walk through all of them is short: parts of it are turned while that helps. */
function shortRound(points: Spot[]): Spot[] {
  let round = points
  for (let isBetter = true; isBetter; ) {
    isBetter = false
    for (let from = 1; from < round.length - 1; from++) {
      for (let to = from + 1; to < round.length; to++) {
        const [before, first, last] = [round[from - 1], round[from], round[to]] as [Spot, Spot, Spot]
        const after = round[(to + 1) % round.length] as Spot
        if (apart(before, last) + apart(first, after) > apart(before, first) + apart(last, after) - 0.001)
          continue
        round = [...round.slice(0, from), ...round.slice(from, to + 1).reverse(), ...round.slice(to + 1)]
        isBetter = true
      }
    }
  }
  return round
}

type PlanPlace = [column: number, row: number]

/** A ghost can stand there. */
function ghostAt(floor: Floor, [column, row]: PlanPlace, yaw = 0): Placement {
  const flat = toWorld((column + 0.5) * CELL, (row + 0.5) * CELL)
  const y = floor.heightAt(flat.x, flat.z, GROUND_Y)
  if (y === undefined) throw new Error(`a ghost cannot stand in column ${column}, row ${row}`)
  return placed({ ...flat, y }, yaw)
}

/** Where an ambush may bring the boss: among the humans, but not upon those who have only just arrived. */
const EXITS = { least: 40, most: 60, apart: 7 }

/**
 * Its first ambush takes the boss 45 to 55 units from where it is born, where one or two of the exits lie: it meets the
 * humans before their spirits shine too far for it. The film shows it nearby, turned toward a
 * camera that has a street before it.
 */
const BOSS_BEGINNINGS: { born: PlanPlace; entrance: PlanPlace; degrees: number }[] = [
  { born: [20, 42], entrance: [20, 40.3], degrees: 0 },
  { born: [15, 42], entrance: [13.6, 39.6], degrees: -25 },
  { born: [31, 14], entrance: [30, 12.4], degrees: 0 },
  { born: [15, 25], entrance: [14.4, 24.7], degrees: -20 },
]

const SMALL_BEGINNINGS: PlanPlace[] = [
  [14, 18],
  [23, 12],
]

/** Where the humans arrive; given, not drawn. */
const ARRIVAL: Triple = [-105.29, 1.99, 35.94]
const ARRIVAL_RANGE = { position: ARRIVAL, radius: 3.5 }
const GUIDE_ARRIVAL: Triple = [-105.2, 2, 37]
const GUIDE_BOX: Triple = [-111, 2, 49.5]

interface View {
  position: Triple
  /** Degrees around x, y and z. */
  rotation: Triple
}

/** Looks over the shoulders of who arrives, up the street. */
const overShoulders = ([x, y, z]: Triple, height: number, pitch: number): View => ({
  position: [x, round(y + height), round(z + 4)],
  rotation: [pitch, 0, 0],
})

/** What is seen first of each map, on the way in as a human and as the ghost. */
export const ARRIVAL_VIEWS: Record<'100' | '101', { entrance: View; boss: View }> = {
  100: { entrance: overShoulders(GUIDE_ARRIVAL, 2, -15), boss: overShoulders(GUIDE_ARRIVAL, 2, -15) },
  101: { entrance: overShoulders(ARRIVAL, 2, -15), boss: overShoulders(ARRIVAL, 3, -20) },
}

const inCell = (column: number, row: number): Point => ({
  ...toWorld((column + 0.5) * CELL, (row + 0.5) * CELL),
  y: GROUND_Y,
})

const chain = (cells: [number, number][]): PathPoint[] =>
  cells.map(([column, row], i) => ({
    position: triple(inCell(column, row)),
    nextPoint: i + 1 < cells.length ? [i + 2] : [],
  }))

/** The first match: its pedestals, its portal and the way of its ghost, in columns and rows of the plan. */
const GUIDE = {
  pedestals: [
    [38, 33],
    [36, 31],
    [33, 31],
    [41, 38],
    [37, 40],
  ] as [number, number][],
  portal: [40, 41] as [number, number],
  /** It comes along the lane before the player's pedestal, and he sees it from afar. */
  ghost: [
    [34, 33],
    [39, 33],
    [39, 39],
    [34, 39],
  ] as [number, number][],
  toPortal: [
    [39, 33],
    [39, 39],
    [40, 41],
  ] as [number, number][],
}

const escapeDoor = (point: Point) => ({
  Door: { ...placed(point, 0), Range: { ...placed(point, 0), radius: 2 } },
})

export function scenesInfo(level: Level, boxes: ReturnType<typeof boxInfo>): Record<string, unknown> {
  const { floor } = level
  const souls = Object.values(boxes)
    .flat(2)
    .map(({ position: [x, y, z] }) => ({ x, y, z }))
  const numbered = (list: unknown[]) => Object.fromEntries(list.map((item, i) => [String(i + 1), item]))
  const statues = pedestals(level, souls)
  const exits = scattered(
    spots(floor, 1.25, GROUND_Y).filter((spot) => {
      const away = toArrival(ARRIVAL_RANGE, spot)
      return spot.clearance > 0.8 && away > EXITS.least && away < EXITS.most
    }),
    EXITS.apart,
  )
  return {
    '0_RoleBornRange': { position: GUIDE_ARRIVAL, rotation: [0, 0, 0, -1], radius: 0.5 },
    '1_RoleBornRange': { ...ARRIVAL_RANGE, rotation: [0, 0, 0, -1] },
    '0_StatuePoint': numbered(
      GUIDE.pedestals.map((cell) => {
        const placement = placed(inCell(...cell), 0)
        return { ...placement, props_lotuspod01: placement }
      }),
    ),
    '1_StatuePoint': numbered(statues.map(pedestalPoint)),
    '0_EscapeDoor': escapeDoor(inCell(...GUIDE.portal)),
    '1_EscapeDoor': escapeDoor(inCell(32, 5)),
    '1_GatePoint': gates(),
    '0_PatrolPointBoss': {
      BornPoint: [placed(inCell(...(GUIDE.ghost[0] as [number, number])), Math.PI / 2)],
      PathPoint: chain(GUIDE.ghost),
    },
    '0_PathToPortal': { BornPoint: [], PathPoint: chain(GUIDE.toPortal) },
    '1_PatrolPointBoss': {
      BornPoint: BOSS_BEGINNINGS.map(({ born, entrance, degrees }) => ({
        ...ghostAt(floor, born),
        entrance: ghostAt(floor, entrance, (degrees * Math.PI) / 180),
      })),
      PathPoint: patrol(floor, 11),
    },
    '1_PatrolPointSmall': {
      BornPoint: SMALL_BEGINNINGS.map((born) => ghostAt(floor, born)),
      PathPoint: patrol(floor, 11),
    },
    '1_VanishPoint': numbered(exits.map((spot) => placed(spot, spot.yaw))),
  }
}

export function guideBoxInfo(): Record<string, ReturnType<typeof boxSpot>[][]> {
  const spot = boxSpot({ x: GUIDE_BOX[0], y: GUIDE_BOX[1], z: GUIDE_BOX[2] }, 0)
  const rotation: Quad = [0, -0.966, 0, -0.259]
  return { '1': [[{ ...spot, rotation, props_ghost01: { position: GUIDE_BOX, rotation } }]] }
}
