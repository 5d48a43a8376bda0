/*
 * Passes on to the widgets of the GameView what the match wants shown, bound or reset, and adds
 * the few rules that concern several widgets at once. Showing a button and binding it are separate
 * calls; a binding takes either an order with its rest, or a plain handler with its caller. Some
 * buttons push others aside when they appear, and hiding them again does not bring the others
 * back. Boxes appear at once or fade, and both ways go through `showAtOnce`, so that the latest
 * request wins over a tween still running.
 */
import { debugLog } from '../../core/debugLog'
import { GlobalSetting } from '../../core/GlobalSetting'
import { PatternType } from '../../core/names/MatchEnums'
import { GameIconDir } from '../../core/names/ResDir'
import { LTween } from '../../core/screen/LTween'
import { Utils } from '../../core/Utils'
import type { Method } from '../../engine/callSafely'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import { engine } from '../../engine/engine'
import type { CoolDown } from '../../entity/body/CoolDown'
import type { SkillData } from '../../entity/body/SkillData'
import type { PropEntity } from '../../entity/things/PropEntity'
import type { GameMgr } from '../../match/GameMgr'
import type { Order } from './buttons/CoolDownBtn'
import type { GameView } from './GameView'
import type { MoveCall } from './Rocker'
import { UIAniUtil } from './UIAniUtil'

/**
 * These two pictures are also the memory of the sneak button: `sneakBtnIsShow` compares the skin
 * with the first. A skin set from anywhere else would read as walking.
 */
const SNEAKS = 'gameiii/game_move_1.png'
const WALKS = 'gameiii/game_move_2.png'
const REMINDER_MS = 2000

/**
 * All that the player taps and holds during a match. Whoever binds a button gives it what to do: the HUD itself
 * changes nothing but the HUD. An order that was accepted, true, makes its button cool; what rests in the match is
 * shown as it does. `buttons/buttons.ts` gives the buttons their pictures; who binds one may give it another.
 */
export abstract class HudButtons {
  constructor(
    readonly gameManager: GameMgr,
    readonly view: GameView,
  ) {}

  /** The buttons under the thumb, and those at doors and things. */
  showBtnBox(show: boolean): void {
    // Switches only the two containers. The buttons in them keep their own state, so one that was
    // shown or hidden meanwhile appears accordingly when the boxes come back.
    this.view.actionBtnBox.visible = this.view.contextBtnBox.visible = show
  }

  // ---- The ghost's buttons

  showAttkBtn(show: boolean): void {
    // For a hider the call is dropped altogether, a request to hide included. `resetAttkBtnView`
    // has no such condition and hides the button in each pattern.
    if (!this.isHider) this.view.attk_btn.showBtn(show)
  }
  /**
   * `rest` is either a length in ms or the CoolDown kept by the match, which the button then
   * follows. What a tap does during the rest is bound separately, with `setAttkBtnInCoolClick`.
   */
  setAttkBtnClick(order: Order, rest: number | CoolDown): void {
    this.view.attk_btn.bindClick(order, rest)
  }
  setAttkBtnInCoolClick(told: () => void): void {
    this.view.attk_btn.bindInCoolTimeClick(told)
  }
  setAttackIcon(skin: string): void {
    this.view.attk_btn.setIcon(skin)
  }
  setAttkHitCoolTime(ms: number, start = false): void {
    this.view.attk_btn.setHitCoolTime(ms, start)
  }
  /** Idle and hidden; it keeps its orders. */
  resetAttkBtnView(): void {
    this.view.attk_btn.resetBtnView()
  }

  showCallBtn(show: boolean): void {
    this.view.call_btn.showBtn(show)
  }
  setCallBtnClick(order: Order, ms: number): void {
    this.view.call_btn.bindClick(order, ms)
  }
  resetCallBtnIcon(): void {
    this.view.call_btn.setIcon(`${GameIconDir}game_zhaohuan.png`)
  }

