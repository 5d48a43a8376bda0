/*
 * Checks that a match can be broken off at any listed moment without leaving traces, and that
 * later matches are unaffected. One engine runs throughout: a reference match with seed 4 is
 * recorded, then a match with seed 5 is begun, brought to each moment and left. After each
 * departure the owners' counts, the sound and the stage are inspected. Last, seed 4 is replayed at
 * several frame rates and must end in the recorded positions.
 */
import { expect, test } from 'vitest'
import { EventMgr } from '../../src/core/EventMgr'
import { run, runDrawn } from '../../src/engine/node/startNode'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import { RayCastMgr } from '../../src/ground/RayCastMgr'
import { GameMgr } from '../../src/match/GameMgr'
import { KeyMgr } from '../../src/match/keys/KeyMgr'
import { type Match, playMatch } from './playMatch'

/** Where a match is left: in its opening, while all act, in each scene, and with the result before one's eyes. */
const moments: Record<string, (match: Match) => Promise<unknown>> = {
  'at once': () => Promise.resolve(),
  'while the boss enters': (match) => match.wait(3000),
  'in the wipe to black': (match) => match.wait(6000),
  'as the camera flies out': (match) => match.wait(9000),
  'as all may act': (match) => match.until(() => GameMgr.instance.bossIsEnter),
  'a minute later': (match) => match.wait(75_000),
  'as a pedestal is shown': async (match) => {
    await match.until(() => GameMgr.instance.bossIsEnter)
    match.unlock(1)
    await match.wait(1500)
  },
  'in the beam': async (match) => {
    await match.until(() => GameMgr.instance.bossIsEnter)
    for (const element of [0, 1, 2, 3, 4]) match.light(element)
    await match.wait(5000)
  },
  'in the seal': async (match) => {
    await match.until(() => GameMgr.instance.bossIsEnter)
    EventMgr.instance.event('EndClipOver')
    await match.wait(12_000)
  },
  'as the ghost is drawn in': async (match) => {
    await match.until(() => GameMgr.instance.bossIsEnter)
    EventMgr.instance.event('EndClipOver')
    await match.wait(14_000)
  },
}

test('wherever a match is left, nothing of it is held or heard, and the next one is like the first at every frame rate', async () => {
  const match = await playMatch({ seed: 4, isPlayed: false })
  const look = async (play = run) => {
    await play(30_000)
    return GameMgr.instance.allEntitys.map(({ sp }) => sp.position.toArray())
  }
  // Where each entity stands after 30,000 ms. The replays are compared with toEqual, so even a
  // tiny drift in one coordinate fails.
  const seen = await look()
  match.leave()
  const { owners, host, stage } = match.engine
  for (const [name, go] of Object.entries(moments)) {
    // With 'start', begin returns as soon as there is a role entity, so the waits in the moments
    // count from the opening and not from the hand-over of the controls.
    await match.begin({ seed: 5, isPlayed: false, until: 'start' })
    await go(match)
    match.leave()
    const { match: held, patternFsm } = GameMgr.instance
    const keepers = [
      held,
      patternFsm.currentPattern,
      KeyMgr.instance,
      NavMeshMgr.instance,
      RayCastMgr.instance,
    ]
    expect(
      keepers.map((keeper) => owners.count(keeper)),
      name,
    ).toEqual([0, 0, 0, 0, 0])
    // Something still pending from the match would get its turn in this time, and show up in the
    // sound or on the stage.
    await match.wait(2000)
    expect([host.sound.playing, host.sound.music], name).toEqual([[], null])
    expect(
      stage.children.filter(({ visible, zOrder }) => visible && zOrder > 100_000),
      name,
    ).toEqual([])
  }
  for (const rate of [30, 60, 144]) {
    await match.begin({ seed: 4, isPlayed: false })
    expect(await look((ms) => runDrawn(ms, rate, () => {}))).toEqual(seen)
    match.leave()
  }
})
