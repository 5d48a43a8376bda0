import type { Ids, Row } from './columns'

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
  /** Seconds at a lone soul. */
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