  showThroughWallBtn(show: boolean): void {
    // Dropped for a hider in both directions, as with the attack button.
    if (!this.isHider) this.view.throughWall_btn.showBtn(show)
  }
  /** It cools from `view.throughWall_btn.startCoolTime()` on, never by a tap. */
  setThroughWallBtnClick(order: Order, rest: number | CoolDown): void {
    this.view.throughWall_btn.bindClick(order, rest)
  }
  setThroughtWallCoolTimeClick(told: () => void): void {
    this.view.throughWall_btn.bindInCoolTimeClick(told)
  }
  setThroughWallIcon(skin: string): void {
    this.view.throughWall_btn.setIcon(skin)
  }
  /**
   * `x` and `y` are a point of the stage, and the button's middle goes there. The place is worked
   * out once: if the thing it belongs to moves on the screen, this has to be called again.
   */
  setThroughWallBtnPos(x: number, y: number): void {
    this.placeAt(this.view.throughWall_btn, x, y)
  }

  /** The wraith sinks into the ground, and comes up far away. */
  showFakerBtn(show: boolean): void {
    this.view.faker_btn.showBtn(show)
  }
  setSkillCdBtnClick(order: Order, rest: number | CoolDown = 0): void {
    this.view.faker_btn.bindClick(order, rest)
  }
  startSkillCdBtnCool(): void {
    this.view.faker_btn.startCoolTime()
  }
  setSkillCdIcon(skin: string): void {
    this.view.faker_btn.setIcon(skin)
  }
  resetSkillCdBtn(): void {
    this.view.faker_btn.resetBtnState()
  }

  /** Devours a lone soul. */
  showSoakupBtn(show: boolean): void {
    this.view.soakup_btn.showBtn(show)
  }
  setSoakupBtnClick(order: Order, ms = 3000): void {
    this.view.soakup_btn.bindClick(order, ms)
  }
  setSoakupBtnInCoolClick(told: () => void): void {
    this.view.soakup_btn.bindInCoolTimeClick(told)
  }
  setSoakupIcon(skin: string): void {
    this.view.soakup_btn.setIcon(skin)
  }

  /** Drains a human from afar. */
  showBiteBackBtn(show: boolean): void {
    this.view.biteBack_btn.showBtn(show)
  }
  setBiteBackBtnClick(order: Order, rest: number | CoolDown): void {
    this.view.biteBack_btn.bindClick(order, rest)
  }
  setBiteBackBtnInCoolClick(told: () => void): void {
    this.view.biteBack_btn.bindInCoolTimeClick(told)
  }
  setBiteBackIcon(skin: string): void {
    this.view.biteBack_btn.setIcon(skin)
  }

  showUpGradeBtn(show: boolean): void {
    this.view.upgrade_btn.showBtn(show)
  }
  setUpgradeBtnClick(order: Order, ms = 3000): void {
    this.view.upgrade_btn.bindClick(order, ms)
  }
  setUpgradeBtnInCoolClick(told: () => void): void {
    this.view.upgrade_btn.bindInCoolTimeClick(told)
  }
  setUpgradeIconOpen(open: boolean): void {
    this.view.upgrade_btn.setIcon(`${GameIconDir}game_jinhua_${open ? 2 : 1}.png`)
  }

  showPossessBtn(show: boolean): void {
    this.view.possessBtn.showBtn(show)
  }
  setPossessBtnClick(order: Order, ms = 0): void {
    this.view.possessBtn.bindClick(order, ms)
  }
  resetPossessBtn(): void {
    this.view.possessBtn.resetBtnState()
  }

  showExitPossessBtn(show: boolean): void {
    this.view.exitpossess_btn.showBtn(show)
  }
  setExitPossessBtnClick(order: Order, ms = 0): void {
    this.view.exitpossess_btn.bindClick(order, ms)
  }
  resetExitPossessBtn(): void {
    this.view.exitpossess_btn.resetBtnState()
  }

