import { afterEach, expect, test, vi } from 'vitest'
import { Sharpness } from './Sharpness'

afterEach(() => vi.unstubAllGlobals())

/** Height of the window of a phone, in page pixels. */
const HEIGHT = 390
const SHARP = 2
const MINUTE = 60_000

/** What one frame takes on a device when it draws so many device pixels a page pixel. */
const DEVICES: [what: string, frameMs: (ratio: number) => number, min: number, max: number][] = [
  ['a fast one stays sharp', () => 16.7, SHARP, SHARP],
  ['one that draws 30 frames a second to save power stays sharp', () => 33.3, SHARP, SHARP],
  ['one that computes slowly stays sharp', (ratio) => 40 + ratio, SHARP, SHARP],
  ['one that draws slowly becomes coarser until it is fast', (ratio) => 9 * ratio ** 2, 1.5, 1.7],
  // It shows a frame with the next beat of its screen.
  [
    'also when a single step changes nothing',
    (ratio) => 16.7 * Math.ceil((7 * ratio ** 2) / 16.7),
    540 / HEIGHT,
    540 / HEIGHT,
  ],
  ['the slowest keep 540 rows', (ratio) => 50 * ratio ** 2, 540 / HEIGHT, 540 / HEIGHT],
]

test.each(DEVICES)('%s', (_what, frameMs, min, max) => {
  vi.stubGlobal('devicePixelRatio', 3)
  const sharpness = new Sharpness()
  let ratio = sharpness.ratio(HEIGHT, false)
  for (let now = 0; now < MINUTE; now += frameMs(ratio)) {
    if (sharpness.isChanged(now)) ratio = sharpness.ratio(HEIGHT, false)
  }
  expect(ratio).toBeGreaterThanOrEqual(min)
  expect(ratio).toBeLessThanOrEqual(max)
})
