import { TICK_MS } from './GameTimer'

/** A game that falls further behind than this runs slower instead. */
const MOST_TICKS = 2

/** Screens draw at steady intervals, but say so with a jitter of some tenths of a millisecond. */
const JITTER_MS = 1

/**
 * Spreads the fixed ticks of the game over frames that the screen draws at its own pace. Ticks run up to one
 * tick ahead of the drawn moment, so that a tap is seen as early as can be.
 */
export class FramePacer {
  /** Where the drawn moment lies between the last two ticks: 0 at the earlier one, 1 at the last. */
  blend = 1

  private last: number | undefined
  /** How far the last tick lies after the drawn moment, in ms; below 0 while the game is behind. */
  private ahead = 0

  /** How many ticks the frame drawn at `now` needs, 0 to 2. `now` is in ms of any steady clock. */
  ticksFor(now: number): number {
    const passed = this.last === undefined ? TICK_MS : now - this.last
    this.last = now
    const ticks = Math.round(passed / TICK_MS)
    const isSteady = ticks > 0 && Math.abs(passed - ticks * TICK_MS) < JITTER_MS
    this.ahead -= isSteady ? ticks * TICK_MS : passed
    let due = 0
    while (this.ahead < 0 && due < MOST_TICKS) {
      this.ahead += TICK_MS
      due++
    }
    // What is missing beyond a tick is never made up for.
    this.ahead = Math.max(-TICK_MS, this.ahead)
    this.blend = Math.min(1, 1 - this.ahead / TICK_MS)
    return due
  }

  /** After a pause: the time since the last frame does not count. */
  restart(): void {
    this.last = undefined
  }
}
