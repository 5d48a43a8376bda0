/** What the HUD says to who does something for the first time, by the numbers of the boxes. */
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
