import { engine } from '../../engine/engine'
import { SAME_MS } from '../../engine/TimerQueue'

/** Something that may be used again after a while. It needs no timer, so none is left of it. */
export class CoolDown {
  private end = 0

  /** Counts from now, whatever ran before. */
  start(ms: number): void {
    this.end = engine.timer.now + ms - SAME_MS
  }

  get isReady(): boolean {
    return engine.timer.now >= this.end
  }
}
