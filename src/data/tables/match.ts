import type { Ids, Range, Row } from './columns'

export interface AiManagementCfg extends Row {
  skinRoleID: Ids
  skinBossID: Ids
  behaviorTreeID: number
  behaviorID: number
}

export interface LevelCfg extends Row {
  aiManagementID: number
}

export interface ModeCfg extends Row {
  modeName: string
  aiRoleNum: number
  aiCrittersNum: number
  aiBossNum: number
  sceneID: Ids
  gameTime: number
  startOrganNum: number
  organUnlockNum: number
  organMaintenanceNum: number
  gatherGemNumber: number
  TreasureBoxNum: number
  PropBoxNum: number
  treasureChest: number
  propsBox: number
  /** Seconds before the match begins. */
  startCountdown: number
}

/** How bots change with the player's streak. Groups: "1" wins, "2" losses, "0" the neutral step. */
export interface DifficultyStep {
  /** A label for people. */
  records: string
  /** The streak from which the step applies. */
  seriesNum: number
  // Shares added to the bots' hatred ranges.
  hatredDistanceChange_visual: number
  hatredAngleChange_visual: number
  hatredDistanceChange_hear: number
  preAttackDistanceRangeMultiplier: Range
  preAttackAngleRangeMultiplier: Range
  /** Milliseconds. */
  startToFleeDelayTime_hideMode: Range
  startToFleeDelayTime_boosMode: Range
  aiIDSet: Ids
  safeBoxStayTime: Range
  matchProfessionFitWeight: readonly [fits: number, other: number]
  matchWeaponQualityWeight: readonly [common: number, rare: number, precious: number]
  responseTimeForExploreStart: Range
}

export interface KeyCfg extends Row {
  name: string
  keyModel: string
  ef_betrayRipple: string
  /** [follows within, steers only while the owner is closer than]. */
  motionChangeDistance: readonly [follow: number, steer: number]
  motionChangeStay: readonly [follow: number, steer: number]
  motionSpeed: readonly [follow: number, steer: number]
  betrayRippleRange: Range
  betrayRippleTime: number
  betrayLoopTime: number
}
