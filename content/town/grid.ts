import { GROUND, type Side } from './plan'

/** Side of a cell. */
export const CELL = 2.5
export const COLUMNS = GROUND[0]?.length ?? 0
export const ROWS = GROUND.length

export const GROUND_Y = 2
/** More than 3 above the ground, so that no probe downward from above a head there lands on it. */
export const UPPER_Y = 5.6

export const SIDES: Side[] = ['N', 'E', 'S', 'W']
/** The way to the neighbour on each side. */
export const STEP: Record<Side, [column: number, row: number]> = {
  N: [0, -1],
  E: [1, 0],
  S: [0, 1],
  W: [-1, 0],
}
export const OPPOSITE: Record<Side, Side> = { N: 'S', E: 'W', S: 'N', W: 'E' }

/** Where each kind of stairs leads up to. */
const CLIMB: Record<string, Side> = { '^': 'N', v: 'S', '<': 'W', '>': 'E' }

/** The character of a cell; houses all around the plan. */
export function cellAt(column: number, row: number): string {
  return GROUND[row]?.[column] ?? '#'
}

export const climbOf = (cell: string): Side | undefined => CLIMB[cell]
export const isStreet = (cell: string): boolean => cell === '.' || cell === ',' || cell === '='
export const isHall = (cell: string): boolean => cell >= 'A' && cell <= 'Z'
const isCourt = (cell: string): boolean => isHall(cell) || (cell >= 'a' && cell <= 'z' && cell !== 'v')

/** What belongs together without a wall between: all streets, and each court with its hall. */
export function spaceOf(cell: string): string {
  if (isStreet(cell)) return 'street'
  if (isCourt(cell)) return cell.toLowerCase()
  return climbOf(cell) ? 'stairs' : ''
}

export function forEachCell(visit: (cell: string, column: number, row: number) => void): void {
  for (let row = 0; row < ROWS; row++) {
    for (let column = 0; column < COLUMNS; column++) visit(cellAt(column, row), column, row)
  }
}

// Grown towns have no right angles: the plan is bent a little on its way into the world, walls, ground and
// points alike. Where the humans arrive it stays straight, since that place is given.
const ORIGIN_X = -206.5
const ORIGIN_Z = -52
const ARRIVAL = { x: -105.3, z: 36 }
const BEND = 2.4

export interface Flat {
  x: number
  z: number
}

/** Of the town, in the world. */
export const MIDDLE: Flat = { x: -150, z: 0 }

/** From the plan (units from its upper left corner) to the world. */
export function toWorld(planX: number, planZ: number): Flat {
  const x = ORIGIN_X + planX
  const z = ORIGIN_Z + planZ
  const away = Math.min(1, Math.max(0, Math.hypot(x - ARRIVAL.x, z - ARRIVAL.z) - 8) / 40)
  const bend = BEND * away * away * (3 - 2 * away)
  return {
    x: x + bend * (Math.sin(z / 13.5 + 0.4) + 0.5 * Math.sin((x + z) / 19)),
    z: z + bend * (Math.sin(x / 15 + 1.9) + 0.5 * Math.sin((x - z) / 21 + 1)),
  }
}

/** The angle by which the world is turned against the plan around a place, in radians about the y axis. */
export function turnAt(planX: number, planZ: number): number {
  const a = toWorld(planX - 0.5, planZ)
  const b = toWorld(planX + 0.5, planZ)
  const c = toWorld(planX, planZ - 0.5)
  const d = toWorld(planX, planZ + 0.5)
  // The mean of what became of the two axes.
  return Math.atan2(-(b.z - a.z) + (d.x - c.x), b.x - a.x + (d.z - c.z))
}
