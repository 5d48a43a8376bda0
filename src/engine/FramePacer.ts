import { TICK_MS } from './GameTimer'

/** A game that falls further behind than this runs slower instead. */
const MOST_TICKS = 2

/** Screens draw at steady intervals, but say so with a jitter of some tenths of a millisecond. */
const JITTER_MS = 1

/** Spreads the fixed ticks of the game over frames that the screen draws at its own pace. */
export class FramePacer {
  /** Where the drawn moment lies between the last two ticks: 0 at the earlier one, 1 at the last. */
  blend = 1

  private last: number | undefined
  /** Game time that no tick has covered yet, in ms. */
  private open = 0

  /** How many ticks the frame drawn at `now` needs, 0 to 2. `now` is in ms of any steady clock. */
  ticksFor(now: number): number {
    const passed = this.last === undefined ? TICK_MS : now - this.last
    this.last = now
    const ticks = Math.round(passed / TICK_MS)
    const isSteady = ticks > 0 && Math.abs(passed - ticks * TICK_MS) < JITTER_MS
    this.open += isSteady ? ticks * TICK_MS : passed
    const due = Math.min(MOST_TICKS, Math.floor(this.open / TICK_MS + 1e-6))
    this.open = Math.min(TICK_MS, Math.max(0, this.open - due * TICK_MS))
    this.blend = this.open / TICK_MS
    return due
  }

  /** After a pause: the time since the last frame does not count. */
  restart(): void {
    this.last = undefined
  }
}
