/*
 * Checks hits, skill lookups and cool-downs of a role's SkillSystem, with run moving the clock on.
 * duel sets up one human and one boss with fixed health and defence, and strike hands a boss's
 * attack straight to the victim. Within a test the steps build on each other: health, shield and
 * cool-downs carry over, so a step that is moved or added changes the numbers after it.
 */
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { TestBuff } from '../../../tests/TestBuff'
import { BuffId, SkillId } from '../../core/names/Ids'
import { AttrName, EntityType } from '../../core/names/MatchEnums'
import { PlayerData } from '../../data/player/PlayerData'
import { run } from '../../engine/node/startNode'
import type { RoleEntity } from '../role/RoleEntity'
import { makeBuffs } from './Buff'
import { SkillData } from './SkillData'

/** A hit as the attacker's nodes deal it, with a delay of its own before it counts. */
function strike(attacker: RoleEntity, victim: RoleEntity, resultDelayTime = 200): SkillData {
  const skill = SkillData.build(SkillId.BossAttack, attacker) as SkillData
  // The config is copied first, so that the delay goes to this one skill and not to others that
  // share the object.
  skill.skillCfg = { ...skill.skillCfg, resultDelayTime }
  victim.skillSystem.beAttack(skill)
  return skill
}

async function duel() {
  await startRules()
  const match = new RoleMatch()
  const human = await match.human([0, 0])
  const boss = await match.ghost([2, 0])
  // Against a defence of 20 a hit of 150 costs 130, so four hits take 440 to 310, 180, 50 and 0.
  human.attrSystem.setData(AttrName.defensePoint, 20)
  human.attrSystem.setMaxHp(440)
  human.attrSystem.setHp(440)
  match.start()
  return { match, human, boss }
}

test('a hit costs health after its delay, and a shield takes it in the place of who wears it', async () => {
  const { human, boss } = await duel()
  const { skillSystem, attrSystem, gameInfo } = human
  const skill = strike(boss, human)
  expect([skillSystem.lastBeAttkSkill, skillSystem.beAttkSkills]).toEqual([skill, [skill]])
  await run(180)
  expect(human.roleData.HP).toBe(440)
  await run(20)
  expect(human.roleData.HP).toBe(440 - 130)
  expect(gameInfo).toMatchObject({ beDamageNum: 150, collapseNum: 0 })
  expect(boss.gameInfo).toMatchObject({ damageDealt: 150, hitCount: 1, hitDownNum: 0 })

  // Two hits within the time of reaction end each on its own.
  const second = strike(boss, human)
  // By now the first hit is 1500 ms old and forgotten, while the second, 1300 ms old, still
  // counts.
  await run(1300)
  expect([skillSystem.lastBeAttkSkill, skillSystem.beAttkSkills]).toEqual([second, [second]])
  await run(200)
  expect([skillSystem.lastBeAttkSkill, skillSystem.beAttkSkills]).toEqual([null, []])

  TestBuff.register(BuffId.Shield)
  for (const buff of makeBuffs([BuffId.Shield], human)) attrSystem.addBuff(buff)
  attrSystem.setShieldvalue(200)
  strike(boss, human)
  expect(skillSystem.lastBeAttkSkill, 'who wears a shield does not flinch').toBeNull()
  await run(200)
  // The shield pays the full 150, without the defence taken off: 200 becomes 50, and health stays
  // at 180.
  expect([human.roleData.HP, attrSystem.Shieldvalue]).toEqual([180, 50])
  strike(boss, human)
  await run(200)
  // The last 50 of the shield stop the whole hit: the other 100 do not pass on to health.
  expect([human.roleData.HP, attrSystem.Shieldvalue, attrSystem.hasBuff(BuffId.Shield)]).toEqual([
    180,
    0,
    false,
  ])

  strike(boss, human)
  strike(boss, human)
  await run(200)
  expect([human.roleData.HP, gameInfo.collapseNum, boss.gameInfo.hitDownNum], 'down, and only once').toEqual([
    0, 1, 1,
  ])
})

test('a hit counts when its attacker has gone since, and not when the victim or the match has', async () => {
  const { match, human, boss } = await duel()
  const other = await match.human([4, 0])
  strike(boss, human)
  strike(boss, other)
  // The flags change after the strikes but within their 200 ms, so they are judged when the hit
  // counts.
  boss.stateSystem.isDead = true
  boss.setPause(true)
  other.stateSystem.isClear = true
  await run(200)
  expect([human.roleData.HP, other.roleData.HP]).toEqual([310, other.roleData.MaxHP])

  strike(boss, human)
  const { roleData } = human
  match.end()
  await run(2000)
  expect(roleData.HP).toBe(310)
})

test('skills that interrupt, and clones that know their origin', async () => {
  const { human, boss } = await duel()
  const flags = [5001, 8002, 200101, 4005, 301].map(
    (id) => SkillData.build(id, human)?.harmDefenseIntervention,
  )
  expect(flags).toEqual([1, 1, 1, 0, flags[4]])
  expect(SkillData.build(123456, human)).toBeNull()

  const skill = boss.skillSystem.getAttkSkill() as SkillData
  const copy = skill.clone()
  // The skill is itself a clone already, so this is a clone of a clone, and both must still name
  // the skill in the role's list.
  expect(copy.id).not.toBe(skill.id)
  expect([skill.copyOrginId, copy.copyOrginId]).toEqual([boss.skillSystem.skills[0]?.id, skill.copyOrginId])
  expect(human.skillSystem.getWallSkill()?.skillCfg.id).toBe(8001)
})

test('cool-downs', async () => {
  const { boss } = await duel()
  const { skillSystem: skills } = boss
  expect(skills.canPlayOtherSkillByKey(8002), 'a skill that the role does not have').toBe(false)
  skills.initOtherSkillByKey([8002])
  expect(skills.canPlayOtherSkillByKey(8002)).toBe(true)
  skills.setOtherCdByKey(30_000, 8002)
  await run(1000)
  // The new 5000 ms replace the 29 000 that are left: the skill is ready about five seconds from
  // here.
  skills.updataOtherSkillCd(5000, 8002)
  skills.setSkillCd(1000, 1)
  await run(980)
  // Slot 0 never got a cool-down and counts as ready, whereas a skill asked for by key must be
  // registered first.
  expect([0, 1].map((slot) => skills.canPlaySkillAt(slot))).toEqual([true, false])
  await run(16)
  expect(skills.canPlaySkillAt(1)).toBe(true)
  await run(3970)
  expect(skills.canPlayOtherSkillByKey(8002)).toBe(false)
  await run(20)
  expect(skills.canPlayOtherSkillByKey(8002)).toBe(true)
})

test('a bot reaches farther while the player wins', async () => {
  const { match } = await duel()
  // Set before the ghost is made, because the multipliers are worked out once, when its skills are
  // set up.
  PlayerData.instance.winOrLoseStreak = 2
  expect((await match.ghost([9, 9])).skillSystem.preAttackAngleRangeMultiplier).toEqual([1, 1.14])
  PlayerData.instance.winOrLoseStreak = 1
  expect((await match.ghost([9, 9], 500101, EntityType.Monster)).skillSystem).toMatchObject({
    preAttackAngleRangeMultiplier: null,
  })
})
