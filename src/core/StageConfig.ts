/** How the game looks where no screen covers the stage, and what it shows to its makers. */
export const StageConfig = {
  /** Of the stage, the dark cover and the first screens. */
  bgColor: '#12161c',
} as const
