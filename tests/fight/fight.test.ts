/*
 * Runs whole fights and single blows in the real map, and checks that nobody ends up off the
 * ground or stuck. The first test plays the same seeded fight twice and compares the results; the
 * second interrupts leaps and walks through walls at many moments. Both need startRules() before
 * the map is opened.
 */
import { expect, test } from 'vitest'
import { BTPrioritySelector } from '../../src/ai/framework/BTPrioritySelector'
import { hitBranch, releaseLeaves } from '../../src/ai/framework/skillBranches'
import { SkillId } from '../../src/core/names/Ids'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import type { PatrolInfo } from '../../src/data/tables/maps'
import { TICK_MS } from '../../src/engine/GameTimer'
import { run } from '../../src/engine/node/startNode'
import { setLocalEuler } from '../../src/engine/scene/transform'
import { SkillData } from '../../src/entity/body/SkillData'
import { openMap } from '../maps'
import { Survey } from '../match/Survey'
import { RoleMatch, startRules } from '../roles'
import { Fight } from './Fight'

test('whoever fights keeps to the ground, lets go again, and one match leaves nothing to the next', {
  timeout: 60_000,
}, async () => {
  await startRules()
  const lines: unknown[] = []
  for (let match = 0; match < 2; match++) {
    await openMap(101)
    // An even seed makes the player the boss.
    const fight = await Fight.begin(4)
    for (let tick = 0; tick < 40 * 60; tick++) {
      await run(1)
      fight.update()
    }
    lines.push(fight.end())
  }
  const [first, second] = lines
  expect(first).toMatchObject({ offMesh: 0, throughWall: 0, stuckOrders: 0, notRestored: 0, left: 0 })
  // Compares everything, also the skills used and the number of mute names, so whatever the first
  // match leaves behind shows as a difference.
  expect(second).toEqual(first)
})

test('who is struck inside a wall or high in the air comes out on the ground', async () => {
  const LEAP = 4013
  await startRules()
  const { curMap } = await openMap(101)
  const survey = new Survey(curMap.scene3d)
  const { PathPoint } = CfgMgr.instance.getSceneInfoCfgByKey<PatrolInfo>('1_PatrolPointSmall')
  const match = new RoleMatch()
  const human = await match.human([0, 0])
  const roles = [human]
  for (let i = 0; i < 8; i++) roles.push(await match.ghost([0, 0]))
  for (const { bttree } of roles) {
    const skills = releaseLeaves([SkillId.WallPass, LEAP])
    bttree._root = new BTPrioritySelector(null, hitBranch([5001, SkillId.BossAttack]), ...skills)
    bttree.activate()
  }
  match.start()
  let gone = 0
  for (const [i, { position }] of PathPoint.entries()) {
    for (const [k, role] of roles.entries()) {
      role.sp.position.set(...position)
      // The eight ghosts look in eight directions, 45 degrees apart, and each point turns them all
      // by 10 more: ghost 3 at point 2 looks at 135 + 20 = 155.
      setLocalEuler(role.sp, 0, 45 * k + 10 * i, 0)
      const skill = SkillData.build(role === human ? LEAP : SkillId.WallPass, role) as SkillData
      role.bttree.database.setData('SelSkill', skill.clone())
    }
    // The leap takes 14 ticks, the way through the wall 80.
    for (const [struck, ticks] of [
      [[human], 1 + (i % 12)],
      [roles.slice(1), 14 + ((i * 7) % 50)],
    ] as const) {
      await run(ticks * TICK_MS)
      for (const role of struck) {
        const blow = SkillData.build(role === human ? SkillId.BossAttack : 5001, human) as SkillData
        role.skillSystem.beAttack(blow)
      }
    }
    await run(50)
    for (const { sp } of roles) {
      expect(survey.hasGround(sp.position, 0.3)).toBe(true)
      if (Math.hypot(sp.position.x - position[0], sp.position.z - position[2]) > 1) gone++
    }
    await run(1500)
    // The same human is struck at every point, so he needs full health for the next.
    human.attrSystem.setHpRatio(1)
  }
  // Proves that the skills really carried them: on average more than two of the nine must end over
  // 1 away from where they began.
  expect(gone).toBeGreaterThan(2 * PathPoint.length)
})
