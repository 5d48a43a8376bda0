/*
 * Runs a hunt in which the player may be one of the humans. `initEntitys` finds his human and
 * gives him surroundings, buttons and slots; when only bots play, `player` and `near` stay null
 * and the later methods pass over his part. From then on events drive it: falling, being drained,
 * getting free, being treated or dying changes what he is told and has his controls set anew.
 * `returnControls` keeps no record of earlier controls but reads his state afresh, so a handler
 * must change that state before it calls `updateControls`.
 */
import { EventMgr } from '../../../core/EventMgr'
import { EventName } from '../../../core/names/EventName'
import { FirstHint, News } from '../../../core/names/HudTexts'
import { AttrName, GhostStage, PatternType } from '../../../core/names/MatchEnums'
import { SoundMgr } from '../../../core/SoundMgr'
import { PlayerData } from '../../../data/player/PlayerData'
import type { RoleCfg } from '../../../data/tables/roles'
import { engine } from '../../../engine/engine'
import { HudAlertSystem } from '../../../entity/crowd/HudAlertSystem'
import { WorldSystemMgr } from '../../../entity/crowd/WorldSystemMgr'
import { setTarget } from '../../../entity/memory/claims'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { HandButtons } from '../../setup/HandButtons'
import { showWhoHolds } from '../../setup/shots'
import type { HuntRules } from '../HuntRules'
import { MatchPattern } from '../MatchPattern'
import { makeHiderRoster } from '../roster'
import { reportCourse, reportResult } from './reports'
import { SlotButtons } from './SlotButtons'
import { Surroundings } from './Surroundings'

/** For so long he is told what holds him. */
const DRAINED_MS = 4000

const BEGINNING = [News.HumansArrive, News.StayTogether, News.SoulHadJewel]

/** The player is one of the humans. */
export class HiderPattern extends MatchPattern {
  readonly type = PatternType.HiderIII
  readonly patternCfgId = 1

  protected readonly rules: HuntRules = {
    smallGhosts: 1,
    isFirstMatch: ({ isNovice }) => isNovice,
    hasFixedFirstSouls: true,
    opensDoors: true,
    showsNewSouls: false,
    showsPedestals: true,
    kindling: [1500, 600],
    botWays: 'patrolPointSmallKey',
  }

  /** His human; null when only bots play. */
  private player: RoleEntity | null = null
  /**
   * Null exactly when `player` is null; its `update` runs between `startCheckObj` and
   * `stopCheckObj`.
   */
  private near: Surroundings | null = null

  override initRoleMsg(): void {
    makeHiderRoster(this.patternCfg, this.rules.smallGhosts)
  }

  // ---- Beginning

  protected override initEntitys(): void {
    super.initEntitys()
    const { bossMonsterEntitys, roleEntity } = this.gameMgr
    // The first ghost in the list is the boss; an empty list gives null.
    this.gameMgr.BossEntity = bossMonsterEntitys[0] ?? null
    this.player = roleEntity?.isMainRole ? roleEntity : null
    this.near = this.player && new Surroundings(this.player)
    if (!this.player || !this.near) return
    engine.owners.adopt(this.player, this.near)
    this.equip(this.player, this.near)
  }

  private equip(player: RoleEntity, near: Surroundings): void {
    const { gameViewMgr, monsterCampEntitys, playerCampEntitys } = this.gameMgr
    const buttons = new HandButtons(player, near)
    buttons.bind()
    gameViewMgr.showDetectivesBtn(true)
    gameViewMgr.showhelpOtherBtn(true)
    EventMgr.instance.on(EventName.autoPickProp, this, (prop) => buttons.autoPickProp(prop))
    const slots = new SlotButtons(player)
    // Must come before `slots.bind`, which draws the rows from the props and skills put in here.
    slots.equip()
    slots.bind()

    const alert = new HudAlertSystem()
    // The fields are set before the system is added, so it cannot run without them. It gets the
    // camp lists themselves, not copies, and so sees whoever is added to or taken from them.
    Object.assign(alert, { gameViewMgr, roleEntity: player, monsterCampEntitys, playerCampEntitys })
    WorldSystemMgr.instance.addSystem(alert)
  }

  protected override playOpening(): void {
    const { mapMgr, roleEntity } = this.gameMgr
    const { cameraScript, curMap } = mapMgr
    // A scene that gives fewer than two angles starts with 0 for the missing ones.
    const [yaw = 0, pitch = 0] = curMap.sceneCfg.roleInitCameraRtParam
    if (roleEntity) cameraScript.followRole(roleEntity.sp)
    cameraScript.setCameraAngles(yaw, pitch)
    PlayerData.instance.initFirstHints(!PlayerData.instance.isplayHideFirst, false)
    for (const id of BEGINNING) this.gameMgr.announce(id)
    curMap.playHiderOpening(this)
  }

  // ---- The player's controls: as many as his state leaves him

  override holdControls(): void {
    const { gameViewMgr: hud } = this.gameMgr
    super.holdControls()
    this.showBoxes(false)
    hud.showStrugleView(false)
    hud.showSoulTip(false, this.type)
    hud.showGuideModeBox(false)
  }

