import { FramePacer } from '../FramePacer'

/** Frames of a faster screen than this are drawn only with a tick: more of them warm the phone and show nothing. */
const FAST_MS = 10

/**
 * Lets the game tick and draws it. Each tick is a callback of the browser's own, so that everything that
 * waits for a promise goes on before the next one.
 */
export class FrameLoop {
  private readonly pacer = new FramePacer()
  private due = 0
  private former = 0

  constructor(
    private readonly tick: () => void,
    private readonly draw: (blend: number, now: number) => void,
  ) {}

  start(): void {
    requestAnimationFrame(this.first)
    requestAnimationFrame(this.second)
    requestAnimationFrame(this.last)
  }

  /** After a pause: what was missed is not made up for. */
  restart(): void {
    this.pacer.restart()
  }

  // The browser calls them in this order, each frame anew.

  private readonly first = (now: number): void => {
    this.start()
    this.due = this.pacer.ticksFor(now)
    if (this.due > 0) this.tick()
  }

  private readonly second = (): void => {
    if (this.due > 1) this.tick()
  }

  private readonly last = (now: number): void => {
    const isFast = now - this.former < FAST_MS
    this.former = now
    if (this.due > 0 || !isFast) this.draw(this.pacer.blend, now)
  }
}
