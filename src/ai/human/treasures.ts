import { giveBack, setTarget } from '../../entity/memory/claims'
import { isTaken } from '../../entity/memory/MState'
import { SelectState } from '../../entity/things/MapObjectState'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { MoveToTreasureAction } from '../rituals/MoveToTreasureAction'
import { AtTreasureCondition, TreasureOrderCondition } from '../rituals/orderGuards'
import { PlayClipAction } from './PlayClipAction'
import { hasSelectableTreasure, judgeTreasure, selectTargetTreasure } from './whichSoul'

/** The player's order for a soul waits while he looks for spirits. */
export class TreasureTargetPendingCondition extends TreasureOrderCondition {
  override check(): boolean {
    return super.check() && !this.read('SelfEntity').stateSystem.isExploring
  }
}

export class ArriveAtTreasureCondition extends AtTreasureCondition {}

// A bot looks for lone souls among those that it knows of.

export class CanSelectTreasureCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { stateSystem } = this.entity
    return !stateSystem.isBuffHold && !this.read('BossFakerPos') && hasSelectableTreasure(this.entity)
  }
}

/** It has no soul in mind, or believes that others have it. */
export class NeedTreasureCondition extends BTEntityPrecondition {
  override check(): boolean {
    const box = this.read('TargetTreasure')
    if (!box) return true
    const known = this.entity.memorySystem.selfTreasureMState[box._index]?.state
    return known === SelectState.SomeOneControl || known === SelectState.NonSelect
  }
}

/** While there is none to choose, it waits. */
export class SelectTreasureAction extends PlayClipAction {
  override enter(): void {}

  override execute(): BTStatus {
    const { entity } = this
    const box = selectTargetTreasure(entity)
    setTarget(entity, 'TargetTreasure', box)
    // Two may set out for one soul: the first to be there has it.
    if (box) giveBack(entity, box)
    else super.enter()
    return BTStatus.Running
  }
}

export class TreasureUsableCondition extends BTEntityPrecondition {
  override check(): boolean {
    const box = this.read('TargetTreasure')
    return box !== null && judgeTreasure(this.entity, box)
  }
}

export class AiMoveToTreasureAction extends MoveToTreasureAction {}

/** The bot stands at its soul, and nobody else works there. */
export class CanExorciseCondition extends BTEntityPrecondition {
  override check(): boolean {
    return Boolean(this.read('ArriveAtTargetTreasure')) && this.isFree()
  }

  protected isFree(): boolean {
    const box = this.read('TargetTreasure')
    return box?.record.state === SelectState.CanSelect && !isTaken(box.record, this.entity)
  }
}

export class TreasureBlockedCondition extends CanExorciseCondition {
  override check(): boolean {
    return Boolean(this.read('ArriveAtTargetTreasure')) && !this.isFree()
  }
}

export class DropTreasureTargetAction extends BTAction {
  override enter(): void {
    setTarget(this.entity, 'TargetTreasure', null)
  }
}
