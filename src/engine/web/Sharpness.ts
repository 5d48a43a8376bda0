/** More device pixels than this a page pixel cost much and show little. */
const MOST = 2
/** Rows of pixels below which the picture is no longer made coarser. */
const FEWEST_ROWS = 540
/** Each step keeps this share of the pixels in a row. */
const STEP = 0.8
/** What is left of them for who wants few. */
const COARSE = STEP ** 2

/** Frames are judged together: so many, or fewer that took this long. */
const FRAMES = 90
const LONGEST_MS = 2000
const SLOW_MS = 25
/** A single frame counts for no more: it was held up by something else, loading for instance. */
const HICCUP_MS = 250

/** Decides how many device pixels a page pixel gets: fewer on a machine that draws too slowly. */
export class Sharpness {
  private share = 1
  private frames = 0
  private sum = 0
  private last = 0
  private isSlow = false

  /** `fixed` switches the adapting off. */
  constructor(private readonly fixed?: number) {}

  /** For text, which is written once and stays sharp. */
  get best(): number {
    return this.fixed ?? Math.min(MOST, devicePixelRatio)
  }

  /** For everything else in a window of that height. */
  ratio(height: number, isCoarse: boolean): number {
    const share = isCoarse ? Math.min(this.share, COARSE) : this.share
    return Math.min(this.best, Math.max(this.best * share, FEWEST_ROWS / height))
  }

  /** To be told of every frame with a 3D scene. True when the picture is to become coarser. */
  isTooSlow(now: number): boolean {
    this.sum += Math.min(HICCUP_MS, now - this.last)
    this.last = now
    if (++this.frames < FRAMES && this.sum < LONGEST_MS) return false
    const wasSlow = this.isSlow
    this.isSlow = this.sum / this.frames > SLOW_MS
    this.frames = this.sum = 0
    if (this.fixed !== undefined || !this.isSlow || !wasSlow) return false
    this.share *= STEP
    this.isSlow = false
    return true
  }
}
