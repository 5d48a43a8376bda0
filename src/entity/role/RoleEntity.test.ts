/*
 * Puts roles into a match and checks how fast they move and how they play clips. The first test
 * changes the state or the attributes of a role and compares its speed with the numbers of its
 * table row. The second lets time pass in steps and looks at what the animator plays and which
 * waits are over.
 */
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { AttrName } from '../../core/names/MatchEnums'
import type { MonsterCfg, RoleCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import { run } from '../../engine/node/startNode'
import type { RoleEntity } from './RoleEntity'

test('speed by what a role does', async () => {
  await startRules()
  const match = new RoleMatch()
  const human = await match.human([0, 0])
  const ghost = await match.ghost([5, 0])
  const { walkSpeed, walkAddSpeed, sneakSpeed, exploreSpeed, crawlSpeed } = human.roleData.cfg as RoleCfg
  const { runSpeed } = ghost.roleData.cfg as MonsterCfg
  const long = 1000

  // Six frames are 0.1 s, hence `walkAddSpeed * 0.1`; a thousand are enough to reach the full
  // speed.
  const cases: [string, RoleEntity, state: object, frames: number, override: number, speed: number][] = [
    ['gathers speed', human, {}, 6, 0, walkAddSpeed * 0.1],
    ['from what it had', human, { moveV0: 1 }, 6, 0, 1 + walkAddSpeed * 0.1],
    ['walks', human, {}, long, 0, walkSpeed],
    ['as fast as it is told', human, {}, 0, 9, 9],
    ['but not while it sneaks', human, { isSneak: true }, long, 9, sneakSpeed],
    ['explores', human, { isExploring: true }, long, 0, exploreSpeed],
    ['a ghost runs', ghost, {}, long, 0, runSpeed],
    ['or is driven', ghost, { isbeBuffCon: true }, long, 0, 2],
    ['or is held in place', ghost, { isPinned: true }, long, 0, 0],
  ]
  ghost.beConSpeed = 2
  for (const [name, role, state, frames, override, speed] of cases) {
    // Put back after the case, so that no state carries over into the next one.
    const before = { ...role.stateSystem }
    Object.assign(role.stateSystem, state)
    // The answer is negative and meant for one frame; times -60 it is the speed per second.
    expect(-60 * role.getSpeed_new(frames, override), name).toBeCloseTo(speed)
    Object.assign(role.stateSystem, before)
  }
  // Empty objects serve as keys: what is laid under one of them ends with it. The second change
  // under `burst` replaces the first, so 1 is added and not 3; with a `runSpeed` of 4 that makes
  // (4 + 1) * 1.5 = 7.5.
  const [freeze, boost, burst] = [{}, {}, {}]
  ghost.attrSystem.layChange(boost, { speed: 1.5, attack: 2 })
  ghost.attrSystem.layChange(burst, { moreSpeed: 2 })
  ghost.attrSystem.layChange(burst, { moreSpeed: 1 })
  expect(-60 * ghost.getSpeed_new(long)).toBeCloseTo((runSpeed + 1) * 1.5)
  ghost.attrSystem.layChange(freeze, { speed: 0 })
  ghost.attrSystem.endChange(boost)
  expect([ghost.getSpeed(), ghost.attrSystem.getData(AttrName.attackPoint)]).toEqual([0, 150])
  ghost.attrSystem.endChange(freeze)
  ghost.attrSystem.endChange(burst)
  expect(ghost.getSpeed(), 'whichever ends first, the speed of the record is left').toBe(runSpeed)

  human.attrSystem.setData(AttrName.healthPoint, 0)
  expect(-60 * human.getSpeed_new(long)).toBeCloseTo(crawlSpeed)
  expect(human.getRoleActAnimatorSpeed(crawlSpeed)).toBeCloseTo(0.81)

  human.attrSystem.setData(AttrName.healthPoint, 1)
  expect(human.getRoleActAnimatorSpeed(4.05)).toBeCloseTo(0.95)
  expect(human.getRoleActAnimatorSpeed(-4.05, true)).toBeGreaterThan(1.2)
  expect(ghost.getRoleActAnimatorSpeed(4.9)).toBeCloseTo(1.05)
})

test('clips begin once, and a wait for one ends with the next', async () => {
  await startRules()
  const human = await new RoleMatch().human([0, 0])
  const log: string[] = []
  const wait = (name: string) => human.playAniByName(name, true, 0, 0, true)?.then(() => log.push(name))
  human.playAni({ name: 'run', time: 0, loop: true }, true, 0, false, false, -1.2)
  human.playAni({ name: 'sneak', time: 0, loop: true }, false)
  // `playAni` only notes the clip; it starts with the next tick, and of the two the last one asked
  // for wins.
  expect(human.animator?.clip).not.toBe('sneak')
  await run(16)
  expect([human.animator?.clip, human.animator?.speed]).toEqual(['sneak', 1])
  await run(500)
  // It plays already and `force` is not set, so this must not start it over.
  human.playAniByName('sneak')
  await run(500)
  expect(human.animator?.normalizedTime, 'it went on').toBeGreaterThan(0.3)

  let other = false
  void wait('pick')
  engine.timer.once(1500, human, () => {
    other = true
  })
  await run(500)
  // This clears the wait for `pick`, which then never settles. The timer above belongs to the role
  // itself and still fires at 1500 ms, before the check at 1770.
  void wait('exorcise_end')
  await run(1270)
  expect([log, other], 'only the clip of the first wait is forgotten').toEqual([[], true])
  await run(100)
  expect(log).toEqual(['exorcise_end'])
  // A clip that the model lacks counts as 2000 ms long, so the wait is over within 2020.
  void wait('no such clip')
  await run(2020)
  expect(log).toHaveLength(2)
})
