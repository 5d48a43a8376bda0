// What the HUD can say, by its numbers. The words stand where they are shown.

/** To who does something for the first time: each has a box in `gameViewLayout`. */
export const FirstHint = {
  Spirit: 1,
  Strike: 2,
  Karma: 3,
  BossGrows: 4,
  Soul: 5,
  Goal: 6,
  Exposed: 8,
  Decoy: 9,
  EvilKarma: 10,
  Summon: 14,
  SpiritLost: 15,
} as const

/** In the feed beside the match, or over it for a moment: rows of the table `annunciation`, which also says how. */
export const News = {
  HumansArrive: 1001,
  StayTogether: 1002,
  SoulHadJewel: 1003,
  GhostNear: 1004,
  FirstSoul: 1005,
  FirstSoulInFeed: 1006,
  NextSoul: 1007,
  BossSeen: 1008,
  SoulHadNothing: 1009,
  HumanFallen: 1010,
  FirstJewel: 1011,
  PedestalLit: 1014,
  AllPedestalsLit: 1015,
  HuntBegins: 1016,
  SoulTaken: 1017,
  Healed: 1018,
  KarmaGained: 1019,
  Exposed: 1023,
  NoGroundBehindWall: 1024,
  SoulDevoured: 1026,
  JewelTaken: 1027,
  NoEvilKarma: 1028,
  PedestalLitByBot: 1029,
  SpiritsReleased: 1030,
  NoGoodKarma: 1031,
  FirstSoulTaken: 1032,
  BossGrown: 1033,
  PedestalUnlocked: 1035,
  SpiritLeads: 1036,
  OneLeft: 1037,
  FirstSoulFreed: 1038,
  SoulFreed: 1039,
  FirstExposed: 1040,
  OneLeftForGhost: 1041,
  AllPedestalsLitForGhost: 1045,
} as const

/** Warnings that come once in a match. */
export const ONCE_WARNED: ReadonlySet<number> = new Set([
  News.BossSeen,
  News.BossGrown,
  News.OneLeftForGhost,
  News.AllPedestalsLitForGhost,
])

/** Over the running match, after something has happened: see `GameTipView`. */
export const GameTip = {
  Possessed: 0,
  Struck: 1,
  Grown: 2,
  SoulDevoured: 3,
  JewelTaken: 4,
  PedestalLit: 5,
  SoulFreed: 6,
} as const

/** Over a bar that fills while somebody works: see `SoakupProgress`. */
export const Work = {
  FreeSoul: 1,
  LightPedestal: 2,
  DrawRitual: 3,
  TakeJewel: 4,
  DevourSoul: 5,
  Drain: 6,
  Possess: 7,
} as const
