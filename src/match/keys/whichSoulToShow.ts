import { distanceSquared, nearest } from '../../core/space/nearest'
import { Utils } from '../../core/Utils'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { SelectState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../GameMgr'
import type { Soul } from './KeySpirit'

// Spirits lead humans to souls at which nobody works: by their index, -1 when all are freed.

/** The nearest on the ground. */
export function getNearestTreasureIndex({ sp }: RoleEntity): number {
  const souls = GameMgr.instance.treasureMStates
  const places = waitingSouls().filter((i) => souls[i]?.entity.testInNav())
  return nearest(places, (i) =>
    distanceSquared(sp.position, (souls[i] as Soul).entity.enterPointCfg.position),
  )
}

export function guidePointSelect1(): number {
  return Utils.randomInArray(waitingSouls()) ?? -1
}

function waitingSouls(): number[] {
  const souls = GameMgr.instance.treasureMStates
  return [...souls.keys()].filter((i) => {
    const soul = souls[i] as Soul
    return soul.state !== SelectState.NonSelect && !soul.hasControls()
  })
}
