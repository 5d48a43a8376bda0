import { Utils } from '../../core/Utils'
import { claimantOf, isTaken } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { MachineState, SelectState } from '../../entity/things/MapObjectState'

/** One that the bot could light, claimed; else one that it has never seen, which may be lit already. */
export function selectTargetMachine(human: RoleEntity): MachineEntity | null {
  const me = claimantOf(human)
  const { machineMState, selfMachineMState } = human.memorySystem
  const unseen = [...machineMState.keys()].filter((i) => !selfMachineMState[i])
  const index = findSelectableMachine(human)
  const record = machineMState[index >= 0 ? index : (Utils.randomInArray(unseen) ?? -1)]
  record?.addLockArr(me)
  selfMachineMState[index]?.addLockArr(me)
  return record?.entity ?? null
}

export function hasSelectableMachine(human: RoleEntity): boolean {
  return findSelectableMachine(human) >= 0
}

/** Who once gave it up to somebody else may have it when that one has gone. */
function findSelectableMachine(human: RoleEntity): number {
  const { machineMState, selfMachineMState } = human.memorySystem
  return machineMState.findIndex((record, i) => {
    const known = selfMachineMState[i]?.state
    return (
      record.entity.state === MachineState.StandBy &&
      (known === SelectState.CanSelect || known === SelectState.SomeOneControl) &&
      !isTaken(record, human)
    )
  })
}

/** The bot believes that nobody else works there. */
export function isMachineCanSelect({ memorySystem }: RoleEntity, { _index }: MachineEntity): boolean {
  const copy = memorySystem.selfMachineMState[_index]
  return !copy || copy.state === SelectState.CanSelect
}
