import { EventMgr } from '../core/EventMgr'
import { GlobalSetting } from '../core/GlobalSetting'
import { EventName } from '../core/names/EventName'
import { News, ONCE_WARNED } from '../core/names/HudTexts'
import { EntityType, PatternType } from '../core/names/MatchEnums'
import { UIMgr } from '../core/screen/UIMgr'
import { ViewTable } from '../core/screen/ViewTable'
import { Utils } from '../core/Utils'
import { platform } from '../data/channel/platform'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { MonsterCfg, RoleCfg, SkinRoleCfg } from '../data/tables/roles'
import { engine } from '../engine/engine'
import { PlayerBehaviorMsg } from '../entity/body/PlayerBehaviorMsg'
import type { RoleData } from '../entity/role/RoleData'
import type { RoleEntity } from '../entity/role/RoleEntity'
import type { GameViewMgr } from '../ui/hud/GameViewMgr'
import { MatchState } from './MatchState'
import { type Reward, rollRewards } from './rollRewards'

const KARMA_LOSS_MS = 1000
/** A pedestal with so much light can be lit. */
const FULL = 100
/** Ms until the player has seen how an element fills, and its pedestal unlocks. */
export const FILLED_MS = 210
/** `annunceWay` of what goes into the feed. All else is a tip. */
const IN_FEED = 2

/** What is gained and spent in a match: skills, trees and modes write it down here. */
export abstract class MatchBooks extends MatchState {
  abstract readonly match: object
  abstract gameViewMgr: GameViewMgr
  abstract isPattern(type: PatternType): boolean
  /** The player's. */
  roleData: RoleData | null = null

  /** A tip or an advertisement may open; who opens one clears it. */
  canShowInsert = true
  insertIntervalSec = 0

  // A skin on trial after a video, or by a card, and what the match pays for it
  isVideoTry = false
  videoTryRewardId = 0
  videoTryRewardNum = 0
  isJuanTry = false
  juanTryRewardId = 0
  juanTryRewardNum = 0

  get trynum(): number {
    return this.videoTryRewardNum
  }

  // ---- Karma. The player sees what his role has and what it spends

  /** Up to what the human can carry. */
  addGoodKarma(human: RoleEntity, amount: number): void {
    const { gameInfo, roleData } = human
    const { goodKarmaVolume } = roleData.cfg as RoleCfg
    if (gameInfo.goodKarmaNum >= goodKarmaVolume) return
    gameInfo.goodKarmaNum = Math.min(gameInfo.goodKarmaNum + amount, goodKarmaVolume)
    this.showKarma(human)
  }

  cutGoodKarma(human: RoleEntity, amount: number): void {
    human.gameInfo.goodKarmaNum -= amount
    this.showKarma(human, amount)
  }

  /** A ghost's evil karma: it pays with a negative amount, at most what it has. */
  reducebadKarma(ghost: RoleEntity, amount: number): void {
    ghost.gameInfo.soakUpNum = Math.max(0, ghost.gameInfo.soakUpNum + amount)
    this.showKarma(ghost, -amount)
  }

  /** Beside what a human can carry, or what a ghost's next form costs. */
  showKarma({ gameInfo, inPattern, isMainRole, roleData }: RoleEntity, spent = 0): void {
    if (!isMainRole) return
    const { evilKarmaNumForEvolve, goodKarmaVolume } = roleData.cfg as RoleCfg & MonsterCfg
    if (roleData.type === EntityType.Player)
      this.gameViewMgr.setSoulTip(gameInfo.goodKarmaNum, goodKarmaVolume)
    else this.gameViewMgr.setSoulTip(gameInfo.soakUpNum, evilKarmaNumForEvolve)
    if (spent > 0) this.gameViewMgr.cutGoodKarmaAni(KARMA_LOSS_MS, inPattern, spent)
  }

  /** Percent that a soul adds to the light of a pedestal; 0 for a blank. */
  rollJewelProgress(): number {
    let left = engine.chance.next()
    for (const { karmaPercent, odds } of Object.values(CfgMgr.instance.getKarmaCfg())) {
      left -= odds
      if (left < 0) return karmaPercent
    }
    return 0
  }

  /** Elements, from 0, that still need light. */
  get openElements(): number[] {
    return [...this.jewelProgress.keys()].filter((element) => (this.jewelProgress[element] as number) < FULL)
  }

