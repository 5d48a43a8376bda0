import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { SkinId } from '../../core/names/Ids'
import { PortraitDir } from '../../core/names/ResDir'
import { TimeUtil } from '../../core/TimeUtil'
import { engine } from '../../engine/engine'
import { CfgMgr } from '../tables/CfgMgr'
import type { PlayerLevelCfg } from '../tables/goods'
import type { DifficultyStep } from '../tables/match'
import { Profile } from './Profile'
import { profileFields } from './profileFields'

const DAY_CHECK_MS = 30_000
const HEAD_ICONS = 11
/** How long a skin may be played for free after a video. */
const FREE_PLAY_MS = 180_000
/** `guideWinTimes` of who has played the tutorial, and has its reward. */
const GUIDE_DONE = 3
const NO_FREE_PLAY = -1
/** Told to the open panels after a video was watched. */
const REFRESH_PANEL_ITEMS = 'REFRESH_PANEL_ITEMS'

/** The player: what he owns, has reached and has chosen. */
export class PlayerData extends Profile {
  static instance: PlayerData

  /** On the channels that give one. */
  userId = ''
  /** When a rewarded summon was last used. */
  lastCallTime = 0
  gameCount = 0

  /** Hints that a new human still gets; set before each match. */
  readonly isFirstHints = {
    LookFor: false,
    Lirmita: false,
    SupernaturalPower: false,
    Lighten: false,
    Update: false,
  }
  /** The same for a new ghost. */
  readonly MonsterHints = {
    PatternSelectView: false,
    SlectMonster: false,
    StartMonster: false,
    MonsterLookFor: false,
    Attack1: false,
    BeSeen: false,
    BeSee: false,
    SupernaturalPower: false,
    Attack2: false,
    Look: false,
    LookPeople: false,
    Call: false,
  }

  /** Once, when the tables are there. */
  init(): void {
    this.load()
    // A trial never survives a restart.
    this.curTryRoleSkin = -1
    this.curTryMonsterSkin = -1
    this.checkChoices()
    if (this.guideWinTimes > 0) this.finishGuide()
    engine.timer.loop(DAY_CHECK_MS, this, this.onTimeCheck)
    this.onTimeCheck()
    EventMgr.instance.on(EventName.VideoWatched, this, () => EventMgr.instance.event(REFRESH_PANEL_ITEMS))
    const { host } = engine
    host.storage.changed = (key) => this.playOn(key)
    host.onVisibility(() => !host.isHidden && this.playOn(null))
  }

  /** Takes what the login has found on the server, and has sent there what it lacks. */
  mergeServerModules(): void {
    if (this.takeServerModules()) this.onTaken()
  }

  /** Goes on with what another page has reached. */
  private playOn(key: string | null): void {
    if (this.loadFromOtherPages(key)) this.onTaken()
  }

  private onTaken(): void {
    this.checkChoices()
    EventMgr.instance.event(EventName.REFRESH_PLAYER_INFO)
  }

  /** He has done the tutorial. */
  get isTaught(): boolean {
    return this.guideWinTimes >= GUIDE_DONE
  }

  /** ... and not played to its end a match as a human yet. */
  get isNovice(): boolean {
    return this.isTaught && !this.isplayHideFirst
  }

  /** The tutorial is done: its reward is given once, also to who closed the game before he had it. */
  finishGuide(): void {
    if (this.isTaught) return
    this.addRoleSkin(SkinId.Guide)
    this.guideWinTimes = GUIDE_DONE
  }

  /** What was saved may name a level, a skin or a picture that does not exist. */
  private checkChoices(): void {
    if (!this.levelCfg) this.playerLevel = 0
    // Of level and experience, one that was lost comes back from the other.
    this.addPlayerExp(Math.max(0, this.levelCfg.scoreSection[0] - this.playerExp))
    const { instance: cfgMgr } = CfgMgr
    const { curSkin, curMonsterSkin } = profileFields
    if (!cfgMgr.getSkinRoleCfgById(this.curSkin)) this.curSkin = curSkin.initial
    if (!cfgMgr.getSkinMonsterCfgById(this.curMonsterSkin)) this.curMonsterSkin = curMonsterSkin.initial
    if (!(this.headIconId >= 1 && this.headIconId <= HEAD_ICONS)) this.headIconId = 1
  }

