import { nearest } from '../../core/space/nearest'
import { Utils } from '../../core/Utils'
import { claimantOf, type MState } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { SelectState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'

/** From so many claims on, a soul is left to others while there are more. */
const CROWDED = 2

/** A free soul for this bot, claimed; null when it knows none but the last. */
export function selectTargetTreasure(human: RoleEntity): TreasureBoxView | null {
  const { memorySystem } = human
  const index = getShortestTreasurePointInArrId(human, soulsToChooseFrom(human))
  const record = memorySystem.treasureMState[index]
  if (!record || record.state !== SelectState.CanSelect || record.hasControls()) {
    memorySystem.recordTreasurePointIndex = -1
    return null
  }
  memorySystem.recordTreasurePointIndex = index
  record.addLockArr(claimantOf(human))
  memorySystem.selfTreasureMState[index] = record.clone()
  return record.entity
}

/** Free ones before those where somebody works, and those that few want before the others. */
function soulsToChooseFrom({ memorySystem }: RoleEntity): number[] {
  const { recordTreasurePointIndex: last, selfTreasureMState, treasureMState } = memorySystem
  const groups: number[][] = [[], [], [], []]
  for (const [i, { state, lockArr }] of treasureMState.entries()) {
    const known = selfTreasureMState[i]?.state
    const isOpen = known === SelectState.CanSelect || known === SelectState.SomeOneControl
    if (!isOpen || i === last) continue
    const group = state === SelectState.CanSelect ? 0 : state === SelectState.SomeOneControl ? 1 : -1
    if (group < 0) continue
    if (lockArr.length < CROWDED) groups[group]?.push(i)
    groups[group + 2]?.push(i)
  }
  const best = groups.find((group) => group.length > 0)
  if (best) return best
  // Who has looked in vain once looks wherever a soul may be.
  return last === undefined ? [] : [...treasureMState.keys()].filter((i) => i !== last)
}

/** The nearest of these souls at which nobody works, or any of them; -1 for none. */
export function getShortestTreasurePointInArrId(
  { memorySystem, sp }: RoleEntity,
  indices: readonly number[],
  random = false,
): number {
  if (random) return Utils.randomInArray(indices) ?? -1
  const { x, z } = sp.position
  return nearest(indices, (i) => {
    const { entity, actControls } = memorySystem.treasureMState[i] as MState<TreasureBoxView>
    const [boxX, , boxZ] = entity.enterPointCfg.position
    return actControls.length > 0 ? Number.POSITIVE_INFINITY : (boxX - x) ** 2 + (boxZ - z) ** 2
  })
}

/** The bot knows of a soul that it could have. */
export function hasSelectableTreasure(human: RoleEntity): boolean {
  const me = claimantOf(human)
  const { selfTreasureMState, treasureMState } = human.memorySystem
  return treasureMState.some(
    (record, i) =>
      record.state === SelectState.CanSelect &&
      selfTreasureMState[i]?.state === SelectState.CanSelect &&
      (!record.hasControls() || record.isFirstController(me)),
  )
}

/** The bot believes that it could have this soul. */
export function judgeTreasure({ memorySystem }: RoleEntity, { _index }: TreasureBoxView): boolean {
  return memorySystem.selfTreasureMState[_index]?.state === SelectState.CanSelect
}