  /**
   * A soul that was sent home lights one of them, once its light has flown there. In the tutorial one soul is enough.
   * Answers which one; none when all have their light.
   */
  lightElement(flightMs = 0): number | undefined {
    const isGuide = this.isPattern(PatternType.Guide)
    const element = isGuide ? 0 : Utils.randomInArray(this.openElements)
    if (element === undefined) return undefined
    const percent = isGuide ? FULL : this.rollJewelProgress()
    if (flightMs > 0) engine.timer.once(flightMs, this.match, () => this.addJewelProgress(element, percent))
    else this.addJewelProgress(element, percent)
    return element
  }

  /** An element that is full unlocks its pedestal. */
  addJewelProgress(element: number, percent: number): void {
    const before = this.jewelProgress[element] ?? 0
    const now = Math.min(FULL, before + percent)
    if (now === before) return
    this.jewelProgress[element] = now
    this.gameViewMgr.jewelBoxDrawMaskSp(element, now)
    if (now < FULL) return
    const unlock = () => EventMgr.instance.event(EventName.ArrayEyesActiveAni, element)
    // Who hunts does not see it fill.
    if (this.isPattern(PatternType.CatcherIII)) unlock()
    else engine.timer.once(FILLED_MS, this.match, unlock)
  }

  // ---- What the player is told

  /** A new line of the message feed. */
  tell(text: string): PlayerBehaviorMsg {
    const message = PlayerBehaviorMsg.create()
    message.desc = text
    this.globalMsg.push(message)
    EventMgr.instance.event(EventName.UpdatePlayerBehaviorMsg, message)
    return message
  }

  /** Says a row of the table `annunciation`. `what` stands for its "()", `who` for its "X". */
  announce(id: number, what = '', who = ''): void {
    const row = CfgMgr.instance.getAnnunciationCfgByID(id)
    if (!row.showSwitch) return
    const text = row.content.replace('()', what).replace('X', who)
    if (row.annunceWay === IN_FEED) this.tell([row.publicScreenPrefix, text].filter(Boolean).join(':'))
    else if (ONCE_WARNED.has(id)) this.gameViewMgr.showWarning(text, row.showTime, true)
    else if (id === News.GhostNear) this.gameViewMgr.showWarning(text, row.showTime)
    else this.gameViewMgr.setTipsLimitTime(true, text, row.showTime)
  }

  /** Explains something over the running match, on the channel that does so. */
  showGameTip(tipId: number): void {
    if (!platform.isQuire || !GlobalSetting.getSwitch('yxcp') || !this.canShowInsert) return
    UIMgr.openUI(ViewTable.GameTipView, { tipId })
  }

  // ---- Props of this match

  getTempProp(id: number | string): number {
    return this.tempProps[id] ?? 0
  }

  addTempProp(id: number | string, amount: number): void {
    this.tempProps[id] = Math.floor(this.getTempProp(id) + amount)
  }

  reduceProp(id: number | string, amount: number): void {
    this.tempProps[id] = Math.max(0, Math.floor(this.getTempProp(id) - amount))
  }

  // ---- The player's skin

  /** He has watched a video for this skin. */
  setTry(skinId: number): void {
    this.videoTryRewardId = trialReward(skinId)
    this.videoTryRewardNum = CfgMgr.instance.getSkinCfgById(skinId).adTryOutRewardNum
  }

  /** He has used a card for it. */
  setTryJuan(skinId: number): void {
    this.juanTryRewardId = trialReward(skinId)
    this.juanTryRewardNum = CfgMgr.instance.getSkinCfgById(skinId).ticketTryOutRewardNum
  }

  updateRoleData({ id }: Pick<SkinRoleCfg, 'id'>): void {
    this.roleData?.wear(id)
  }

  /** An advertisement was shown: the next one waits. */
  startInsertCooldown(): void {
    engine.timer.once(this.insertIntervalSec * 1000, this, this.allowInsert)
  }

  private allowInsert(): void {
    this.canShowInsert = true
  }

  // ---- Rewards from pools, added to the caller's list

  getRandom_pool(rewards: Reward[], poolId: number): Reward[] {
    return rollRewards(this, rewards, poolId, { most: 100, picks: 1, tip: true })
  }

  getRandom_regular(rewards: Reward[], poolId: number): Reward[] {
    return rollRewards(this, rewards, poolId, { most: 200 })
  }

  getRandom_pieces(rewards: Reward[], poolId: number): Reward[] {
    return rollRewards(this, rewards, poolId, { most: 200, isNew: true })
  }
}

/** Fragments of a skin bear its id and "01". */
const trialReward = (skinId: number) => Number(`${skinId}01`)
