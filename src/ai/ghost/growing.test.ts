/*
 * Checks how a boss changes form by letting a whole town run on engine time and then reading the
 * boss. Each test sets up its roles through meet, fills gameInfo.soakUpNum, from which the form is
 * paid, and only then starts the town. What is compared afterwards is the form in isPhase, the
 * flag isEvolve, which is up while the change lasts, and what is left of the karma.
 */
import { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { Town } from '../../../tests/town'
import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { MonsterCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import { run, runUntil } from '../../engine/node/startNode'
import type { SkillData } from '../../entity/body/SkillData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { guideGhostTree } from '../trees/guideGhostTree'

const { Wraith, Ghosts, GhostKing } = GhostStage

/**
 * Human and boss stand 8 units apart along z. Without a stage the boss begins as a Wraith, which
 * the test of the beaten boss relies on.
 */
async function meet(stage?: GhostStage, tree?: typeof guideGhostTree) {
  const town = await Town.open()
  const place = new Vector3(...town.place(5).position)
  const human = await town.humanAt(place)
  const boss = await town.boss(place.clone().setZ(place.z - 8), stage, tree)
  return { town, human, boss }
}

/** The human drives the ghost back every half second. */
function harass(human: RoleEntity, ghost: RoleEntity): void {
  const repel = human.skillSystem.repelledSkillData as SkillData
  // Each blow gets its own clone, so no two of them share one SkillData.
  engine.timer.loop(500, ghost, () => ghost.skillSystem.beAttack(repel.clone()))
}

test('a boss that is struck again and again takes one form, pays once, and is as fast and strong as that is', async () => {
  for (const [from, to, tree] of [
    [Wraith, Ghosts],
    [Ghosts, GhostKing],
    [Wraith, Ghosts, guideGhostTree],
  ] as const) {
    const { town, human, boss } = await meet(from, tree)
    const price = (boss.roleData.cfg as MonsterCfg).evilKarmaNumForEvolve
    const old = boss.sp
    // The 3 on top show how often was paid: one payment leaves exactly 3, a second would leave
    // less.
    boss.gameInfo.soakUpNum = price + 3
    harass(human, boss)
    town.start()
    await run(9000)
    const { healthPoint, runSpeed } = CfgMgr.instance.getMonsterCfgById(to === Ghosts ? 2002 : 3002)
    expect([boss.isPhase, boss.isEvolve, boss.gameInfo.soakUpNum]).toEqual([to, false, 3])
    expect([boss.roleData.MaxHP, -boss.getSpeed_new(1000) * 60]).toEqual([healthPoint, runSpeed])
    // The new form comes with a new node, and the old one must have left the scene, or two bodies
    // would stand there.
    expect([boss.sp === old, old.parent]).toEqual([false, null])
    town.end()
  }
})

test('who can pay for two forms takes both', async () => {
  const { town, boss } = await meet()
  // Enough for both steps: further down a Wraith grows with 50 and a Ghosts with 140, together
  // 190, so at least 5 are to spare.
  boss.gameInfo.soakUpNum = 195
  town.start()
  await run(16_000)
  expect([boss.isPhase, boss.isEvolve]).toEqual([GhostKing, false])
  town.end()
})

test('a boss that is beaten while it evolves stays what it is; one without another form never begins', async () => {
  const beaten = await meet()
  beaten.boss.gameInfo.soakUpNum = 50
  beaten.town.start()
  await run(2000)
  // Makes sure that the change is under way, since otherwise the blow below would prove nothing
  // about interrupting it.
  expect(beaten.boss.isEvolve).toBe(true)
  beaten.boss.attrSystem.setHp(0)
  await run(6000)
  const { gameInfo, isEvolve, isPhase, roleData } = beaten.boss
  // The karma is still 50, so a change that is broken off costs nothing, and it does not bring the
  // boss back to life either.
  expect([isPhase, isEvolve, gameInfo.soakUpNum, roleData.HP]).toEqual([Wraith, false, 50, 0])
  beaten.town.end()

  const king = await meet(GhostKing)
  // However much it holds, a king has no next form, so CanEvolveCondition fails before the price
  // matters.
  king.boss.gameInfo.soakUpNum = 500
  king.town.start()
  await run(1000)
  expect([king.boss.isEvolve, king.boss.gameInfo.soakUpNum]).toEqual([false, 500])
})

test('a king does not strike the blow that it chose before it grew', async () => {
  const { town, boss } = await meet(Ghosts)
  const { database } = boss.bttree
  boss.gameInfo.soakUpNum = 140
  // Planted before the start, so the choice dates from the old form when the change begins.
  database.setData('SelSkill', boss.skillSystem.getAttkSkill())
  town.start()
  // Waits for both, as the new form alone does not tell that the change is over.
  await runUntil(() => boss.isPhase === GhostKing && !boss.isEvolve, 10_000)
  expect(database.getDataByName('SelSkill')?.skillCfg.id).toBeUndefined()
  town.end()
})

test('the new form strikes whom it hates', async () => {
  const { town, human, boss } = await meet()
  boss.gameInfo.soakUpNum = 50
  human.stateSystem.isMove = true
  town.start()
  await runUntil(() => boss.isPhase === Ghosts && !boss.isEvolve, 10_000)
  // It has just drained somebody.
  boss.skillSystem.setOtherCdByKey(60_000, 6002)
  await runUntil(() => human.roleData.HP < human.roleData.MaxHP, 60_000)
})
