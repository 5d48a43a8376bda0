import cdt2d from 'cdt2d'
import {
  difference,
  EndType,
  FillRule,
  inflatePaths,
  intersect,
  JoinType,
  type Path64,
  type Paths64,
  union,
} from 'clipper2-ts'
import {
  CELL,
  cellAt,
  climbOf,
  forEachCell,
  GROUND_Y,
  isHall,
  OPPOSITE,
  SIDES,
  STEP,
  spaceOf,
  UPPER_Y,
} from './grid'
import { OPENINGS, type Opening, type Side, UPPER } from './plan'

/** A rectangle of the plan, in units from its upper left corner. */
export interface Rect {
  x0: number
  z0: number
  x1: number
  z1: number
}

/** Something that stands on the ground and is walked around. */
export interface Obstacle {
  /** Its outline in the plan. */
  outline: [x: number, z: number][]
  /** How high it blocks, in units above the ground it stands on. */
  height: number
  /** Stands on the upper storey. */
  upper?: boolean
}

interface Face {
  corners: [number, number, number]
  /** Number of the gate whose passage it belongs to, else 0. */
  gate: number
}

/** What can be walked on, in the plan's coordinates. */
export interface Ground {
  vertices: { x: number; y: number; z: number }[]
  faces: Face[]
}

/** Half the thickness of a court's wall. */
export const WALL_HALF = 0.15
/** How far the middle of a role stays from walls and edges. */
export const MARGIN = 0.25
/** Width of gates and moon gates between their posts. */
export const OPENING_WIDTH = 1.9
/** Depth of the gatehouse around a gate. */
export const GATEHOUSE_DEPTH = 1
export const PILLAR_HALF = 0.16
/** Strips across a gate's passage. */
const GATE_STRIPS = 8
const BRIDGE_STRIPS = 6
/** Long edges get a corner about this often, so that they follow the bend of the streets. */
const EDGE_STEP = 7.5

/** The bridges' humps, by their length in cells. */
const bridgeRise = (cells: number): number => (cells > 2 ? 0.95 : 0.7)

// Polygons are cut on a grid of whole millimetres, on which nearly all lines run straight north or east: cuts
// of neighbours meet exactly.
const MM = 1000
const mm = (units: number) => Math.round(units * MM)

function box({ x0, z0, x1, z1 }: Rect): Path64 {
  return [
    { x: mm(x0), y: mm(z0) },
    { x: mm(x1), y: mm(z0) },
    { x: mm(x1), y: mm(z1) },
    { x: mm(x0), y: mm(z1) },
  ]
}

const cellRect = (column: number, row: number, lastColumn = column, lastRow = row): Rect => ({
  x0: column * CELL,
  z0: row * CELL,
  x1: (lastColumn + 1) * CELL,
  z1: (lastRow + 1) * CELL,
})

/** A rectangle around a point, `along` the side's normal and `across` it, both as half sizes. */
export function rectAt(x: number, z: number, side: Side, along: number, across: number): Rect {
  const east = STEP[side][0] !== 0
  const dx = east ? along : across
  const dz = east ? across : along
  return { x0: x - dx, z0: z - dz, x1: x + dx, z1: z + dz }
}

/** The middle of a cell's side. */
export function sidePoint(column: number, row: number, side: Side): { x: number; z: number } {
  return { x: (column + 0.5 + STEP[side][0] / 2) * CELL, z: (row + 0.5 + STEP[side][1] / 2) * CELL }
}

const openingAt = (column: number, row: number, side: Side): Opening | undefined =>
  OPENINGS.find(
    (o) =>
      (o.column === column && o.row === row && o.side === side) ||
      (o.column === column + STEP[side][0] && o.row === row + STEP[side][1] && o.side === OPPOSITE[side]),
  )

export interface CourtWall extends Rect {
  side: Side
  opening?: Opening
}

