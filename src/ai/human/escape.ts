import type { Vector3 } from 'three'
import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { slotsCondition } from '../framework/SlotsCondition'
import { WalkAction } from '../moving/WalkAction'

// A bot has to do with a ghost: it fights, helps, or runs from one place to the next, away from what it remembers.

/** For so long a brave bot stays at it when the reason has gone. */
const HOLD_MS = 5000

abstract class DangerCondition extends BTEntityPrecondition {
  private left = 0

  protected abstract isInDanger(): boolean

  override check(): boolean {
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

export const HasEscapePointCondition = slotsCondition({
  TargetEscapePoint: true,
  ArriveAtTargetEscapePoint: false,
})

export class PickEscapePointAction extends BTAction {
  override execute(): BTStatus {
    const point = this.entity.memorySystem.getEscapePoint()
    this.write('TargetEscapePoint', point)
    this.write('ArriveAtTargetEscapePoint', point === null)
    return BTStatus.Running
  }
}

export class MoveToEscapePointAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    super(precondition)
  }

  override exit(): void {
    super.exit()
    this.onArrive()
  }

  protected override findTarget(out: Vector3): boolean {
    const point = this.read('TargetEscapePoint')
    if (point) out.copy(point)
    return point !== null
  }

  protected override onArrive(): void {
    this.write('TargetEscapePoint', null)
    this.write('ArriveAtTargetEscapePoint', true)
  }

  /** Another place will do. */
  protected override onLost(): void {
    this.onArrive()
  }
}
