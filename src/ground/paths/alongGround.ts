import { Vector3 } from 'three'
import { Vec3 } from '../../core/space/Vec3'
import { type Portal, triarea2 } from './Channel'

/** A path leaves the ground by no more than this. */
const MOST_AWAY = 0.25

const crossing = new Vector3()

/**
 * The corners of a path without its start, as new points, with more of them where a straight line would leave
 * the ground: at the ends of stairs, on bridges.
 */
export function alongGround(corners: readonly Vector3[], portals: readonly Portal[]): Vec3[] {
  const points: Vec3[] = []
  let first = 1
  for (let i = 1; i < corners.length; i++) {
    const corner = corners[i] as Vector3
    let last = first
    while (last < portals.length - 1 && portals[last]?.left !== corner && portals[last]?.right !== corner)
      last++
    bend(corners[i - 1] as Vector3, corner, portals, first, last, points)
    points.push(Vec3.create().copy(corner))
    first = last + 1
  }
  return points
}

/** Adds the points between two others that the ground asks for, where the portals from `first` to before `last` are crossed. */
function bend(
  from: Vector3,
  to: Vector3,
  portals: readonly Portal[],
  first: number,
  last: number,
  points: Vec3[],
): void {
  const length = Math.hypot(to.x - from.x, to.z - from.z)
  let farthest = -1
  let most = MOST_AWAY
  for (let i = first; i < last; i++) {
    cross(from, to, portals[i] as Portal)
    const share = Math.hypot(crossing.x - from.x, crossing.z - from.z) / length
    const away = Math.abs(from.y + (to.y - from.y) * share - crossing.y)
    if (!(away > most)) continue
    most = away
    farthest = i
  }
  if (farthest < 0) return
  cross(from, to, portals[farthest] as Portal)
  const point = Vec3.create().copy(crossing)
  bend(from, point, portals, first, farthest, points)
  points.push(point)
  bend(point, to, portals, farthest + 1, last, points)
}

/** Where a line crosses a portal. */
function cross(from: Vector3, to: Vector3, { left, right }: Portal): void {
  const atLeft = triarea2(from, to, left)
  const atRight = triarea2(from, to, right)
  crossing.lerpVectors(left, right, atLeft === atRight ? 0.5 : atLeft / (atLeft - atRight))
}
