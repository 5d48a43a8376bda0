import type { Ids, Range } from './columns'

export interface GlobalValues {
  hideScore_baseWinVal: number
  hideScore_winCoefficient: number
  hideScore_baseLoseVal: number
  rankScore_winStarVal: number
  rankScore_loseStarVal: number
  rankScore_winProtectVal: number
  rankScore_protectVal: number
  rankScore_protectMaxVal: number
  soundParam_a: number
  /** Distance at which sounds of roles fall silent. */
  soundParam_b: number
  actionRateRange_roleWalk: Range
  speedRateRange_roleWalk: Range
  actionRateRange_roleExplore: Range
  speedRateRange_roleExplore: Range
  actionRateRange_roleCrawl: Range
  speedRateRange_roleCrawl: Range
  actionRateRange_roleSneak: Range
  speedRateRange_roleSneak: Range
  actionRateRange_roleRun: Range
  speedRateRange_roleRun: Range
  actionRateRange_monsterWalk: Range
  speedRateRange_monsterWalk: Range
  actionRateRange_monsterRun: Range
  speedRateRange_monsterRun: Range
  actionRateRange_puppetWalk: Range
  speedRateRange_puppetWalk: Range
  prizeDraw_freeCountdown: number
  prizeDraw_consumeDiamond: number
  prizeDraw_video: number
  try_roleID: Ids
  hideCameraRange_level: Range
  hideCameraRange_vertical: Range
  /** Least strength that the joystick reports off its centre. */
  digitSpeedRatio: number
  goldNumWatch: number
  diamondNumWatch: number
  activityCoinNumWatch: number
  shopRefreshTime: number
  shopRefreshFreeTreasureBox: number
  summonLittleMonster: number
  adTryOutRoleSkin: Ids
  soulFeederParam_maxRadius: number
  soulFeederParam_minRadius: number
  soulFeederParam_reduceValue: number
  soulFeederParam_startReduceDur: number
  soulFeederParam_addTriDur: number
  soulFeederParam_addValue: number
  tryOutSkinExtraReward: Ids
  propSellParam: number
  bossADTrafficPermit: number
  bossExpendTrafficPermit: number
  prizeDrawOpeningSafeTimes: number
  prizeDrawWipeOutDevilSafeTimes: number
  prizeDrawMaxTimes: number
  prizeDrawRewardDrawTimes: number
  bossModelPassInitNum: number
  rotateSmoothSpeed: number
  rositioneSmoothSpeed: number
  transversionNaturalSpeed: number
  cruxPrefabCorrespondingOtherPrefab: readonly (readonly string[])[]
  boxPoolSelectNum: Ids
  slotPrefabCorrespondingOtherPrefab: readonly (readonly string[])[]
  /** Names of the six attributes. */
  hiderDimensionsNoun: readonly string[]
  hunterDimensionsNoun: readonly string[]
  hiderDimensionsNounExplain: readonly string[]
  hunterDimensionsNounExplain: readonly string[]
  /** Experience for every match. */
  basicExpPerGame: number
  expAddingPercent_NewRole: number
  expAddingPercent_NewSkin: number
  account_coinsBasic: number
  account_coinsWin: number
  checkAltarStateFov: number
  checkBoxStateFov: number
  devilCpmpassRefreshTime: number
  ferrisWheelExpendOnceStart: Ids
  rotaryTableExpendOnceStart: Ids
  eggTwistingMachineExpendOnceStart: Ids
  backpackSingleTabCellNum: number
  /** Who has chosen no name yet. */
  initialPlayerName: string
  /** A bot player's level is the player's own times a factor in this range. */
  matchingTeammate: Range
  noviceGuide_roleExperience: Ids
  /** Ghost skins that the home screen gives to whoever lacks them. */
  noviceGuide_rewardBoss: Ids
  divination_chipsLimitPerRound: number
  divination_chipsReplace: Ids
  safeBoxStayTime_default: Range
  boxPoolBSelectNum_default: Range
  fieldOfVisionInSafeBox: number
  /** How often a bot may help itself. */
  aiDrinkMedichineLimit: Range
  adExchangeAnthurium_MAF: number
  consumeDiamondsNumPerLordEXP: number
  fieldOfVisionInSafeBoxForPlayer: number
  ejectFromHideAtTimeLimit: number
  /** Areas of the map that hold lone souls. */
  boxCreate_areaSelectNum: Range
  /** [matches that count as the first, areas in them from, to]. */
  boxCreate_areaSelectNumPreviousInnings: readonly number[]
  perceptionForGatePath: number
  /** Reach of a pedestal: its button shows; and how near the ritual begins. */
  appearDistance_array: number
  distance_array: number
  appearDistance_exorcise: number
  /** How near a lone soul is sent home or devoured. */
  distance_exorcise: number
  /** Reach of the far drain and of possessing. */
  appearDistance_absorb: number
  distance_absorb: number
  /** Seconds that a wraith stays visible once seen. */
  betrayDisplaceTime: number
  /** How near a wall must be to be passed. */
  WallPierceTriggerMaxDistance: number
  canBeRescuedTimeNode: number
  /** The struggle: what a step adds at first, how much more each further one, when it is lost, ms between steps, what a tap takes off. */
  soulFeederParam_initValue: number
  soulFeederParam_growAddValue: number
  soulFeederParam_maxEnergy: number
  soulFeederParam_triggerTime: number
  soulFeederParam_clickAddValue: number
  soulFeederParam1_clickAddValue: number
  soulFeederParam2_clickAddValue: number
  soulFeederParam3_clickAddValue: number
  soulFeederTriggerWhilePercentInAbsorb: number
  /** Chance that a devoured soul brings a bot evil karma. */
  chanceForEnlivenerByMonsterExorcise_ai: number
  chanceForEnlivenerByMonsterExorcise_player: number
  /** Share of its health below which a bot ghost looks for souls to devour. */
  chooseExorciseFirstBelowHealth: number
  triggerRadiusOfHumanCommonAttackButton: number
  /** How far the cry of a struck human is heard. */
  soundAppearRadius: number
  /** What lighting a pedestal costs. */
  goodKarmaConsumeByActivate: number
  /** What a soul sent home brings, and a soul devoured. */
  goodKarmaGainByExorcise: number
  evilKarmaGainByExorcise: number
  /** What taking a jewel out costs, and the least to begin with. */
  evilKarmaConsumeByBreakSpell: number
  /** Behind a human: how near, and the whole opening. */
  skillBackstabJudgeArea: readonly [radius: number, angle: number]
  skillBackstabPreviewArea: readonly [radius: number, angle: number]
  mechanismBackstabTriggerAndBackWardDistance_ai: readonly [trigger: number, behind: number]
  skillBackstabExecuteArea_ai: readonly [radius: number, angle: number]
  nicknameLengthLimit: number
  /** Seconds that a bot remembers an enemy. */
  disappearTimeTofinishChase: number
  /** How far humans and the hunting ghost see each other. */
  cameraVisionRange: number
  /** What a point of good karma adds to a human's strike, and to the radius of its key spirit. */
  goodKarmaRedeemAttackPoint: number
  goodKarmaRedeemBetrayRippleRadius: number
  /** What a point of evil karma adds to a sneak attack. */
  evilKarmaRedeemAttackPoint: number
  fieldViewRadius_noviceGuidance: number
  /** The player's ghost has so many times its health in its first match. */
  healthPointRatioOfGhost_firstEvilMode: number
  /** Distance at which a bot stops chasing the wraith. */
  chaseStopDistance: number
  /** Distance that the wraith keeps from whom it follows while he might see it. */
  followRange: number
  /** Seconds until a lone soul moves. */
  treasureMoveTime: Range
}