  /** Takes the jewel out of a pedestal. */
  showRemovalBtn(show: boolean): void {
    this.view.removal_btn.showBtn(show)
  }
  setRemovalBtnClick(order: Order, ms = 0): void {
    this.view.removal_btn.bindClick(order, ms)
  }
  resetRemovalBtn(): void {
    this.view.removal_btn.resetBtnState()
  }

  showBrokeDoorBtn(show: boolean): void {
    this.view.brokeDoor_Btn.showBtn(show)
  }
  setBrokeDoorBtnClick(order: Order, ms = 0): void {
    this.view.brokeDoor_Btn.bindClick(order, ms)
  }
  setBrokeDoorBtnPos(x: number, y: number): void {
    this.placeAt(this.view.brokeDoor_Btn, x, y)
  }
  resetBrokeDoorBtn(): void {
    this.view.brokeDoor_Btn.resetBtnState()
  }

  /** Turns a human who has fallen into a puppet. */
  showChangeRoleBtn(show: boolean): void {
    this.view.changeRole_btn.showBtn(show)
  }
  /**
   * The wrapper keeps whatever the button passes along away from `act`. `_ms` has no effect: this
   * button is bound without a rest.
   */
  setChangeRoleBtnClick(act: () => void, _ms = 1000): void {
    this.view.changeRole_btn.bindClick(() => act(), this)
  }

  showTransferBtn(show: boolean): void {
    this.view.transfer_btn.showBtn(show)
  }
  /**
   * A handler with its caller instead of an order: no rest is handed over, so any waiting between
   * taps is up to the handler.
   */
  setTransferBtnClick(handler: Method, caller: object): void {
    this.view.transfer_btn.bindClick(handler, caller)
  }

  // ---- The human's buttons

  /** Drives ghosts back. */
  showDetectivesBtn(show: boolean): void {
    this.view.detectives_btn.showBtn(show)
  }
  setDetectivesBtnClick(order: Order, rest: number | CoolDown = 3000): void {
    this.view.detectives_btn.bindClick(order, rest)
  }
  setDetectivesBtnCoolTimeClick(told: () => void): void {
    this.view.detectives_btn.bindInCoolTimeClick(told)
  }
  setDetectivesIcon(skin: string): void {
    this.view.detectives_btn.setIcon(skin)
  }

  /** Strikes the boss with good karma. */
  showhelpOtherBtn(show: boolean): void {
    this.view.helpOther_btn.showBtn(show)
  }
  setHelpOtherBtnClick(order: Order, rest: number | CoolDown = 3100): void {
    this.view.helpOther_btn.bindClick(order, rest)
  }
  setHelpOtherIcon(skin: string): void {
    this.view.helpOther_btn.setIcon(skin)
  }

  showSkillBtn(show: boolean): void {
    this.view.skill_btn.showBtn(show)
  }
  setSkillBtnClick(order: Order, ms = 3000): void {
    this.view.skill_btn.bindClick(order, ms)
  }
  setSkillBtnInCoolClick(told: () => void): void {
    this.view.skill_btn.bindInCoolTimeClick(told)
  }

  /**
   * There is no counterpart that shows the breath button here. With `alsoSneak` the sneak box goes
   * too, which `showTreatBtn` uses to clear the place for its own button.
   */
  hideBreathBtn(alsoSneak: boolean): void {
    this.view.breath_btn.showBtn(false)
    if (alsoSneak) this.showSneakBox(false)
  }
  setBreathBtnClick(order: Order, ms = 0): void {
    this.view.breath_btn.bindClick(order, ms)
  }
  setBreathIconActive(active: boolean): void {
    this.view.breath_btn.setIcon(`${GameIconDir}game_bixi_${active ? 2 : 1}.png`)
  }
  resetBreathBtn(): void {
    this.view.breath_btn.resetBtnState()
  }

