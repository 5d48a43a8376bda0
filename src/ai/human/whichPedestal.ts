import { distanceSquared } from '../../core/space/nearest'
import { Utils } from '../../core/Utils'
import { claimantOf, isTaken, type MState } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { MachineState, SelectState } from '../../entity/things/MapObjectState'

/** Who is nearer by less than this leaves a pedestal to whoever set out first: else the two would waver. */
const SLACK = 5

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
      !isTaken(record, human) &&
      !isLeftToOthers(record, human)
    )
  })
}

/** Somebody else is on his way to this pedestal, and nearer: only one can light it. */
export function isLeftToOthers(record: MState<MachineEntity>, human: RoleEntity): boolean {
  const { lockArr } = record
  const { position } = record.entity.enterPointCfg
  const me = claimantOf(human)
  const distanceOf = ({ sp }: RoleEntity) => Math.sqrt(distanceSquared(sp.position, position))
  const most = distanceOf(human) + (lockArr.includes(me) ? -SLACK : SLACK)
  return lockArr.some((claimant) => {
    const other = human.memorySystem.playerEntitys[claimant]
    return claimant !== me && other?.stateSystem.canBeAttack() === true && distanceOf(other) < most
  })
}

/** The bot believes that nobody else works there. */
export function isMachineCanSelect({ memorySystem }: RoleEntity, { _index }: MachineEntity): boolean {
  const copy = memorySystem.selfMachineMState[_index]
  return !copy || copy.state === SelectState.CanSelect
}
