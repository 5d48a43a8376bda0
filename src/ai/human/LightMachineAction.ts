/*
 * Lets a human draw at a pedestal for a configured time and then puts a jewel into it. begin
 * checks that the pedestal still stands by, raises isLightMachine and schedules submit, which
 * fills the pedestal, leaves the ritual and clears the karmic fire from the human; end lowers the
 * flag. Bots go through the same steps, and their own submit adds the price, the news and the
 * uncovering of the pedestal.
 */
import { Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { GameTip, News, Work } from '../../core/names/HudTexts'
import { PatternType } from '../../core/names/MatchEnums'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { RoleCfg } from '../../data/tables/roles'
import { worldPosition } from '../../engine/scene/transform'
import { putJewelIn } from '../../entity/things/jewelInPedestal'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { MachineState } from '../../entity/things/MapObjectState'
import { recoverNode } from '../../entity/things/recoverNode'
import { GameMgr } from '../../match/GameMgr'
import type { BTGuard } from '../framework/BTNode'
import { RitualAction } from '../rituals/RitualAction'

/** From the end of the drawing until the jewel is in. */
const SUBMIT_MS = 100
/** The jewel leaves the hand so far above it. */
const ABOVE_HAND = 0.2

/** A human draws the ritual at a pedestal and puts a jewel into it. */
export class LightMachineAction extends RitualAction<'TargetMahine'> {
  constructor(precondition: BTGuard | null = null) {
    super(precondition, 'TargetMahine')
  }

  protected override placeOf({ checkPos }: MachineEntity): Vector3 {
    return checkPos
  }

  protected override isReady({ state }: MachineEntity): boolean {
    return state === MachineState.StandBy
  }

  protected override begin(machine: MachineEntity): boolean {
    if (!this.isReady(machine)) return false
    const { entity } = this
    const { arrayAction, arrayActionTime, arrayTime } = entity.roleData.cfg as RoleCfg
    // The table gives seconds: an arrayTime of 3 makes 3000 ms of progress, and submit follows at
    // 3100.
    const ms = arrayTime * 1000
    entity.stateSystem.isLightMachine = true
    const clip = CfgMgr.instance.getActionCfgById(arrayAction)
    // The last argument fits the clip to the drawing: an arrayActionTime of 2 over an arrayTime of
    // 4 gives 0.5.
    entity.playAni(clip, true, 0, false, true, arrayActionTime / arrayTime)
    this.showProgress(Work.LightPedestal, ms)
    if (this.isMainRole) TrackEvent.trackEvent('light')
    this.after(ms + SUBMIT_MS, () => this.submit(machine))
    return true
  }

  protected override end(): void {
    this.entity.stateSystem.isLightMachine = false
  }

  protected submit(machine: MachineEntity): void {
    const { entity } = this
    putJewelIn(machine)
    this.leave()
    entity.gameInfo.inlayJewelNum++
    // The node is given back first and the reference dropped after it, so the human does not hold
    // on to a node that is no longer his.
    if (entity.karmicFireSp) recoverNode(entity.karmicFireSp)
    entity.karmicFireSp = null
    entity.karmicFireType = 0
    const point = worldPosition(entity.handNode, new Vector3())
    point.y += ABOVE_HAND
    EventMgr.instance.event(EventName.SubmitJewel, [point, entity, machine])
    // The jewel, the count and the event concern bots too; what follows is for the player alone.
    if (!this.isMainRole) return
    TrackEvent.trackEvent('all18')
    if (PlayerData.instance.isNovice) TrackEvent.onceTrackEvent('firstLight')
    if (PlayerData.instance.guideWinTimes > 0) GameMgr.instance.showGameTip(GameTip.PedestalLit)
  }
}

/** Others learn of a pedestal that a bot lights. */
export class AiLightMachineAction extends LightMachineAction {
  protected override submit(machine: MachineEntity): void {
    super.submit(machine)
    const match = GameMgr.instance
    // The player has paid with his tap.
    match.cutGoodKarma(this.entity, CfgMgr.instance.getGlobalCfg().goodKarmaConsumeByActivate.value)
    if (this.entity.inPattern === PatternType.CatcherIII)
      match.announce(News.PedestalLitByBot, match.elementChn[machine.elementType])
    // Only in this pattern is the pedestal uncovered; isHide falls even when there is no node to
    // show.
    if (this.entity.inPattern !== PatternType.HiderIII) return
    machine.isHide = false
    if (machine.sp) machine.sp.visible = true
  }
}
