import type { SlotId } from '../../ai/framework/BTDatabase'
import type { BTDataName } from '../../core/names/BTDataName'
import type { Slots } from '../../core/names/Slots'
import { EntitySystem } from '../role/EntitySystem'
import type { RoleEntity } from '../role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../things/BaseCanConTrolDoorEntity'
import type { MachineEntity } from '../things/MachineEntity'
import type { TreasureBoxView } from '../things/TreasureBoxView'
import type { MState } from './MState'

/** A role's own copies of true records, under the same index; null for what it has not found yet. */
type Copies<Thing extends object> = (MState<Thing> | null)[]

const copiesOf = <Thing extends object>(records: readonly MState<Thing>[]) =>
  records.map((record) => record.clone())
const noneOf = <Thing extends object>(records: readonly MState<Thing>[]): Copies<Thing> =>
  records.map(() => null)

/** What one role knows of the match: the true records, which all share, and what it believes of them. */
export abstract class Knowledge extends EntitySystem {
  playerEntitys: readonly RoleEntity[] = []
  /** Humans who call for help, the latest last: one list for all. */
  rescueEntitys: RoleEntity[] = []

  machineMState: readonly MState<MachineEntity>[] = []
  selfMachineMState: Copies<MachineEntity> = []
  treasureMState: readonly MState<TreasureBoxView>[] = []
  selfTreasureMState: Copies<TreasureBoxView> = []
  CanConDoorMState: readonly MState<BaseCanConTrolDoorEntity>[] = []
  /** The door that the role opened last, and those to which it has found no way. */
  lastDoor: BaseCanConTrolDoorEntity | null = null
  readonly lostDoors = new Set<BaseCanConTrolDoorEntity>()

  /** No map has hiding places. */
  hidePointMState: readonly MState[] = []
  selfHidePointMState: MState[] = []
  /** Read by nobody yet. */
  roleMStates: readonly MState<RoleEntity>[] = []
  selfRoleMStates: MState<RoleEntity>[] = []
  /** Humans as ghosts know them. */
  absorbRoleMStates: readonly MState<RoleEntity>[] = []
  selfAbsortRoleMStates: MState<RoleEntity>[] = []

  /** The last two places that the role fled to, -1 for none. */
  curEsxapeIndex = -1
  lastEsxapeIndex = -1
  /** The soul chosen last, -1 when there was none to choose; undefined before the first choice. */
  recordTreasurePointIndex: number | undefined
  isgameend = false

  /** Souls among which the boss looks for its next one. */
  get randompoint(): readonly MState<TreasureBoxView>[] {
    return this.treasureMState
  }

  // ---- The match tells what there is

  setPlayerEntitys(humans: readonly RoleEntity[]): this {
    this.playerEntitys = humans
    return this
  }

  setRescueEntitys(humans: RoleEntity[]): this {
    this.rescueEntitys = humans
    return this
  }

  initMachineMState(records: readonly MState<MachineEntity>[]): this {
    this.machineMState = records
    this.selfMachineMState = noneOf(records)
    return this
  }

  initTreasureMstate(records: readonly MState<TreasureBoxView>[]): this {
    this.treasureMState = records
    this.selfTreasureMState = noneOf(records)
    return this
  }

  initCanConDoorMState(records: readonly MState<BaseCanConTrolDoorEntity>[]): this {
    this.CanConDoorMState = records
    return this
  }

  initHidePointMState(records: readonly MState[]): this {
    this.hidePointMState = records
    this.selfHidePointMState = copiesOf(records)
    return this
  }

  initRoleMState(records: readonly MState<RoleEntity>[]): this {
    this.roleMStates = records
    this.selfRoleMStates = copiesOf(records)
    return this
  }

  initAbsorbRoleMState(records: readonly MState<RoleEntity>[]): this {
    this.absorbRoleMStates = records
    this.selfAbsortRoleMStates = copiesOf(records)
    this.curEsxapeIndex = this.lastEsxapeIndex = -1
    this.isgameend = false
    return this
  }

  // ---- The role's blackboard

  protected slot<Name extends BTDataName>(name: Name): SlotId<Name> {
    return this.entity.bttree.database.getDataId(name)
  }

  protected read<Name extends BTDataName>(slot: SlotId<Name>): Slots[Name] {
    return this.entity.bttree.database.getDataById(slot)
  }
}