  showFakerCheckBtn(show: boolean): void {
    this.view.fakeCheck_btn.showBtn(show)
  }
  setFakerCheckBtnClick(order: Order, ms = 0): void {
    this.view.fakeCheck_btn.bindClick(order, ms)
  }
  /**
   * Tells only of the button's own `visible`, not of the containers above it, which `showBtnBox`
   * may have hidden.
   */
  isFakeCheckBtnShow(): boolean {
    return this.view.fakeCheck_btn.visible
  }
  setFakeCheckIcon(skin: string): void {
    this.view.fakeCheck_btn.setIcon(skin)
  }
  resetFakeCheckBtn(): void {
    this.view.fakeCheck_btn.resetBtnState()
  }

  /** Lights a pedestal. It takes the place of what else could be done here. */
  showInstallBtn(show: boolean): void {
    // Only showing pushes the two check buttons aside. Hiding the install button leaves them
    // hidden, so whoever still needs one has to show it again.
    if (show) {
      this.showCheckBtn(false)
      this.showFakerCheckBtn(false)
    }
    this.view.install_btn.showBtn(show)
  }
  setInstallBtnClick(handler: Method, caller: object, args?: readonly unknown[]): void {
    this.view.install_btn.bindClick(handler, caller, args)
  }
  setInstallIcon(skin: string): void {
    this.view.install_btn.setIcon(skin)
  }
  resetInstallBtn(): void {
    this.view.install_btn.resetBtnState()
  }

  /** Sends a lone soul home. */
  showCheckBtn(show: boolean): void {
    this.view.check_btn.showBtn(show)
  }
  setCheckBtnClick(handler: Method, caller: object, args?: readonly unknown[]): void {
    this.view.check_btn.bindClick(handler, caller, args)
  }
  /** Humans pray for a soul, ghosts look into it. */
  changeCheckBtnImage(pattern: PatternType): void {
    // CatcherIII alone gets the ghost's picture; every other pattern counts as human here.
    const isGhost = pattern === PatternType.CatcherIII
    this.view.check_btn.setIcon(
      `${GameIconDir}${isGhost ? 'game_icon_check_ghost' : 'game_icon_exorcise'}.png`,
    )
  }
  resetCheckBtn(): void {
    this.view.check_btn.resetBtnState()
  }

  showPickBtn(show: boolean): void {
    // The pick button and the door button are not offered together: the door gives way. It goes
    // through `resetBtnState`, and it does not come back when the pick button is hidden.
    if (show) this.showOpenDoorBtn(false)
    this.view.pick_btn.showBtn(show)
  }
  setPickBtnClick(handler: Method, caller: object): void {
    this.view.pick_btn.bindClick(handler, caller)
  }
  setPickBtnPos(x: number, y: number): void {
    this.placeAt(this.view.pick_btn, x, y)
  }
  /**
   * The inner `btn` breathes, not the whole widget, so the scale of the node that `setPickBtnPos`
   * places stays untouched.
   */
  breathPickBtn(on: boolean): void {
    breathe(this.view.pick_btn.btn, on)
  }
  resetPickBtn(): void {
    this.view.pick_btn.resetBtnState()
  }

  /** Kind 1 opens a closed door, any other closes an open one. */
  showOpenDoorBtn(show: boolean, kind = 0): void {
    const { openDoor } = this.view
    // `kind` counts only when showing. Hiding resets the whole door widget, so the caller need not
    // know which of its two faces was up. With the default 0, `showOpenDoorBtn(true)` offers to
    // close.
    if (!show) openDoor.resetBtnState()
    else if (kind === 1) openDoor.showBtn1(true)
    else openDoor.showBtn2(true)
  }
  setDoorBtnClick(handler: Method, caller: object, args?: readonly unknown[]): void {
    this.view.openDoor.bindClick(handler, caller, args)
  }
  setDoorBtn2Click(handler: Method, caller: object, args?: readonly unknown[]): void {
    this.view.openDoor.bindClick2(handler, caller, args)
  }
  setOpenDoorBtnPos(x: number, y: number): void {
    this.placeAt(this.view.openDoor, x, y)
  }
  resetOpenDoorBtn(): void {
    this.view.openDoor.resetBtnState()
  }

