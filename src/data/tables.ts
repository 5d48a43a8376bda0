/**
 * The records of all configuration tables: one JSON file under `content/tables/` each, the same names in
 * `cfg/` for the game. Times are milliseconds, distances world units, angles degrees, speeds units a second,
 * unless a column says otherwise. Tables are never changed at run time: a role that needs other numbers keeps
 * a copy of its row (`{ ...row }`).
 */

/** Both ends belong to the range. */
export type Range = readonly [low: number, high: number]
export type Triple = readonly [x: number, y: number, z: number]
export type Quad = readonly [x: number, y: number, z: number, w: number]
export type Ids = readonly number[]

/** Records by their id; the key is the id in decimal. */
export type Table<Row> = { readonly [id: string]: Readonly<Row> }

/** Named values: every key is known, every value has its own type. */
export type KeyTable<Values> = {
  readonly [Key in keyof Values]: { readonly key: Key; readonly value: Values[Key] }
}

interface Row {
  id: number
}

// ---------------------------------------------------------------- roles

/** What humans and ghosts have in common. */
interface FighterRow extends Row {
  name: string
  /** Skins of this role, the default first. */
  skinID: Ids
  /** Place in lists, from 1. */
  intShowOrder: number
  choiceIcon: string
  skillName: string
  skillIcon: string
  propertyText_background: string

  attackPoint: number
  healthPoint: number
  defensePoint: number
  /** Angle between a slide from a hit and the way the role looks meanwhile. */
  faceAngleFromHitSlideDirection: number

  /** Turning speed, degrees a second. */
  veerSpeed: number
  walkSpeed: number
  /** Accelerations are units a second, each second; all positive. */
  walkAddSpeed: number
  stopAddSpeed: number

  exorciseKeep_ef: string
  exorciseEnd_ef: string
  /** Seconds at a treasure spot. */
  exorciseTime: number
}

export interface RoleCfg extends FighterRow {
  professionType: number
  profession: string
  orientWords_1: string
  orientWords_2: string
  orientIcon_1: string
  orientIcon_2: string
  deity: string
  trueWordsText: string

  /** The ghost-side record that this human turns into. */
  puppetID: number
  /** The most good karma that the role can hold. */
  goodKarmaVolume: number
  absorbLineAtHealth: number

  exploreSpeed: number
  exploreAddSpeed: number
  sneakSpeed: number
  sneakAddSpeed: number
  crawlSpeed: number
  crawlAddSpeed: number

  /** Height of the eyes above the ground. */
  visionOriginDotY: number
  perceptionRadius: number
  /** Sound of the breath in a hiding place. */
  gaspInHidingVoice: string

  exploreStartFinger_ef: string
  exploreStartFingerEfDelayTime: number
  exploreStartFingerEfKeepTime: number
  exploreStartEffectTime: number
  exploreStart_ef: string
  exploreKeep_ef: string

  /** Seconds that the ritual at a pedestal takes. */
  arrayTime: number
  arrayAction: string
  /** Seconds that the ritual clip takes at normal speed. */
  arrayActionTime: number

  /** Seconds that this role needs to rescue another. */
  rescueTime: number
  rescuedResumeHealth: number
  rescuedResumeEnlivener: number
  /** Life tokens at the start of a match. */
  enlivenerNum: number
}

/** `type` of a monster. */
export const MonsterType = { ghost: 2, king: 3, small: 4, wraith: 5, puppet: 9 } as const

export interface MonsterCfg extends FighterRow {
  /** One of `MonsterType`. */
  type: number
  typeDesc: string
  skillText: string

  exorciseAddHealth: number
  secedeAtHealth: number
  enlivenerAbsorbTime: number

  runSpeed: number
  runAddSpeed: number

  /** The form after evolving, 0 for none. */
  evolveID: number
  evilKarmaNumForEvolve: number
  soulFeederGrowAddValue: number
  betrayByExploreGainEnmity: number

  perception_auditory: number
  perception__vision: number
  /** Whole opening of the view, both sides together. */
  visionRange_angle: number

  // Hatred: distances in units, gains and losses a second.
  enmityTriggerDistance_prowl_auditory: number
  enmityTriggerHighstAdd_prowl_auditory: number
  enmityTriggerDistance_normal_auditory: number
  enmityTriggerHighstAdd_normal_auditory: number
  enmityTriggerDistanceDecrement_normal_auditory: number
  enmityTriggerDistanceDecrement_normal_auditory_bossPattern: number
  enmityTriggerDistance_normal_vision: number
  enmityTriggerHighstAdd_normal_vision: number
  enmityTriggerDistanceDecrement_normal_vision: number
  enmityTriggerDistanceDecrement_normal_vision_bossPattern: number
}

