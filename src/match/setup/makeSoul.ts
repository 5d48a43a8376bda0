/*
 * Creates a soul as a treasure box entity, shows its effect at the given point, enters it in the
 * match's lists and hands back its record.
 */
import { Vector3 } from 'three'
import type { Placement } from '../../data/tables/maps'
import type { MState } from '../../entity/memory/MState'
import { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../GameMgr'

const SOUL = 'props_ghost01'

const place = new Vector3()

/** Puts a lone soul on the map. Nobody has found it yet. */
export function makeSoul(point: Placement, area: string): MState<TreasureBoxView> {
  const { mapMgr, treasureBoxs, treasureMStates, treasureMoveTimes } = GameMgr.instance
  // Taken before the push, so its number equals its place in the list.
  const soul = new TreasureBoxView(treasureBoxs.length, point)
  soul.block = area
  soul.sp = mapMgr.showEffect(SOUL, place.set(...point.position))
  soul.sp?.quaternion.set(...point.rotation)
  soul.initFromSp()
  treasureBoxs.push(soul)
  treasureMoveTimes.push(0)
  treasureMStates.push(soul.record)
  return soul.record
}
