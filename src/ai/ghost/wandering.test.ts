/*
 * Lets small ghosts loose in a town and judges them by where they get to, first with nothing to do
 * and then with a human to hate. The wandering ghosts share one town and one run and differ only
 * in their patrol points. The chase is timed against the rest of the ghost's leap, with one look
 * before that ends and one after.
 */
import { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { Town } from '../../../tests/town'
import type { GateInfo, PathPoint } from '../../data/tables/maps'
import { run } from '../../engine/node/startNode'
import type { RoleEntity } from '../../entity/role/RoleEntity'

/** For each role the seconds for which it stood, of so many, and how far it came from its beginning. */
async function watch(roles: readonly RoleEntity[], seconds: number) {
  // The positions are cloned because the node's own vector changes as the role walks.
  const walks = roles.map(({ sp }) => ({ sp, start: sp.position.clone(), last: sp.position.clone() }))
  const seen = roles.map(() => ({ stood: 0, farthest: 0 }))
  for (let second = 0; second < seconds; second++) {
    await run(1000)
    for (const [i, { sp, start, last }] of walks.entries()) {
      const walk = seen[i] as (typeof seen)[number]
      // Less than 1 unit between two looks counts as a second of standing, measured in a straight
      // line, so a small circle counts too.
      if (last.distanceTo(sp.position) < 1) walk.stood++
      walk.farthest = Math.max(walk.farthest, start.distanceTo(sp.position))
      // Comes after the comparison, which needs the place of a second ago.
      last.copy(sp.position)
    }
  }
  return seen
}

test('a ghost with nothing to do wanders through the town, whatever its patrol leads to', async () => {
  const town = await Town.open()
  const points = town.patrol.PathPoint
  const off: PathPoint = { position: [0, 0, 0], nextPoint: [] }
  const cases: Record<string, readonly PathPoint[]> = {
    'as the town has it': points,
    'no point leads on': points.map((point) => ({ ...point, nextPoint: [] })),
    'half of all points lie beside the ground': points.map((point, i) => (i % 2 ? off : point)),
  }
  const ghosts = []
  for (const PathPoint of Object.values(cases)) {
    // The start is taken from the town's own points: in the last case the odd index 5 is replaced
    // by a point off the ground.
    ghosts.push(await town.smallGhost(new Vector3(...(points[5] as PathPoint).position), PathPoint))
  }
  // Its only point lies beside the ground, so it has nowhere to go and is to stand idle.
  const lost = await town.smallGhost(new Vector3(...(points[9] as PathPoint).position), [off])
  town.start()
  const walks = await watch(ghosts, 25)
  for (const [i, name] of Object.keys(cases).entries()) {
    expect(walks[i]?.stood, name).toBeLessThan(6)
    expect(walks[i]?.farthest, name).toBeGreaterThan(15)
  }
  expect(lost.curAniName).toBe('idlestand')
})

test('a ghost runs after whom it hates, also through a closed door, and keeps off while its leap rests', async () => {
  const town = await Town.open()
  const { InSide, OutSide } = town.doors.broken_03 as GateInfo
  const [inside, outside] = [new Vector3(...InSide.position), new Vector3(...OutSide.position)]
  // A factor of -1 goes as far beyond the inner place as the outer one lies before it: with inside
  // at 0 and outside at 2 he stands at -2.
  const human = await town.humanAt(inside.clone().lerp(outside, -1))
  const ghost = await town.smallGhost(outside)
  human.stateSystem.isMove = true
  ghost.skillSystem.setnomorSkillCd(4000)
  town.start()
  // Just short of the 4000 ms rest: the ghost has come through the door but waits 2 units off.
  await run(3900)
  const distance = ghost.sp.position.distanceTo(human.sp.position)
  expect([Math.round(distance), ghost.curAniName]).toEqual([2, 'idlestand'])
  expect(ghost.sp.position.distanceTo(outside)).toBeGreaterThan(inside.distanceTo(outside))
  // At 4400 ms the rest is over, and one leap has struck.
  await run(500)
  expect(ghost.gameInfo.hitCount).toBe(1)
})
