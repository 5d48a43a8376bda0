import { z } from 'zod'
import { EventName } from '../../core/names/EventName'
import { PatternType } from '../../core/names/MatchEnums'

/** What the server keeps as one record. */
export type SaveModule =
  'currencyInfo' | 'skinInfo' | 'activityInfo' | 'taskInfo' | 'fesActInfo' | 'itemInfo' | 'roleInfo'

interface Options {
  module?: SaveModule
  /** The name under which it is stored, where that is not the field's own after an underscore. */
  storedAs?: string
  /** Raised after every change. */
  events?: readonly EventName[]
  /** Whose it is when it is not the player's: another page or device has one of its own. */
  of?: 'page' | 'device'
  /**
   * What stays when a player has played on in two places: the most of both, or the choice made here. A choice that
   * still is a new player's gives way.
   */
  unite?: 'most' | 'choice'
}

/** A part of the profile that survives a restart. */
export interface ProfileField<Value> extends Options {
  /** What a new player has. */
  initial: Value
  schema: z.ZodType<Value>
}

function field<Value>(initial: Value, schema: z.ZodType<Value>, options: Options = {}): ProfileField<Value> {
  return { initial, schema, ...options }
}

const number = (initial: number, options?: Options) => field(initial, z.number(), options)
/** Turned once, if ever. */
const flag = (initial: boolean) => field(initial, z.boolean(), { unite: 'choice' })
const text = (initial: string) => field(initial, z.string(), { unite: 'choice' })
const ids = (options?: Options) => field<readonly number[]>([], z.array(z.number()).readonly(), options)
/** A number for each id. */
const numbers = (options?: Options) =>
  field<Readonly<Record<string, number>>>({}, z.record(z.string(), z.number()).readonly(), options)
const slots = (options?: Options) =>
  field<readonly [string, string, string]>(
    ['', '', ''],
    z.tuple([z.string(), z.string(), z.string()]).readonly(),
    { ...options, unite: 'choice' },
  )

const skinInfo = { module: 'skinInfo' } as const
const activityInfo = { module: 'activityInfo' } as const

/** Everything that is saved of a player, in the order in which it is loaded. */
export const profileFields = {
  /** Coins. */
  gold: number(0, { module: 'currencyInfo', events: [EventName.RefreshGold] }),
  diamond: number(0, { module: 'currencyInfo', events: [EventName.RefreshDiamond] }),
  /** Chips. */
  jetton: number(0, { events: [EventName.RefreshJetton, EventName.RefreshJettonGoods] }),
  /** Raised by the rewards of a level, beside the coins. */
  cap: number(0),

  roleSkins: ids(skinInfo),
  monsterSkins: ids(skinInfo),
  rolePuzzlePieces: ids(skinInfo),
  /** Skins that were on trial before. */
  tryRoleSkins: ids(skinInfo),
  tryMonsterSkins: ids(skinInfo),
  curSkin: number(100101, { ...skinInfo, unite: 'choice' }),
  curMonsterSkin: number(200201, { ...skinInfo, unite: 'choice' }),
  /** On trial in the next match, -1 for none. */
  curTryRoleSkin: number(-1, { ...skinInfo, of: 'page' }),
  curTryMonsterSkin: number(-1, { ...skinInfo, of: 'page' }),
  /** The ghost's skin in the match that is on. */
  curGameMonsterSkin: number(0, { of: 'page' }),
  sceneFirstLogin: number(0),
  /** For each skin the end of its free play, -1 for none. */
  freeToPlayRoleLimitTimes: numbers(skinInfo),

  /** Above 0: wins in a row; below: losses. */
  winOrLoseStreak: number(0, { unite: 'choice' }),
  actGameTimes: number(0),
  gameTimes: number(0),
  gamePassTimes: number(0),
  shareTimes: number(0),
  /** 0 new, 1 guide match over, 2 reward taken, 3 done. */
  guideWinTimes: number(0, { storedAs: '_guideWinTimes_22jul' }),
  /** The first match as a human is over. */
  isplayHideFirst: flag(false),
  /** The first match as the ghost is still ahead. */
  IsFinishMonster: flag(true),
  /** ... and the ghost gets more health in it. */
  firstGhostMatchBoost: flag(true),

  /** From 1: the icons of the human skins, then those of the ghost skins. */
  headIconId: number(0, { unite: 'choice' }),
  nickName: text('普通玩家'),
  signature: text(''),
  moneyReceivePhase: ids(),
  LevelTaskVideoRw: ids(),
  playerLevel: number(0),
  playerExp: number(0),
  // What the results screen showed last
  LastEXP: number(0, { storedAs: '_lastexp' }),
  LastMaxEXP: number(0, { storedAs: '_lastmaxexp' }),
  UpdateLevel: number(0, { storedAs: '_updatelevel' }),
  /** The side of the last match; the tutorial is none. */
  selPatternIndex: field<PatternType>(PatternType.HiderIII, z.enum(PatternType).exclude(['Guide']), {
    unite: 'choice',
  }),
  treasureArr: numbers({ storedAs: '_treasuretimeArr' }),

  /** How many the player owns of each prop. */
  props: numbers({ module: 'itemInfo' }),
  suiProps: slots({ storedAs: '_suitProps' }),
  Magicinstrument: slots(),
  roleProficiency: numbers(),
  /** For each role the skin that it wears. */
  roleDressSkin: numbers({ unite: 'choice' }),

  lastGameDate: number(-1, { of: 'device' }),
  lastGameWeekTime: number(-1, { of: 'device' }),

  activityRewards: ids(activityInfo),
  activityTasks: ids(activityInfo),
  activitySignIns: ids(activityInfo),
  festivalRewards: ids({ module: 'fesActInfo' }),
} as const

export type ProfileName = keyof typeof profileFields

export type ProfileValues = {
  [Name in ProfileName]: (typeof profileFields)[Name] extends ProfileField<infer Value> ? Value : never
}
