import type { Method } from '../../engine/callSafely'
import { engine } from '../../engine/engine'

/**
 * A stopwatch on the wall clock that calls back every frame while it runs. The calls stand still while the
 * game is hidden, the time does not.
 */
export class FrameTicker {
  private $runTime = 0
  private $lastTime = engine.wall.now
  private isRunning = false

  constructor(
    private $call: Method | null,
    private readonly $thisObj: object,
  ) {
    engine.timer.frameLoop(1, this, this.update, [], 'hud')
  }

  get running(): boolean {
    return this.isRunning
  }

  /** Milliseconds it has been running. */
  get runTime(): number {
    return this.$runTime + (this.isRunning ? engine.wall.now - this.$lastTime : 0)
  }

  start(): void {
    if (this.isRunning) return
    this.$lastTime = engine.wall.now
    this.isRunning = true
  }

  stop(): void {
    if (!this.isRunning) return
    this.$runTime = this.runTime
    this.$lastTime = engine.wall.now
    this.isRunning = false
  }

  /** Back to 0; running or not stays. */
  reset(): void {
    this.$runTime = 0
    this.$lastTime = engine.wall.now
  }

  /** For good. */
  clear(): void {
    engine.timer.clear(this, this.update)
    this.$call = null
  }

  update(): void {
    if (this.isRunning) this.$call?.call(this.$thisObj)
  }
}
