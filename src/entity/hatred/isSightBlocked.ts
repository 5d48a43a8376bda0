import { Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { worldPosition } from '../../engine/scene/transform'
import { RayCastMgr } from '../../ground/RayCastMgr'
import type { RoleEntity } from '../role/RoleEntity'

const from = new Vector3()
const to = new Vector3()

/** Whether walls, closed doors or floors stand between the eyes of two roles. */
export function isSightBlocked(observer: RoleEntity, target: RoleEntity): boolean {
  eyesOf(observer, from)
  eyesOf(target, to)
  const { AllWall, NavMesh } = CollisionGroup
  const mask = RayCastMgr.wallMask(from.y) | NavMesh
  return RayCastMgr.instance.rayCastFromTo(from, to, AllWall | NavMesh, mask).succeeded
}

/** Right above the feet: of who turns his face to a wall and stands against it, the eyes are behind it. */
function eyesOf({ sp, visionNode }: RoleEntity, out: Vector3): void {
  const { y } = worldPosition(visionNode, out)
  out.copy(sp.position).setY(y)
}
