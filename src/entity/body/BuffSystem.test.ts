/*
 * Moves a match on by set spans with run and reads after each what BuffSystem has done: how often
 * a wounded bot's moment counted, or whether a potion took hold.
 */
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { TestBuff } from '../../../tests/TestBuff'
import { PropId } from '../../core/names/Ids'
import { run } from '../../engine/node/startNode'
import type { PropEntity } from '../things/PropEntity'

test('a wounded bot thinks of helping itself when it is calm, not hunted and not at its limit', async () => {
  await startRules()
  const match = new RoleMatch()
  await match.human([0, 0])
  const bot = await match.human([40, 0])
  const boss = await match.ghost([80, 0])
  const { buffSystem, attrSystem, roleData } = bot
  bot.bttree.database.setData('PickProp', {} as PropEntity)
  match.start()
  const minute = 60_000

  // 0.7 lies above the share of 0.6 at which a moment can count, so the count stays 0 however long
  // health is still.
  attrSystem.setHp(roleData.MaxHP * 0.7)
  await run(2 * minute)
  expect(buffSystem.triggerCount, 'hardly wounded').toBe(0)

  attrSystem.setHp(roleData.MaxHP * 0.5)
  boss.hatredSystem._update = () => {}
  boss.hatredSystem.target = bot
  await run(2 * minute)
  expect(buffSystem.triggerCount, 'hunted').toBe(0)

  boss.hatredSystem.target = null
  // Calm is judged once in 10 seconds, so 11 take in at least one such tick.
  await run(11_000)
  expect(buffSystem.triggerCount).toBe(1)
  await run(5 * minute)
  expect(buffSystem.triggerCount).toBe(buffSystem.triggerLimit)
})

test('a potion heals the bot that drinks it, unless it is too late', async () => {
  await startRules()
  const match = new RoleMatch()
  await match.human([0, 0])
  const { attrSystem, buffSystem, stateSystem } = await match.human([40, 0])
  // makeBuffs leaves out ids without a registered class, so the potion's buff needs one.
  TestBuff.register(PropId.Potion)
  match.start()
  void buffSystem.usePotion()
  await run(700)
  expect([stateSystem.isBuffHold, attrSystem.hasBuff(PropId.Potion)]).toEqual([true, true])
  await run(4000)
  expect(stateSystem.isBuffHold).toBe(false)

  attrSystem.removeAllBuff()
  // At 0 health usePotion gives the skill back instead of passing it to beAttack, so no buff
  // follows.
  attrSystem.setHp(0)
  void buffSystem.usePotion()
  await run(700)
  expect(attrSystem.hasBuff(PropId.Potion)).toBe(false)
})