/** The walls between a court and what lies beside it, one for each cell's side. */
export function courtWalls(): CourtWall[] {
  const walls: CourtWall[] = []
  forEachCell((cell, column, row) => {
    for (const side of ['E', 'S'] as const) {
      const beyond = cellAt(column + STEP[side][0], row + STEP[side][1])
      const [one, other] = [spaceOf(cell), spaceOf(beyond)]
      if (!one || !other || one === other || one === 'stairs' || other === 'stairs') continue
      const { x, z } = sidePoint(column, row, side)
      const opening = openingAt(column, row, side)
      walls.push({
        ...rectAt(x, z, side, WALL_HALF, CELL / 2 + WALL_HALF),
        side,
        ...(opening && { opening }),
      })
    }
  })
  return walls
}

/** The solid pieces of a wall: all of it, or the posts beside its opening. */
export function wallPieces(wall: CourtWall): Rect[] {
  if (!wall.opening) return [wall]
  const x = (wall.x0 + wall.x1) / 2
  const z = (wall.z0 + wall.z1) / 2
  const half = wall.opening.gate ? GATEHOUSE_DEPTH / 2 : WALL_HALF
  const rect = rectAt(x, z, wall.side, half, CELL / 2 + WALL_HALF)
  const gap = OPENING_WIDTH / 2
  return wall.side === 'E'
    ? [
        { ...rect, z1: z - gap },
        { ...rect, z0: z + gap },
      ]
    : [
        { ...rect, x1: x - gap },
        { ...rect, x0: x + gap },
      ]
}

/** Pillars that stand free: under the corners of halls that are open to two sides. */
export function hallPillars(): { x: number; z: number }[] {
  const pillars: { x: number; z: number }[] = []
  for (const { column, row, columns, rows, open } of halls()) {
    for (const [one, other] of [
      ['N', 'W'],
      ['N', 'E'],
      ['S', 'W'],
      ['S', 'E'],
    ] as const) {
      if (!open.includes(one) || !open.includes(other)) continue
      pillars.push({
        x: (column + (other === 'E' ? columns : 0)) * CELL,
        z: (row + (one === 'S' ? rows : 0)) * CELL,
      })
    }
  }
  return pillars
}

interface Hall {
  column: number
  row: number
  columns: number
  rows: number
  /** Sides on which it opens onto its court. */
  open: Side[]
}

export function halls(): Hall[] {
  const found: Hall[] = []
  const taken = new Set<string>()
  forEachCell((cell, column, row) => {
    if (!isHall(cell) || taken.has(`${column},${row}`)) return
    let columns = 1
    while (cellAt(column + columns, row) === cell) columns++
    let rows = 1
    while (Array.from({ length: columns }, (_, i) => cellAt(column + i, row + rows) === cell).every(Boolean))
      rows++
    for (let i = 0; i < columns; i++) for (let k = 0; k < rows; k++) taken.add(`${column + i},${row + k}`)
    const open = SIDES.filter((side) => {
      const [dx, dz] = STEP[side]
      return cellAt(column + (dx > 0 ? columns : dx), row + (dz > 0 ? rows : dz)) === cell.toLowerCase()
    })
    found.push({ column, row, columns, rows, open })
  })
  return found
}

interface Stairs extends Rect {
  climb: Side
}

export function allStairs(): Stairs[] {
  const found: Stairs[] = []
  forEachCell((cell, column, row) => {
    const climb = climbOf(cell)
    if (!climb) return
    const [dc, dr] = STEP[climb]
    // Only at the foot.
    if (cellAt(column - dc, row - dr) === cell) return
    let cells = 1
    while (cellAt(column + dc * cells, row + dr * cells) === cell) cells++
    const top = [column + dc * (cells - 1), row + dr * (cells - 1)] as const
    found.push({
      ...cellRect(
        Math.min(column, top[0]),
        Math.min(row, top[1]),
        Math.max(column, top[0]),
        Math.max(row, top[1]),
      ),
      climb,
    })
  })
  return found
}

/** The stairs without the room of their side walls, longer or shorter at the foot and at the top. */
function flight(stairs: Stairs, foot: number, top: number): Rect {
  const rect = { ...stairs }
  const [dx, dz] = STEP[stairs.climb]
  if (dx === 0) {
    rect.x0 += WALL_HALF
    rect.x1 -= WALL_HALF
  } else {
    rect.z0 += WALL_HALF
    rect.z1 -= WALL_HALF
  }
  if (dx > 0) [rect.x0, rect.x1] = [rect.x0 - foot, rect.x1 + top]
  if (dx < 0) [rect.x0, rect.x1] = [rect.x0 - top, rect.x1 + foot]
  if (dz > 0) [rect.z0, rect.z1] = [rect.z0 - foot, rect.z1 + top]
  if (dz < 0) [rect.z0, rect.z1] = [rect.z0 - top, rect.z1 + foot]
  return rect
}

