/*
 * Rewards a human for a soul ritual, with one variant for the player and one for bots. begin may
 * refuse a soul by returning false, and each override then stops; otherwise the closing clip is
 * scheduled and the start made known. reward counts the soul and pays karma for both, while the
 * player's variant adds the flying light and news, and the bot's takes the item and updates the
 * counts of the match.
 */
import { EventMgr } from '../../core/EventMgr'
import { RoleClip } from '../../core/names/ClipNames'
import { EventName } from '../../core/names/EventName'
import { GameTip, News, Work } from '../../core/names/HudTexts'
import { type ElementType, PatternType } from '../../core/names/MatchEnums'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { TreasureBoxState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../../match/GameMgr'
import type { BTGuard } from '../framework/BTNode'
import { SoulRitualAction } from '../rituals/SoulRitualAction'

/** The soul rises, and the human's hands with it. */
const RISE_MS = 1500
/** The player sees his gain fly to its element first. */
const FLIGHT_MS = 2000
const TIP_MS = 1000
/** From one time that a hunter hears of a freed soul to the next. */
const SOUL_NEWS_MS = 20_000

/** Sending a soul home pays good karma, and light for one of the elements that still need some. */
abstract class HumanExorciseAction extends SoulRitualAction {
  constructor(precondition: BTGuard | null) {
    super(precondition, {
      clip: RoleClip.exorcise_loop_1,
      tip: Work.FreeSoul,
      vanish: 1000,
      vanishSound: 'boxEndSound',
    })
  }

  protected override begin(box: TreasureBoxView): boolean {
    if (!super.begin(box)) return false
    const { entity } = this
    // Counted back from the end, so that the closing clip gets the last 1500 ms: in a ritual of
    // 5000 ms it starts at 3500.
    this.after(this.duration - RISE_MS, () => {
      entity.playAni(CfgMgr.instance.getActionCfgById(RoleClip.exorcise_end_1), true)
      this.playSound('seExorciseEnd')
      this.showEffect(entity.roleData.cfg.exorciseEnd_ef, entity.sp.position)
    })
    return true
  }

  protected override reward(_box: TreasureBoxView): void {
    const { entity } = this
    entity.gameInfo.openTreasureNum++
    GameMgr.instance.addGoodKarma(entity, CfgMgr.instance.getGlobalCfg().goodKarmaGainByExorcise.value)
  }
}

export class ExorciseTreasureAction extends HumanExorciseAction {
  protected override begin(box: TreasureBoxView): boolean {
    if (!super.begin(box)) return false
    TrackEvent.trackEvent('exorcise')
    this.playSound('seSkillRetreat')
    return true
  }

  protected override reward(box: TreasureBoxView): void {
    EventMgr.instance.event(EventName.OpenTreasureSuc)
    this.gainLight()
    super.reward(box)
    this.tellOfFind(box)
    EventMgr.instance.event(EventName.ExorciseTreasureSuc, box)
    if (PlayerData.instance.guideWinTimes > 0) GameMgr.instance.showGameTip(GameTip.SoulFreed)
  }

  private gainLight(): void {
    const match = GameMgr.instance
    const element = match.lightElement(FLIGHT_MS)
    const { value } = CfgMgr.instance.getGlobalCfg().goodKarmaGainByExorcise
    // lightElement can give undefined instead of an element; the animation then gets -1.
    match.gameViewMgr.playRiseKarmaBoxAni(value, FLIGHT_MS, match.gameViewMgr, element ?? -1)
    // The flag stays up on these exits, so the tip waits for the first soul outside the guide
    // pattern that lights an element.
    if (element === undefined || this.entity.inPattern === PatternType.Guide || !match.firstExorcise) return
    match.firstExorcise = false
    match.gameViewMgr.setTipsLimitTime(true, '获得启动法阵所需的业果，还需要更多', TIP_MS)
  }

  private tellOfFind({ prop }: TreasureBoxView): void {
    const match = GameMgr.instance
    if (prop) {
      // An item without a positive element type is announced as well, only without the sound.
      if (prop.elementType > 0) this.playSound('seFindItem')
      match.announce(News.SoulHadJewel, match.elementChn[prop.elementType as ElementType])
      return
    }
    const { isFirstHints, isNovice } = PlayerData.instance
    if (isFirstHints.SupernaturalPower && isNovice) {
      EventMgr.instance.event(EventName.SupernaturalPower)
    }
    match.announce(News.SoulHadNothing)
  }
}

/** A bot also takes what lies there. */
export class AiExorciseTreasureAction extends HumanExorciseAction {
  protected override begin(box: TreasureBoxView): boolean {
    // A soul that is already open needs no ritual for its item, so the item is taken before the
    // checks that may refuse the ritual.
    if (box.state === TreasureBoxState.Opened) this.takeItem(box)
    if (!box.enable || !super.begin(box)) return false
    if (this.entity.inPattern === PatternType.CatcherIII) tellHunter()
    return true
  }

  protected override reward(box: TreasureBoxView): void {
    const match = GameMgr.instance
    match.lightElement()
    super.reward(box)
    this.takeItem(box)
    match.propBoxOpened++
  }

  private takeItem({ prop }: TreasureBoxView): void {
    // Covers both a soul without an item and an item that cannot be picked up.
    if (!prop?.canPick()) return
    const match = GameMgr.instance
    prop.bindOwener(this.entity)
    this.entity.propSystem.addPropEntity(prop)
    this.write('PickProp', prop)
    match.hasJewNum = Math.max(0, match.hasJewNum - 1)
  }
}

function tellHunter(): void {
  const match = GameMgr.instance
  const { now } = engine.timer
  // The time lies on the match, so the bots share it. After news at 50 000, a ritual begun at 65
  // 000 stays silent and leaves the time alone; one at 70 000 is told, as the difference is no
  // longer below 20 000.
  if (now - match.soulToldAt < SOUL_NEWS_MS) return
  match.soulToldAt = now
  match.announce(match.firstAiExorcise ? News.FirstSoulFreed : News.SoulFreed)
  match.firstAiExorcise = false
}