interface SkinRow extends Row {
  name: string
  defaultSkin: boolean
  verticalDrawing: string
  normalTexture: string
  model: string
  /** Skills of the basic attack. */
  normalAttack: Ids
  skillID: Ids
  playerHeadIcon: string
  headIconMapping: string
  headIconGameing: string
  countIcon: string
  awardIcon: string
  /** May be tried after a video. */
  adTryOut: boolean
  /** Fragments of the skin that a match on trial brings: by video, by card. */
  adTryOutRewardNum: number
  ticketTryOutRewardNum: number
}

export interface SkinRoleCfg extends SkinRow {
  skinName: string
  roleID: number
  /** The key spirit that leads this role: an id of `key`, as text. */
  keyID: string
  zombieTexture: string
  ghostModel: string
  hitSound: string
  /** Slots for props. */
  propsGrid: number
  summonID: number
  /** The repel skill first. */
  skillID_2: Ids
}

export interface SkinMonsterCfg extends SkinRow {
  figureType: number
  profession: string
  quality: number
  monsterID: number
  /** The skin after evolving, 0 for none. */
  evolveSkinID: number
  /** The small ghost that this skin summons, and its skin; 0 for none. */
  monsterSummon: number
  monsterSummonSkin: number
  summonSkill: number
  appearanceSound: string
  footstepSound: readonly string[]
}

export interface SkinChipsCfg extends Row {
  /** The skin that the fragments belong to. */
  roleID: number
  exchangeNum: number
}

export interface ProbationCfg extends Row {
  name: string
  tryRange: number
  /** Skins that the card lends. */
  value: Ids
  /** Seconds. */
  timingTry: number
}

// ---------------------------------------------------------------- match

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

// ---------------------------------------------------------------- combat

export interface SkillCfg extends Row {
  skillName: string
  skillShowName: string
  skillSort: number
  skillSortText: string
  skillDesc: string
  skillType: number
  triggerType: number
  skillIcon: string

  consumeKarma: number
  aiUseSkills: boolean
  usePriorityDefineWeight: number
  cdTime: number

  cameraEffect: string
  releaseEffect: string
  releaseEffect2d: string
  releaseEffectScale: number
  effectMountPoint: string
  performEffect: string
  performEffectDelayTime: number
  hitEffect: string
  attackSound: string
  attackSoundDelayTime: number
  latterSound: string
  latterSoundDelayTime: number
  hitSound: string
  effectSoundOfProp_start: string
  effectSoundOfProp_End: string

  skillAction: string
  skillActionTime: number
  playRate: number
  skillAction_Squat: string
  skillActionTime_Squat: number
  attackForwardTime: number
  operantTime: number
  operantTime_Squat: number
  resultDelayTime: number
  attackbackTime: number
  complementaryAction: string
  complementaryActionKeepTime: number

  /** Where and how near a target must be before the skill is chosen... */
  advanceTiggerAnchorExcursionZ: number
  advanceTiggerDistance: number
  /** Half the opening of the sector. */
  preTriggerAngle: number
  buffObjectType: number
  /** ...and before it hits. */
  tiggerAnchorExcursionZ: number
  tiggerDistance: number
  tiggerAngle: number

  /** The caster's slide. */
  slideDistanceWhenOperant: number
  slideSpeed: number
  slideDeceleration: number
  slideSpeedResetTime: number
  slideResetSpeed: number
  slideResetDeceleration: number
  resetSlidieKeepTime: number

  /** The victim's slide. */
  slideSpeed_hit: number
  slideDeceleration_hit: number
  slideSpeedResetTime_hit: number
  slideResetSpeed_hit: number
  slideResetDeceleration_hit: number
  resetSlidieKeepTime_hit: number

  hitAction: string
  hitAction_boss: string
  hitAction_summoner: string
  hitAction_puppet: string
  hitActionInitTime: number
  hitAction_Squat: string

  bulletID: Ids
  buffID: Ids
  effectID: Ids
  selfBuffID: Ids
}

