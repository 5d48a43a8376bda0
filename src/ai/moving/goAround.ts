import { Vector3 } from 'three'
import { forward } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'

/** Whoever cannot get around another pushes past him, at this share of his speed. */
const PUSH = 0.2
/** Straight into another there is no side to go around; from this share on there is. */
const ASIDE = 0.05

/** Squared distance from the goal within which somebody stands on it. */
const AT_GOAL = 0.5

const apart = new Vector3()
const past = new Vector3()
const facing = new Vector3()

/**
 * Bends a role's way, of length 1 and level, around the first of those in `others` that it touches and walks
 * into. Two who meet both keep to their right. `goal` is where the role wants to stand: who is there already
 * is not walked around. Answers on which side it goes, 1 for the right and -1 for the left, or 0; `side` forces one.
 */
export function goAround(
  { overlapGroup, sp }: RoleEntity,
  others: readonly RoleEntity[],
  way: Vector3,
  goal?: Vector3,
  side = 0,
): number {
  for (const index of overlapGroup) {
    const other = others[index]
    if (!other || (goal && goal.distanceToSquared(other.sp.position) <= AT_GOAL)) continue
    apart.subVectors(sp.position, other.sp.position).setY(0).normalize()
    if (way.dot(apart) >= 0) continue
    // Both look at both ways, and so keep to the same side. By its own way alone each would step in front of the other.
    past.copy(way)
    if (other.stateSystem.isMove) past.add(forward(other.sp, facing))
    const turn = side || (past.x * apart.z - past.z * apart.x < -ASIDE ? -1 : 1)
    way
      .set(apart.z * turn, 0, -apart.x * turn)
      .addScaledVector(apart, -PUSH)
      .normalize()
    return turn
  }
  return 0
}
