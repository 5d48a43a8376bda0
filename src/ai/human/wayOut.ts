import type { Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { RoleClip } from '../../core/names/ClipNames'
import { EventName } from '../../core/names/EventName'
import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { MachineState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../../match/GameMgr'
import { KeyMgr } from '../../match/keys/KeyMgr'
import { BTAction } from '../framework/BTAction'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { slotsCondition } from '../framework/SlotsCondition'
import { WalkAction } from '../moving/WalkAction'

// All pedestals are lit: the first human at the portal ends the match.

const AFTER_CLIP_MS = 100

export const ArrivedCondition = slotsCondition({ ArriveAtTargetPortal: true })
export const NotArrivedCondition = slotsCondition({ ArriveAtTargetPortal: false })

/** A bot heads for the portal when he knows that all pedestals are lit, unless he stays to face a ghost. */
export class PortalOpenCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { firstOut, isEscapeState } = GameMgr.instance
    if (firstOut) return firstOut === this.entity
    const { memorySystem, stateSystem } = this.entity
    // Who has got there stays, whatever he feared on the way and whatever goes out behind him.
    if (stateSystem.isClear) return true
    for (const record of memorySystem.selfMachineMState) {
      if (record?.entity.state !== MachineState.triggered) return false
    }
    if (stateSystem.deedDecided) return true
    return isEscapeState && !(stateSystem.haveRedFlags && stateSystem.deedRollPassed)
  }
}

export class MoveToPortalAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    super(precondition, { retries: Number.POSITIVE_INFINITY })
  }

  protected override findTarget(out: Vector3): boolean {
    const { portalPos } = GameMgr.instance
    if (portalPos) out.copy(portalPos)
    return portalPos !== null
  }

  protected override onArrive(): void {
    this.entity.stateSystem.isClear = true
    this.write('ArriveAtTargetPortal', true)
  }

  protected override onLost(): void {
    this.askAgain()
  }
}

/** He seals the portal behind him while all others stand still. That goes on whatever becomes of his tree. */
export class EndClipAction extends BTAction {
  override enter(): void {
    const { entity } = this
    const match = GameMgr.instance
    if (match.firstOut) return
    match.firstOut = entity
    for (const role of match.allEntitys) {
      if (role === entity) continue
      // Whatever they have begun, blows too, ends now.
      role.bttree.reset()
      role.setPause(true)
      if (role.roleData.type !== EntityType.Player) continue
      const clip = role.stateSystem.isFall ? RoleClip.idlefall_1 : RoleClip.idlestand_1
      role.playAni(CfgMgr.instance.getActionCfgById(clip), true)
    }
    KeyMgr.instance.setChcek(false)
    match.gameViewMgr.showBtnBox(false)
    const name = entity.isMainRole ? '你' : entity.roleData.getName()
    match.gameViewMgr.setTips(true, `${name}到了出口，正在封印厉鬼`)
    const clip = CfgMgr.instance.getActionCfgById(RoleClip.seal_1)
    entity.playAni(clip, true, 0, false, true)
    engine.timer.once(entity.lengthOf(clip.name) + AFTER_CLIP_MS, match.match, () => {
      entity.setPause(true)
      EventMgr.instance.event(EventName.EndClipOver)
    })
  }
}
