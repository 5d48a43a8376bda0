/*
 * Answers whether one ray between the eye nodes of two roles hits something, writing both ends
 * into vectors that all calls share.
 */
import { Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { worldPosition } from '../../engine/scene/transform'
import { RayCastMgr } from '../../ground/RayCastMgr'
import type { RoleEntity } from '../role/RoleEntity'

const from = new Vector3()
const to = new Vector3()

/** Whether walls, closed doors or floors stand between the eyes of two roles. */
export function isSightBlocked(observer: RoleEntity, target: RoleEntity): boolean {
  worldPosition(observer.visionNode, from)
  worldPosition(target.visionNode, to)
  const { AllWall, NavMesh } = CollisionGroup
  // Which walls count depends on the height of the observer's eyes, not the target's.
  const mask = RayCastMgr.wallMask(from.y) | NavMesh
  return RayCastMgr.instance.rayCastFromTo(from, to, AllWall | NavMesh, mask).succeeded
}
