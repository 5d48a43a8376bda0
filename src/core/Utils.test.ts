/*
 * Checks the helpers of Utils, the tap handling on a real button and the rest by their results.
 * Before each test a bare game gets one button of 100 by 40 at (200, 100), so touches at (250,
 * 120) hit its middle. Taps depend on time, through the guard between clicks and the press
 * animation, so those tests wait between their steps.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type Game, playBare } from '../../tests/play'
import { Box } from '../engine/display/Box'
import { EventMgr } from './EventMgr'
import { EventName } from './names/EventName'
import { Utils } from './Utils'

let game: Game
let button: Box

beforeEach(async () => {
  game = playBare()
  button = new Box()
  button.name = 'button'
  button.width = 100
  button.height = 40
  button.x = 200
  button.y = 100
  game.engine.stage.addChild(button)
})

/** Two taps, `gap` ms after one another. */
async function tapTwice(gap: number): Promise<void> {
  const { stage } = game.engine
  // The gap passes after the first tap; the second is followed by a wait of 0.
  for (const wait of [gap, 0]) {
    stage.pointer('down', 1, 250, 120)
    stage.pointer('up', 1, 250, 120)
    await game.wait(wait)
  }
}

test('a button takes taps that are not too close, with its arguments first', async () => {
  const handler = vi.fn()
  Utils.addClick(button, handler, game, false, undefined, ['a'])
  // Within the guard of 300 ms the second tap is dropped, while at 350 ms both count: 1 + 2 = 3
  // calls.
  await tapTwice(250)
  expect(handler).toHaveBeenCalledTimes(1)
  await game.wait(1000)
  await tapTwice(350)
  expect(handler).toHaveBeenCalledTimes(3)
  expect(handler.mock.contexts[0]).toBe(game)
  expect(handler.mock.lastCall).toEqual(['a', expect.objectContaining({ type: 'click' })])

  const other = vi.fn()
  // Binding takes the first handler off, so it stays at 3 calls. Bound for once, the new one hears
  // just the first of two taps.
  Utils.addClick(button, other, game, true)
  await game.wait(1000)
  await tapTwice(350)
  expect(handler).toHaveBeenCalledTimes(3)
  expect(other).toHaveBeenCalledTimes(1)
})

test.each([
  { bind: Utils.addClick, sounds: 1, banned: 0, stageHears: false },
  { bind: Utils.addClick3, sounds: 0, banned: 0, stageHears: false },
  { bind: Utils.addClickSound, sounds: 1, banned: 1, stageHears: true },
])('$bind.name: sound $sounds, when banned $banned', async ({ bind, sounds, banned, stageHears }) => {
  const sound = vi.fn()
  const above = vi.fn()
  EventMgr.instance.on(EventName.SOUND_MGR_PLAY_BTN_CLICK, game, sound)
  game.engine.stage.on('click', game, above)
  let ban = false
  // The handler sets the ban while the click is handled. `addClick` decides on its sound at the
  // end of the tick and so obeys; `addClickSound` has already played by then.
  bind(button, () => (Utils.banClickSound = ban), game)
  await game.tap('button')
  expect(sound).toHaveBeenCalledTimes(sounds)
  ban = true
  await game.wait(500)
  await game.tap('button')
  expect(sound).toHaveBeenCalledTimes(sounds + banned)
  expect(above).toHaveBeenCalledTimes(stageHears ? 2 : 0)
  // Only the deferred sound of `addClick` resets this static flag. After the other two it would
  // stay set and silence a click in a later test.
  Utils.banClickSound = false
})

test('a pressed button grows about its middle and goes back, also when it is bound anew meanwhile', async () => {
  // Mirrored about its left edge, the button reaches from x = 300 back to 200 and covers the same
  // area as before.
  button.scaleX = -1
  button.x = 300
  // The button's own handler binds it again, so a click rebinds it while it is still grown. The
  // resting scale has to survive that, or the button would get bigger with each round.
  const bind = () => Utils.addClick(button, bind, game)
  bind()
  const corner = () => button.localToGlobal({ x: 0, y: 0 })
  expect(corner()).toEqual({ x: 300, y: 100 })
  for (let round = 0; round < 3; round++) {
    const finger = game.touch({ x: 250, y: 120 })
    await game.wait(250)
    expect([button.scaleX, button.scaleY]).toEqual([-1.05, 1.05])
    expect(button.localToGlobal({ x: 50, y: 20 })).toEqual({ x: 250, y: 120 })
    // Round 0 lifts the finger on the button, round 1 drags it off first, and round 2 rebinds
    // while it is down. All three must lead back to the resting scale.
    if (round === 1) finger.move({ x: 600, y: 400 })
    if (round === 2) bind()
    else finger.lift()
    await game.wait(250)
    expect([button.scaleX, button.scaleY]).toEqual([-1, 1])
    finger.lift()
    await game.wait(300)
  }
  expect(corner()).toEqual({ x: 300, y: 100 })
})

