import type { Slots } from '../../core/names/Slots'
import { GameMgr } from '../../match/GameMgr'
import type { RoleEntity } from '../role/RoleEntity'
import { claimantOf, type MState } from './MState'

/** Slots of the blackboard whose things a role claims. */
const CLAIMED_SLOTS = [
  'TargetTreasure',
  'TargetMahine',
  'TargetcanConDoor',
  'tonearDoor',
  'TreatTarget',
  'MonsterSoulSucking',
  'ChangeRole',
] as const
export type ClaimedSlot = (typeof CLAIMED_SLOTS)[number]

/** Flags that say that the role stands at its target. */
const ARRIVALS = new Map<
  ClaimedSlot,
  'ArriveAtTargetTreasure' | 'ArriveAtTargetMachine' | 'ArriveAtTargetCanConDoor'
>([
  ['TargetTreasure', 'ArriveAtTargetTreasure'],
  ['TargetMahine', 'ArriveAtTargetMachine'],
  ['TargetcanConDoor', 'ArriveAtTargetCanConDoor'],
])

/** Every list that holds claims on a thing: those that all share, and what the role itself remembers. */
function* recordsOf({ memorySystem }: RoleEntity): Generator<readonly (MState | null)[]> {
  const match = GameMgr.instance
  yield match.treasureMStates
  yield match.machineMStates
  yield match.canControlDoorMStates
  yield match.portalMStates
  yield match.roleMStates
  yield match.humanMStates
  if (!memorySystem) return
  yield memorySystem.selfTreasureMState
  yield memorySystem.selfMachineMState
  yield memorySystem.selfRoleMStates
  yield memorySystem.selfAbsortRoleMStates
}

/** The role begins to work at a thing. False when somebody else works there. */
export function take(role: RoleEntity, record: MState): boolean {
  const claimant = claimantOf(role)
  if (!record.addControls(claimant) && !record.isControl(claimant)) return false
  record.addLockArr(claimant)
  return true
}

/** The role leaves a thing to others, or all things. */
export function giveBack(role: RoleEntity, thing?: object | null): void {
  const claimant = claimantOf(role)
  for (const records of recordsOf(role)) {
    for (const record of records) {
      if (!record || (thing && record.entity !== thing)) continue
      record.removeControls(claimant)
      record.removeLockArr(claimant)
    }
  }
  for (const door of GameMgr.instance.canControlDoor) {
    if (door.selectEntity === role && (!thing || thing === door)) door.selectEntity = null
  }
}

/** Gives the role another target, or none. A claim on the old one ends with it, and it stands at none yet. */
export function setTarget<Name extends ClaimedSlot>(role: RoleEntity, slot: Name, thing: Slots[Name]): void {
  const { database } = role.bttree
  const before = database.getDataByName(slot)
  if (before === thing) return
  if (before) giveBack(role, before)
  database.setData(slot, thing)
  const arrival = ARRIVALS.get(slot)
  if (arrival) database.setData(arrival, false)
}

/** The role can do nothing more with any of its targets. */
export function dropTargets(role: RoleEntity): void {
  for (const slot of CLAIMED_SLOTS) setTarget(role, slot, null)
  giveBack(role)
}
