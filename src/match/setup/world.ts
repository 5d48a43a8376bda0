import { OrderSystem } from '../../entity/crowd/OrderSystem'
import { OverlapSystem } from '../../entity/crowd/OverlapSystem'
import { WorldSystemMgr } from '../../entity/crowd/WorldSystemMgr'
import { EntityMgr } from '../../entity/role/EntityMgr'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { GameMgr } from '../GameMgr'

/** What all roles of a match share: it is made before them. */
export function makeWorldSystems(): void {
  const match = GameMgr.instance
  const systems = WorldSystemMgr.instance
  systems.clearAllSystem()
  match.overlapSys = new OverlapSystem()
  match.overlapSys.setEntitys(match.allEntitys)
  systems.addSystem(match.overlapSys)
  match.visionSys = new OrderSystem()
  systems.addSystem(match.visionSys)
}

/** From now on roles act, and what they ask for is answered. */
export function startWorld(): void {
  const { overlapSys, roleEntity } = GameMgr.instance
  // Ghosts look more closely near the player.
  if (overlapSys && roleEntity?.isMainRole) overlapSys.mainRoleIndex = roleEntity._globalIndex
  RayCastMgr.instance.startCheckOrder()
  NavMeshMgr.instance.startOrderLoop()
  EntityMgr.instance.startUpdate()
  WorldSystemMgr.instance.startUpdate()
}

export function stopWorld(): void {
  RayCastMgr.instance.stopCheckOrder()
  NavMeshMgr.instance.stopCheck()
  EntityMgr.instance.stopUpdate()
  WorldSystemMgr.instance.stopUpdate(true)
}