export interface BuffCfg extends Row {
  buffName: string
  /** The row of `effectControl` that says how it stacks. */
  buffType: number
  /** A cleansing removes 1 and 2. */
  buffStateType: 0 | 1 | 2
  /** Frames. */
  buffDuration: number
  buffIntervalTime: number
  buffDuration_millisecond: number
  buffIntervalTime_millisecond: number
  buffWorkingAtFirstTime: boolean
  buffStartSound: string
  buffEndSound: string
  buffStartEffect: string
  buffEndEffect: string
  specialEffects: string
  continueAction: string
  icon: string
  isCollapseRemove: boolean
  createEffectID: Ids
  createSkillID: Ids
  createBulletID: Ids
  createBuffID: Ids
  belongsToSkillID: number
}

/** What happens when a buff of this type arrives; all lists hold buff types. */
export interface EffectControlCfg {
  id: Ids
  desc: string
  /** The new buff merges into one of these instead of being added. */
  superposition: Ids
  /** These end, the new one takes their place. */
  replace: Ids
  /** Any of these refuses the new buff. */
  highPriority: Ids
  /** These end before the new one starts. */
  lowPriority: Ids
}

/** One number; several that belong together; or, for each of several attributes, its name and its share. */
export type EffectValue = number | readonly number[] | readonly (readonly number[])[] | null

export interface EffectCfg extends Row {
  effectName: string
  effectType: number
  /** The buff type, as in `effectControl`. */
  effectSlaveType: number
  interruptAchievement: number
  /** 1: the value itself, 2: a share of what it changes. */
  effectValueType: number
  effectValue1: EffectValue
  effectValue2: EffectValue
  /** 1: the hit shows a reaction, 0: it does not. */
  harmDefenseIntervention: 0 | 1
}

export interface BulletCfg extends Row {
  bulletName: string
  bulletType: number
  /** Its model. */
  bulletSpecialEffects: string
  bulletForm: number
  bulletSizeX: number
  bulletSizeY: number
  bulletSizeZ: number
  /** From the caster: right, up, ahead. */
  bulletMountPointPos: Triple
  bulletMountPointSca: Triple
  bulletFanRadius: number
  bulletFanAngle: number
  bulletLifeTime: number
  bulletFlySpeed: number
  bulletGravity: number
  ifHitRepeatly: boolean
  bulletTriggerType: number
  /** A hit ends it. */
  triggerIfDevastate: boolean
  bulletDelayWorkTime: number
  bulletTargetType: number
  warnRangeModelName: string
  createBuffID: Ids
  createEffectID: Ids
  createBulletID: Ids
}

export interface Effect3DCfg extends Row {
  resName: string
}

/** A jewel and its pedestal: 101 metal, 102 wood, 103 water, 104 fire, 105 earth. */
export interface ElementRelevantCfg extends Row {
  key_icon: string
  key_ef: string
  fire_icon: string
  fire_ef: string
  /** The bone that holds the flame. */
  fire_slot: string
  untie_ef: string
  slot_model: string
  slot_standby_ef: string
  slot_activing_ef: string
  slot_actived_ef: string
}

/** A weighted draw of progress. */
export interface KarmaCfg extends Row {
  karmaPercent: number
  odds: number
}

// ---------------------------------------------------------------- maps

export interface SceneCfg extends Row {
  sceneName: string
  resourceName: string
  /** The table that holds the map's boxes. */
  boxInfo: 'boxInfo_100' | 'boxInfo_101'

  // Groups of `scenesInfo`; empty when the map has none of that kind.
  obstaclePointKey: string
  hidePointKey: string
  treasureBoxPointKey: string
  gashaponMachineKey: string
  propBoxPointKey: string
  gatePointKey: string
  machinePointKey: string
  aiRolePlace: string
  escapeDoor: string
  patrolPointSmallKey: readonly string[]
  patrolPointBossKey: readonly string[]

  roleInitCameraRtParam: readonly number[]
  bossInitCameraPosition: Triple
  bossInitCameraRotation: Triple | Quad
  entranceInitCameraPosition: Triple
  entranceInitCameraRotation: Triple | Quad

  sceneLight: string
  navMesh: string
  navMeshWall: string
  camerawall: string
  scenePaint: string
  scenarioID: number

  hideModelLoadingImg: string
  manhuntModelLoadingImg: string
  smallMapImg: string
  /** The map's story. */
  mapText: string
}

/** A place and the way it looks. */
export interface Placement {
  position: Triple
  rotation: Quad
}

export interface PointArea extends Placement {
  radius: number
}

/** A step of a patrol; `nextPoint` counts from 1. */
export interface PathPoint {
  position: Triple
  nextPoint: readonly number[]
}

