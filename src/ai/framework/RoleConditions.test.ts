import { expect, test } from 'vitest'
import { BTDataName } from '../../core/BTDataName'
import { BTDatabase } from './BTDatabase'
import type { BTEntityPrecondition } from './BTPrecondition'
import { BeAttackedCondition, RoleDeadCondition, ThroughWallOrderCondition } from './RoleConditions'

function holds(condition: BTEntityPrecondition, role: object, slots = {}): boolean {
  const database = new BTDatabase()
  database.setData(BTDataName.SelfEntity, role)
  condition.activate(database)
  for (const [name, value] of Object.entries(slots)) database.setData(name, value)
  return condition.check()
}

test('conditions of a role at their edges', () => {
  const withHealth = (health: number) => ({ attrSystem: { getData: () => health, hasBuff: () => false } })
  const hitBy = (...beAttkSkills: object[]) => ({ skillSystem: { beAttkSkills, lastBeAttkSkill: {} } })
  expect(holds(new RoleDeadCondition(), withHealth(0))).toBe(true)
  expect(holds(new RoleDeadCondition(), withHealth(1))).toBe(false)
  expect(holds(new BeAttackedCondition(), hitBy({}))).toBe(true)
  expect(holds(new BeAttackedCondition(), hitBy())).toBe(false)
  expect(holds(new ThroughWallOrderCondition(), {})).toBe(false)
  expect(holds(new ThroughWallOrderCondition(), {}, { ThroughTheWall: {} })).toBe(true)
})
