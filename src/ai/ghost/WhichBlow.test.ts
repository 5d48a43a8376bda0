/*
 * A tree with nothing but WhichBlow under its root is run against a real match, so what lands in
 * SelSkill comes from that choice alone. The human is moved around a boss that stays put, and the
 * order is read after a short run of game time. The cases build on each other: an order from one
 * is still waiting when the next begins.
 */
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { SkillId } from '../../core/names/Ids'
import { run } from '../../engine/node/startNode'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { WhichBlow } from './WhichBlow'

test('a bot ghost orders its attack once whom it hates most is in reach and ahead of it', async () => {
  await startRules()
  const match = new RoleMatch()
  const human = await match.human([0, 0])
  const boss = await match.ghost([2, 0])
  const { skillSystem, hatredSystem, bttree } = boss
  bttree._root = new BTPrioritySelector(null, new WhichBlow())
  bttree.activate()
  match.start()
  const ordered = () => bttree.database.getDataByName('SelSkill')?.skillCfg.id
  // Without this flag WhichBlow returns before it looks for an attack.
  skillSystem.isAutoSelSkill = true
  // Models face along z.
  const cases: [string, x: number, y: number, z: number, attacks: boolean][] = [
    ['too far', 0, 0, 2.6, false],
    ['behind', 0, 0, -1.5, false],
    ['on another storey', 0, 1.4, 1, false],
    ['ahead', 0, 0, 1.9, true],
    ['gone before it could strike', 0, 0, 5, false],
    ['ahead again', 0, 0, 1.9, true],
  ]
  // After 'ahead' has left an order, moving the human to 5 has to make it lapse, and coming back
  // to 1.9 has to bring a new one.
  for (const [name, x, y, z, attacks] of cases) {
    human.sp.position.copy(boss.sp.position).add({ x, y, z } as never)
    hatredSystem.audiHatreds.addAudiHatred(human._index, 50)
    await run(34)
    expect(ordered(), name).toBe(attacks ? SkillId.BossAttack : undefined)
  }
  bttree.database.setData('SelSkill', null)
  skillSystem.setnomorSkillCd(500)
  // The cooldown is 500 ms: at 480 nothing may be ordered, and 34 more make 514, when the attack
  // must be there again.
  await run(480)
  expect(ordered(), 'not before it can attack again').toBeUndefined()
  await run(34)
  expect(ordered()).toBe(SkillId.BossAttack)
})
