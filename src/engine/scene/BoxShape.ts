/*
 * Meets a ray with an axis-aligned box by keeping the stretch of the ray that lies between all
 * three pairs of planes. The constructor turns centre and size into the two corners that `cast`
 * reads. `hit.distance` is the limit going in and the result coming out.
 */
import type { Shape, SurfaceHit } from './Shape'

/** A box that lies straight in the frame of its node. */
export class BoxShape implements Shape {
  readonly bounds: Float64Array

  /** Centre and full size. */
  constructor([cx, cy, cz, sx, sy, sz]: readonly [number, number, number, number, number, number]) {
    this.bounds = Float64Array.of(
      cx - sx / 2,
      cy - sy / 2,
      cz - sz / 2,
      cx + sx / 2,
      cy + sy / 2,
      cz + sz / 2,
    )
  }

  /** The side where the ray enters, or where it leaves when it starts inside. */
  cast(ox: number, oy: number, oz: number, dx: number, dy: number, dz: number, hit: SurfaceHit): boolean {
    const { bounds } = this
    let enter = Number.NEGATIVE_INFINITY
    let leave = Number.POSITIVE_INFINITY
    let enterAxis = 0
    let leaveAxis = 0
    for (let axis = 0; axis < 3; axis++) {
      const low = bounds[axis] as number
      const high = bounds[axis + 3] as number
      const from = axis === 0 ? ox : axis === 1 ? oy : oz
      const along = axis === 0 ? dx : axis === 1 ? dy : dz
      // Parallel to this pair of planes there is nothing to divide by: the ray runs between them
      // or misses.
      if (along === 0) {
        if (from < low || from > high) return false
        continue
      }
      const near = ((along > 0 ? low : high) - from) / along
      const far = ((along > 0 ? high : low) - from) / along
      if (near > enter) {
        enter = near
        enterAxis = axis
      }
      if (far < leave) {
        leave = far
        leaveAxis = axis
      }
    }
    // Along y from 4.5 by -0.5 onto 0 to 2, `enter` is 5 and `leave` 9.
    const distance = enter >= 0 ? enter : leave
    if (enter > leave || distance < 0 || distance > hit.distance) return false
    const axis = enter >= 0 ? enterAxis : leaveAxis
    hit.distance = distance
    // The normal carries no sign; `Physics.rayCast` turns it against the ray.
    hit.nx = axis === 0 ? 1 : 0
    hit.ny = axis === 1 ? 1 : 0
    hit.nz = axis === 2 ? 1 : 0
    return true
  }
}
