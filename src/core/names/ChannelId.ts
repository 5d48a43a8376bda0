/** Where the game is distributed. The adapter of a channel says its number as `platType`. */
export const ChannelId = {
  /** On the web, without a store. */
  None: 1001,
  Fennet: 2001,
  Mossel: 3001,
  Drumlin: 4001,
  Pellix: 5001,
  Sorrel: 6001,
  Harrow: 7001,
  /** The Android app. */
  Quire: 18001,
} as const