  /**
   * Works in steps. A human who is well gets everything; one who has fallen can still crawl, so
   * `canMove` is true and `isWell` false: he has the rocker but no boxes. One who is drained has
   * neither, only the camera and perhaps the struggle view. Without a player `state` is undefined,
   * which makes both false.
   */
  override returnControls(): void {
    const { gameViewMgr: hud } = this.gameMgr
    const state = this.player?.stateSystem
    const canMove = state !== undefined && !state.hasLeft && !state.isAbsorb
    const isWell = canMove && !state.isFall
    this.showBoxes(isWell)
    hud.showRocker(canMove)
    if (canMove) this.addRockerControl()
    else this.removeRockerControl()
    // Asks for nothing but a player: who is held or has left can still look around.
    if (this.player) this.addCameraControl()
    if (this.player) this.showStruggle(this.player)
    if (this.player && !this.player.stateSystem.hasLeft) this.showKarma(this.player)
    // Nobody can be led who lies on the ground or is held.
    hud.showGuideModeBox(isWell)
    this.startCheckObj()
  }

  /**
   * Fills the tip only as it comes up from hidden, so repeated calls of `returnControls` leave a
   * visible one alone. `holdControls` hides it, and the next return brings it back with the
   * present karma.
   */
  private showKarma(player: RoleEntity): void {
    const { gameViewMgr: hud } = this.gameMgr
    if (hud.view.soulTip.visible) return
    hud.showSoulTip(true, this.type)
    this.gameMgr.showKarma(player)
  }

  /** Who is drained taps himself free. */
  private showStruggle(player: RoleEntity): void {
    const { gameViewMgr: hud } = this.gameMgr
    // Being held is not enough: without a life token the view stays hidden, and `onDrained` shows
    // a warning in its place.
    const canStruggle = player.stateSystem.isAbsorb && hasTokens(player)
    // Whoever hid the view has unbound its taps.
    if (canStruggle) hud.bindStrugleTaps(() => {}, this)
    hud.showStrugleView(canStruggle)
  }

  private showBoxes(show: boolean): void {
    const { gameViewMgr: hud } = this.gameMgr
    hud.showBtnBox(show)
    hud.showSneakBox(show)
    hud.showPropBox(show)
    hud.showMagicInstrumentSkillBox(show)
    hud.showBuffBoxWithAni(show)
  }

  /**
   * The looks go on in each frame whatever state he is in, even fallen or held; each check has to
   * rule itself out.
   */
  override startCheckObj(): void {
    super.startCheckObj()
    if (this.near) engine.timer.frameLoop(1, this.near, this.near.update)
  }

  override stopCheckObj(): void {
    super.stopCheckObj()
    if (!this.near) return
    // The loop is cleared by the same object and method it was started with; a wrapped function
    // here would not match it. Hiding comes after, so that no further update brings the buttons
    // back.
    engine.timer.clear(this.near, this.near.update)
    this.near.hide()
  }

  // ---- What becomes of humans

  protected override regEvent(): void {
    super.regEvent()
    reportCourse(this)
    const events = EventMgr.instance
    events.on(EventName.RoleFallDown, this, this.onRoleFallDown)
    events.on(EventName.MainRoleBeAbsorb, this, this.onDrained)
    events.on(EventName.RoleStruggleSuc, this, this.onRoleStruggleSuc)
    events.on(EventName.RoleDead, this, this.onRoleDead)
    events.on(EventName.SupernaturalPower, this, this.onFirstHintsEvent)
    // Only the first change of steering matters, so the listener goes after one call.
    events.once(EventName.SteerModeChange, this, () =>
      this.gameMgr.gameViewMgr.SetFirstHintsVisible(FirstHint.Spirit, false),
    )
  }

  /**
   * The head icon changes for any human, but a friend's fall is only announced. What follows the
   * return is for the player alone: sound, tip and loss of controls.
   */
  private onRoleFallDown(human: RoleEntity): void {
    EventMgr.instance.event(EventName.UpdateHeadIcon, human)
    if (human !== this.player) {
      this.gameMgr.announce(News.HumanFallen, '', human.roleData.getName())
      return
    }
    human.gameInfo.flag_fallDown = true
    SoundMgr.instance.playSoundByName((human.roleData.cfg as RoleCfg).gaspInHidingVoice)
    EventMgr.instance.event(EventName.MOVESOUND_END)
    // `canGetOut` looks at all humans, himself included, so the tip is right only if his `isFall`
    // is already set when this event comes.
    const hope = this.canGetOut ? '躲开鬼，出口开了还能出去' : '已经没有同伴能来救你'
    this.gameMgr.gameViewMgr.setTips(true, `倒下了！${hope}`)
    this.loseControls()
  }

  private loseControls(): void {
    this.updateControls()
    // What they point at is gone.
    this.gameMgr.gameViewMgr.clearGuide(true)
  }