export interface PatrolInfo {
  BornPoint: readonly Placement[]
  PathPoint: readonly PathPoint[]
}

export interface GateInfo extends Placement {
  Range: PointArea
  PathFace: PointArea
  OutSide: Placement
  InSide: Placement
}

export interface EscapeDoorInfo {
  Door: Placement & { Range: PointArea }
}

export type PointInfo =
  | PointArea
  | PatrolInfo
  | EscapeDoorInfo
  | { readonly [name: string]: Placement }
  | { readonly [name: string]: GateInfo }

/** Groups of points by name; the name's first digit tells the map: 0 guide, 1 town. */
export type ScenesInfo = { readonly [group: string]: PointInfo }

/** Where a box can stand; the box's own model has its placement under its name. */
export type BoxSpot = Placement & { readonly [model: string]: unknown }
/** Area → groups → spots. */
export type BoxInfo = { readonly [area: string]: readonly (readonly BoxSpot[])[] }

export interface BoxCreateCfg extends Row {
  /** Class of the area, 1 to 4. */
  spreadNumber: number
  spreadSelectWeight: number
  groupNum: number
  /** The door that closes the area, 0 for none. */
  gatePathID: number
  selectNum_novice: number
}

/** How many of the chosen areas get one, two or three spots. */
export interface BoxCreateControlCfg {
  areaNum_1: number
  areaNum_2: number
  areaNum_3: number
}

/** What a box may hold: four lists, one place for each possible content. */
export interface BoxPoolCfg extends Row {
  numType: Ids
  /** Weights. */
  value: Ids
  /** The share that each pick leaves of a weight. */
  cutWerightPercentPerctPerGain: Ids
  /** −1: nothing. */
  propsID: Ids
}

export interface GatePathCfg extends Row {
  type: number
  name: string
  gateModel: string
  breakTime_basic: number
}

// ---------------------------------------------------------------- goods and progress

export const GoodType = {
  currency: 101,
  seasonal: 102,
  pass: 103,
  role: 201,
  roleSkin: 202,
  roleChip: 204,
  ghost: 301,
  ghostSkin: 302,
  ghostChip: 304,
  element: 401,
  instrument: 402,
  pack: 801,
  trialCard: 901,
} as const

export interface GoodsCfg extends Row {
  goodsName: string
  /** What the makers call it. */
  goodsLogicName: string
  goodType: number
  quality: number
  peripheryIcon: string
  initSkin: number
  /** What a second one turns into. */
  repeatGainDecomposeToId: Ids
  diamondPrice: number
  coinPrice: number
  chipPrice: number
  backpackSort: number
  orderInBackpack: number
  upperStackingLimit: number
  ifSell: boolean
  recycleGain: number
  jumpToUI: string
  ifLimit: boolean
  gainWayTagText: string
  gainWay: number
  gainWayText: string
  /** Screens where it can be had. */
  gainPathway: readonly string[]
  /** Cards that lend this skin. */
  probationCardId: Ids
  goodsDescription: string
}

export interface PropCfg extends Row {
  type: 1 | 2
  /** Uses in a match. */
  propGameingNum: number
  propIcon: string
  model: string
  // Skills that it grants, 0 for none.
  skillID: number
  skillID_2: number
  skillID_3: number
  matchProfessionType: number
  matchProfession: string
  quality: number
  qualityText: string
  talentType: number
  addTalentPoints: number
  description: string
}

export interface WelfareOffer {
  order: number
  showIcon: string
  tagText: string
  goodId: number
  showText: string
  goodNum: number
  buyConsumeId: number
  buyConsumeNum: number
}

export interface NumMatchIconCfg extends Row {
  /** From the highest threshold down. */
  numMatchIcon: readonly (readonly [threshold: number, icon: string])[]
}

export interface IdReplaceCfg extends Row {
  /** A prop's id, as text. */
  newId: string
}

export interface PlayerLevelCfg extends Row {
  /** Experience from the level's start to its end. */
  scoreSection: Range
  scoreSectionA: number
  scoreSectionB: number
  intervalSpan: number
  awardGoodId: number
  awardGoodNum: number
  awardGoodId2: number
  awardGoodNum2: number
  /** 0 nothing, 1 a mode, 2 a scene, 3 a role, 5 a prop. */
  releaseContentType: number
  TypeDesc: string
  param_1: number
  icon: string
}

export interface MasteryCfg extends Row {
  leveTitle: string
  leveIcon: string
  scoreSection: Range
  scoreSectionA: number
  scoreSectionB: number
}

