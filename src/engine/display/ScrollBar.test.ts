/*
 * Drives a scrolling panel through the stage's pointer and wheel input and lets engine time pass
 * with `run`, then reads the bar's value. Covered are coasting and taps, the ends with and without
 * elasticity, a tween that takes over, and the wheel.
 */
import { beforeEach, expect, test } from 'vitest'
import { engine } from '../engine'
import { TICK_MS } from '../GameTimer'
import { run, startNode } from '../node/startNode'
import { Box } from './Box'
import { Panel } from './Panel'

beforeEach(() => void startNode())

/** A panel of 100 by 100 over 400 pixels of content, with one big button. */
function show(elasticEnabled: boolean) {
  // 400 pixels of content in 100 leave a `max` of 300.
  const panel = engine.stage.addChild(new Panel())
  Object.assign(panel, { width: 100, height: 100, direction: 'vertical', elasticEnabled })
  const button = panel.addChild(new Box())
  Object.assign(button, { width: 100, height: 400 })
  const taps: string[] = []
  // The button keeps the press to itself, yet the panel must still scroll.
  button.on('mousedown', taps, (message) => message.stopPropagation())
  button.on('click', taps, () => taps.push('tap'))
  const bar = panel.scrollBar
  let y = 0
  /** Puts a finger down and moves it so many pixels in each tick. */
  const drag = async (ticks: number, step = -10) => {
    y = 50
    engine.stage.pointer('down', 1, 50, y)
    for (; ticks > 0; ticks--) {
      y += step
      engine.stage.pointer('move', 1, 50, y)
      await run(TICK_MS)
    }
  }
  const lift = () => engine.stage.pointer('up', 1, 50, y)
  return { bar, taps, drag, lift }
}

test('a finger scrolls, the content coasts on and comes to rest; that is no tap', async () => {
  const { bar, taps, drag, lift } = show(true)
  await drag(4)
  // The first step of 10 already exceeds the slack of 8 and counts in full, so four steps give 40.
  expect(bar.value).toBe(40)
  lift()
  await run(100)
  const coasting = bar.value
  expect(coasting).toBeGreaterThan(60)
  await run(3000)
  const rest = bar.value
  expect(rest).toBeGreaterThan(coasting)
  await run(100)
  expect([bar.value, taps, engine.owners.count(bar)]).toEqual([rest, [], 0])

  // Three pixels stay within the slack: nothing scrolls and the release is a tap.
  await drag(1, 3)
  lift()
  expect([bar.value, taps]).toEqual([rest, ['tap']])
})

test('beyond an end only an elastic panel gives way, and swings back', async () => {
  const stiff = show(false)
  await stiff.drag(5, 10)
  expect(stiff.bar.value).toBe(0)
  stiff.lift()
  // Walks a copy, since removal changes the list of children.
  for (const child of [...engine.stage.children]) child.removeSelf()

  const { bar, drag, lift } = show(true)
  await drag(5, 10)
  // The first step moves the full 10, the other four only 4 each: -26.
  expect(bar.value).toBeLessThan(-10)
  lift()
  await run(2000)
  expect(bar.value).toBe(0)
})

test('code can take the scrolling over from the finger and tween it', async () => {
  const { bar, drag, lift } = show(true)
  const values: number[] = []
  bar.on('change', values, () => values.push(bar.value))
  await drag(4)
  lift()
  // Ends the coasting, which would otherwise go on changing the value during the tween.
  bar.stop()
  engine.tweens.to(bar, { value: 200 }, 100)
  await run(500)
  expect(bar.value).toBe(200)
  // Sorted order means that the content never jumped back.
  expect(values).toEqual([...values].sort((a, b) => a - b))
})

test('the wheel scrolls what lies under the mouse, about as far as it was turned', async () => {
  const { bar } = show(true)
  engine.stage.wheel(50, 50, 120)
  // This one lies outside the panel, which is 100 wide, and must add nothing.
  engine.stage.wheel(150, 50, 120)
  await run(3000)
  // A push of 120 starts at speed 6; ticks of 5.7, 5.415 and so on, cut off below 0.3, add up to
  // about 108.
  expect(bar.value).toBeGreaterThan(100)
  expect(bar.value).toBeLessThan(120)
})