/** Hatred: distances in units, gains and losses a second. */
export interface EnmityValues {
  enmityTriggerDistance_normal_auditory: number
  enmityTriggerDistanceIncrement_normal_auditory_A: number
  enmityTriggerDistanceIncrement_normal_auditory_B: number
  enmityTriggerDistanceDecrement_normal_auditory_bossPattern: number
  enmityTriggerDistanceDecrement_normal_auditory: number
  enmityTriggerDistanceMax_normal_auditory: number
  enmityDetectionSkillRange: number
  enmityDetectionSkillMax: number
  enmityDetectionSkillBreakTime: number
  enmityDetectionSkillDecrement: number
  enmityTriggerDistance_normal_vision: number
  enmityTriggerDistanceIncrement_normal_vision_A: number
  enmityTriggerDistanceIncrement_normal_vision_B: number
  enmityTriggerDistanceDecrement_normal_vision_bossPattern: number
  enmityTriggerDistanceDecrement_normal_vision: number
  enmityTriggerDistanceDecrement_percentageAttackEnd_vision: number
  enmityTriggerDistanceMax_normal_vision: number
  enmityTriggerDistance_stealth_vision: number
  enmityTriggerDistanceIncrement_stealth_vision_A: number
  enmityTriggerDistanceIncrement_stealth_vision_B: number
  enmityTriggerDistanceDecrement_stealth_vision: number
  enmityTriggerDistanceMax_stealth_vision: number
  enmityTriggerShelterDecrement_vision: number
  enmityTriggerVeerIncrement_vision: number
  enmityTriggerVeerMax_vision: number
  enmityTriggerVeerDecrement_vision: number
  /** Frames over which the hatred of a hiding human fades. */
  enmityTriggerHidingPointDecrement: number
  enmityTriggerHidingPointInitialSpeed: number
  enmityTriggerHidingPointAddSpeed: number
  enmityTriggerBossHarmIncrement: number
  enmityTriggerBossHarmBreakTime: number
  enmityTriggerBossHarmDecrement: number
  enmityTriggerBossHarmMax: number
  enmityTriggerAuthorityIntervalTime: number
  enmityTriggerAuthorityInteractionIncrement: number
  enmityTriggerAuthorityInteractionDecrement: number
  enmityTriggerAuthorityMax: number
  enmityTriggerPropsTriggerDistance: number
  enmityTriggerPropsInteractionImmediately: number
  enmityTriggerPropsInteractionDecrement: number
  enmityTriggerPropsMax: number
  enmityRoleOfFallInteraction: number
  enmityTriggerRate: number
  enmityAddByFitInBackstab: number
  enmityCutInSouless: number
}

/** How brave the bots are. */
export interface DeedValues {
  initBraveRollSection: Range
  braveIndex_basicAddRate: number
  braveIndex_lessenByAttack: number
  deedDecisionRollSection: Range
  dangerSignalKeep_basicTime: number
  dangerSignalKeep_prudeIndex: Range
  aloofnessRollSection: Range
  distressSignalRollSection: Range
}

export interface PictureValues {
  skill_exorcise1: string
  skill_array: string
  skill_absorb: string
  skill_exorcise2: string
}
