import { type Camera, MathUtils, Vector3 } from 'three'

/** The picture's columns, from the left to the right, as far to the side as one sees who looks steeply down. */
export const COLUMNS = 128
export const WIDEST = 2.4
/** Of these columns the middle one, and how many one sees beside it who looks straight ahead. */
const MIDDLE = COLUMNS / 2
const SEEN = Math.round((1.1 / WIDEST) * MIDDLE)
/** What begins farther than this is dark. */
export const DARK_FROM = 30
/** Nothing begins nearer. */
const LEAST = 0.01

/**
 * What a camera behind walls sees: all that can be seen from the head it follows. Of the town nothing is drawn that
 * lies before that, the ground apart; and where nothing of it is seen it is dark.
 */
export class Cutaway {
  /** The one that a camera has, if any. */
  static of({ userData }: Camera): Cutaway | undefined {
    return userData.cutaway
  }

  /** The camera stands behind a wall. */
  isOpen = false
  readonly eye = new Vector3()
  /** On the ground, where the camera looks. */
  readonly ahead = new Vector3()
  readonly head = new Vector3()
  /** Height of the ground on which the head's body stands. */
  floor = 0
  /** For each column, 1 over the distance ahead at which the picture begins; 0 where it is dark. */
  readonly begins = new Float32Array(COLUMNS)

  /** Share of the picture that is dark. */
  get darkness(): number {
    let dark = 0
    for (let column = MIDDLE - SEEN; column < MIDDLE + SEEN; column++)
      if ((this.begins[column] as number) < 1 / DARK_FROM) dark++
    return dark / (2 * SEEN)
  }

  /** How far to the right the middle lies of what is not dark, in radians. */
  get middle(): number {
    let sum = 0
    let lit = 0
    for (let column = MIDDLE - SEEN; column < MIDDLE + SEEN; column++) {
      if ((this.begins[column] as number) < 1 / DARK_FROM) continue
      sum += column + 0.5 - MIDDLE
      lit++
    }
    return lit && Math.atan((sum / lit / MIDDLE) * WIDEST)
  }

  /** How far away the picture begins in a direction of length 1. */
  beginsAt(direction: Vector3): number {
    if (!this.isOpen) return 0
    const { x, z } = this.ahead
    const ahead = direction.x * x + direction.z * z
    const aside = direction.z * x - direction.x * z
    const column = Math.round((aside / ahead / WIDEST + 1) * MIDDLE - 0.5)
    return 1 / ((this.begins[column] ?? 0) * ahead)
  }

  /** Looks from `eye` at what can be seen from the head: an outline on the ground, from corner to corner. */
  look(xs: Float64Array, zs: Float64Array, corners: number): void {
    const { eye, ahead, begins } = this
    begins.fill(0)
    let aheadA = 0
    let asideA = 0
    for (let i = 0; i <= corners; i++) {
      const dx = (xs[i % corners] as number) - eye.x
      const dz = (zs[i % corners] as number) - eye.z
      const aheadB = dx * ahead.x + dz * ahead.z
      const asideB = dz * ahead.x - dx * ahead.z
      if (i > 0 && (aheadA > LEAST || aheadB > LEAST)) this.cross(aheadA, asideA, aheadB, asideB)
      aheadA = aheadB
      asideA = asideB
    }
  }

  /** One side of the outline, by how far ahead and aside its ends are. */
  private cross(aheadA: number, asideA: number, aheadB: number, asideB: number): void {
    // What lies behind the camera is not seen.
    if (aheadA < LEAST) asideA += ((asideB - asideA) * (LEAST - aheadA)) / (aheadB - aheadA)
    if (aheadB < LEAST) asideB += ((asideA - asideB) * (LEAST - aheadB)) / (aheadA - aheadB)
    const [a, b] = [Math.max(LEAST, aheadA), Math.max(LEAST, aheadB)]
    const from = asideA / a
    const to = asideB / b
    if (from === to) return
    const columnAt = (slope: number) => (slope / WIDEST + 1) * MIDDLE - 0.5
    const first = Math.ceil(MathUtils.clamp(columnAt(Math.min(from, to)), 0, COLUMNS))
    const last = Math.floor(MathUtils.clamp(columnAt(Math.max(from, to)), -1, COLUMNS - 1))
    for (let column = first; column <= last; column++) {
      const slope = ((column + 0.5) / MIDDLE - 1) * WIDEST
      // 1 over the distance changes evenly along a straight wall.
      const begins = 1 / a + (1 / b - 1 / a) * ((slope - from) / (to - from))
      if (begins > (this.begins[column] as number)) this.begins[column] = begins
    }
  }
}
