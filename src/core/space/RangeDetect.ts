import { MathUtils } from 'three'

type Point = { readonly x: number; readonly y: number; readonly z: number }

/**
 * Whether a role reaches or perceives a point. `axis` is the forward vector that its node reports: models
 * face against it, and so do the sectors. Angles are degrees.
 */
export const RangeDetect = {
  DegToRad: MathUtils.degToRad,
  RadToDeg: MathUtils.radToDeg,

  /** Height counts. */
  circleRangeDectect(a: Point, b: Point, radius: number): boolean {
    return (a.x - b.x) ** 2 + (a.y - b.y) ** 2 + (a.z - b.z) ** 2 <= radius * radius
  },

  /** A negative offset moves the sector's apex back, so that it begins behind the origin. */
  sectorRangeDectect(
    axis: Point,
    origin: Point,
    target: Point,
    radius: number,
    halfAngle: number,
    offset = 0,
  ): boolean {
    apex.x = origin.x - offset * axis.x
    apex.y = origin.y - offset * axis.y
    apex.z = origin.z - offset * axis.z
    return (
      RangeDetect.circleRangeDectect(apex, target, radius) &&
      // Rounding can leave what lies exactly behind without an angle; a full circle has no behind.
      (halfAngle >= 180 || RangeDetect.getVectorAngle(axis, apex, target) <= halfAngle)
    )
  },

  /** Cosine between the axis and the level direction from `b` to `a`; 0 when one is above the other. */
  getVectorDot(axis: Point, a: Point, b: Point): number {
    const x = a.x - b.x
    const z = a.z - b.z
    const length = Math.sqrt(x * x + z * z)
    return length > 0 ? Math.min(1, (axis.x * x + axis.z * z) / length) : 0
  },

  /** 0 for a target `b` straight ahead of a role at `a`. */
  getVectorAngle(axis: Point, a: Point, b: Point): number {
    return RangeDetect.RadToDeg(Math.acos(RangeDetect.getVectorDot(axis, a, b)))
  },

  isInFront(axis: Point, a: Point, b: Point): boolean {
    return RangeDetect.getVectorDot(axis, a, b) > 0
  },

  isInFrontInRange(axis: Point, a: Point, b: Point, radius: number): boolean {
    return RangeDetect.circleRangeDectect(a, b, radius) && RangeDetect.isInFront(axis, a, b)
  },
}

const apex = { x: 0, y: 0, z: 0 }
