import { EventMgr } from '../../core/EventMgr'
import { SourceMat, TintColorMat } from '../../core/MatCache'
import { EventName } from '../../core/names/EventName'
import { FirstHint, News } from '../../core/names/HudTexts'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { MachineState } from '../../entity/things/MapObjectState'
import type { GameViewMgr } from '../../ui/hud/GameViewMgr'
import { GameMgr } from '../GameMgr'
import { KeySpirit, type Pedestal, type Soul } from './KeySpirit'
import { getNearestTreasureIndex } from './whichSoulToShow'

/** How the player wants it, as the HUD's box counts. */
export enum KeyMode {
  /** It leads him, and comes to him before it sets out. */
  Automatic = 1,
  Follow = 2,
  Lead = 3,
}

/** Who has been far from it for so long does not know where it is. */
const SEARCH_TICKS = 5 * TICKS_A_SECOND
const WAIT_MS = 3000

/** The player's own: it goes where he sends it, and waits for him. */
export class PlayerSpirit extends KeySpirit {
  protected isAutomatic = false
  /** The pedestal that he has picked. */
  private picked: Pedestal | null = null
  private lastTip = Number.NEGATIVE_INFINITY
  /** For which he has been far from it, while it did the same. */
  private lostTicks = 0
  private wasSteering = false

  private get hud(): GameViewMgr {
    return GameMgr.instance.gameViewMgr
  }

  setMode(mode: number): void {
    if (!KeyMode[mode]) return
    this.isAutomatic = mode === KeyMode.Automatic
    this.picked = null
    if (!this.isAutomatic) this.setSteering(mode === KeyMode.Lead)
    if (mode !== KeyMode.Follow) this.setOutWithHim()
  }

  /** Sent from afar, it comes to him first: else he would look in vain for whom to follow. */
  private setOutWithHim(): void {
    if (!this.isHumanLost) return
    this.isAutomatic = true
    this.isSteering = false
    // Else who taps again and again would hold it where it is.
    this.rest = 0
  }

  /** He taps the slot of a pedestal; a second time, it goes on to souls. While he lies on the ground it is gone. */
  pick(index: number): void {
    if (!this.model.visible) return
    const { machineMStates, elementChn } = GameMgr.instance
    const pedestal = machineMStates[index]
    if (pedestal && pedestal === this.picked) this.dropPicked()
    else if (pedestal?.entity.state === MachineState.StandBy) {
      this.picked = pedestal
      this.isSteering = true
      this.setOutWithHim()
      GameMgr.instance.announce(News.SpiritLeads, elementChn[pedestal.entity.elementType])
      this.hud.view.GuideModeBox.setGray()
    }
  }

  private dropPicked(): void {
    this.hud.view.GuideModeBox.setGray(KeyMode.Lead)
    this.setMode(KeyMode.Lead)
  }

  override update(mayMove: boolean): void {
    super.update(mayMove)
    this.hud.setModeIcon(this.isSteering ? 0 : 1)
    this.helpSearch()
  }

  /** Where it waits he sends for it; while it follows, he must wait. */
  private helpSearch(): void {
    const { hud, isSteering } = this
    const isLost = this.isHumanLost && this.model.visible && !this.isInDanger
    if (!isLost || isSteering !== this.wasSteering) {
      if (this.lostTicks >= SEARCH_TICKS) hud.SetFirstHintsVisible(FirstHint.SpiritLost, false)
      this.lostTicks = 0
      this.wasSteering = isSteering
    }
    if (!isLost || ++this.lostTicks !== SEARCH_TICKS || !PlayerData.instance.isNovice) return
    if (isSteering) hud.SetFirstHintsVisible(FirstHint.SpiritLost, true)
    else hud.setTipsLimitTime(true, '灵蝶飞得慢，停下来等等它', WAIT_MS)
  }

  /** Who is drained or chased has other worries: waiting would be the end of him. */
  private get isInDanger(): boolean {
    const { human } = this
    const { monsterCampEntitys } = GameMgr.instance
    return (
      human.stateSystem.isAbsorb ||
      monsterCampEntitys.some(({ hatredSystem }) => hatredSystem.target === human)
    )
  }

  protected override isInView(): boolean {
    return true
  }

  /** It waits for him. */
  protected override onLeftBehind(): void {}

  protected override chooseGoal(): Pedestal | Soul | null {
    if (this.picked?.entity.state === MachineState.triggered) this.dropPicked()
    if (this.picked) return this.picked
    return this.soul ?? GameMgr.instance.treasureMStates[getNearestTreasureIndex(this.human)] ?? null
  }

  protected override onSoulOutOfReach({ entity }: Soul): void {
    entity.changeMat_new(SourceMat)
  }

  protected override onSoulSensed(soul: Soul, isNew: boolean, isKnown: boolean): void {
    soul.entity.changeMat_new(soul.hasControls() ? SourceMat : TintColorMat)
    const { isFirstHints, isTaught } = PlayerData.instance
    if (isNew && isFirstHints.LookFor) {
      isFirstHints.LookFor = false
      EventMgr.instance.event(EventName.LOOKFOR)
    }
    const isFirst = GameMgr.instance.firstGhost
    GameMgr.instance.firstGhost = false
    if (!isTaught) {
      EventMgr.instance.event(EventName.GUIDE_CHECK_WRAITHS)
      return
    }
    if (isNew && (!isFirst || isFirstHints.Lirmita)) this.hud.SetFirstHintsVisible(FirstHint.Soul, isFirst)
    if (!isKnown) this.showTip(isFirst ? News.FirstSoul : News.NextSoul)
    if (isFirst) GameMgr.instance.announce(News.FirstSoulInFeed)
  }

  /** Once the way out is open, nobody is sent to a soul any more. */
  private showTip(id: number): void {
    const { now } = engine.timer
    if (GameMgr.instance.isEscapeState) return
    if (now - this.lastTip < CfgMgr.instance.getAnnunciationCfgByID(id).showTime) return
    this.lastTip = now
    GameMgr.instance.announce(id)
  }
}
