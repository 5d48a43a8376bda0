/*
 * Leads a bot to the entry point of a soul and keeps the choice in the slot TargetTreasure. enter
 * lowers the arrival flag, findTarget keeps the present soul or selects one, and onArrive raises
 * the flag. Before each step of the walk, execute asks whether somebody else controls the soul,
 * and if so drops it and asks for a new path.
 */
import type { Vector3 } from 'three'
import { BTDataName } from '../../core/names/BTDataName'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { setTarget } from '../../entity/memory/claims'
import { claimantOf } from '../../entity/memory/MState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import type { BTDatabase, SlotId } from '../framework/BTDatabase'
import type { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { WalkAction } from '../moving/WalkAction'

/** A bot human walks to a lone soul, and to another one when somebody else is there first. */
export class AiMoveToTreasureAction extends WalkAction {
  /**
   * The slot numbers are known only once activate has the database; -1 stands until then.
   */
  private targetTreasureId: SlotId<'TargetTreasure'> = -1
  private arriveAtTreasureId: SlotId<'ArriveAtTargetTreasure'> = -1

  constructor(precondition: BTGuard | null) {
    super(precondition, { radius: CfgMgr.instance.getGlobalCfg().distance_exorcise.value, retries: 3 })
  }

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.targetTreasureId = database.getDataId(BTDataName.TargetTreasure)
    this.arriveAtTreasureId = database.getDataId(BTDataName.ArriveAtTargetTreasure)
  }

  override enter(): void {
    this.database.setDataById(this.arriveAtTreasureId, false)
    super.enter()
  }

  override execute(): BTStatus {
    if (this.isTaken()) {
      // The slot must be emptied before the new path is asked for, because findTarget keeps a soul
      // that is still there and would settle on the same one again.
      this.onLost()
      this.askForPath()
    }
    return super.execute()
  }

  protected override findTarget(out: Vector3): boolean {
    const box = this.treasure ?? this.entity.memorySystem.selectTargetTreasure()
    this.database.setDataById(this.targetTreasureId, box)
    if (box) out.set(...box.enterPointCfg.position)
    return box !== null
  }

  protected override onArrive(): void {
    this.entity.stateSystem.AiPickPropRotationEuler(this.target)
    this.database.setDataById(this.arriveAtTreasureId, true)
  }

  /** Leaves the soul to others. */
  protected override onLost(): void {
    setTarget(this.entity, BTDataName.TargetTreasure, null)
  }

  private get treasure(): TreasureBoxView | null {
    return this.database.getDataById(this.targetTreasureId)
  }

  private isTaken(): boolean {
    const record = this.treasure && this.entity.memorySystem.treasureMState[this.treasure._index]
    // Only the first controller counts: with the bot first and a rival second the soul is still
    // the bot's, the other way round it is taken. Without a target, a record or a controller the
    // answer is false.
    return record ? record.hasControls() && !record.isFirstController(claimantOf(this.entity)) : false
  }
}
