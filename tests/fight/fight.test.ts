import { expect, test } from 'vitest'
import { run } from '../../src/engine/node/startNode'
import { openMap } from '../maps'
import { startRules } from '../roles'
import { Fight } from './Fight'

test('whoever fights keeps to the ground, lets go again, and one match leaves nothing to the next', {
  timeout: 60_000,
}, async () => {
  await startRules()
  const lines: unknown[] = []
  for (let match = 0; match < 2; match++) {
    await openMap(101)
    const fight = await Fight.begin(4)
    for (let tick = 0; tick < 40 * 60; tick++) {
      await run(1)
      fight.update()
    }
    lines.push(fight.end())
  }
  const [first, second] = lines
  expect(first).toMatchObject({ offMesh: 0, throughWall: 0, stuckOrders: 0, notRestored: 0, left: 0 })
  expect(second).toEqual(first)
})
