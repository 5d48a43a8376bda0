import { Vector3 } from 'three'
import { isAhead } from '../../combat/inReach'
import { SkillId } from '../../core/names/Ids'
import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { forward } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { slotsCondition } from '../framework/SlotsCondition'
import { RENEWAL, WalkAction } from '../moving/WalkAction'

/** Half the opening in which a human sees the boss. */
const VIEW_HALF_ANGLE = 80
/** The wraith runs from a look for so long. */
const FLIGHT_MS = 1500
/** Whom the wraith stalks may gain so much on it: the walk behind him and the leap take turns. */
const HEAD_START = 1

/** At this distance from its goal the wraith may strike, and need not go there. */
const IN_PLACE = { least: 3, most: 10 }
const AT_GOAL = 0.3

const sightRange = () => CfgMgr.instance.getGlobalCfg().cameraVisionRange.value
/** How near somebody is whom it stalks, and how far behind him it wants to stand. */
const stalking = () => CfgMgr.instance.getGlobalCfg().mechanismBackstabTriggerAndBackWardDistance_ai.value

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

/** A human is so near that the wraith stalks him, until he leaves; or it runs away. */
export class SneakAttackCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { hatredSystem, isPhase, skillSystem } = this.entity
    if (isPhase !== GhostStage.Wraith) return false
    let stalked = this.read('SneakAttAckRole')
    if (stalked && !this.isNear(stalked, HEAD_START)) {
      this.write('SneakAttAckRole', null)
      this.write('ArriveSneakAttAckRole', false)
      stalked = null
    }
    if (this.read('nearFarPoint')) return true
    if (!stalked) {
      stalked = this.read('PlayerCampEntitys').find((human) => this.isNear(human)) ?? null
      if (!stalked) return false
      this.write('SneakAttAckRole', stalked)
      const { enmityAddByFitInBackstab } = CfgMgr.instance.getEnmityTriggerCfg()
      hatredSystem.audiHatreds.addAudiHatred(stalked._index, enmityAddByFitInBackstab.value)
    }
    return skillSystem.canPlayOtherSkillByKey(SkillId.SneakAttack)
  }

  private isNear({ sp, stateSystem }: RoleEntity, headStart = 0): boolean {
    const [reach] = stalking()
    return stateSystem.canBeAttack() && this.entity.sp.position.distanceTo(sp.position) <= reach + headStart
  }
}

// ---- Away from who looks

/** Whom the wraith stalks looks at it. Once it runs, it does so for a while. */
export class RunawayCondition extends BTEntityPrecondition {
  private until = 0

  override check(): boolean {
    if (engine.timer.now < this.until && this.read('nearFarPoint')) return true
    this.write('nearFarPoint', null)
    const stalked = this.read('SneakAttAckRole')
    const range = sightRange() + 1
    if (!stalked || stalked.stateSystem.isHarmless) return false
    if (!isAhead(stalked, this.entity, range, VIEW_HALF_ANGLE)) return false
    this.write('nearFarPoint', this.entity.memorySystem.getNearFarPoint(range))
    this.until = engine.timer.now + FLIGHT_MS
    return true
  }
}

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
