/*
 * Tests the hands of the player that other tests rely on, with a small screen put on a bare stage.
 * Taps must reach a visible button and be refused with the right reason otherwise; steering must
 * arrive as the events of one finger that goes down, moves and lifts.
 */
import { expect, test } from 'vitest'
import { Box } from '../src/engine/display/Box'
import type { LayoutRecord } from '../src/engine/layout/LayoutRecord'
import { layout } from '../src/engine/layout/layout'
import { playBare } from './play'

const screenLayout = {
  type: 'View',
  props: { width: 1334, height: 750 },
  child: [
    { type: 'Box', props: { var: 'start_btn', x: 100, y: 100, width: 100, height: 50 } },
    { type: 'Box', props: { var: 'rocker', x: 45, y: 470, width: 260, height: 260 } },
  ],
} as const satisfies LayoutRecord

class Screen extends layout(screenLayout) {}

test('the player taps only what can be seen and reached', async () => {
  const game = playBare()
  const screen = game.engine.stage.addChild(new Screen())
  let taps = 0
  screen.start_btn.on('click', screen, () => taps++)
  await game.tap('start_btn')
  expect(taps).toBe(1)

  // Added after the screen, it lies over it, and its 500 by 500 hides the middle of the button at
  // 150, 125.
  const cover = game.engine.stage.addChild(new Box())
  cover.name = 'cover'
  cover.width = cover.height = 500
  cover.mouseEnabled = true
  await expect(game.tap('start_btn')).rejects.toThrow('covered by cover')
  cover.visible = false
  await game.tap('start_btn')
  // The middle of the button moves to 1450, beyond the width of 1334.
  screen.start_btn.x = 1400
  await expect(game.tap('start_btn')).rejects.toThrow('off the screen')
  // The button is still off the screen, but the search skips hidden parents, so it is not found
  // and its place is not looked at.
  screen.visible = false
  await expect(game.tap('start_btn')).rejects.toThrow('sees no "start_btn"')
  // The three refused taps threw before a finger came down, so just the two good ones count.
  expect(taps).toBe(2)
})

test('the joystick is pushed by a finger of its own', async () => {
  const game = playBare()
  const { rocker } = game.engine.stage.addChild(new Screen())
  const log: unknown[] = []
  for (const type of ['mousedown', 'mousemove', 'mouseup']) {
    // Rounded, because sine and cosine leave tiny remainders at right angles.
    rocker.on(type, log, ({ stageX, stageY }) => log.push([type, Math.round(stageX), Math.round(stageY)]))
  }
  // The pad's middle is 175, 600 and its radius 130: half a push to the right gives 175 + 65 =
  // 240, and a full push up gives 600 - 130 = 470.
  game.steer(90, 0.5)
  game.steer(180)
  game.stand()
  expect(log).toEqual([
    ['mousedown', 175, 600],
    ['mousemove', 240, 600],
    ['mousemove', 175, 470],
    ['mouseup', 175, 470],
  ])
})