  /** It takes the place of the sneak button. */
  showTreatBtn(show: boolean): void {
    // Hides both the breath button and the sneak box. When the treat button goes, the caller has
    // to bring the sneak box back with `showSneakBox(true)`.
    if (show) this.hideBreathBtn(true)
    this.view.treat_btn.showBtn(show)
  }
  setTreatBtnClick(handler: Method, caller: object): void {
    this.view.treat_btn.bindClick(handler, caller)
  }

  showHideBtn(show: boolean): void {
    this.view.hide_btn.showBtn(show)
  }
  setHideBtnClick(handler: Method, caller: object): void {
    this.view.hide_btn.bindClick(handler, caller)
  }
  breathHideBtn(on: boolean): void {
    breathe(this.view.hide_btn.btn, on)
  }
  resetHideBtn(): void {
    this.view.hide_btn.resetBtnState()
  }

  showExHideBtn(show: boolean): void {
    this.view.exhide_btn.showBtn(show)
  }
  setExHideBtnClick(handler: Method, caller: object): void {
    this.view.exhide_btn.bindClick(handler, caller)
  }
  /** It appears again and again, until it is told to stop. */
  setExitBtnStrongEffect(on: boolean): void {
    // Stopping also hides the button, since each replay leaves it shown. The timer entry is found
    // by `this` together with the method, so both must be the same here as where the loop is
    // started.
    if (!on) {
      engine.timer.clear(this, this.replayExHideBtn)
      this.showExHideBtn(false)
      return
    }
    // The first appearance comes at once, because the loop fires only after a whole interval: the
    // button appears at 0, 2000, 4000 ms and so on. While this runs, a lone `showExHideBtn(false)`
    // lasts no longer than until the next beat.
    this.replayExHideBtn()
    engine.timer.loop(REMINDER_MS, this, this.replayExHideBtn)
  }
  private replayExHideBtn(): void {
    // Hidden first, so that showing it is a fresh appearance and not a request for what is already
    // there.
    this.showExHideBtn(false)
    this.showExHideBtn(true)
  }

  showSneakBox(show: boolean): void {
    this.view.sneakBox.visible = show
  }
  setSneakBtnClick(handler: Method, caller: object): void {
    Utils.addClick(this.view.sneak_btn, handler, caller)
  }
  setSneakImg(sneaks: boolean): void {
    this.view.sneak_img.skin = sneaks ? SNEAKS : WALKS
  }
  /** He sneaks, by the button's picture. */
  sneakBtnIsShow(): boolean {
    return this.view.sneak_img.skin === SNEAKS
  }
  breathSneakBtn(on: boolean): void {
    breathe(this.view.sneak_btn, on)
  }

  showGameFailView(show: boolean): void {
    this.view.failView.showBtn(show)
  }
  setGameFailBtnClick(handler: Method, caller: object): void {
    this.view.failView.bindClick(handler, caller)
  }

  // ---- Joystick

  showRocker(show: boolean): void {
    const { rocker } = this.view
    // The control is taken off whether the rocker is to be shown or hidden. Whoever wants its
    // reports therefore calls `addRockerControl` after this, not before.
    rocker.removeControl()
    rocker.visible = show
    rocker.goOn()
  }
  /** `report` is called in each tick of a drag. */
  addRockerControl(report: MoveCall): void {
    this.view.rocker.addControl(report)
  }
  removeRockerControl(): void {
    debugLog('移除控制')
    this.view.rocker.removeControl()
  }
  /**
   * For the first press only; 1 says that it was the rocker, while `onceScreenTouch` reports 2.
   * One callback can thus serve both and tell them apart. Each is a listener of its own: a press
   * on one does not unbind the other.
   */
  onceRockerTouch(touched: (kind: number) => void): void {
    this.view.rocker.once('mousedown', this, () => touched(1))
  }
  onceScreenTouch(touched: (kind: number) => void): void {
    // Bound with `this` as caller: `hideAll` takes a touch that never came off the `touchBox` by
    // that caller, so it cannot fire in the next match.
    this.view.touchBox.once('mousedown', this, () => touched(2))
  }
  setRockerSkinByPattern(pattern: PatternType): void {
    // The suffix stands in the names of both pictures: CatcherIII gets
    // `game_rocking_barz_frame_catcher.png` and `game_rocking_barz_1_catcher.png`, any other
    // pattern the names without it. A new look needs both files.
    const side = pattern === PatternType.CatcherIII ? '_catcher' : ''
    this.view.rocker.roker.skin = `${GameIconDir}game_rocking_barz_frame${side}.png`
    this.view.rocker.roker_p.skin = `${GameIconDir}game_rocking_barz_1${side}.png`
  }
  playRockerMoveAni(): void {
    this.view.rocker.playRockerGuide()
  }

