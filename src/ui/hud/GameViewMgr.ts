import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { FirstHint } from '../../core/names/HudTexts'
import { GhostStage, PatternType } from '../../core/names/MatchEnums'
import { GameIconDir } from '../../core/names/ResDir'
import { SoundMgr } from '../../core/SoundMgr'
import { Utils } from '../../core/Utils'
import { platform } from '../../data/channel/platform'
import { PlayerData } from '../../data/player/PlayerData'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import type { Label } from '../../engine/display/Label'
import { engine } from '../../engine/engine'
import type { Timeline } from '../../engine/layout/Timeline'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { GameMgr } from '../../match/GameMgr'
import type { MapMgr } from '../../world/MapMgr'
import type { JewelBox } from './boxes/JewelBox'
import type { GameView } from './GameView'
import { HintQueue } from './HintQueue'
import { HudPointers } from './HudPointers'
import { CallMonsterItem } from './signs/CallMonsterItem'
import { TipQueue } from './TipQueue'
import { writeWithin } from './writeWithin'

/** The edges of the screen, by what they warn of. */
const HUNTED = 'game_zhe_hong.png'
const OTHER_HUNTED = 'game_zhe_cheng.png'
const NEAR = 'game_zhe_qing.png'
/** It lies there for most of a match, and the town is to be seen. */
const OTHER_ALPHA = 0.35

const NAME_SIZE = 20

/** Counters of summoned ghosts, one below the other. */
const CALL_ROWS = [70, 140, 210]
const SUMMON_HINT_MS = 8000
/** Then the eye and its number say enough. */
const EXPOSED_HINT_MS = 4000
const HINT_MS = 10_000

type GhostHint = keyof PlayerData['MonsterHints']
type Finger = DisplayNode & { readonly ani1: Timeline }

/**
 * The HUD in the hands of whoever runs the match: modes, trees, skills and the map change what it shows through
 * these operations. Places are points of the stage.
 */
export class GameViewMgr extends HudPointers {
  /** The row of jewels in use. */
  private jewels: readonly JewelBox[] = []
  /** The match is over: no warning any more. */
  private isOver = false
  /** The hints of the first exposure are still to come; they come once in a run. */
  private ischeck = true
  /** Hints that this match has shown. */
  private readonly shown = new Set<GhostHint>()
  private readonly hints = new HintQueue()
  private readonly tips: TipQueue

  constructor(gameManager: GameMgr, view: GameView) {
    super(gameManager, view)
    engine.owners.adopt(gameManager.match, this)
    this.tips = new TipQueue(view)
    for (const queue of [this.hints, this.tips]) engine.owners.adopt(this, queue)
  }

  /** Once, when the game has loaded. */
  init(): void {
    EventMgr.instance.on(EventName.GAME_SOUND_STOP, this, () => {
      this.isOver = true
      this.stopWarnings()
    })
  }

  /** Every widget is as if just made, and nothing of the last match runs on. */
  hideAll(): void {
    this.stopWarnings()
    this.setTips(false)
    this.hints.clear()
    engine.timer.clearAll(this)
    this.view.touchBox.offAllCaller(this)
    this.view.resetView()
    this.jewels = []
    this.shown.clear()
    this.isOver = false
  }

  /** What tells of the match. In a scene nothing but the scene's line lies over the picture. */
  showSurroundings(show: boolean): void {
    const { view } = this
    const tellers = [
      view.headIconContainer,
      view.bossHeadIcon,
      view.jewelBox,
      view.jewelBoxBack,
      view.msgbox,
      view.roleIndication,
      view.targetIndicator,
      view.TipIconView,
      view.propBoxPro,
      view.riseKarmaBox,
      view.soulTip,
      view.Tips,
      // Its button stays: it is his only way out.
      view.failView.out_img,
      // The player's ghost may be changing its form.
      view.mask_black,
    ]
    // Callers go on to show and hide them meanwhile.
    for (const teller of tellers) teller.active = show
    // Whoever warns stands still, too.
    if (!show) this.stopWarnings()
  }

  // ---- Top of the screen

