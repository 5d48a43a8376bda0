import type { Ids, Row, Triple } from './columns'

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
type EffectValue = number | readonly number[] | readonly (readonly number[])[] | null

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
