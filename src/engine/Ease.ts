/** Value at `time` of a change that starts at `start` and takes `duration`. */
export type EaseFunction = (time: number, start: number, change: number, duration: number) => number

/**
 * Sets the overshoot: backIn dips to about -0.1 near t = 0.42, and backOut passes 1 by as much.
 */
const BACK = 1.70158

function ease(curve: (ratio: number) => number): EaseFunction {
  // Without a positive duration the end value comes at once. Time is not clamped.
  return (time, start, change, duration) => start + change * (duration > 0 ? curve(time / duration) : 1)
}

export const Ease = {
  linearNone: ease((t) => t),
  sineIn: ease((t) => 1 - Math.cos((t * Math.PI) / 2)),
  sineOut: ease((t) => Math.sin((t * Math.PI) / 2)),
  sineInOut: ease((t) => (1 - Math.cos(t * Math.PI)) / 2),
  backIn: ease((t) => t * t * ((BACK + 1) * t - BACK)),
  backOut: ease((t) => 1 + (t - 1) ** 2 * ((BACK + 1) * (t - 1) + BACK)),
} as const