  /** Who plays the ghost has himself on the left, the humans on the right. `showJewels` also empties the jewels. */
  setTopUIByPattern(pattern: PatternType, showJewels = false): void {
    const { bossHeadIcon, headIconContainer, jewelBox, jewelBoxBack, lindpos1, contentView } = this.view
    const isCatcher = pattern === PatternType.CatcherIII
    const [onLeft, onRight] = isCatcher
      ? [bossHeadIcon, headIconContainer]
      : [headIconContainer, bossHeadIcon]
    const isLong = Utils.isBangPhone()
    onLeft.right = onRight.left = undefined
    onLeft.left = isLong ? 40 : 20
    onRight.right = 20
    // A menu button of the channel may lie in the corner.
    const hasMenu = platform.getMenuButtonRect() !== null
    headIconContainer.top = hasMenu && !isCatcher ? 40 : 30
    bossHeadIcon.top = hasMenu ? headIconContainer.top : 5
    lindpos1.x = isCatcher ? (isLong ? 182 : 142) : contentView.width - 318
    if (showJewels) jewelBox.visible = jewelBoxBack.visible = true
    if (!showJewels && !isCatcher) return
    const { jewel1, jewel2, jewel3, jewel4, jewel5 } = this.view
    this.jewels = [jewel1, jewel2, jewel3, jewel4, jewel5]
    for (const [slot, jewel] of this.jewels.entries()) jewel.initData(slot, pattern)
  }

  /** The player's own head is larger among the humans. */
  setheadIconContainerPos(pattern: PatternType): void {
    const isCatcher = pattern === PatternType.CatcherIII
    const { box1 } = this.view.headIconContainer
    box1.scaleX = box1.scaleY = isCatcher ? 1 : 1.2
    box1.top = isCatcher ? 0 : -16
    box1.lab_playerName.color = isCatcher ? '#efe6d2' : '#ffe26e'
    this.view.bossname.color = isCatcher ? '#ffe26e' : '#dad9ca'
    this.setTopUIByPattern(pattern)
  }

  initHeadIcons(humans: readonly RoleEntity[], _pattern: PatternType): void {
    this.view.headIconContainer.init(humans)
  }

  /** True opens the slots: nothing else makes the heads visible. */
  showHeadContainerWidthAni(show: boolean): void {
    if (show) this.view.headIconContainer.showPanel()
    else this.showHeadIconContainer(false)
  }

  showHeadIconContainer(show: boolean): void {
    this.view.headIconContainer.visible = show
  }

  showBossHeadIcon(show: boolean): void {
    this.view.bossHeadIcon.visible = show
    engine.timer.frameLoop(1, this, this.followBoss, [], 'hud')
  }

  showBossHeadIconWithAni(show: boolean, _ms = 1000): void {
    if (show) this.showBossHeadIcon(true)
  }

  setBossHeadIcon(skin: string): void {
    this.view.bossIcon.skin = skin
  }

  setBossName(text: string): void {
    writeWithin(this.view.bossname, text, NAME_SIZE)
  }

  setBossHeadhp(hp: number, maxHp: number): void {
    this.view.bossLife.follow(hp / maxHp)
  }

  /** Its health is seen to in each tick: what heals it tells nobody. */
  private followBoss(): void {
    const [boss] = this.gameManager.bossMonsterEntitys
    if (boss) this.setBossHeadhp(boss.roleData.HP, boss.roleData.MaxHP)
  }

  /** A small ghost was summoned, for so many seconds. */
  addCallMonsterItem(callIndex: number, _ignored: number, seconds: number): void {
    const { callBox } = this.view
    if (callBox.numChildren >= CALL_ROWS.length) return
    const item = callBox.addChild(new CallMonsterItem())
    item.name = String(callIndex)
    item.initView(seconds)
    this.arrangeCalls()
  }

  removeCallMonsterItem(callIndex: number): void {
    this.view.callBox.getChildByName(String(callIndex))?.destroy()
    this.arrangeCalls()
  }

  clearCallMonsterItems(): void {
    for (const item of [...this.view.callBox.children]) item.destroy()
  }

  callMonstNum(): number {
    return this.view.callBox.numChildren
  }

  private arrangeCalls(): void {
    for (const [row, item] of this.view.callBox.children.entries()) item.y = CALL_ROWS[row] ?? 0
  }

  /** The player's ghost has reached a stage. */
  onBossTypeChange(phase: GhostStage): void {
    this.showAttkBtn(true)
    this.showCallBtn(phase === GhostStage.GhostKing)
  }

  /** Once he can pay for it. */
  hintSummon(): void {
    if (this.isNew('Call')) this.showHintFor(FirstHint.Summon, SUMMON_HINT_MS)
  }

  /** Who hunts for the first time is to be shown this, and was not yet. */
  private isNew(hint: GhostHint): boolean {
    if (!PlayerData.instance.MonsterHints[hint] || this.shown.has(hint)) return false
    this.shown.add(hint)
    return true
  }

  // ---- Jewels

