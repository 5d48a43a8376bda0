/*
 * Checks that the engine can be started again and again without a screen, and that game time does
 * not depend on the rate at which frames are drawn. `startNode` replaces the global engine, and
 * `run` and `runDrawn` drive whichever engine is current, so scenes must run one after the other.
 */
import { Object3D, Vector3 } from 'three'
import { expect, test } from 'vitest'
import { LTween } from '../../core/screen/LTween'
import { DisplayNode } from '../display/DisplayNode'
import { FramePacer } from '../FramePacer'
import { run, runDrawn, startNode } from './startNode'

test('a second start leaves nothing of the first', async () => {
  const first = startNode()
  const calls: string[] = []
  const say = (text: string) => calls.push(text)
  const node = first.stage.addChild(new DisplayNode())
  const owner = {}
  first.timer.loop(10, owner, say, ['loop'])
  first.timer.frameLoop(1, owner, say, ['frame loop'])
  first.timer.wait(50, owner).then(() => say('wait'))
  first.wall.loop(10, owner, say, ['wall'])
  first.tweens.to(node, { x: 100 }, 1000)
  LTween.get(node, { loop: true }).to({ y: 100 }, 10)
  first.pool.give('Vec3', new Vector3())
  first.keys.press('W')
  first.host.sound.playMusic('x.mp3')
  first.host.storage.set('coins', '5')
  // Ten ms are rounded up to one tick, so the wait of 50 ms and the tween of 1000 ms are still
  // pending when the second start comes.
  await run(10)
  expect(node.y).toBeGreaterThan(0)
  calls.length = 0
  const { x, y } = node

  const second = startNode({ storage: first.host.storage })
  // This drives the second engine, for long enough that anything left of the first would have
  // shown itself.
  await run(1000)
  expect(calls).toEqual([])
  expect([node.x, node.y]).toEqual([x, y])
  expect(second.stage.numChildren).toBe(0)
  expect(second.pool.tryTake('Vec3')).toBeUndefined()
  expect(second.keys.isDown('W')).toBe(false)
  expect(second.host.sound.music).toBeNull()
  // What the device keeps stays, when the test says so.
  expect(second.host.storage.get('coins')).toBe('5')
  expect(startNode().host.storage.get('coins')).toBeNull()
})

/** Things that wander by chance, some carried by others; answers where all stand in the end. */
async function wander(framesASecond: number) {
  const { timer, tweens, chance, poses } = startNode()
  // All nodes draw from this one sequence, so equal ends also prove that callbacks ran in the same
  // order.
  chance.seed(7)
  const world = new Object3D()
  const nodes = Array.from({ length: 12 }, (_, index) => {
    const node = new Object3D()
    // Every third node hangs on the world and carries the two after it, so poses are also checked
    // through a moving parent.
    const carrier = index % 3 === 0 ? world : (world.children.at(-1) as Object3D)
    carrier.add(node)
    poses.track(node)
    timer.frameLoop(1, node, () => {
      node.rotateY(chance.next() - 0.5)
      node.translateZ(-0.1)
    })
    timer.loop(130 + index, node, () => tweens.to(node.scale, { x: 0.5 + chance.next() }, 90))
    timer.sequence(node, async () => {
      // The loop has no exit; it stops when the next start drops its wait.
      for (;;) {
        await timer.wait(300 + 100 * chance.next(), node)
        node.position.set(0, 0, 0)
        poses.cut(node)
      }
    })
    return node
  })
  const seen = new Set<number>()
  await runDrawn(10_000, framesASecond, () => {
    // World matrices do not follow a changed pose by themselves. Element 14 is the z of the
    // position.
    world.updateMatrixWorld()
    seen.add(nodes[0]?.matrixWorld.elements[14] ?? 0)
  })
  // `runDrawn` has restored the poses of the last tick by now, so no blended pose gets into the
  // ends.
  return {
    ends: nodes.map(({ position, quaternion, scale }) =>
      [position, quaternion, scale].map((v) => v.toArray()),
    ),
    seen: seen.size,
  }
}

test('a seeded scene ends in the same poses at every frame rate', async () => {
  // The awaits run in turn. Side by side, a later start would make the earlier scene's next tick
  // throw.
  const [slow, middle, fast] = [await wander(30), await wander(60), await wander(144)]
  expect(middle.ends).toEqual(slow.ends)
  expect(fast.ends).toEqual(slow.ends)
  // Between two ticks a frame shows poses of its own.
  expect(fast.seen).toBeGreaterThan(1000)
})

test('ticks keep to 60 a second, but a frame never has more than two', () => {
  for (const rate of [30, 59.94, 60, 75, 144]) {
    const pacer = new FramePacer()
    let ticks = 0
    for (let frame = 0; frame < rate * 10; frame++) {
      // Frames come up to 0.4 ms late, in the pattern 0, 0.2, 0.4, 0.1, 0.3.
      const jitter = ((frame * 7) % 5) / 10
      const due = pacer.ticksFor((frame * 1000) / rate + jitter)
      expect(due).toBeLessThanOrEqual(2)
      expect(pacer.blend).toBeGreaterThanOrEqual(0)
      expect(pacer.blend).toBeLessThanOrEqual(1)
      ticks += due
    }
    expect(Math.abs(ticks - 600), `${rate} frames a second`).toBeLessThanOrEqual(2)
  }
  const pacer = new FramePacer()
  pacer.ticksFor(0)
  // Five seconds would be 300 ticks. Only two are given at once, and after one more full frame the
  // pace is back to one: the rest is dropped, not caught up.
  expect([5000, 5016.7, 5033.3].map((now) => pacer.ticksFor(now))).toEqual([2, 2, 1])
})