test('a call waits until its node is on the stage', () => {
  const call = vi.fn()
  const node = new Box()
  Utils.uiEnableCall(node, call, game, [1])
  expect(call).not.toHaveBeenCalled()
  button.addChild(node)
  // Leaving and coming back does not call again, because the wait for the stage is used up by the
  // first arrival.
  node.removeSelf()
  button.addChild(node)
  Utils.uiEnableCall(node, call, game, [2])
  expect(call.mock.calls).toEqual([[1], [2]])
})

test('chance: ends half as often, every order as likely, and the match draws apart from looks', () => {
  const { chance, freeChance: looks } = game.engine
  const shares = (draw: () => unknown) => {
    const counts: Record<string, number> = {}
    for (let i = 0; i < 6000; i++) {
      const key = String(draw())
      counts[key] = (counts[key] ?? 0) + 1 / 6000
    }
    return counts
  }
  // One digit of precision allows a deviation of less than 0.05, ample for 6000 draws.
  const near = (value: number) => expect.closeTo(value, 1)
  chance.seed(1)
  // `Math.round(next * 2)` gives 0 below 0.25, 1 up to 0.75 and 2 above, hence the halved ends.
  expect(shares(() => Utils.RandomNum(0, 2))).toEqual({ 0: near(1 / 4), 1: near(1 / 2), 2: near(1 / 4) })
  expect(shares(() => Utils.RandomDecimalNum(0.07, 0.08))).toEqual({ 0.07: near(1 / 2), 0.08: near(1 / 2) })
  expect(shares(() => Utils.randomInArray(['a', 'b', 'c'], 'b'))).toEqual({ a: near(1 / 2), c: near(1 / 2) })
  // The sums 0, 1, 3 stand for weights 1 and 2: a draw below 1 of 3 picks item 1, the rest item 2.
  expect(shares(() => Utils.weightedPicks([0, 1, 3], 2)[1])).toEqual({ 1: near(1 / 3), 2: near(2 / 3) })
  const orders = shares(() => Utils.shuffle(['a', 'b', 'c']).join(''))
  expect(Object.values(orders)).toEqual(Array(6).fill(expect.closeTo(1 / 6, 1)))
  expect([Utils.randomInArray([]), Utils.randomInArray(['a'], 'a')]).toEqual([undefined, 'a'])
  expect(Utils.randomSort([3, 1, 2]).sort()).toEqual([1, 2, 3])

  chance.seed(5)
  const next = chance.next()
  // The same seed repeats the same number, so any draw that `looks` took from the match's chance
  // would show as a different `next`.
  chance.seed(5)
  Utils.RandomNum(1, 9, looks)
  Utils.shuffle([1, 2, 3], looks)
  expect(chance.next()).toBe(next)
})

test('values', () => {
  const record = { list: [1, { deep: true }], nothing: null }
  const copy = Utils.copy(record)
  expect(copy).toEqual(record)
  expect(copy.list).not.toBe(record.list)
  expect(copy.list[1]).not.toBe(record.list[1])
  expect([undefined, null, '', 0, false, []].map(Utils.isEmpty)).toEqual(Array(6).fill(true))
  expect(['0', Number.NaN, {}, [0], 1].map(Utils.isEmpty)).toEqual(Array(5).fill(false))
  // Fractions are cut off, not rounded: 59.9 stays at 59 seconds. The hours vanish only when they
  // are 0.
  expect([3725, 125, 59.9, 36000].map(Utils.formatHms)).toEqual(['01:02:05', '02:05', '00:59', '10:00:00'])
  expect(Utils.maxIndexAbove([1, 5, 5, 2], 1)).toBe(1)
  expect(Utils.maxIndexAbove([1, 5], 5)).toBe(-1)
  class Base {
    a = 1
    run() {}
  }
  class Derived extends Base {
    b = 2
  }
  // `a` and `b` lie on the object itself, `run` on the prototype of Base. The walk up ends before
  // Object.prototype, which holds `hasOwnProperty`.
  expect(Utils.getKeys(new Derived())).toEqual(expect.arrayContaining(['a', 'b', 'run']))
  expect(Utils.getKeys(new Derived())).not.toContain('hasOwnProperty')
})

test('long screens are those beyond two to one', () => {
  const { stage } = game.engine
  // 1334 / 750 is about 1.78, and 2340 / 1080 about 2.17.
  stage.resize(1334, 750)
  expect(Utils.isBangPhone()).toBe(false)
  stage.resize(2340, 1080)
  expect(Utils.isBangPhone()).toBe(true)
})