  /** Also crawling: the way out is open, or somebody stands who can open it. */
  private get canGetOut(): boolean {
    // With the way out shut and three humans, of whom one has left and two lie, this is false; a
    // single one standing makes it true. Once the way out is open nobody needs to stand.
    const { isEscapeState, playerCampEntitys } = this.gameMgr
    return (
      isEscapeState ||
      playerCampEntitys.some(({ stateSystem }) => !stateSystem.hasLeft && !stateSystem.isFall)
    )
  }

  /**
   * The first ghost is shown as the one who holds him. With no ghost in the list that shot is left
   * out, but the controls and the warning are still dealt with.
   */
  private onDrained(human: RoleEntity): void {
    this.loseControls()
    const [boss] = this.gameMgr.bossMonsterEntitys
    if (boss) showWhoHolds(human, boss)
    // Who can struggle reads it beside what he taps.
    if (!hasTokens(human)) this.gameMgr.gameViewMgr.showWarning('厉鬼在汲你的魂，你动不了', DRAINED_MS)
  }

  /** Nobody drains him any more: he has struggled free, or the ghost has let go of him. */
  private onRoleStruggleSuc(human: RoleEntity): void {
    // The human's own state is cleared first, because `returnControls` reads `isAbsorb` to decide
    // whether he can move and whether to show the struggle view.
    const { bttree, stateSystem } = human
    stateSystem.isAbsorb = false
    stateSystem.removeAbsorbEff()
    bttree.reset()
    EventMgr.instance.event(EventName.UpdateHeadIcon, human)
    for (const boss of this.gameMgr.bossMonsterEntitys) {
      // A ghost that drains somebody else keeps its target; only those whose order names this very
      // human let go.
      if (boss.bttree.database.getDataByName('MonsterSoulSucking') !== human) continue
      setTarget(boss, 'MonsterSoulSucking', null)
      boss.bttree.database.setData('SoulkSkill', null)
    }
    if (human === this.player) this.updateControls()
  }

  /**
   * The tip taken away is the one set when he fell, so a friend's treatment must not touch it.
   */
  protected override onRoleTreat(human: RoleEntity): void {
    super.onRoleTreat(human)
    if (human !== this.player) return
    this.gameMgr.gameViewMgr.setTips(false)
    this.updateControls()
  }

  /** He watches what was his body, until he has seen enough. His friends win only if the way out is open already. */
  private onRoleDead(human: RoleEntity): void {
    // After the match is decided a death changes nothing more on his screen.
    if (human !== this.player || this.gameMgr.gameOverLock) return
    const { gameViewMgr: hud, isEscapeState } = this.gameMgr
    this.road.close()
    SoundMgr.instance.playSoundByName('transferSuccessSound')
    this.loseControls()
    hud.setTips(true, isEscapeState ? '出口开着，同伴出去就算赢' : '没有你，出口不会再开')
    hud.showGameFailView(true)
    // The ending begins with his click and not with his death; until then he can go on watching.
    hud.setGameFailBtnClick(() => this.endings.begin('givenUp'), this)
  }

  // ---- What he is told once

  protected override onBossSeen(boss: RoleEntity): void {
    const { gameMgr, player } = this
    if (!player) return
    const distance = boss.sp.position.distanceTo(player.sp.position)
    // Comes before the tests below, so the strike can still be taught after the boss has been
    // announced.
    if (boss.isPhase === GhostStage.Wraith) this.teachStrike(distance)
    // The flag is used up only when the boss is near enough, so a first sight from afar does not
    // waste the news. A distance equal to the radius counts as near.
    if (!gameMgr.firstModeTip || distance > (player.roleData.cfg as RoleCfg).perceptionRadius) return
    gameMgr.firstModeTip = false
    gameMgr.announce(News.BossSeen)
  }

  /** As soon as the boss is where his strike reaches it. One that has grown he runs from. */
  private teachStrike(distance: number): void {
    // The hint stays due until all conditions hold at once: not yet given, a strike at hand, and
    // the boss in its range. Only then is the flag cleared, so an early return means another try
    // at the next sighting.
    const { isFirstHints } = PlayerData.instance
    const strike = this.player?.skillSystem.propSkillData
    if (!isFirstHints.Lighten || !strike || distance > strike.skillCfg.tiggerDistance) return
    isFirstHints.Lighten = false
    this.gameMgr.gameViewMgr.showHintFor(FirstHint.Strike)
  }

  private onFirstHintsEvent(): void {
    PlayerData.instance.isFirstHints.SupernaturalPower = false
    this.gameMgr.gameViewMgr.showHintFor(FirstHint.Karma)
  }

  // ---- Its end

  protected override tellEnd(isWin: boolean): void {
    // Reported for losses and for matches of bots too; only the mark over his head needs a win and
    // a player.
    reportResult(isWin)
    if (!isWin || !this.player) return
    // Set before the event, so that whoever redraws the icon on it finds the new state.
    this.player.stateSystem.isClear = true
    EventMgr.instance.event(EventName.UpdateHeadIcon, this.player)
  }
}

/** Who has no life token cannot struggle. */
const hasTokens = ({ attrSystem }: RoleEntity) => attrSystem.getData(AttrName.enlivenerNum) > 0
