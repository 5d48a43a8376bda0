import { Vector3 } from 'three'
import { debugLog } from '../../core/debugLog'
import { Utils } from '../../core/Utils'
import { engine } from '../../engine/engine'
import { setTarget } from '../../entity/memory/claims'
import { SelectState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../GameMgr'
import type { SoulPlace } from '../MatchState'

/** A soul that comes back does so farther away than this. */
const AWAY = 30

const place = new Vector3()

/** The soul that was taken is followed by another one, somewhere else. All forget the old place. */
export function replaceSoul(index: number, isShown: boolean): void {
  const match = GameMgr.instance
  const record = match.treasureMStates[index]
  if (!record) return
  const soul = record.entity
  for (const role of match.allEntitys) {
    const { bttree, memorySystem } = role
    if (bttree.database.getDataByName('TargetTreasure') === soul) setTarget(role, 'TargetTreasure', null)
    if (memorySystem) memorySystem.selfTreasureMState[index] = null
  }
  match.propBoxOpened = Math.max(0, match.propBoxOpened - 1)
  const { data, name } = findFreePlace(soul)
  debugLog('再现孤魂ID  ', index, '生成区域  ', name, ...data.position)
  soul.moveTo(data, name)
  if (soul.sp) engine.poses.cut(soul.sp)
  record.state = isShown ? SelectState.CanSelect : SelectState.NotDetected
  soul.enable = isShown
  soul.isHide = !isShown
  soul.setBoxVisible(isShown)
}

/** Any place of the map that no soul holds, preferably far from where this one was. */
function findFreePlace({ checkPos }: TreasureBoxView): SoulPlace {
  const { allBoxPointDatas, treasureBoxs } = GameMgr.instance
  let found: SoulPlace | null = null
  for (const { data: spots, name } of Utils.shuffle([...allBoxPointDatas])) {
    const data = Utils.randomInArray(spots)
    if (!data) continue
    place.set(...data.position)
    if (treasureBoxs.some((other) => other.checkPos.equals(place))) continue
    found ??= { data, name }
    const distance = checkPos.distanceTo(place)
    if (distance <= AWAY) continue
    debugLog('当前重新生成的孤魂距离为:', distance)
    return { data, name }
  }
  if (!found) throw new Error('The map has no free place for a lone soul')
  return found
}
