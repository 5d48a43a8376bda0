import type { MState } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { MachineState, SelectState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../GameMgr'
import { type Check, findNear } from '../setup/checks'
import type { Reach } from '../setup/HandButtons'

/** Distance squared from which he frees the soul, without a step. */
const ARM = 1.5
/** Who stands higher above a pedestal does not reach it. */
const STOREY = 1

/** What the player of the first match can do where he stands: free the soul, light the pedestal. */
export class GuideReach implements Reach {
  tempTreasure: MState<TreasureBoxView> | null = null
  tempMachine: MState<MachineEntity> | null = null
  // None of these is there
  readonly tempTreatRole = null
  readonly tempCanConDoor = null
  readonly tempCanConDoor1 = null
  readonly tempPickProp = null

  private readonly soul: Check<MState<TreasureBoxView>> = {
    things: () => GameMgr.instance.treasureMStates,
    place: ({ entity }) => entity.checkPos,
    reach: () => ARM,
    isFree: ({ state }) => state === SelectState.CanSelect,
    show: (record) => {
      this.tempTreasure = record
    },
  }

  private readonly pedestal: Check<MState<MachineEntity>> = {
    things: () => GameMgr.instance.machineMStates,
    place: ({ entity }) => entity.checkPos,
    reach: ({ entity }) => entity.radiusSqua,
    storey: STOREY,
    isFree: ({ entity, state }) => state === SelectState.CanSelect && entity.state === MachineState.StandBy,
    show: (record) => {
      this.tempMachine = record
    },
  }

  constructor(private readonly player: RoleEntity) {}

  /** Each tick. */
  update(): void {
    for (const check of [this.soul, this.pedestal] as readonly Check<MState>[]) {
      check.show(findNear(check, this.player))
    }
  }

  /** He works. */
  get isBusy(): boolean {
    const { database } = this.player.bttree
    return Boolean(database.getDataByName('TargetTreasure') || database.getDataByName('TargetMahine'))
  }
}
