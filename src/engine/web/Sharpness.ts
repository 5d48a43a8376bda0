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
/**
 * So many steps leave less than half of the pixels. Who is no faster then draws at the pace that his device has
 * chosen, to save power for instance, or waits for something else than the picture.
 */
const TRIES = 2
/** This share of a frame's time must go for the steps to be worth it. */
const GAIN = 0.1

/** A single frame counts for no more: it was held up by something else, loading for instance. */
const HICCUP_MS = 250

/** Decides how many device pixels a page pixel gets: fewer on a machine that draws too slowly. */
export class Sharpness {
  private share = 1
  private frames = 0
  private sum = 0
  private last = 0
  private isSlow = false
  private slowMs = SLOW_MS
  /** How many steps were made in a row, and how sharp and how slow it was before them. */
  private steps = 0
  private former = { share: 1, ms: 0 }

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

  /** To be told of every frame with a 3D scene. True when the picture is to become coarser, or sharp again. */
  isChanged(now: number): boolean {
    this.sum += Math.min(HICCUP_MS, now - this.last)
    this.last = now
    if (++this.frames < FRAMES && this.sum < LONGEST_MS) return false
    const wasSlow = this.isSlow
    const ms = this.sum / this.frames
    this.isSlow = ms > this.slowMs
    this.frames = this.sum = 0
    if (this.fixed !== undefined) return false
    if (!this.isSlow) this.steps = 0
    if (!this.isSlow || !wasSlow) return false
    this.isSlow = false
    const { former } = this
    if (this.steps === TRIES && ms > former.ms * (1 - GAIN)) {
      this.share = former.share
      // Only what is slower still is worth another try.
      this.slowMs = ms / (1 - GAIN)
      this.steps = 0
      return true
    }
    if (this.steps % TRIES === 0) {
      this.former = { share: this.share, ms }
      this.steps = 0
    }
    this.steps++
    this.share *= STEP
    return true
  }
}
