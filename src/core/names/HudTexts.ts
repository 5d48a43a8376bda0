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
} as const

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
