/*
 * Checks the calendar arithmetic of TimeUtil at the edges of days and weeks, and its promises
 * against the timer of a running engine.
 */
import { expect, test } from 'vitest'
import { run, startNode } from '../engine/node/startNode'
import { TimeUtil } from './TimeUtil'

test('days and weeks turn at midnight in China', () => {
  const at = (text: string) => Date.parse(`${text}+08:00`)
  // Midnight in China is 16:00 UTC, so day 1 begins at (16 + 8) / 24 = 1. Just before 1970 the
  // result is still 0.
  expect([0, 16 * 3_600_000 - 1, 16 * 3_600_000, -1].map(TimeUtil.getDay)).toEqual([0, 0, 1, 0])
  expect(TimeUtil.isSameDay(at('2025-03-04T23:59'), at('2025-03-05T00:01'))).toBe(false)
  expect(TimeUtil.isSameDay(at('2025-03-05T00:01'), at('2025-03-05T23:59'))).toBe(true)
  // Weeks run from Thursday to Wednesday.
  expect(TimeUtil.isSameWeek(at('2025-03-05T23:00'), at('2025-03-06T01:00'))).toBe(false)
  expect(TimeUtil.isSameWeek(at('2025-03-07T12:00'), at('2025-03-10T12:00'))).toBe(true)
  expect(TimeUtil.getWeek(-1)).toBe(0)
})

test('delays of one owner do not replace each other, and end with it', async () => {
  const { timer } = startNode()
  const owner = {}
  const log: unknown[] = []
  const say = (value: unknown) => log.push(value)
  TimeUtil.timeOnce(50, owner, ['a', 'b']).then(say)
  TimeUtil.timeOnce(50, owner).then(say)
  TimeUtil.frameOnce(2, owner, [7]).then(say)
  TimeUtil.timeOnce(100, owner, ['never']).then(say)
  await run(50)
  // Clears the 100 ms delay halfway, so its promise never settles and "never" stays out of the
  // log.
  timer.clearAll(owner)
  await run(100)
  expect(log).toEqual([7, 'a', undefined])
})
