import { Vector3 } from 'three'
import { SkillId } from '../../core/names/Ids'
import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { forward } from '../../engine/scene/transform'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { slotsCondition } from '../framework/SlotsCondition'
import { RENEWAL, WalkAction } from '../moving/WalkAction'

/** Half the opening in which a human sees the boss. */
export const VIEW_HALF_ANGLE = 80

/** At this distance from its goal the wraith may strike, and need not go there. */
const IN_PLACE = { least: 3, most: 10 }
const AT_GOAL = 0.3

export const sightRange = () => CfgMgr.instance.getGlobalCfg().cameraVisionRange.value
/** From here on no human's strike reaches the wraith. */
export const strikeRange = () => CfgMgr.instance.getGlobalCfg().triggerRadiusOfHumanCommonAttackButton.value
/** How near somebody is whom it stalks, and how far behind him it wants to stand. */
export const stalking = () =>
  CfgMgr.instance.getGlobalCfg().mechanismBackstabTriggerAndBackWardDistance_ai.value

/** The wraith stalks somebody and could strike him, or runs away. */
export class SneakAttackCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { isPhase, skillSystem } = this.entity
    if (isPhase !== GhostStage.Wraith) return false
    if (this.read('nearFarPoint')) return true
    return this.read('SneakAttAckRole') !== null && skillSystem.canPlayOtherSkillByKey(SkillId.SneakAttack)
  }
}

// ---- Away from who looks

export const RunawayCondition = slotsCondition({ nearFarPoint: true })

export class RunawayAction extends WalkAction {
  constructor(precondition: BTGuard) {
    super(precondition, { renewal: RENEWAL, passesDoors: true })
  }

  protected override findTarget(out: Vector3): boolean {
    const point = this.read('nearFarPoint')
    if (point) out.copy(point)
    return point !== null
  }

  protected override onArrive(): void {
    this.write('nearFarPoint', null)
  }

  protected override onLost(): void {
    this.write('nearFarPoint', null)
  }
}

// ---- Behind who looks away

export const SneakTargetNotReachedCondition = slotsCondition({
  SneakAttAckRole: true,
  ArriveSneakAttAckRole: false,
})
export const SneakAttackReadyCondition = slotsCondition({
  SneakAttAckRole: true,
  ArriveSneakAttAckRole: true,
})

/** The wraith creeps up to a human's back. From a few units away it need not: it leaps. */
export class MoveToSneakTargetAction extends WalkAction {
  private readonly back = new Vector3()

  constructor(precondition: BTGuard) {
    super(precondition, { radius: AT_GOAL, renewal: RENEWAL, retries: 3, passesDoors: true, rests: true })
  }

  protected override get goal(): Vector3 {
    const stalked = this.read('SneakAttAckRole')
    const [, distance] = stalking()
    // Models face against their forward.
    return stalked
      ? forward(stalked.sp, this.back).multiplyScalar(distance).add(stalked.sp.position)
      : this.back
  }

  protected override findTarget(out: Vector3): boolean {
    out.copy(this.goal)
    return this.read('SneakAttAckRole') !== null
  }

  override execute(): BTStatus {
    const distance = this.entity.sp.position.distanceTo(this.goal)
    if (distance <= IN_PLACE.least || distance >= IN_PLACE.most) return super.execute()
    this.onArrive()
    return BTStatus.Running
  }

  protected override onPathEnd(): void {
    this.onArrive()
  }

  protected override onArrive(): void {
    this.write('ArriveSneakAttAckRole', true)
  }

  protected override onLost(): void {}
}

/** Chooses the sneak attack, which the next tick releases. */
export class CastSneakSkillAction extends BTAction {
  override execute(): BTStatus {
    const { skillSystem, stateSystem } = this.entity
    const skill = skillSystem.getOtherSkillByKey(SkillId.SneakAttack)
    const stalked = this.read('SneakAttAckRole')
    if (!skill || !stalked) return BTStatus.Running
    stateSystem.AiPickPropRotationEuler(stalked.sp.position)
    this.write('otherSkill', skill)
    return BTStatus.Running
  }
}
