/*
 * Runs the ray caster on a started node engine against a single box. Direct casts come first, to
 * show how distance and mask decide a hit, then queued ones, whose answers are noted with their
 * tick. The manager takes its scene before the first cast, and queued casts wait until its loop is
 * started.
 */
import { Object3D } from 'three'
import { expect, test } from 'vitest'
import { CollisionGroup } from '../core/names/CollisionGroup'
import { run, startNode } from '../engine/node/startNode'
import type { RayHit } from '../engine/scene/Physics'
import { RayCastMgr } from './RayCastMgr'

const { AllWall, Obstacle } = CollisionGroup

test('casts at once share one result; queued ones have their own, five each tick', async () => {
  const { physics, timer } = startNode()
  const mgr = new RayCastMgr()
  const scene = new Object3D()
  const wall = scene.add(new Object3D()).children[0] as Object3D
  physics.add(wall, { group: Obstacle, box: [0, 0, 0, 2, 2, 2] })
  mgr.setSimulation(scene)

  const { ray } = mgr
  ray.origin.set(-5, 0, 0)
  ray.direction.set(10, 0, 0)
  expect(mgr.rayCastSync().succeeded).toBe(false)
  // The box's near face is at x = -1, 4 away from the origin: a reach of 3 falls short, 5 arrives.
  expect(mgr.rayCastSync(AllWall, RayCastMgr.wallMask(2), 3).succeeded).toBe(false)
  const hit = mgr.rayCastSync(AllWall, RayCastMgr.wallMask(2), 5)
  expect([hit.succeeded, hit.point.x, hit.collider?.node]).toEqual([true, -1, wall])
  expect(mgr.rayCastFromTo(ray.origin, scene.position, AllWall, RayCastMgr.wallMask(5)).succeeded).toBe(false)
  // `hit` is the manager's shared result, so the miss has overwritten it.
  expect([hit.succeeded, ray.direction.x]).toEqual([false, 10])

  const answers: [tick: number, x: number][] = []
  const ask = (x: number) => {
    ray.origin.set(x, 5, 0)
    ray.direction.set(0, -1, 0)
    void mgr.rayCastASync().then(({ point }: RayHit) => answers.push([timer.tick, point.x]))
  }
  // One ray serves all six: each order copies it when asked.
  for (const x of [0.1, 0.2, 0.3, 0.4, 0.5, 0.6]) ask(x)
  await run(50)
  expect(answers).toEqual([])
  mgr.startCheckOrder()
  await run(100)
  const [first] = answers[0] as [number, number]
  expect(answers).toEqual([
    [first, 0.1],
    [first, 0.2],
    [first, 0.3],
    [first, 0.4],
    [first, 0.5],
    [first + 1, 0.6],
  ])
  mgr.stopCheckOrder()
  ask(0.7)
  await run(100)
  expect(answers.length).toBe(6)
})
