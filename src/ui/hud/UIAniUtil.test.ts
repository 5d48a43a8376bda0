/*
 * Runs the engine's clock through the tweens of UIAniUtil on a 100 by 50 box and compares scale,
 * rotation and the band of light at set times.
 */
import { beforeEach, expect, test } from 'vitest'
import { LTween } from '../../core/screen/LTween'
import { Box } from '../../engine/display/Box'
import { maskOf } from '../../engine/display/Drawing'
import { engine } from '../../engine/engine'
import { run, startNode } from '../../engine/node/startNode'
import { UIAniUtil } from './UIAniUtil'

let node: Box

beforeEach(() => {
  startNode()
  node = engine.stage.addChild(new Box())
  node.width = 100
  node.height = 50
})

/** Values of a field of the node at these times. */
async function at(times: readonly number[], field: 'scaleX' | 'rotation'): Promise<number[]> {
  const begin = engine.timer.now
  const values: number[] = []
  for (const time of times) {
    // Times count from the call and must ascend, as each run covers only what is left until the
    // next.
    await run(begin + time - engine.timer.now)
    values.push(Number(node[field].toFixed(2)))
  }
  return values
}

test('a node breathes twice and rests, again and again, however often it is asked to', async () => {
  UIAniUtil.breatheTween(node)
  UIAniUtil.breatheTween(node)
  // A round takes 2800 ms: peaks at 200 and 600, rest from 800, next peak at 3000.
  expect(await at([200, 400, 600, 800, 2000, 3000, 3200], 'scaleX')).toEqual([1.2, 1, 1.2, 1, 1, 1.2, 1])
  LTween.clear(node)
  // Without the clear this would be a peak: 3400 = 2800 + 600.
  expect(await at([200], 'scaleX')).toEqual([1])
})

test('a node swings out and comes to rest', async () => {
  UIAniUtil.swingTween(node, 1000, 250)
  // The first round ends at 2300, so the next first peak comes at 2300 + 1250 = 3550.
  expect(await at([1000, 1250, 1650, 1950, 2150, 2300, 3300, 3550], 'rotation')).toEqual([
    0, 14, -14, 7, -7, 0, 0, 14,
  ])
})

test('light slides over a node and is seen nowhere else', async () => {
  const band = UIAniUtil.shineTween(node, 30, 100)
  expect(band.x).toBe(-100)
  await run(300)
  expect(band.x).toBeCloseTo(0, 0)
  await run(250)
  expect(band.x).toBe(100)
  await run(250)
  expect(band.x).toBeLessThan(100)
  const mask = maskOf(node)
  expect([mask?.width, mask?.height]).toEqual([100, 50])
  UIAniUtil.shineTween(node)
  expect(maskOf(node)).toBe(mask)
})