  showJewelBox(show: boolean): void {
    this.view.jewelBox.visible = show && this.jewels.length > 0
  }

  showJewelBoxWithAni(show: boolean, _ms = 1000): void {
    this.view.jewelBoxBack.visible = show
  }

  hideJewelBoxCatcher(): void {
    this.view.jewelBoxCatcher.visible = false
  }

  /** Grey: its jewel was taken out of the pedestal. Else it lies there now. */
  setJewelBoxProgress(slot: number, grey: boolean): void {
    this.jewels[slot]?.setIconGray(grey)
  }

  /** 0 to 100. */
  jewelBoxDrawMaskSp(slot: number, value: number): void {
    this.jewels[slot]?.playProAni(value)
  }

  // ---- Karma

  soulTipInit(mapMgr: MapMgr): void {
    this.view.soulTip.init(mapMgr)
  }

  /** Empty at first. */
  showSoulTip(show: boolean, pattern = PatternType.CatcherIII): void {
    const { soulTip } = this.view
    soulTip.setLook(pattern)
    soulTip.visible = show
    soulTip.empty()
  }

  setSoulTipNull(): void {
    this.view.soulTip.empty()
  }

  setSoulTip(value: number, max: number): void {
    this.view.soulTip.fill(value / max)
    if (value > 0 && value < max && this.isNew('SupernaturalPower')) this.showHintFor(FirstHint.EvilKarma)
  }

  /** The sign of the element flies to its slot, unless that is -1. */
  playRiseKarmaBoxAni(amount: number, ms: number, _hud: GameViewMgr, slot: number): void {
    this.view.riseKarmaBox.playAni(amount, ms, slot)
  }

  addEvilKarmaAnis(ms: number, amount: number): void {
    this.view.riseKarmaBox.addEvilKarmaAnis(ms, amount)
  }

  cutGoodKarmaAni(ms: number, pattern: PatternType, amount: number): void {
    this.view.riseKarmaBox.playCutKarmaAni(ms, pattern, amount)
  }

  addGoodKarmaAni(text: string): void {
    this.view.riseKarmaBox.showMachineAddTipLab(text)
  }

  // ---- Warnings at the edges

  /** Red, with a heartbeat: the boss hunts the player. To be called in each tick. */
  showRedScreenEffect(show: boolean): void {
    const flag = this.gameManager.roleEntity?.bttree.database.getDataByName('redScreenFlag')
    this.warn((flag ?? show) ? HUNTED : '')
  }

  /** Orange: it hunts another human. */
  showWarnScreenEffect(): void {
    this.warn(OTHER_HUNTED)
  }

  private warn(edge: string): void {
    const { bloodView } = this.view
    const [boss] = this.gameManager.bossMonsterEntitys
    const isSilent = !boss || boss.isPhase === GhostStage.Wraith || boss.stateSystem.unperceived
    const shown = this.isOver || isSilent ? '' : edge
    bloodView.visible = shown !== ''
    if (shown) bloodView.blood_mask.skin = GameIconDir + shown
    pulse(bloodView.ani1, shown === HUNTED, 'seWarning', 0)
    if (shown === OTHER_HUNTED) bloodView.blood_mask.alpha = OTHER_ALPHA
  }

  /** Something is near, with a sound when it begins. */
  showPromptEffect(show: boolean): void {
    this.prompt(show, 'sePrompt')
  }

  showPromptEffect_cat(show: boolean): void {
    this.prompt(show, '')
  }

  private prompt(show: boolean, sound: string): void {
    const { promptView } = this.view
    promptView.visible = show
    promptView.blood_mask.skin = GameIconDir + NEAR
    pulse(promptView.ani1, show, sound, 1)
  }

  private stopWarnings(): void {
    this.warn('')
    this.showPromptEffect(false)
  }

  // ---- Tips and hints

  /** Until `ms` have passed, or another tip comes. It waits while a warning is read. */
  setTipsLimitTime(show: boolean, text?: string, ms = 1000): void {
    if (show) this.tips.tell(text, ms)
    else this.tips.clear()
  }

  /** What he must know now. One that comes `once` in a match is read to its end. */
  showWarning(text: string, ms = 1000, once = false): void {
    this.tips.warn(text, ms, once)
  }

  /** Why a tap does nothing: after a warning he has forgotten it. */
  showRefusal(text: string): void {
    if (!this.isWarned) this.tips.tell(text, 1000)
  }

  get isWarned(): boolean {
    return this.tips.isWarned
  }