  // ---- Level

  getPlayerLevel(): number {
    return this.playerLevel
  }

  getPlayerExp(): number {
    return this.playerExp
  }

  addPlayerLevel(count: number): void {
    this.playerLevel = Math.min(this.playerLevel + count, this.lastLevel)
  }

  /** Experience is never used up: it counts on through all levels. */
  addPlayerExp(amount: number): void {
    this.playerExp += amount
    while (this.playerLevel < this.lastLevel && this.playerExp >= this.levelCfg.scoreSection[1])
      this.playerLevel++
  }

  /** What the player has gained within his level, and what the whole level takes. */
  getLevelProgress(): [gained: number, whole: number] {
    const [start, end] = this.levelCfg.scoreSection
    return [Math.min(this.playerExp, end) - start, end - start]
  }

  /** What a match pays at this level: coins, and what `cap` counts. */
  getLevelReward(): [gold: number, cap: number] {
    return [this.levelCfg.awardGoodNum2, this.levelCfg.awardGoodNum]
  }

  private get lastLevel(): number {
    return Object.keys(CfgMgr.instance.getPlayerLevelCfg()).length - 1
  }

  private get levelCfg(): PlayerLevelCfg {
    return CfgMgr.instance.getPlayerLevelCfg()[this.playerLevel] as PlayerLevelCfg
  }

  // ---- Props

  getPropNum(id: number | string): number {
    return this.props[id] ?? 0
  }

  hasProp(id: number | string): boolean {
    return this.getPropNum(id) > 0
  }

  addProp(id: number | string, amount: number): void {
    this.props = { ...this.props, [id]: Math.max(0, Math.floor(this.getPropNum(id) + amount)) }
  }

  usePropNum(id: number | string, amount: number): void {
    this.addProp(id, -amount)
  }

  /** The same, but a prop that the player does not own leaves no trace. */
  reduceProp(id: number | string, amount: number): void {
    if (this.hasProp(id)) this.addProp(id, -amount)
  }

  /** Turns props that the game no longer has into those that took their place. */
  replaceOldProps(): void {
    for (const [oldId, { newId }] of Object.entries(CfgMgr.instance.getIdReplaceCfg())) {
      const count = this.getPropNum(oldId)
      if (count === 0) continue
      console.info(`${oldId}替换为${newId}`)
      this.reduceProp(oldId, count)
      this.addProp(newId, count)
    }
  }

  // ---- Slots for what is carried into a match; the empty text clears one

  replaceSuitProps(prop: string, slot: number): void {
    this.suiProps = withSlot(this.suiProps, slot, prop)
  }

  resetSuitProps(): void {
    this.suiProps = ['', '', '']
  }

  setMagicinstrument(prop: string, slot: number): void {
    this.Magicinstrument = withSlot(this.Magicinstrument, slot, prop)
  }

  isMagicinstrumentEquipped(prop: string): boolean {
    return prop !== '' && this.Magicinstrument.includes(prop)
  }

  resetMagicinstrument(): void {
    this.Magicinstrument = ['', '', '']
  }

  // ---- Skins

  hasRoleSkin(id: number): boolean {
    return this.roleSkins.includes(id)
  }

  hasMonsterSkin(id: number): boolean {
    return this.monsterSkins.includes(id)
  }

  hasSkin(id: number): boolean {
    return this.hasRoleSkin(id) || this.hasMonsterSkin(id)
  }

  hasRolePuzzlePiece(id: number): boolean {
    return this.rolePuzzlePieces.includes(id)
  }

  addRoleSkin(id: number): void {
    if (this.hasRoleSkin(id)) return
    // The icons of ghost skins stand behind those of human skins: the chosen one moves on with them.
    if (this.headIconId >= this.roleSkins.length) this.headIconId++
    this.roleSkins = [...this.roleSkins, id]
  }

