import { type GhostStage, PatternType } from '../../core/names/MatchEnums'
import type { Method } from '../../engine/callSafely'
import type { Sprite } from '../../engine/display/Sprite'
import type { SkillData } from '../../entity/body/SkillData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { PropEntity } from '../../entity/things/PropEntity'
import type { GameMgr } from '../../match/GameMgr'
import type { MapMgr } from '../../world/MapMgr'
import type { GameView } from './GameView'
import type { MoveCall } from './Rocker'

/**
 * The HUD in the hands of whoever runs the match: modes, trees, skills and the map change what it shows through
 * these operations alone.
 */
export class GameViewMgr {
  constructor(
    readonly gameManager: GameMgr,
    readonly view: GameView,
  ) {}

  init(): void {}

  hideAll(): void {
    this.view.resetView()
  }

  showRocker(show: boolean): void {
    const { rocker } = this.view
    rocker.removeControl()
    rocker.visible = show
  }

  addRockerControl(report: MoveCall): void {
    this.view.rocker.addControl(report)
  }

  removeRockerControl(): void {
    this.view.rocker.removeControl()
  }

  setTopUIByPattern(_pattern: PatternType, _showJewels = false): void {}
  setheadIconContainerPos(_pattern: PatternType): void {}
  showRedScreenEffect(_show: boolean): void {}
  showWarnScreenEffect(): void {}
  showPromptEffect(_show: boolean): void {}
  showPromptEffect_cat(_show: boolean): void {}
  setTipsLimitTime(_show: boolean, _text?: string, _ms = 1000): void {}
  setTips(_show: boolean, _text?: string): void {}
  setTipsTimer(): void {}
  showBossHeadIcon(_show: boolean): void {}
  showBossHeadIconWithAni(_show: boolean, _ms = 1000): void {}
  setBossHeadIcon(_skin: string): void {}
  setBossName(_text: string): void {}
  setBossHeadhp(_hp: number, _maxHp: number): void {}
  drawPieMask(_fraction: number): void {}
  drainHpMask(_mask: Sprite, _fraction: number): void {}
  addCallMonsterItem(_callIndex: number, _lifeMs: number, _seconds: number): void {}
  removeCallMonsterItem(_callIndex: number): void {}
  clearCallMonsterItems(): void {}
  callMonstNum(): number {
    return 0
  }
  onBossTypeChange(_phase: GhostStage): void {}
  initHeadIcons(_humans: readonly RoleEntity[], _pattern: PatternType): void {}
  showHeadContainerWidthAni(_show: boolean): void {}
  showHeadIconContainer(_show: boolean): void {}
  showJewelBox(_show: boolean): void {}
  showJewelBoxWithAni(_show: boolean, _ms = 1000): void {}
  hideJewelBoxCatcher(): void {}
  setJewelBoxProgress(_slot: number, _grey: boolean): void {}
  jewelBoxDrawMaskSp(_slot: number, _value: number): void {}
  showGuideLine(_show: boolean): void {}
  setGuideLine(_show: boolean, _slot: number): void {}
  drawGuideLine(_x1: number, _y1: number, _x2: number, _y2: number, _colour: string, _width = 2): void {}
  drawMonstGuideLine(
    _x1: number,
    _y1: number,
    _x2: number,
    _y2: number,
    _colour: string,
    _width: number,
    _slot: number,
  ): void {}
  SetFirstHintsVisible(_n: number, _show: boolean): void {}
  clearGuide(_flag: boolean): void {}
  showCheckTime(_show: boolean, _seconds = 0): void {}
  showGuideTextBox(_show: boolean, _slot: number, _text = ''): void {}
  hideKeyTip(): void {}
  showGuideView(_show: boolean): void {}
  showGuideTxtBoard(_withBg: boolean): void {}
  showGuideTxt(_n: number, _show: boolean): void {}
  isGuideTxtShow(_n: number): boolean {
    return false
  }
  breathGuideTxt(_n: number, _on: boolean): void {}
  playGuideAni(_n: number, _play: boolean, _loop = true): void {}
  playGuideCustomAni(_n: number, _play: boolean, _loop = true): void {}
  hideAllGuideTxt(): void {}
  setGuideSkipBtnClick(_fn: Method, _caller: object): void {}
  showGuideTxtSkipBtn(_show: boolean): void {}
  playRiseKarmaBoxAni(_amount: number, _ms: number, _hud: GameViewMgr, _slot: number): void {}
  addEvilKarmaAnis(_ms: number, _amount: number): void {}
  cutGoodKarmaAni(_ms: number, _pattern: PatternType, _amount: number): void {}
  addGoodKarmaAni(_text: string): void {}
  showTargetIndication(_index: number, _self: RoleEntity, _target: RoleEntity, _inRange: boolean): void {}
  showIndication(_show: boolean): void {}
  initBossIndicationView(_boss: RoleEntity): void {}
  initHideIndicationView(_humans: readonly RoleEntity[]): void {}
  setTipIconAlphainHide(
    _occluded: boolean,
    _self: RoleEntity,
    _boss: RoleEntity,
    _show: boolean,
    _inRange: boolean,
  ): void {}
  setTipIconAlphainBoss(
    _occluded: boolean,
    _self: RoleEntity,
    _human: RoleEntity,
    _show: boolean,
    _inRange: boolean,
  ): void {}
  showRoleIndicationView(_show: boolean): void {}
  showRoleHintTip(_seen: boolean, _heard: boolean): void {}
  showMsgBox(_show: boolean): void {}
  showBtnBox(_show: boolean): void {}
  showAttkBtn(_show: boolean): void {}
  setAttkBtnClick(_cd: () => unknown, _ms: number): void {}
  setAttkBtnInCoolClick(_fn0: () => void): void {}
  setAttackIcon(_skin: string): void {}
  setAttkHitCoolTime(_ms: number, _start = false): void {}
  resetAttkBtnView(): void {}
  showCallBtn(_show: boolean): void {}
  setCallBtnClick(_cd: () => unknown, _ms: number): void {}
  resetCallBtnIcon(): void {}
  showThroughWallBtn(_show: boolean): void {}
  setThroughWallBtnClick(_cd: () => unknown, _ms: number): void {}
  setThroughtWallCoolTimeClick(_fn0: () => void): void {}
  setThroughWallIcon(_skin: string): void {}
  setThroughWallBtnPos(_x: number, _y: number): void {}
  showSkillBtn(_show: boolean): void {}
  setSkillBtnClick(_cd: () => unknown, _ms = 3000): void {}
  setSkillBtnInCoolClick(_fn0: () => void): void {}
  showFakerBtn(_show: boolean): void {}
  setSkillCdBtnClick(_cd: () => unknown, _ms = 0): void {}
  startSkillCdBtnCool(): void {}
  setSkillCdIcon(_skin: string): void {}
  resetSkillCdBtn(): void {}
  showDetectivesBtn(_show: boolean): void {}
  setDetectivesBtnClick(_cd: () => unknown, _ms = 3000): void {}
  setDetectivesBtnCoolTimeClick(_fn0: () => void): void {}
  setDetectivesIcon(_skin: string): void {}
  closeDetectivesIcon(): void {}
  showhelpOtherBtn(_show: boolean): void {}
  setHelpOtherBtnClick(_cd: () => unknown, _ms = 3100): void {}
  setHelpOtherIcon(_skin: string): void {}
  showSoakupBtn(_show: boolean): void {}
  setSoakupBtnClick(_cd: () => unknown, _ms = 3000): void {}
  setSoakupBtnInCoolClick(_fn0: () => void): void {}
  setSoakupIcon(_skin: string): void {}
  showBiteBackBtn(_show: boolean): void {}
  setBiteBackBtnClick(_cd: () => unknown, _ms: number): void {}
  setBiteBackBtnInCoolClick(_fn0: () => void): void {}
  setBiteBackIcon(_skin: string): void {}
  showUpGradeBtn(_show: boolean): void {}
  setUpgradeBtnClick(_cd: () => unknown, _ms = 3000): void {}
  setUpgradeBtnInCoolClick(_fn0: () => void): void {}
  setUpgradeIconOpen(_flag: boolean): void {}
  showPossessBtn(_show: boolean): void {}
  setPossessBtnClick(_cd: () => unknown, _ms = 0): void {}
  resetPossessBtn(): void {}
  showExitPossessBtn(_show: boolean): void {}
  setExitPossessBtnClick(_cd: () => unknown, _ms = 0): void {}
  resetExitPossessBtn(): void {}
  showRemovalBtn(_show: boolean): void {}
  setRemovalBtnClick(_cd: () => unknown, _ms = 0): void {}
  resetRemovalBtn(): void {}
  showBrokeDoorBtn(_show: boolean): void {}
  setBrokeDoorBtnClick(_cd: () => unknown, _ms = 0): void {}
  setBrokeDoorBtnPos(_x: number, _y: number): void {}
  resetBrokeDoorBtn(): void {}
  hideBreathBtn(_alsoSneak: boolean): void {}
  setBreathBtnClick(_cd: () => unknown, _ms = 0): void {}
  setBreathIconActive(_flag: boolean): void {}
  resetBreathBtn(): void {}
  showFakerCheckBtn(_show: boolean): void {}
  setFakerCheckBtnClick(_cd: () => unknown, _ms = 0): void {}
  isFakeCheckBtnShow(): boolean {
    return false
  }
  setFakeCheckIcon(_skin: string): void {}
  resetFakeCheckBtn(): void {}
  showTotalDebugBtn(_show: boolean): void {}
  setTatolDebugBtnClick(_cd: () => unknown, _ms = 0): void {}
  resetTotalDebugBtn(): void {}
  showInstallBtn(_show: boolean): void {}
  setInstallBtnClick(_fn: Method, _caller: object, _args: readonly unknown[] = []): void {}
  setInstallIcon(_skin: string): void {}
  resetInstallBtn(): void {}
  showCheckBtn(_show: boolean): void {}
  setCheckBtnClick(_fn: Method, _caller: object, _args: readonly unknown[] = []): void {}
  changeCheckBtnImage(_pattern: PatternType): void {}
  resetCheckBtn(): void {}
  showPickBtn(_show: boolean): void {}
  setPickBtnClick(_fn: Method, _caller: object): void {}
  setPickBtnPos(_x: number, _y: number): void {}
  breathPickBtn(_on: boolean): void {}
  resetPickBtn(): void {}
  showOpenDoorBtn(_show: boolean, _kind = 0): void {}
  setDoorBtnClick(_fn: Method, _caller: object, _args: readonly unknown[] = []): void {}
  setDoorBtn2Click(_fn: Method, _caller: object, _args: readonly unknown[] = []): void {}
  setOpenDoorBtnPos(_x: number, _y: number): void {}
  resetOpenDoorBtn(): void {}
  showTreatBtn(_show: boolean): void {}
  setTreatBtnClick(_fn: Method, _caller: object): void {}
  showHideBtn(_show: boolean): void {}
  setHideBtnClick(_fn: Method, _caller: object): void {}
  breathHideBtn(_on: boolean): void {}
  resetHideBtn(): void {}
  showExHideBtn(_show: boolean): void {}
  setExHideBtnClick(_fn: Method, _caller: object): void {}
  setExitBtnStrongEffect(_on: boolean): void {}
  replayExHideBtn(): void {}
  showTransferBtn(_show: boolean): void {}
  setTransferBtnClick(_fn: Method, _caller: object): void {}
  showChangeRoleBtn(_show: boolean): void {}
  setChangeRoleBtnClick(_fn0: () => void, _ms = 1000): void {}
  showGameFailView(_show: boolean): void {}
  setGameFailBtnClick(_fn: Method, _caller: object): void {}
  showSneakBox(_show: boolean): void {}
  setSneakBtnClick(_fn: Method, _caller: object): void {}
  setSneakImg(_flag: boolean): void {}
  sneakBtnIsShow(): boolean {
    return false
  }
  breathSneakBtn(_on: boolean): void {}
  onceRockerTouch(_fn: Method): void {}
  onceScreenTouch(_fn: Method): void {}
  setRockerSkinByPattern(_pattern: PatternType): void {}
  playRockerMoveAni(): void {}
  showStrugleView(_show: boolean): void {}
  bindStrugleTaps(_fn: Method, _caller: object): void {}
  bindStrugleFinish(_caller: object, _fn: Method): void {}
  setPropGridNum(_n: number): void {}
  setBoxClick(_fn: Method): void {}
  showPropBox(_show: boolean): void {}
  showPropBoxWithAni(_show: boolean, _ms = 1000): void {}
  updatePropBox(_props: readonly (PropEntity | null)[]): void {}
  showPropBtnAllMask(_locked: boolean): void {}
  showMagicInstrumentSkillBox(_show: boolean): void {}
  showMagicInstrumentSkillBoxWithAni(_show: boolean, _ms = 1000): void {}
  setMagicInstrumentSkillGridNum(_n: number): void {}
  setMagicInstrumentSkillBtnClick(_fn: Method): void {}
  updateSkillBoxs(_skills: readonly SkillData[]): void {}
  showMagicInstrumentSkillBtnAllMask(_flag: boolean): void {}
  showWhoMagicInstrumentSkillBtnAllMask(_totalMs: number, _slot: number, _sharedMs: number): void {}
  fadeSkillBoxs(_slot: number, _ms = 1000): void {}
  showBuffBox(_show: boolean): void {}
  showBuffBoxWithAni(_show: boolean, _ms = 1000): void {}
  soulTipInit(_mapMgr: MapMgr): void {}
  showSoulTip(_show: boolean, _pattern = PatternType.CatcherIII): void {}
  setSoulTipNull(): void {}
  setSoulTip(_value: number, _max: number): void {}
  initGuideModeBox(): void {}
  showGuideModeBox(_show: boolean): void {}
  setModeIcon(_state: number): void {}
  showTatolDebugBtnChild(): void {}
  settoBaoshiClick(_fn0: () => void): void {}
  settoDiaoClick(_fn0: () => void): void {}
  setDebugThirdClick(_fn0: () => void): void {}
  setdebudbtnclick(_fn: Method, _caller: object): void {}
  showHatredDebugText(_roleId: number, _a: unknown, _b: unknown, _c: unknown): void {}
  showModelNumDebug(_a: unknown, _b: unknown, _c: unknown, _d: unknown): void {}
  showGameDebugText(): void {}
  showYuanYang(_value: number): void {}
  setTalkTxt(_slot: number, _text: string): void {}
  showRoleTalkBox(_show: boolean): void {}
  hideGuideTalk(): void {}
  setTalkRoleSkin(_icon: string): void {}
  showStartTip(_show: boolean): void {}
  playStartGameTimeAni(_delay = 0): void {}
  showSkillTime(_value: number, _seconds: number): void {}
  showSneakHint(_show: boolean): void {}
  setJewelSlotSkin(_slot: number, _lit: boolean): void {}
  setSneakTxt(_value: number): void {}
  setKeyState(_state: number): void {}
  showTaskBox(_a: unknown, _b: unknown): void {}
  showTaskProBoxWithAni(_show: boolean, _ms = 1000): void {}
  showReservedBox(_show: boolean): void {}
  showHudPanelWithAni(_show: boolean, _ms = 500): void {}
  setSkillBtnIcon(_skin: string): void {}
  setSoakupBtnIcon(_skin: string): void {}
  setUpgradeBtnIcon(_skin: string): void {}
}
