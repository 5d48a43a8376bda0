import type { Vector3 } from 'three'
import { Vec3 } from '../core/space/Vec3'
import type { NavFace, NavGeometry } from './NavGeometry'
import type { CornerRecord } from './paths/PathFinder'

const NEAR = 0.01
/** With more faces around a corner, nothing is added behind it. */
const SMALL_FAN = 4

const isNear = (a: Vector3, b: Vector3) => a.distanceTo(b) < NEAR
const cornersOf = ({ a, b, c }: NavFace) => [a, b, c]

/** A quarter of the way, at half the height. */
function quarter(from: Vector3, to: Vector3, out: Vec3): Vec3 {
  return out.set(from.x + (to.x - from.x) / 4, (from.y + to.y) / 2, from.z + (to.z - from.z) / 4)
}

/**
 * Takes the corners of a path off the corners of the ground: each moves a quarter along the edge that it
 * crosses there. Unless `simple`, the way goes on through the triangle behind that edge by one point more.
 * Changes and answers the list that it is given.
 */
export function repairSeams(
  points: Vec3[],
  records: readonly CornerRecord[],
  { vertices, faces }: NavGeometry,
  simple: boolean,
): Vec3[] {
  for (let i = 0; i < points.length; i++) {
    const point = points[i] as Vec3
    for (const [other, corner, faceIds] of records) {
      const isOther = isNear(point, other)
      if (!isOther && !isNear(point, corner)) continue
      if (simple) {
        if (isOther) quarter(other, corner, point)
        else quarter(corner, other, point)
        continue
      }
      const isAt = (place: number, at: Vector3) => isNear(vertices[place] as Vector3, at)
      const fan = faces.filter((face) => cornersOf(face).some((place) => isAt(place, point)))
      const hit = fan
        .slice(-1)
        .flatMap(cornersOf)
        .find((place) => isAt(place, point))
      quarter(corner, other, point)
      if (fan.length > SMALL_FAN) break
      const [from, to] = new Set(
        fan.flatMap(cornersOf).filter((place) => isAt(place, other) || isAt(place, corner)),
      )
      const beyond = fan.find((face) => {
        const corners = cornersOf(face)
        const isNearSide = faceIds && corners.every((place, k) => place === faceIds[k])
        return (
          from !== undefined &&
          to !== undefined &&
          corners.includes(from) &&
          corners.includes(to) &&
          !isNearSide
        )
      })
      const apex = beyond && cornersOf(beyond).find((place) => place !== from && place !== to)
      if (apex === undefined || hit === undefined || (!isOther && fan.length <= 2)) continue
      const [one, two] = [vertices[apex] as Vector3, vertices[hit] as Vector3]
      points.splice(i + 1, 0, isOther ? quarter(one, two, Vec3.create()) : quarter(two, one, Vec3.create()))
    }
  }
  return points
}
