import { engine } from '../../engine/engine'

/** Something that may be used again after a while. It needs no timer, so none is left of it. */
export class CoolDown {
  private end = 0

  /** Counts from now, whatever ran before. */
  start(ms: number): void {
    this.end = engine.timer.now + ms
  }

  get isReady(): boolean {
    return engine.timer.now >= this.end
  }
}
