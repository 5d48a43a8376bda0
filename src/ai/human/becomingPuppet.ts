import type { Object3D } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { RoleClip } from '../../core/names/ClipNames'
import { EventName } from '../../core/names/EventName'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { TICK_MS } from '../../engine/GameTimer'
import { GameMgr } from '../../match/GameMgr'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { fall, letGo } from './fall'

// How a human leaves the match: the boss takes him over, he drops out, and he is gone.

const PUPPET_MS = 5000
const POSSESSED = 'er_2000_xihun_01'

/** The boss possesses him, and nobody has helped him up. */
export class BePossessedCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { changeTarGetRoleisSelf, isFall } = this.entity.stateSystem
    return changeTarGetRoleisSelf && isFall
  }
}

/** It takes its time; that of a film does not count. */
export class BecomePuppetAction extends BTAction {
  private effect: Object3D | null = null
  private ticks = 0

  override enter(): void {
    const { entity } = this
    const { gameViewMgr, mapMgr } = GameMgr.instance
    this.ticks = 0
    // The blow that felled him may have come from that very ghost.
    fall(entity)
    entity.playAni(CfgMgr.instance.getActionCfgById(RoleClip.soulabsorb_1), true)
    this.effect = mapMgr.showEffect(POSSESSED, entity.sp.position)
    if (entity.isMainRole) gameViewMgr.showWarning('厉鬼附上了你的身，你动不了', PUPPET_MS)
  }

  override execute(): BTStatus {
    if (++this.ticks * TICK_MS >= PUPPET_MS) this.entity.stateSystem.isPuppet = true
    return BTStatus.Running
  }

  override exit(): void {
    GameMgr.instance.mapMgr.recoverEffect(this.effect)
    this.effect = null
  }
}

/** He leaves everything behind, and all hear of it. */
export class RoleDropOutAction extends BTAction {
  override enter(): void {
    const { entity } = this
    const { attrSystem, isMainRole, roleData, stateSystem } = entity
    const match = GameMgr.instance
    letGo(entity)
    if (isMainRole) this.hideHud()
    attrSystem.setHp(0)
    stateSystem.isDead = true
    stateSystem.isAbsorb = false
    EventMgr.instance.event(EventName.UpdateHeadIcon, entity)
    EventMgr.instance.event(EventName.RoleBecomePuppet, entity)
    match.tell(`封灵师"${roleData.getName()}"已经退出游戏`)
    EventMgr.instance.event(EventName.CHECK_PLAYER_CAMP_STATE)
  }

  /** What still healed him does not count. */
  override exit(): void {
    this.entity.attrSystem.setHp(0)
    EventMgr.instance.event(EventName.UpdateHeadIcon, this.entity)
  }

  private hideHud(): void {
    const { gameViewMgr } = GameMgr.instance
    gameViewMgr.showMagicInstrumentSkillBox(false)
    gameViewMgr.showSkillBtn(false)
    gameViewMgr.showDetectivesBtn(false)
    gameViewMgr.showhelpOtherBtn(false)
    gameViewMgr.showSoulTip(false, this.entity.inPattern)
  }
}

/** He is neither seen nor met any more. */
export class RoleDeadAction extends BTAction {
  override enter(): void {
    const { entity } = this
    entity.canOverlap = false
    entity.stateSystem.moveV0 = 0
    EventMgr.instance.event(EventName.RoleDead, entity)
    entity.sp.visible = false
    entity.setPause(true)
  }
}