const length = (stairs: Stairs) => (STEP[stairs.climb][0] ? stairs.x1 - stairs.x0 : stairs.z1 - stairs.z0)

interface Bridge extends Rect {
  /** Along x. */
  east: boolean
  cells: number
}

export function bridges(): Bridge[] {
  const found: Bridge[] = []
  forEachCell((cell, column, row) => {
    if (cell !== '=' || cellAt(column - 1, row) === '=' || cellAt(column, row - 1) === '=') return
    let east = 1
    let south = 1
    while (cellAt(column + east, row) === '=') east++
    while (cellAt(column, row + south) === '=') south++
    const alongX = cellAt(column - 1, row) !== '~'
    found.push({
      ...cellRect(column, row, column + east - 1, row + south - 1),
      east: alongX,
      cells: alongX ? east : south,
    })
  })
  return found
}

/** Height of a bridge's deck at a share of its way. */
export const bridgeHeight = (bridge: Bridge, share: number): number =>
  GROUND_Y + bridgeRise(bridge.cells) * 4 * share * (1 - share)

/** A part of the ground with a height of its own. */
interface Piece {
  paths: Paths64
  height: (x: number, z: number) => number
  gate: number
}

/** Cuts a rectangle of the ground into strips along one axis. */
function strips(rect: Rect, east: boolean, count: number): Rect[] {
  return Array.from({ length: count }, (_, i) => {
    const at = (from: number, to: number, k: number) =>
      Math.round((from + ((to - from) * k) / count) * MM) / MM
    return east
      ? { ...rect, x0: at(rect.x0, rect.x1, i), x1: at(rect.x0, rect.x1, i + 1) }
      : { ...rect, z0: at(rect.z0, rect.z1, i), z1: at(rect.z0, rect.z1, i + 1) }
  })
}

const inset = (region: Paths64, solid: Paths64): Paths64 =>
  inflatePaths(
    difference(union(region, FillRule.NonZero), solid, FillRule.NonZero),
    -MARGIN * MM,
    JoinType.Miter,
    EndType.Polygon,
    2,
  )

export function buildGround(obstacles: Obstacle[]): Ground {
  const stairs = allStairs()
  const solid = [
    ...courtWalls().flatMap(wallPieces),
    ...hallPillars().map((p) => rectAt(p.x, p.z, 'E', PILLAR_HALF, PILLAR_HALF)),
  ].map(box)
  const outlines = (upper: boolean) =>
    obstacles
      .filter((o) => (o.upper ?? false) === upper)
      .map((o) => o.outline.map(([x, z]) => ({ x: mm(x), y: mm(z) })))

  const streets: Paths64 = []
  forEachCell((cell, column, row) => {
    const space = spaceOf(cell)
    if (space && space !== 'stairs') streets.push(box(cellRect(column, row)))
  })
  // Each storey reaches a step into the stairs before its edges are drawn in, and is cut at the first and the
  // last step then: so the cut is as wide on both its sides.
  const wells = stairs.map(box)
  const ground = difference(
    inset(
      [...streets, ...stairs.map((s) => box(flight(s, 0, 1 - length(s))))],
      [...solid, ...outlines(false)],
    ),
    wells,
    FillRule.NonZero,
  )
  const floors = UPPER.map(([row, from, to]) => box(cellRect(from, row, to, row)))
  const upper = difference(
    inset([...floors, ...stairs.map((s) => box(flight(s, 1 - length(s), 0)))], outlines(true)),
    wells,
    FillRule.NonZero,
  )

  const pieces: Piece[] = [{ paths: upper, height: () => UPPER_Y, gate: 0 }]
  for (const s of stairs) {
    const [dx, dz] = STEP[s.climb]
    const foot = dx + dz > 0 ? (dx ? s.x0 : s.z0) : dx ? s.x1 : s.z1
    pieces.push({
      paths: intersect(inset([box(flight(s, 1, 1))], []), [box(s)], FillRule.NonZero),
      height: (x, z) => GROUND_Y + ((UPPER_Y - GROUND_Y) * Math.abs((dx ? x : z) - foot)) / length(s),
      gate: 0,
    })
  }
  const cut: Path64[] = []
  const cutOut = (rect: Rect, height: Piece['height'], gate = 0) => {
    cut.push(box(rect))
    pieces.push({ paths: intersect(ground, [box(rect)], FillRule.NonZero), height, gate })
  }
  for (const bridge of bridges()) {
    for (const strip of strips(bridge, bridge.east, BRIDGE_STRIPS)) {
      cutOut(strip, (x, z) =>
        bridgeHeight(
          bridge,
          bridge.east ? (x - bridge.x0) / (bridge.x1 - bridge.x0) : (z - bridge.z0) / (bridge.z1 - bridge.z0),
        ),
      )
    }
  }
  for (const { column, row, side, gate } of OPENINGS) {
    if (!gate) continue
    const { x, z } = sidePoint(column, row, side)
    const passage = rectAt(x, z, side, GATEHOUSE_DEPTH / 2 + MARGIN, OPENING_WIDTH / 2 - MARGIN)
    for (const strip of strips(passage, STEP[side][0] !== 0, GATE_STRIPS)) cutOut(strip, () => GROUND_Y, gate)
  }
  pieces.push({ paths: difference(ground, cut, FillRule.NonZero), height: () => GROUND_Y, gate: 0 })
  return triangles(pieces)
}

