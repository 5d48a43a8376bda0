/*
 * Plays whole minutes of seeded matches that go on by themselves, and looks at where everybody
 * ends and how they got there. The first test compares final positions and rotations between runs
 * of one seed; the second inspects the walkers after each tick.
 */
import { expect, test } from 'vitest'
import { TICK_MS } from '../../src/engine/GameTimer'
import { run, runDrawn } from '../../src/engine/node/startNode'
import { GameMgr } from '../../src/match/GameMgr'
import { startMatch } from './startMatch'
import { WalkCheck } from './WalkCheck'

const MINUTE = 60_000

test('one seed gives the same match at every frame rate', { timeout: 60_000 }, async () => {
  const ends: number[][][] = []
  // One run without drawing, then three drawn at 30, 60 and 144 frames a second; each starts the
  // match afresh from seed 5.
  for (const play of [run, ...[30, 60, 144].map((rate) => (ms: number) => runDrawn(ms, rate, () => {}))]) {
    await startMatch(5)
    await play(MINUTE)
    ends.push(GameMgr.instance.allEntitys.map(({ sp }) => [...sp.position, ...sp.quaternion]))
  }
  const [first, ...others] = ends
  for (const end of others) expect(end).toEqual(first)
  // Another seed must end differently, or the equality above could hold for matches that ignore
  // their seed.
  await startMatch(6)
  await run(MINUTE)
  expect(GameMgr.instance.allEntitys.map(({ sp }) => [...sp.position, ...sp.quaternion])).not.toEqual(first)
})

test('all walk on the ground, around walls and closed doors, and nobody gets stuck', async () => {
  await startMatch(7)
  const check = new WalkCheck()
  for (let ms = 0; ms < MINUTE; ms += TICK_MS) {
    await run(TICK_MS)
    check.look()
  }
  expect(check.roles).toHaveLength(5)
  for (const { name, walked, offMesh, throughWall, longestStuck } of check.roles) {
    expect([offMesh, throughWall], name).toEqual([0, 0])
    expect(walked).toBeGreaterThan(200)
    expect(longestStuck).toBeLessThan(5)
  }
})
