/*
 * Checks tweens on plain objects while the test itself moves time on. Each test starts the engine,
 * chains its steps and then calls `run`, so a value that is read depends on the sum of all runs
 * before it. Steps, loops, calls that end their own tween, and the difference between wall time
 * and frames are each followed to exact values.
 */
import { expect, test } from 'vitest'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import { run, startNode } from '../../engine/node/startNode'
import { LTween } from './LTween'

test('steps run one after another and land on their values', async () => {
  startNode()
  const log: string[] = []
  const target: Record<string, unknown> = { x: 0, y: 5, none: null, name: 'a' }
  const say = (text: string) => log.push(`${text} at ${engine.timer.now.toFixed()}, x ${target.x}`)
  LTween.get(target)
    .to({ x: 10, none: 3, missing: 1 }, 100)
    .call(say, null, ['first'])
    .set({ name: 'b' })
    .wait(50)
    .to({ x: 20 }, 100, LTween.turnEase(Ease.sineOut))
    .to({ y: 7 }, 0)
    .call(say, null, ['last'])
  await run(50)
  expect(target.x).toBeCloseTo(5, 6)
  await run(50)
  expect(target).toEqual({ x: 10, y: 5, none: null, name: 'b' })
  // At 200 ms the second move, which began at 150 after the wait, is half over: x is 10 plus 10
  // times sin(π/4), about 17.07.
  await run(100)
  expect(target.x).toBeCloseTo(10 + 10 * Math.sin(Math.PI / 4), 1)
  await run(100)
  expect(target).toEqual({ x: 20, y: 7, none: null, name: 'b' })
  expect(log).toEqual(['first at 100, x 10', 'last at 250, x 20'])
  // Back in the pool, ready for another target.
  expect(engine.pool.count('LTween')).toBe(1)
})

test('loops and repetitions begin where the first round began', async () => {
  startNode()
  const swing = { x: 0 }
  const jump = { x: 0 }
  const again = { x: 0, steps: 0 }
  LTween.get(swing, { loop: true }).to({ x: 10 }, 200).to({ x: 0 }, 200)
  LTween.get(jump, { loop: true }).to({ x: 10 }, 200)
  LTween.get(again)
    .wait(100)
    .to({ x: 10 }, 100)
    .call(() => again.steps++)
    .repeat(2, 2)
  // Each repeated move keeps the differences of the first, 10 less 0. The third round runs from
  // 300 to 400, so at 350 x is 5 again and two calls have been made.
  await run(350)
  expect(again).toEqual({ x: expect.closeTo(5, 6), steps: 2 })
  await run(50)
  expect([swing.x, jump.x]).toEqual([0, 10])
  await run(100)
  expect(again).toEqual({ x: 10, steps: 3 })
  expect([swing.x, jump.x]).toEqual([expect.closeTo(5, 6), expect.closeTo(5, 6)])
})

test('a call may end its own tween, begin another one, or fail', async () => {
  const errors: unknown[] = []
  startNode({ onError: (error) => errors.push(error) })
  const target = { x: 0 }
  const log: string[] = []
  LTween.get(target)
    .call(() => {
      // The pool hands the same tween out again at once.
      LTween.getClean(target)
        .to({ x: 5 }, 100)
        .call(() => log.push('second'))
    })
    .call(() => log.push('never'))
  // It shares the target, so `getClean` in the first tween's call ends this one too, before its
  // own call is due.
  LTween.get(target).call(() => log.push('cleared with the first'))
  LTween.get({})
    .call(() => {
      // A step leaves the list before it runs, so the next frame goes on with the call after this
      // one.
      throw 'once'
    })
    .call(() => log.push('after the error'))
  await run(200)
  expect(log).toEqual(['after the error', 'second'])
  expect(target.x).toBe(5)
  expect(errors).toEqual(['once'])
})

test('tweens stop, resume, and run on while the game is hidden', async () => {
  const { timer, wall, owners } = startNode()
  const target = { x: 0, children: [{ x: 0 }] }
  const child = target.children[0] as object
  const tween = LTween.get(target).to({ x: 100 }, 1000)
  LTween.get(child).to({ x: 100 }, 1000)
  await run(100)
  tween.stop()
  await run(100)
  expect(target).toEqual({ x: 10, children: [{ x: expect.closeTo(20, 6) }] })
  tween.resume()
  // Frames stand still but wall time counts: 100 ms before the stop, then 500, 100 and 100 after
  // the resume make 800 of 1000, so x jumps from 10 to 80.
  timer.paused = true
  wall.skip(500)
  await run(100)
  expect(target.x).toBe(10)
  timer.paused = false
  await run(100)
  expect(target.x).toBeCloseTo(80, 6)
  LTween.clearAll(target)
  await run(1000)
  expect(target.x).toBeCloseTo(80, 6)
  expect(owners.count(target)).toBe(0)
})