  setTips(show: boolean, text?: string): void {
    if (show) this.tips.hold(text)
    else this.tips.clear()
  }

  setTipsTimer(): void {
    this.tips.goOn()
  }

  /** A first-time hint: words, and a finger that taps on what they mean. It waits for others to be read. */
  SetFirstHintsVisible(n: number, show: boolean): void {
    if (show) this.showHintFor(n, Number.POSITIVE_INFINITY)
    else this.hints.drop(this.member(`Tips${n}`))
  }

  clearGuide(_flag: boolean): void {
    this.hints.clear()
  }

  showHintFor(n: number, ms = HINT_MS): void {
    const hint = this.member(`Tips${n}`)
    const finger = this.member<Finger>(`cAni${n}`)
    if (hint && finger) this.hints.ask(hint, finger, ms)
  }

  /** The player's ghost is seen for so many seconds more. */
  showCheckTime(show: boolean, seconds = 0): void {
    const { checkTimeBox, showtimes } = this.view
    checkTimeBox.visible = show
    if (!show) {
      this.SetFirstHintsVisible(FirstHint.Exposed, false)
      this.SetFirstHintsVisible(FirstHint.Decoy, false)
      return
    }
    showtimes.text = `${Math.max(0, Math.ceil(seconds))}s`
    const { MonsterHints } = PlayerData.instance
    if (!this.ischeck || !MonsterHints.BeSeen) return
    this.ischeck = false
    this.showHintFor(FirstHint.Exposed, EXPOSED_HINT_MS)
    if (MonsterHints.BeSee) this.SetFirstHintsVisible(FirstHint.Decoy, true)
  }

  hideKeyTip(): void {
    this.view.keyTip.visible = false
  }

  /** One of the five lines that tell a new ghost what to do. */
  showGuideTextBox(show: boolean, slot: number, text = ''): void {
    const box = this.member(`guide_line${slot}`)
    const label = this.member<Label>(`guide_text${slot}`)
    if (!box || !label) return
    box.visible = show
    label.text = text
  }

  showMsgBox(show: boolean): void {
    this.view.msgbox.visible = show
  }

  // ---- For those who make the game

  showHatredDebugText(roleId: number, a: unknown, b: unknown, c: unknown): void {
    const place = Math.floor(roleId / 1000) - 1
    const label = this.member<Label>(`hatredtext${Math.min(3, place)}`)
    if (label) label.text = `${roleId}\n视觉仇恨：${a}\n听觉仇恨：${b}\n总仇恨：${c}`
  }

  showModelNumDebug(a?: number, b?: number, c?: number, d?: number): void {
    if (GlobalSetting.DebugLog) this.view.modelnum.text = [a, b, c, d].join('\n')
  }

  showGameDebugText(): void {
    const { debug_label } = this.view
    if (debug_label) debug_label.text = `对局 ${PlayerData.instance.actGameTimes}`
  }

  showYuanYang(value: unknown): void {
    if (GlobalSetting.debug_panel) this.view.yuanyang.text = `元阳 ${value}`
  }

  // ---- Called by some, and without a place on the screen

  setTalkTxt(_slot: number, _text: string): void {}
  showRoleTalkBox(_show: boolean): void {}
  hideGuideTalk(): void {}
  setTalkRoleSkin(_icon: string): void {}
  showStartTip(_show: boolean): void {}
  playStartGameTimeAni(_delay = 0): void {}
  showSkillTime(_value: number, _seconds: number): void {}
  showSneakHint(_show: boolean): void {}
  setJewelSlotSkin(_slot: number, _lit: boolean): void {}
  setSneakTxt(_value: unknown): void {}
  setKeyState(_state: number): void {}
  showTaskBox(_a: unknown, _b: unknown): void {}
  showTaskProBoxWithAni(_show: boolean, _ms = 1000): void {}
  showReservedBox(_show: boolean): void {}
  showHudPanelWithAni(_show: boolean, _ms = 500): void {}
  setSkillBtnIcon(_skin: string): void {}
  setSoakupBtnIcon(_skin: string): void {}
  setUpgradeBtnIcon(_skin: string): void {}
  closeDetectivesIcon(): void {}
}

/** Lets an edge pulse, with its sound from the first beat on. */
function pulse(edge: Timeline, on: boolean, sound: string, loops: number): void {
  if (on === edge.isPlaying) return
  if (on) edge.play(0, true)
  else edge.stop()
  if (!sound) return
  if (on) SoundMgr.instance.playSoundByName(sound, 0, loops)
  else SoundMgr.instance.stopSoundByName(sound)
}
