import { Vector3 } from 'three'
import { GhostStage } from '../../core/names/MatchEnums'
import { Vec3 } from '../../core/space/Vec3'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { TICK_MS } from '../../engine/GameTimer'
import { forward } from '../../engine/scene/transform'
import type { SkillData } from '../../entity/body/SkillData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import type { BTStatus } from '../framework/BTEnums'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { BTWatch } from '../framework/BTWatch'
import { slotsCondition } from '../framework/SlotsCondition'
import { RENEWAL, WalkAction } from '../moving/WalkAction'
import { getFarUseSkillPoint } from './whereToFlee'

// A bot makes up its mind to use a skill, goes to where it reaches, and uses it. Meanwhile it runs after the wraith.

/** Nearer than this nobody takes aim. */
const AIM = 1
const TOO_NEAR = 0.5
/** For so long a bot runs after a wraith that it has seen. */
const CHASE_MS = 8000

const axis = new Vector3()

export class PickPreReleaseSkillCondition extends BTEntityPrecondition {
  override check(): boolean {
    return this.entity.memorySystem.selfEnemyTargets !== null && this.read('PreReleaseSkill') !== null
  }
}
export const NoPreReleaseSkillCondition = slotsCondition({ PreReleaseSkill: false })

/** Looks at how far the enemy is, and stays with its answer for a while. */
abstract class DistanceCondition extends BTWatch {
  private left = 0

  protected abstract readonly hold: number
  protected abstract isFor(distance: number): boolean
  /** It does not stay with it at this distance. */
  protected endsAt(_distance: number): boolean {
    return false
  }

  protected override look(): boolean {
    const { memorySystem, sp } = this.entity
    const enemy = memorySystem.selfEnemyTargets
    if (!enemy || !this.read('PreReleaseSkill')) return false
    const distance = enemy.sp.position.distanceTo(sp.position)
    this.left -= engine.timer.delta
    if (this.endsAt(distance)) this.left = 0
    else if (this.left <= 0 && this.isFor(distance)) this.left = this.hold
    return this.left > 0
  }
}

export class SkillTargetFarCondition extends DistanceCondition {
  protected readonly hold = 2000

  protected override isFor(distance: number): boolean {
    return distance > AIM
  }

  protected override endsAt(distance: number): boolean {
    return distance < TOO_NEAR
  }
}

export class SkillTargetNearCondition extends DistanceCondition {
  protected readonly hold = 1500

  protected override isFor(distance: number): boolean {
    return distance < TOO_NEAR
  }
}

/** Where to aim a slide so that it meets the target; null when the target is too near or too far. */
export function checkSkillPreJudgment(
  { sp }: RoleEntity,
  { skillCfg }: SkillData,
  target: RoleEntity,
): Vec3 | null {
  const aim = Vec3.create()
  aim.copy(target.sp.position)
  if (target.stateSystem.isMove) {
    const lead = (skillCfg.attackForwardTime + skillCfg.operantTime) / TICK_MS
    aim.addScaledVector(forward(target.sp, axis), target.getSpeed_new(1000) * lead)
  }
  const distance = aim.distanceTo(sp.position)
  if (distance >= 1 && distance <= 1.05 * skillCfg.slideDistanceWhenOperant) return aim
  aim.recover()
  return null
}

/** Uses the chosen skill as soon as it reaches. */
abstract class AimingAction extends WalkAction {
  constructor() {
    super(null, { renewal: RENEWAL, retries: Number.POSITIVE_INFINITY })
  }

  override execute(): BTStatus {
    const { memorySystem, stateSystem } = this.entity
    const skill = this.read('PreReleaseSkill')
    const enemy = memorySystem.selfEnemyTargets
    const aim = skill && enemy && checkSkillPreJudgment(this.entity, skill, enemy)
    if (aim) {
      stateSystem.AiPickPropRotationEuler(aim)
      aim.recover()
      this.write('nomordisperse', skill)
      this.write('PreReleaseSkill', null)
    }
    return super.execute()
  }

  protected override onArrive(): void {}
  protected override onLost(): void {}
}

export class ApproachSkillTargetAction extends AimingAction {
  protected override findTarget(out: Vector3): boolean {
    const enemy = this.entity.memorySystem.selfEnemyTargets
    if (enemy) out.copy(enemy.sp.position)
    return enemy !== null
  }
}

/** Past the enemy, to turn around there. */
export class MoveToFarSkillPointAction extends AimingAction {
  protected override findTarget(out: Vector3): boolean {
    const point = getFarUseSkillPoint(this.entity)
    if (point) out.copy(point)
    point?.recover()
    return point !== null
  }
}

/** The boss is a wraith, and the bot has seen it not long ago. */
export class ChaseGhostCondition extends BTWatch {
  private chaseTime = 0

  protected override look(): boolean {
    const [boss] = GameMgr.instance.monsterCampEntitys
    if (boss?.isPhase !== GhostStage.Wraith) {
      this.chaseTime = 0
      return false
    }
    const isSeen = boss.isShown && this.entity.memorySystem.isbeOcclusion[boss._index]
    this.chaseTime = isSeen ? CHASE_MS : this.chaseTime - engine.timer.delta
    return this.chaseTime > 0
  }
}

export class ChaseGhostAction extends WalkAction {
  private readonly stopDistance = CfgMgr.instance.getGlobalCfg().chaseStopDistance.value

  constructor() {
    super(null, { renewal: RENEWAL, retries: Number.POSITIVE_INFINITY })
  }

  /** Not right up to it. */
  protected override findTarget(out: Vector3): boolean {
    const [boss] = GameMgr.instance.monsterCampEntitys
    if (boss) out.copy(boss.sp.position)
    return boss !== undefined && out.distanceTo(this.entity.sp.position) >= this.stopDistance
  }

  protected override onArrive(): void {}
  /** Near enough. */
  protected override onLost(): void {
    this.dropPath()
  }
}
