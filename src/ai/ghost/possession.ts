import { GhostKingClip } from '../../core/names/ClipNames'
import { Work } from '../../core/names/HudTexts'
import { GhostStage } from '../../core/names/MatchEnums'
import { setTarget } from '../../entity/memory/claims'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { MainRoleAction } from '../framework/MainRoleAction'
import { slotsCondition } from '../framework/SlotsCondition'
import { FollowAction } from '../moving/FollowAction'
import { playClip } from './playClip'

/** Evil karma that it takes to possess somebody. */
export const POSSESSION_COST = 10
/** So near to a human he can be taken over, and so far away he may crawl meanwhile. */
const REACH = 2
const HOLD = 2.2

/** Who lies there so long becomes a puppet; his own tree sees to that. */
const POSSESS_MS = 5000

/** The boss is to take a human over who lies on the ground. */
export class PossessOrderCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { gameInfo, isEvolve, isPhase, stateSystem } = this.entity
    if (!this.read('ChangeRole')?.stateSystem.isFall || isEvolve || isPhase === GhostStage.Wraith)
      return false
    // It has paid already.
    return stateSystem.isPossess || gameInfo.soakUpNum >= POSSESSION_COST
  }
}

export const ChangeRoleNotReachedCondition = slotsCondition({ ArriveAtChangeRole: false })

export class ChangeRoleReachedCondition extends BTEntityPrecondition {
  override check(): boolean {
    const human = this.read('ChangeRole')
    if (!human || !this.read('ArriveAtChangeRole')) return false
    return this.entity.sp.position.distanceTo(human.sp.position) <= HOLD
  }
}

/** A bot boss goes to the human whom it will take over. */
export class MoveToChangeRoleAction extends FollowAction {
  constructor(precondition: BTGuard) {
    super(precondition, { radius: REACH, passesDoors: true, rests: true })
  }

  protected override findFollowed(): RoleEntity | null {
    return this.read('ChangeRole')
  }

  protected override onArrive(): void {
    this.write('ArriveAtChangeRole', true)
  }

  protected override onLost(): void {}
}

/** The boss takes a human over, for as long as he lies there. */
export class PossessRoleAction extends MainRoleAction {
  private human: RoleEntity | null = null

  override enter(): void {
    const { entity } = this
    const human = this.read('ChangeRole') as RoleEntity
    this.human = human
    entity.stateSystem.isPossess = human.stateSystem.changeTarGetRoleisSelf = true
    entity.stateSystem.AiPickPropRotationEuler(human.sp.position)
    playClip(entity, GhostKingClip.absorb_2)
    GameMgr.instance.reducebadKarma(entity, -POSSESSION_COST)
    this.showProgress(Work.Possess, POSSESS_MS)
    this.showButtons(false)
  }

  override exit(): void {
    const { entity, human } = this
    entity.stateSystem.isPossess = false
    if (human) human.stateSystem.changeTarGetRoleisSelf = false
    this.human = null
    setTarget(entity, 'ChangeRole', null)
    this.hideProgress()
    this.showButtons(true)
  }

  private showButtons(show: boolean): void {
    if (this.isMainRole) GameMgr.instance.gameViewMgr.showBtnBox(show)
  }
}
