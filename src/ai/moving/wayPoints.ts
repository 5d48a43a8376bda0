import { Vector3 } from 'three'
import { distanceSquared, nearest } from '../../core/space/nearest'
import { RangeDetect } from '../../core/space/RangeDetect'
import { Vec3 } from '../../core/space/Vec3'
import type { PathPoint } from '../../data/tables/maps'
import type { RoleEntity } from '../../entity/role/RoleEntity'

// A role goes along points of the map that its blackboard knows. Those who choose one look at where it lies.

const axis = new Vector3()

export function pointsOf(
  role: RoleEntity | undefined,
  name: 'PatrolPathCfg' | 'EscapePathCfg',
): readonly PathPoint[] {
  return role?.bttree.database.getDataByName(name)?.PathPoint ?? []
}

export function placeOf(point: PathPoint | undefined): Vec3 | null {
  return point ? new Vec3(...point.position) : null
}

/** Points by the angle at which they lie: 0 is straight away from `from`; all of them when none fits. */
export function pointsBy(
  { sp: { position } }: RoleEntity,
  points: readonly PathPoint[],
  from: RoleEntity,
  fits: (angle: number) => boolean,
): number[] {
  axis.subVectors(from.sp.position, position).normalize()
  const all = [...points.keys()]
  const found = all.filter((i) => {
    const [x, y, z] = (points[i] as PathPoint).position
    return fits(RangeDetect.getVectorAngle(axis, position, { x, y, z }))
  })
  return found.length > 0 ? found : all
}

export function nearestPoint(
  { sp: { position } }: RoleEntity,
  points: readonly PathPoint[],
  indices: readonly number[],
): number {
  return nearest(indices, (i) => distanceSquared(position, (points[i] as PathPoint).position))
}