/** Corners that neighbours have on an edge, and corners on long edges. */
function withSharedCorners(paths: Paths64, all: Path64): Paths64 {
  return paths.map((path) =>
    path.flatMap((from, i) => {
      const to = path[(i + 1) % path.length] as typeof from
      const [dx, dy] = [to.x - from.x, to.y - from.y]
      const size = Math.hypot(dx, dy)
      const between = all.filter((p) => {
        const along = ((p.x - from.x) * dx + (p.y - from.y) * dy) / size
        return along > 0.5 && along < size - 0.5 && Math.abs((p.x - from.x) * dy - (p.y - from.y) * dx) < size
      })
      const step = EDGE_STEP * MM
      if (size > 1.5 * step && (dx === 0 || dy === 0)) {
        for (let k = Math.ceil(Math.min(from.x + from.y, to.x + to.y) / step); ; k++) {
          const at = k * step
          if (at > Math.max(from.x + from.y, to.x + to.y)) break
          between.push(dx === 0 ? { x: from.x, y: at - from.x } : { x: at - from.y, y: from.y })
        }
      }
      const along = (p: typeof from) => (p.x - from.x) * dx + (p.y - from.y) * dy
      const inOrder = between
        .filter((p) => along(p) > 0 && along(p) < size * size)
        .sort((a, b) => along(a) - along(b))
      return [from, ...inOrder.filter((p, k) => k === 0 || along(p) !== along(inOrder[k - 1] as typeof p))]
    }),
  )
}

function triangles(pieces: Piece[]): Ground {
  const ground: Ground = { vertices: [], faces: [] }
  const known = new Map<string, number>()
  const all = pieces.flatMap((piece) => piece.paths.flat())
  for (const piece of pieces) {
    const points: [number, number][] = []
    const edges: [number, number][] = []
    for (const path of withSharedCorners(piece.paths, all)) {
      const first = points.length
      path.forEach(({ x, y }, i) => {
        points.push([x, y])
        edges.push([first + i, first + ((i + 1) % path.length)])
      })
    }
    for (const triangle of cdt2d(points, edges, { exterior: false })) {
      const corners = triangle.map((corner) => {
        const [x, z] = points[corner] as [number, number]
        const y = piece.height(x / MM, z / MM)
        const key = `${x},${Math.round(y * MM)},${z}`
        let index = known.get(key)
        if (index === undefined) {
          index = ground.vertices.push({ x: x / MM, y, z: z / MM }) - 1
          known.set(key, index)
        }
        return index
      })
      ground.faces.push({ corners: corners as Face['corners'], gate: piece.gate })
    }
  }
  return ground
}
