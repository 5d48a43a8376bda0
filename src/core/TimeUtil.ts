import { engine } from '../engine/engine'
import type { Owner } from '../engine/Owners'

const HOUR_MS = 3_600_000
/** Days begin at midnight in China. */
const ZONE_HOURS = 8
const DAY_HOURS = 24
/** Weeks are counted from 1970-01-01, so they begin on Thursdays. */
const WEEK_HOURS = 7 * DAY_HOURS

const countOf = (ms: number, hours: number) => Math.trunc((ms / HOUR_MS + ZONE_HOURS) / hours)

export const TimeUtil = {
  /** Settles with the first of `args` after `ms` of game time; never once the caller was cleared. */
  async timeOnce<T = void>(ms: number, caller: Owner, args: readonly T[] = []): Promise<T> {
    await engine.timer.wait(ms, caller)
    return args[0] as T
  },

  /** The same after so many ticks. */
  async frameOnce<T = void>(frames: number, caller: Owner, args: readonly T[] = []): Promise<T> {
    await engine.timer.waitFrames(frames, caller)
    return args[0] as T
  },

  /** Number of the day at `time`, in ms since 1970-01-01 UTC. */
  getDay: (time: number): number => countOf(time, DAY_HOURS),
  isSameDay: (a: number, b: number): boolean => TimeUtil.getDay(a) === TimeUtil.getDay(b),
  getWeek: (time: number): number => countOf(time, WEEK_HOURS),
  isSameWeek: (a: number, b: number): boolean => TimeUtil.getWeek(a) === TimeUtil.getWeek(b),
}
