/*
 * Steers a wraith that follows the human held in the slot FollowRole, either by walking after him
 * or by stepping aside. The far and near conditions weigh the ripple around him and the flags
 * isFollowing and isMoveToTarGetPos; while a human is set, at least one of them holds.
 * FollowRoleAction raises isFollowing and drops both flags when it ends. Either action can empty
 * the slot, and then both conditions fail.
 */
import type { Vector3 } from 'three'
import { SkillId } from '../../core/names/Ids'
import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { KeyMgr } from '../../match/keys/KeyMgr'
import type { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { FollowAction } from '../moving/FollowAction'
import { WalkAction } from '../moving/WalkAction'
import { getFollowRolePoint } from './whereToRun'

const NEAR = 0.3

/** The hidden wraith may follow somebody, for as long as it could strike him. */
export class FollowRoleCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { isPhase, skillSystem, sp } = this.entity
    if (isPhase !== GhostStage.Wraith || sp.visible) return false
    return skillSystem.canPlayOtherSkillByKey(SkillId.SneakAttack)
  }
}

/** The ripple of his key spirit would show the wraith. */
function isInRipple({ sp }: RoleEntity, human: RoleEntity): boolean {
  // A human without a radius counts as 0, so only a wraith on the very same spot would be in his
  // ripple.
  const radius = KeyMgr.instance.getDistanceBetray(human._index) ?? 0
  return sp.position.distanceTo(human.sp.position) <= radius
}

export class FollowRoleFarCondition extends BTEntityPrecondition {
  override check(): boolean {
    const human = this.read('FollowRole')
    // isFollowing bars this even outside the ripple, so a wraith that has begun to step aside does
    // not turn back right at the edge.
    return human !== null && !this.entity.stateSystem.isFollowing && !isInRipple(this.entity, human)
  }
}

export class FollowRoleNearCondition extends BTEntityPrecondition {
  override check(): boolean {
    const human = this.read('FollowRole')
    const { isFollowing, isMoveToTarGetPos } = this.entity.stateSystem
    return human !== null && (isFollowing || isMoveToTarGetPos || isInRipple(this.entity, human))
  }
}

/** Walks after him. */
export class CatchUpFollowRoleAction extends FollowAction {
  constructor(precondition: BTGuard) {
    super(precondition, { radius: NEAR, passesDoors: true, rests: true })
  }

  protected override findFollowed(): RoleEntity | null {
    return this.read('FollowRole')
  }

  protected override onArrive(): void {
    this.write('FollowRole', null)
  }

  /**
   * Keeps FollowRole, unlike the onLost of FollowRoleAction, so the conditions go on with the same
   * human.
   */
  protected override onLost(): void {}
}

/** Steps aside, and keeps its distance. */
export class FollowRoleAction extends WalkAction {
  constructor(precondition: BTGuard) {
    super(precondition, { passesDoors: true })
  }

  override enter(): void {
    this.entity.stateSystem.isFollowing = true
    super.enter()
  }

  override execute(): BTStatus {
    const human = this.read('FollowRole')
    const range = CfgMgr.instance.getGlobalCfg().followRange.value
    // At the full range the flags drop, and beyond the ripple the far condition can hold again.
    // With a range of 6, a distance of exactly 6 is enough.
    if (human && this.entity.sp.position.distanceTo(human.sp.position) >= range) this.onArrive()
    return super.execute()
  }

  override exit(): void {
    // An interrupted walk must drop the flags too, or isFollowing would keep the far condition
    // false from then on.
    this.onArrive()
    super.exit()
  }

  protected override findTarget(out: Vector3): boolean {
    const human = this.read('FollowRole')
    const range = CfgMgr.instance.getGlobalCfg().followRange.value
    const point = human && getFollowRolePoint(this.entity, human, range)
    // Without a human or a point, out stays untouched and the answer is false.
    if (point) out.copy(point)
    return Boolean(point)
  }

  protected override onArrive(): void {
    const { stateSystem } = this.entity
    stateSystem.isFollowing = stateSystem.isMoveToTarGetPos = false
  }

  protected override onLost(): void {
    this.write('FollowRole', null)
  }
}
