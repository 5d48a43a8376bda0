import type { Object3D } from 'three'
import { Vec3 } from '../../core/space/Vec3'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { EscapeDoorInfo } from '../../data/tables/maps'
import { MapCheckPoint } from '../../entity/things/MapCheckPoint'
import { GameMgr } from '../GameMgr'

/** Puts the way out where the pedestals are laid out around, else where the map has it. Nobody sees it yet. */
export function makePortal(): void {
  const match = GameMgr.instance
  const { portal, ef_pattern_start, sceneCfg } = match.mapMgr.curMap
  const { Door } = CfgMgr.instance.getSceneInfoCfgByKey<EscapeDoorInfo>(sceneCfg.escapeDoor)
  match.portal = new MapCheckPoint(Door, portal)
  match.portalMStates.push(match.portal.record)
  if (!match.portalPos) {
    match.portalPos = Vec3.create()
    match.portalPos.set(...Door.position)
  }
  const { x, z } = match.portalPos
  for (const node of [portal, ef_pattern_start]) {
    node.position.set(x, portal.position.y, z)
    node.visible = false
  }
  for (const [i, effect] of endEffects().entries()) {
    const pedestal = match.machines[i]
    if (pedestal) effect.position.copy(pedestal.checkPos)
    effect.visible = false
  }
}

/** What rises from the pedestals while the ghost is sealed, by element from 0. */
export function endEffects(): Object3D[] {
  const map = GameMgr.instance.mapMgr.curMap
  return [
    map.ef_lotuspod_end_01,
    map.ef_lotuspod_end_02,
    map.ef_lotuspod_end_03,
    map.ef_lotuspod_end_04,
    map.ef_lotuspod_end_05,
  ]
}
