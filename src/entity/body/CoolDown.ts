import { engine } from '../../engine/engine'

/** Something that may be used again after a while. It needs no timer, so none is left of it. */
export class CoolDown {
  /** Ms that it takes in all. A change holds at once. */
  length = 0
  private begun = Number.NEGATIVE_INFINITY

  /** Counts from now, whatever ran before. */
  start(ms = this.length): void {
    this.length = ms
    this.begun = engine.timer.now
  }

  stop(): void {
    this.begun = Number.NEGATIVE_INFINITY
  }

  get left(): number {
    return this.begun + this.length - engine.timer.now
  }

  get isReady(): boolean {
    return this.left <= 0
  }
}