  // ---- The struggle of who is drained

  showStrugleView(show: boolean): void {
    this.view.strugleView.showStruggle(show)
  }
  /** Before each `showStrugleView`: its end unbinds the taps. */
  bindStrugleTaps(tapped: Method, caller: object): void {
    // Wrapped so that `tapped` runs with its own `this` and without arguments.
    this.view.strugleView.bindClick(() => tapped.call(caller))
  }
  /** The role's state says when a struggle is over, not the HUD. */
  bindStrugleFinish(_caller: object, _finished: Method): void {}

  // ---- What the player carries

  setPropGridNum(count: number): void {
    this.view.propBox.setGridNum(count)
  }
  setBoxClick(clicked: (slot: number) => void): void {
    this.view.propBox.setBoxClick(clicked)
  }
  /** Only humans carry anything. */
  showPropBox(show: boolean): void {
    // Asking to show it to anyone but a hider hides it instead, so callers need not check the
    // pattern themselves.
    showAtOnce(this.view.propBox, show && this.isHider)
    if (show) this.view.propBox.startEmptyDisappear()
  }
  showPropBoxWithAni(show: boolean, ms = 1000): void {
    fade(this.view.propBox, show && this.isHider, ms)
    if (show) this.view.propBox.startEmptyDisappear()
  }
  updatePropBox(props: readonly (PropEntity | null)[]): void {
    this.view.propBox.updateIcon(props)
  }
  /** Nothing can be used just now. */
  showPropBtnAllMask(locked: boolean): void {
    this.view.propBox.setAllMaskVisible(locked)
  }

  showMagicInstrumentSkillBox(show: boolean): void {
    // While `isFilled` is false, a request to show hides the box. `updateSkillBoxs` does not show
    // it afterwards, so a box that was refused has to be asked for again once it is filled.
    showAtOnce(this.view.skillboxs, show && this.view.skillboxs.isFilled)
  }
  showMagicInstrumentSkillBoxWithAni(show: boolean, ms = 1000): void {
    fade(this.view.skillboxs, show && this.view.skillboxs.isFilled, ms)
  }
  setMagicInstrumentSkillGridNum(count: number): void {
    this.view.skillboxs.setNum(count)
  }
  setMagicInstrumentSkillBtnClick(clicked: (slot: number) => void): void {
    this.view.skillboxs.setBoxClick(clicked)
  }
  updateSkillBoxs(skills: readonly SkillData[]): void {
    this.view.skillboxs.updateSkillIcon(skills)
  }
  showMagicInstrumentSkillBtnAllMask(locked: boolean): void {
    this.view.skillboxs.setAllMaskVisible(locked)
  }
  /** The slot, from 1, was used: it rests for `totalMs`, all others for `sharedMs`. */
  showWhoMagicInstrumentSkillBtnAllMask(totalMs: number, slot: number, sharedMs: number): void {
    this.view.skillboxs.startAllSkillCd(totalMs, slot, sharedMs)
  }
  fadeSkillBoxs(slot: number, ms = 1000): void {
    this.view.skillboxs.playMaskAni(slot, ms)
  }

  showBuffBox(show: boolean): void {
    showAtOnce(this.view.buffBox, show)
  }
  showBuffBoxWithAni(show: boolean, ms = 1000): void {
    fade(this.view.buffBox, show, ms)
  }

  // ---- The key spirit's box

