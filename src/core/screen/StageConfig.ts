/** How the game looks where no screen covers the stage. */
export const StageConfig = {
  /** Of the stage, the dark cover and the first screens. */
  bgColor: '#12161c',
} as const
