/*
 * Builds a door for each child of the map's door node, finds its point in the scene table by the
 * node's name, and enters door and record in the match's lists. A map without that node gets no
 * doors.
 */
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { GateInfo } from '../../data/tables/maps'
import { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { GameMgr } from '../GameMgr'

/** Makes the doors of the map, all closed. */
export function makeDoors(): void {
  const match = GameMgr.instance
  const key = CfgMgr.instance.getSceneCanControlDoorPointKey(match.mapId)
  const points = CfgMgr.instance.getSceneInfoCfgByKey<Record<string, GateInfo>>(key)
  for (const node of match.mapMgr.curMap.doorsNode?.children ?? []) {
    // Counts from 1: with two doors in the list, the next is 3.
    const number = match.canControlDoor.length + 1
    const point = points[node.name]
    if (!point) throw new Error(`Door ${number}, "${node.name}", has no point in ${key}`)
    const door = new BaseCanConTrolDoorEntity(number, point, node)
    match.canControlDoor.push(door)
    match.canControlDoorMStates.push(door.record)
  }
}
