import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { BTWatch } from '../framework/BTWatch'

/** For so long a brave bot stays at it when the reason has gone. */
const HOLD_MS = 5000

/** A ghost troubles the bot: it fights, helps or runs. */
abstract class DangerCondition extends BTWatch {
  private left = 0

  protected abstract isInDanger(): boolean

  protected override look(): boolean {
    if (this.isInDanger()) {
      this.left = HOLD_MS
      return true
    }
    this.left -= engine.timer.delta
    return this.left > 0 && this.entity.stateSystem.deedRollPassed
  }
}

/** Who is on his way to a door minds no ghost. */
export class EnemyKnownCondition extends DangerCondition {
  protected override isInDanger(): boolean {
    return this.entity.memorySystem.selfEnemyTargets !== null && !this.read('tonearDoor')
  }
}

/** From the wraith nobody runs. */
export class EnemyThreatCondition extends DangerCondition {
  protected override isInDanger(): boolean {
    const enemy = this.entity.memorySystem.selfEnemyTargets
    if (!enemy || this.read('PreReleaseSkill')) return false
    const { type } = enemy.roleData
    return type === EntityType.Monster || (type === EntityType.Boss && enemy.isPhase !== GhostStage.Wraith)
  }
}

/** Who has forgotten the ghost runs to where he was going, and no farther. */
export class NeedEscapePointCondition extends BTEntityPrecondition {
  override check(): boolean {
    const isThere = !this.read('TargetEscapePoint') && this.read('ArriveAtTargetEscapePoint')
    return isThere && this.entity.memorySystem.selfEnemyTargets !== null
  }
}
