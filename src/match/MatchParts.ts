import type { GhostStage, PatternType } from '../core/names/MatchEnums'
import type { DisplayNode } from '../engine/display/DisplayNode'
import type { RoleEntity } from '../entity/role/RoleEntity'
import type { MapMgr } from '../world/MapMgr'

// What a match holds of rooms that do not stand yet, as far as the match itself looks at it. Each goes when
// the class of that name comes.

/** The HUD. */
export interface GameViewMgr {
  hideAll(): void
  setheadIconContainerPos(pattern: PatternType): void
  setRockerSkinByPattern(pattern: PatternType): void
  showGameDebugText(): void
  /** `report` is called in each tick of a drag. */
  addRockerControl(report: (degrees: number, push: number) => void): void
  removeRockerControl(): void

  showPropBtnAllMask(locked: boolean): void
  showRedScreenEffect(show: boolean): void
  showWarnScreenEffect(): void
  /** Whether the player's human is seen, and heard. */
  showRoleHintTip(seen: boolean, heard: boolean): void
  /** Toward a human whom the player's ghost may hear. */
  showTargetIndication(index: number, self: RoleEntity, target: RoleEntity, inRange: boolean): void
  removeCallMonsterItem(callIndex: number): void
  showModelNumDebug(a?: number, b?: number, c?: number, d?: number): void

  setTopUIByPattern(pattern: PatternType, showJewels?: boolean): void
  showBtnBox(show: boolean): void
  showRocker(show: boolean): void
  showMsgBox(show: boolean): void
  showBuffBoxWithAni(show: boolean): void
  showSneakBox(show: boolean): void
  setSneakImg(sneaks: boolean): void
  showPropBox(show: boolean): void
  showMagicInstrumentSkillBox(show: boolean): void
  showGuideModeBox(show: boolean): void
  initGuideModeBox(): void
  showHeadContainerWidthAni(show: boolean): void
  showBossHeadIcon(show: boolean): void
  setBossHeadIcon(skin: string): void
  setBossName(name: string): void
  onBossTypeChange(phase: GhostStage): void
  soulTipInit(mapMgr: MapMgr): void
  showSoulTip(show: boolean, pattern: PatternType): void
  setSoulTip(value: number, max: number): void
  showRoleIndicationView(show: boolean): void
  initBossIndicationView(boss: RoleEntity): void
  initHideIndicationView(humans: readonly RoleEntity[]): void
  cutGoodKarmaAni(ms: number, pattern: PatternType, amount: number): void
  setTipsLimitTime(show: boolean, text?: string, ms?: number): void
  SetFirstHintsVisible(hint: number, show: boolean): void

  view: DisplayNode & {
    /** Fingers that turn the camera begin here. */
    touchBox: DisplayNode
    buffBox: {
      setBuffNum(count: number): void
      setBuffIcon(place: number, picture: string): void
      setBuffMaskPro(place: number, share: number): void
    }
  }
}

/** A running mode, as the opening of its match takes it in hand. */
export interface PlayedMode {
  /** The match has begun: checks wait for it. */
  bossIsEnter: boolean
  startCheckObj(): void
  stopCheckObj(): void
  addRockerControl(): void
  removeRockerControl(): void
  addCameraControl(): void
  removeCameraControl(): void
}

export interface HiderMode extends PlayedMode {
  isShowHideRoleTalk: boolean
  /** Ms until the boss is shown to the humans again. */
  ghostBossHowTime: number
}

export interface KeyMgr {
  Init(humans: readonly RoleEntity[], mapMgr: MapMgr): void
}