  initGuideModeBox(): void {
    this.view.GuideModeBox.init()
  }
  showGuideModeBox(show: boolean): void {
    this.view.GuideModeBox.showBtn(show)
  }
  /** 0: it leads. 1: it follows. */
  setModeIcon(state: number): void {
    this.view.GuideModeBox.setModeIcon(state)
  }

  // ---- For those who make the game

  showTotalDebugBtn(show: boolean): void {
    this.view.totalDebug_btn.showBtn(show)
  }
  setTatolDebugBtnClick(order: Order, ms = 0): void {
    this.view.totalDebug_btn.bindClick(order, ms)
  }
  resetTotalDebugBtn(): void {
    this.view.totalDebug_btn.resetBtnState()
  }
  /** The panel follows the toggle. */
  showTatolDebugBtnChild(): void {
    // To be called after the toggle has turned, as its state is read here and not passed in. The
    // same value goes to `GlobalSetting.debug_panel`, on which `showYuanYang` in GameViewMgr
    // depends, so the setting and the visible panel agree.
    const isOpen = this.view.totalDebug_btn.getVisable()
    this.view.debugBox.visible = this.view.gua.visible = GlobalSetting.debug_panel = isOpen
  }
  settoBaoshiClick(act: () => void): void {
    this.view.gua.settobaoshiClick(act)
  }
  settoDiaoClick(act: () => void): void {
    this.view.gua.settoDiaoClick(act)
  }
  setDebugThirdClick(act: () => void): void {
    this.view.gua.setChangeClick(act)
  }
  setdebudbtnclick(handler: Method, caller: object): void {
    this.view.debugbtn.bindClick(handler, caller)
  }

  /**
   * Asked of the match each time and not kept, so it holds for the pattern of the moment.
   */
  protected get isHider(): boolean {
    return this.gameManager.isPattern(PatternType.HiderIII)
  }

  /** Puts the middle of a button onto a point of the stage. */
  private placeAt(button: DisplayNode, x: number, y: number): void {
    // `x` and `y` of a node count within its parent, so the stage point is converted first. The
    // button must already hang in a parent.
    const place = (button.parent as DisplayNode).globalToLocal({ x, y })
    // The position of a node is that of its pivot, hence the correction. For a local x of 300 and
    // a width of 100, a pivot at 50 gives 300 and a pivot at 0 gives 250; in both cases the button
    // spans 250 to 350.
    button.x = place.x - button.width / 2 + button.pivotPointX
    button.y = place.y - button.height / 2 + button.pivotPointY
  }
}

function breathe(node: DisplayNode, on: boolean): void {
  // A breath broken off midway leaves the node at some size in between, so the scale is set back
  // to 1 after the tween is cleared. That also keeps a second call from laying one tween over
  // another. Nodes whose normal scale is not 1 would lose it here.
  LTween.clear(node)
  node.scaleX = node.scaleY = 1
  if (on) UIAniUtil.breatheTween(node)
}

function fade(node: DisplayNode, show: boolean, ms: number): void {
  // Without this, hiding a node that is already hidden would make it flash up, since the next line
  // shows it before it fades.
  if (!show && !node.visible) return
  // Ends an earlier fade and begins from a known state. A fade always runs its whole way: out from
  // alpha 1, even if the node was only half faded in, and in from 0, even if it was already
  // visible.
  showAtOnce(node, true)
  if (show) node.alpha = 0
  // At the end `showAtOnce` settles it: after fading out the node is invisible but back at alpha
  // 1, so that setting `visible` alone is enough to show it later.
  engine.tweens.to(node, { alpha: show ? 1 : 0 }, ms, { complete: () => showAtOnce(node, show) })
}

function showAtOnce(node: DisplayNode, show: boolean): void {
  // The running tween must go first, or its end would undo this call. If a box is fading out over
  // 1000 ms and is shown again after 400, the old `complete` would otherwise hide it 600 ms later.
  engine.tweens.clear(node)
  node.alpha = 1
  node.visible = show
}
