// Ids of table rows that rules ask for by name. Whatever else a row says stands in its table.

/** Rows of `scene`. */
export const SceneId = { Guide: 100, Town: 101 } as const

/** Rows of `skill`. */
export const SkillId = {
  /** The bot boss's, a puppet's and the king's normal attacks. */
  PuppetAttack: 200101,
  BossAttack: 200201,
  KingAttack: 300201,
  WallPass: 8001,
  SneakAttack: 8002,
  Ambush: 8003,
  /** The speed that a wraith gains while it is lit. */
  Escape: 8004,
} as const

const from = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i)

/** Skills that do the same with other numbers. */
export const SkillFamily = {
  /** A human drives ghosts back, strikes them with good karma, uses a magic instrument, or what he carries. */
  repels: from(301, 305),
  strikes: from(5001, 5005),
  instruments: from(4001, 4014),
  props: [9001, 30101, 317, 30201, 315, 30105],
  /** A ghost strikes, and takes life from afar. */
  blows: [SkillId.PuppetAttack, SkillId.BossAttack, SkillId.KingAttack, SkillId.SneakAttack],
  drains: [6001, 6002],
} as const

/** Rows of `buff`. */
export const BuffId = {
  /** The role is seen, whatever hides it. */
  Revealed: 20202,
  /** Ghosts do not see who wears the mask... */
  Mask: 30202,
  /** ...and do not hear who walks softly. */
  Stealth: 30105,
  Shield: 4005001,
} as const

/** Rows of `prop`. */
export const PropId = { Potion: 30101 } as const

/** Rows of `skinRole` and `skinMonster`. */
export const SkinId = {
  /** Who plays the tutorial wears it, and keeps it. */
  Guide: 100101,
  /** Every boss begins in it. */
  Wraith: 500101,
} as const
