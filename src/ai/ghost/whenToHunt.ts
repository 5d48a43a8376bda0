import { isAhead } from '../../combat/inReach'
import { SkillId } from '../../core/names/Ids'
import { GhostStage } from '../../core/names/MatchEnums'
import { BTEntityPrecondition, BTPrecondition } from '../framework/BTPrecondition'
import { sightRange, VIEW_HALF_ANGLE } from './stalking'

/** The boss hunts: it hates somebody. A wraith that is seen hunts only who sees it. */
export class HuntCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { entity } = this
    const { hatredSystem, isPhase, memorySystem, sp } = entity
    // A blow is struck to its end, even when it fells the last one.
    if (this.read('SelSkill') || this.read('otherSkill')?.skillCfg.id === SkillId.SneakAttack) return true
    const hated = hatredSystem.targets.find((_, i) => hatredSystem.getTotalHatredByIndex(i) > 0)
    if (!hated) return false
    if (isPhase !== GhostStage.Wraith || !sp.visible) return true
    return (
      isAhead(hated, entity, sightRange(), VIEW_HALF_ANGLE) &&
      (memorySystem.isbeOcclusion[hated._index] ?? false)
    )
  }
}

/** The ghost hates somebody and may run after him. A wraith does not: it stalks. */
export class HatredTargetCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { hatredSystem, isPhase, stateSystem } = this.entity
    const target = hatredSystem.target?.stateSystem
    if (!target || target.hasLeft || target.isAbsorb) return false
    return !stateSystem.isConcealed && isPhase !== GhostStage.Wraith
  }
}

/** Who has nothing better to do may always wander. */
export class ChaseTargetCondition extends BTPrecondition {
  override check(): boolean {
    return true
  }
}
