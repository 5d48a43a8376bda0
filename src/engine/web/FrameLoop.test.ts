/*
 * Plays ten simulated seconds of browser frames to the loop and checks how often it ticks and
 * draws.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { FrameLoop } from './FrameLoop'

afterEach(() => vi.unstubAllGlobals())

test.each([
  [30, 30],
  [60, 60],
  [90, 90],
  // More would cost power and show nothing: what moves does so 60 times a second.
  [120, 60],
  [144, 60],
])('a screen of %i Hz shows %i frames a second, and 60 ticks', (rate, shown) => {
  const waiting: FrameRequestCallback[] = []
  vi.stubGlobal('requestAnimationFrame', (call: FrameRequestCallback) => waiting.push(call))
  let ticks = 0
  let frames = 0
  new FrameLoop(
    () => ticks++,
    () => frames++,
  ).start()
  for (let frame = 0; frame < 10 * rate; frame++) {
    const now = 1000 + (frame * 1000) / rate
    // The queue is emptied before the calls, because the first callback already requests the next
    // frame; those requests wait for the next round.
    for (const call of waiting.splice(0)) call(now)
  }
  expect(ticks / 10).toBeCloseTo(60, 0)
  expect(frames / 10).toBeCloseTo(shown, 0)
})
