import { GhostStage } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition, BTPrecondition } from '../framework/BTPrecondition'
import { FollowAction } from '../moving/FollowAction'

const REACH = 0.4
const TURN_MS = 1000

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

/** Runs after the human whom it hates most, and stays before him. */
export class ChaseAction extends FollowAction {
  private turnAt = 0

  constructor(precondition: BTGuard | null = null) {
    super(precondition, { radius: REACH, passesDoors: true, rests: true })
  }

  override enter(): void {
    this.turnAt = 0
    super.enter()
  }

  protected override findFollowed(): RoleEntity | null {
    return this.entity.hatredSystem.target
  }

  protected override onArrive(): void {
    const { stateSystem } = this.entity
    this.gait.stand()
    stateSystem.isMove = false
    if (engine.timer.now < this.turnAt) return
    this.turnAt = engine.timer.now + TURN_MS
    stateSystem.AiPickPropRotationEuler(this.goal)
  }

  protected override onLost(): void {}
}