export interface AccountScoreCfg extends Row {
  badgeIcon: string
  badgeText: string
  countType: number
  scoreTopLimit: number
  weightMultiplier: number
  coefficient_1: number
  coefficient_2: number
  coefficient_3: number
  coefficient_4: number
  coefficient_5: number
  coefficient_6: number
}

export interface AccountGradeCfg extends Row {
  /** 1 human, 2 ghost. */
  model: 1 | 2
  outcome: boolean
  scoreSection: Range
  gradeIcon: string
  deturMastery: number
  deturCoins: number
  extraRewardId: number
  extraRewardNum: number
}

// ---------------------------------------------------------------- texts and sounds

export interface NicknameCfg extends Row {
  nickname: string
}

export interface AnnunciationCfg extends Row {
  showSwitch: boolean
  serveMode: 0 | 1 | 2
  /** When it shows, for people. */
  triggerCondition: string
  annunceWay: 0 | 1 | 2 | 3
  publicScreenPrefix: string
  /** "X" and "()" stand for names. */
  content: string
  triggerConditionValue: number
  showTime: number
  function: string
}

export interface PopupCfg extends Row {
  annunceWay: number
  triggerCondition: number
  triggerCondition_desc: string
  triggerConditionValue: number
  /** Line breaks are a backslash and an n. */
  content: string
  showTime: number
}

export interface ShareCfg extends Row {
  content: string
}

export interface DeviceModel {
  m: string
}

export interface ActionCfg {
  key: string
  /** The clip. */
  value: string
  actionPerTime: number
  ifLoop: boolean
}

export interface SoundCfg {
  key: string
  /** A file, or one of several, without folder. */
  value: string | readonly string[]
  /** Group and folder. */
  soundPath: string
  /** Loaded ahead. */
  isLoad: boolean
}

// ---------------------------------------------------------------- named values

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
  /** Seconds until a treasure spot moves. */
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

// ---------------------------------------------------------------- all of them

/** Every table, by the key under which its file is listed. */
export interface Tables {
  monster: Table<MonsterCfg>
  role: Table<RoleCfg>
  global: KeyTable<GlobalValues>
  enmityTrigger: KeyTable<EnmityValues>
  scene: Table<SceneCfg>
  skinMonster: Table<SkinMonsterCfg>
  skinRole: Table<SkinRoleCfg>
  buff: Table<BuffCfg>
  bullet: Table<BulletCfg>
  effect: Table<EffectCfg>
  level: Table<LevelCfg>
  mode: Table<ModeCfg>
  skill: Table<SkillCfg>
  prop: Table<PropCfg>
  aiManagement: Table<AiManagementCfg>
  scenesInfo: ScenesInfo
  boxInfo_100: BoxInfo
  boxInfo_101: BoxInfo
  goods: Table<GoodsCfg>
  effectControl: Table<EffectControlCfg>
  nickname: Table<NicknameCfg>
  soundGeneral: Table<SoundCfg>
  accountScore: Table<AccountScoreCfg>
  accountGrade: Table<AccountGradeCfg>
  numMatchIcon: Table<NumMatchIconCfg>
  mastery: Table<MasteryCfg>
  playerLevel: Table<PlayerLevelCfg>
  welfare: { readonly [goodsId: string]: readonly WelfareOffer[] }
  skinChips: Table<SkinChipsCfg>
  drumlinPopupWindow: Table<PopupCfg>
  drumlinModel: readonly DeviceModel[]
  pellixModel: readonly DeviceModel[]
  sorrelShare: Table<ShareCfg>
  probation: Table<ProbationCfg>
  dynamicDifficulty: { readonly [group: string]: readonly DifficultyStep[] }
  idReplace: Table<IdReplaceCfg>
  deedDecision: KeyTable<DeedValues>
  boxPool: Table<BoxPoolCfg>
  action: Table<ActionCfg>
  elementRelevant: Table<ElementRelevantCfg>
  effect3D: Table<Effect3DCfg>
  annunciation: Table<AnnunciationCfg>
  sound: Table<SoundCfg>
  boxCreate: Table<BoxCreateCfg>
  boxCreateConctrol: { readonly [areas: string]: readonly BoxCreateControlCfg[] }
  karma: Table<KarmaCfg>
  key: Table<KeyCfg>
  pictrue: KeyTable<PictureValues>
  gatePath: Table<GatePathCfg>
}

export type TableName = keyof Tables
