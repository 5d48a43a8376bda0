/** More device pixels than this a page pixel cost much and show little. */
const MOST = 2
/** Rows of pixels below which the picture is no longer made coarser. */
const FEWEST_ROWS = 540
/** Each step keeps this share of the pixels in a row. */
const STEP = 0.8

/** Frames that are judged together, and the longest that they may take on average. */
const FRAMES = 90
const SLOW_MS = 25
/** A frame as late as this was held up by something else, loading for instance. */
const HICCUP_MS = 250

/** Decides how many device pixels a page pixel gets: fewer on a machine that draws too slowly. */
export class Sharpness {
  private share = 1
  private frames = 0
  private sum = 0
  private last = 0

  /** `fixed` switches the adapting off. */
  constructor(private readonly fixed?: number) {}

  /** For text, which is written once and stays sharp. */
  get best(): number {
    return this.fixed ?? Math.min(MOST, devicePixelRatio)
  }

  /** For everything else in a window of that height. */
  ratio(height: number): number {
    return Math.min(this.best, Math.max(this.best * this.share, FEWEST_ROWS / height))
  }

  /** To be told of every frame with a 3D scene. True when the picture is to become coarser. */
  isTooSlow(now: number): boolean {
    const passed = now - this.last
    this.last = now
    if (this.fixed !== undefined || passed > HICCUP_MS) return false
    this.sum += passed
    if (++this.frames < FRAMES) return false
    const isSlow = this.sum / this.frames > SLOW_MS
    this.frames = this.sum = 0
    if (isSlow) this.share *= STEP
    return isSlow
  }
}
