import type { ReportError } from './callSafely'
import type { Owners } from './Owners'
import { TimerQueue } from './TimerQueue'
import type { Waits } from './Waits'

/**
 * Real time, for what goes on while the game is hidden: the server's clock, ends of trials, guards
 * against double taps. Headless it moves with the ticks, and `skip` moves it alone.
 */
export class WallTimer extends TimerQueue {
  private skipped = 0

  constructor(
    owners: Owners,
    waits: Waits,
    report: ReportError,
    private readonly readClock: () => number,
  ) {
    super(owners, waits, report)
  }

  /** Milliseconds since 1970-01-01 UTC. */
  get now(): number {
    return this.readClock() + this.skipped
  }

  /** Runs what is due. The host calls it every frame, and now and then while the page is hidden. */
  poll(): void {
    this.runDue()
  }

  skip(ms: number): void {
    this.skipped += ms
  }
}
