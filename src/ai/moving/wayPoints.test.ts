/*
 * Checks which map points humans and the boss choose. Each test puts points on a blackboard,
 * places the roles and compares the z of the chosen point, which differs for each point that is
 * expected.
 */
import { beforeEach, expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import type { PatrolInfo } from '../../data/tables/maps'
import { bestFarPoint, getNearFarPoint } from '../ghost/whereToRun'
import { getEscapePoint, getFarUseSkillPoint } from '../human/whereToFlee'

let match: RoleMatch
beforeEach(async () => {
  await startRules()
  match = new RoleMatch()
})

/** Points of a patrol, of which none leads to another. */
function way(...places: [number, number][]): PatrolInfo {
  return { BornPoint: [], PathPoint: places.map(([x, z]) => ({ position: [x, 0, z], nextPoint: [] })) }
}

test('humans flee away from the ghost, and never to the last two places again', async () => {
  await match.human([50, 50])
  const bot = await match.human([0, 0])
  const boss = await match.ghost([0, 5])
  const { memorySystem, bttree } = bot
  bttree.database.setData('EscapePathCfg', way([0.1, -3], [0.1, -6], [0.1, -9], [0.1, 4]))
  // No enemy is known yet, so there is nothing to flee from.
  expect(getEscapePoint(bot)).toBeNull()
  memorySystem.updateEnemyTargets(boss)
  const flights = Array.from({ length: 5 }, () => getEscapePoint(bot)?.z)
  // With -3 and -6 just used, -9 is left; after that -3 is free again. The point at z 4 lies
  // towards the ghost and never comes up.
  expect(flights).toEqual([-3, -6, -9, -3, -6])
  expect(getFarUseSkillPoint(bot)?.z).toBe(4)
})

test('the boss steers by the ways of humans', async () => {
  await match.human([0, 20])
  const human = await match.human([0, 10])
  const boss = await match.ghost([0, 0])
  human.bttree.database.setData('PatrolPathCfg', way([0, 9], [8, 9], [8, -1], [1, -9]))
  expect(bestFarPoint(boss, human)?.z).toBe(-9)

  boss.bttree.database.setData('PatrolPathCfg', way([0, 3], [0, -4], [0, -12], [0, 14]))
  // The points lie 3, 4, 12 and 14 from the boss. Expected is the nearest one beyond the given
  // distance, here 12 for 5.
  expect(getNearFarPoint(boss, 5)?.z).toBe(-12)
  boss.bttree.database.setData('SneakAttAckRole', human)
  expect(getNearFarPoint(boss, 3)?.z).toBe(-4)
  expect(getNearFarPoint(boss, 13)?.z).toBe(14)
  // Nothing lies beyond 99, so the nearest point of all comes back.
  expect(getNearFarPoint(boss, 99)?.z).toBe(3)
})
