/*
 * Asks single conditions about a role without a tree or a match. Roles are plain objects with just
 * the members that a test gives them, and `holds` puts each on a fresh blackboard, so no slot is
 * carried over to the next case.
 */
import { expect, test } from 'vitest'
import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTDatabase } from './BTDatabase'
import type { BTPrecondition } from './BTPrecondition'
import { BeAttackedCondition, RoleDeadCondition, ThroughWallOrderCondition } from './RoleConditions'
import { SkillSelectCheck } from './SkillSelectCheck'

function holds(condition: BTPrecondition, role: object, slots: object = {}): boolean {
  const database = new BTDatabase()
  // The role must be there before `activate`, where a `BTEntityPrecondition` takes it; the other
  // slots are filled only afterwards, so a condition has to read them when it is checked.
  database.fill({ SelfEntity: role as RoleEntity })
  condition.activate(database)
  database.fill(slots)
  return condition.check()
}

test('conditions of a role at their edges', () => {
  const withHealth = (health: number) => ({ attrSystem: { getData: () => health, hasBuff: () => false } })
  // `lastBeAttkSkill` is set in both cases, so only the list can make the difference.
  const hitBy = (...beAttkSkills: object[]) => ({ skillSystem: { beAttkSkills, lastBeAttkSkill: {} } })
  expect(holds(new RoleDeadCondition(), withHealth(0))).toBe(true)
  expect(holds(new RoleDeadCondition(), withHealth(1))).toBe(false)
  expect(holds(new BeAttackedCondition(), hitBy({}))).toBe(true)
  expect(holds(new BeAttackedCondition(), hitBy())).toBe(false)
  expect(holds(new ThroughWallOrderCondition(), {})).toBe(false)
  expect(holds(new ThroughWallOrderCondition(), {}, { ThroughTheWall: {} })).toBe(true)
})

test('a skill is released when it is ordered; the bot boss drains before it strikes', () => {
  const order = (id: number) => ({ skillCfg: { id } })
  // Without a stage the role is a `Player`, with one a `Boss`. `canPlaynomorSkill` agrees every
  // time, so `drainIsReady` alone varies what the skill system answers.
  const role = (isMainRole: boolean, isPhase: GhostStage | null = null, drainIsReady = false) => ({
    isMainRole,
    isPhase,
    roleData: { type: isPhase === null ? EntityType.Player : EntityType.Boss, skinCfg: { skillID: [6001] } },
    stateSystem: { ishasChangSpBuff: false },
    skillSystem: { canPlaynomorSkill: () => true, canPlayOtherSkillByKey: () => drainIsReady },
  })
  const released = (id: number, who: object, slots: object) => holds(new SkillSelectCheck(id), who, slots)
  const player = role(true)
  expect(released(301, player, {})).toBe(false)
  expect(released(301, player, { RepelledSkill: order(301) })).toBe(true)
  expect(released(301, role(false), { RepelledSkill: order(301) })).toBe(false)
  // The order sits in `nomordisperse` while `SelSkill` names another skill, which must not hide
  // it.
  expect(released(5001, player, { SelSkill: order(4001), nomordisperse: order(5001) })).toBe(true)

  const strike = { SelSkill: order(200201) }
  expect(released(200201, role(false, GhostStage.Wraith), strike)).toBe(false)
  expect(released(200201, role(false, GhostStage.Ghosts), strike)).toBe(true)
  // Same bot, stage and order as before, but now the drain is ready, so the strike has to wait; at
  // `GhostKing` it no longer does.
  expect(released(200201, role(false, GhostStage.Ghosts, true), strike)).toBe(false)
  expect(released(200201, role(false, GhostStage.GhostKing, true), strike)).toBe(true)
  expect(released(200201, { ...role(true, GhostStage.Ghosts), isEvolve: true }, strike)).toBe(false)
})