  addMonsterSkin(id: number): void {
    if (!this.hasMonsterSkin(id)) this.monsterSkins = [...this.monsterSkins, id]
  }

  /** The head of the first skin that the player owns; empty without one. */
  getHeadIconUrl(): string {
    for (const id of [...this.roleSkins, ...this.monsterSkins]) {
      // Another edition may have given a skin that this one does not know.
      const skin = CfgMgr.instance.getSkinCfgById(id)
      if (skin) return PortraitDir + skin.playerHeadIcon
    }
    return ''
  }

  // ---- Skins that may be played for free for a while

  /** Milliseconds left, -1 for none. */
  getFreeToPlayRoleLimitTime(skin: number): number {
    const end = this.freeToPlayRoleLimitTimes[skin] ?? NO_FREE_PLAY
    if (end > engine.wall.now) return end - engine.wall.now
    if (this.freeToPlayRoleLimitTimes[skin] !== NO_FREE_PLAY) this.setFreePlayEnd(skin, NO_FREE_PLAY)
    return NO_FREE_PLAY
  }

  setFreeToPlayRoleLimitTime(skin: number, seconds: number): void {
    this.setFreePlayEnd(skin, engine.wall.now + seconds * 1000)
  }

  /** Gives back the time that a video took; a skin that is not played for free yet begins. */
  shiftFreePlay(ms: number, skin?: number): void {
    const ends = Object.entries(this.freeToPlayRoleLimitTimes)
    this.freeToPlayRoleLimitTimes = Object.fromEntries(
      ends.map(([id, end]) => [id, end === NO_FREE_PLAY ? end : end + ms]),
    )
    if (skin === undefined) return
    if ((this.freeToPlayRoleLimitTimes[skin] ?? NO_FREE_PLAY) === NO_FREE_PLAY) {
      this.setFreePlayEnd(skin, engine.wall.now + FREE_PLAY_MS)
    }
  }

  private setFreePlayEnd(skin: number, end: number): void {
    this.freeToPlayRoleLimitTimes = { ...this.freeToPlayRoleLimitTimes, [skin]: end }
  }

  // ---- Proficiency

  getRoleProficiency(role: number): number {
    return this.roleProficiency[role] ?? 0
  }

  addRoleProficiency(role: number, amount: number): void {
    const points = Math.floor(this.getRoleProficiency(role) + amount)
    this.roleProficiency = { ...this.roleProficiency, [role]: points }
  }

  // ---- Matches

  /** How the bots change after several wins or losses in a row; undefined for no change. */
  getDifficultyStep(): DifficultyStep | undefined {
    const steps = CfgMgr.instance.getDynamicDifficultyCfg()[this.winOrLoseStreak > 0 ? '1' : '2'] ?? []
    const streak = Math.abs(this.winOrLoseStreak)
    return steps.filter((step) => step.seriesNum <= streak).sort((a, b) => b.seriesNum - a.seriesNum)[0]
  }

  /** Turns the hints of one side on or off, and those of the other side off. */
  initFirstHints(on: boolean, ghostSide: boolean): void {
    setAll(this.isFirstHints, on && !ghostSide)
    setAll(this.MonsterHints, on && ghostSide)
  }

  // ---- Days and weeks

  onTimeCheck(): void {
    this.checkNewDay()
  }

  /** True once on each day. */
  checkNewDay(): boolean {
    if (TimeUtil.isSameDay(engine.wall.now, this.lastGameDate)) return false
    this.lastGameDate = engine.wall.now
    this.checkNewWeek()
    return true
  }

  checkNewWeek(): boolean {
    if (TimeUtil.isSameWeek(engine.wall.now, this.lastGameWeekTime)) return false
    this.lastGameWeekTime = engine.wall.now
    return true
  }
}

type Slots = PlayerData['suiProps']

function withSlot(slots: Slots, slot: number, prop: string): Slots {
  return slots.map((old, place) => (place === slot ? prop : old)) as unknown as Slots
}

function setAll(flags: Record<string, boolean>, on: boolean): void {
  for (const name of Object.keys(flags)) flags[name] = on
}
