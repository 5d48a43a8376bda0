import { expect, test } from 'vitest'
import { layGround } from '../../tests/layGround'
import { RoleMatch, startRules } from '../../tests/roles'
import { BTPrioritySelector } from '../ai/framework/BTPrioritySelector'
import { hitBranch, releaseLeaves } from '../ai/framework/skillBranches'
import { SkillId } from '../core/names/Ids'
import { AttrName, GhostStage } from '../core/names/MatchEnums'
import { run } from '../engine/node/startNode'
import { SkillData } from '../entity/body/SkillData'
import type { RoleEntity } from '../entity/role/RoleEntity'

const SIDE = 100

/** Roles on open ground whose trees know these skills only. Models look along z. */
async function arena() {
  await startRules()
  layGround(
    [
      [-SIDE, -SIDE],
      [SIDE, -SIDE],
      [SIDE, SIDE],
      [-SIDE, SIDE],
    ],
    [
      [0, 2, 1],
      [0, 3, 2],
    ],
  )
  return new RoleMatch()
}

function teach(role: RoleEntity, skills: readonly number[], hits: readonly number[]): void {
  const { bttree } = role
  bttree._root = new BTPrioritySelector(null, hitBranch(hits), ...releaseLeaves(skills))
  bttree.activate()
}

function order(role: RoleEntity, skillId: number): void {
  const skill = SkillData.build(skillId, role)?.clone() as SkillData
  role.bttree.database.setData('SelSkill', skill)
}

test('a ghost strikes all humans in front of it, and is free soon after a miss', async () => {
  const match = await arena()
  const player = await match.human([0, -50])
  const first = await match.human([0, 1.5])
  const second = await match.human([0.8, 1.5], 100201)
  const behind = await match.human([0, -1])
  const ghost = await match.ghost([0, 0])
  teach(ghost, [SkillId.BossAttack], [])
  for (const human of [player, first, second, behind]) teach(human, [], [SkillId.BossAttack])
  const healthOf = (human: RoleEntity) => human.attrSystem.getData(AttrName.healthPoint)
  const before = [first, second].map(healthOf)
  ghost.isPhase = GhostStage.GhostKing
  match.start()
  order(ghost, SkillId.BossAttack)
  await run(500)
  expect([first, second].map(healthOf).map((now, i) => (before[i] as number) - now)).toEqual([97, 100])
  expect(healthOf(behind)).toBe(440)
  expect(ghost.gameInfo.soakUpNum).toBe(80)
})
