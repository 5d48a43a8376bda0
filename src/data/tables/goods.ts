import type { Ids, Range, Row } from './columns'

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

export interface RewardPoolEntry {
  goodsID: number
  goodsNum: number
  weight: number
}

export interface RewardPoolControl {
  /** Draws from the pool. */
  packagePoolGetNum: number
  /** The pool that is drawn from, and how often, when this one has nothing left for the player. */
  alternative?: { readonly id: number; readonly num: number }
}
