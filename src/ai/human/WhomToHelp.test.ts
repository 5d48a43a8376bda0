/*
 * Follows one call for help through the real choice node: who raises it, who answers, and who is
 * released when it ends. The trees are cut down to WhomToHelp, so nobody walks and only the slots
 * and the shared call list change.
 */
import { expect, test, vi } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { TICK_MS } from '../../engine/GameTimer'
import { run } from '../../engine/node/startNode'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { clearTargetTreat, WhomToHelp } from './WhomToHelp'

test('a bot that hears a call for help runs there, knows the ghost, and turns back when all is over', async () => {
  await startRules()
  const match = new RoleMatch()
  const player = await match.human([50, 50])
  const helper = await match.human([0, 0])
  const other = await match.human([3, 0])
  const caller = await match.human([20, 0])
  const boss = await match.ghost([20, 1])
  const { rescueEntitys, playerCampEntitys } = GameMgr.instance
  // All share one list of calls, so a call raised by one is seen by the others and can be removed
  // for all.
  for (const { memorySystem } of playerCampEntitys) {
    memorySystem.setPlayerEntitys(playerCampEntitys).setRescueEntitys(rescueEntitys)
  }
  const helped = ({ bttree }: RoleEntity) => bttree.database.getDataByName('TreatTarget')?._index ?? null
  for (const { bttree } of [helper, other, caller]) {
    bttree._root = new BTPrioritySelector(null, new WhomToHelp())
    bttree.activate()
  }
  match.start()
  // A blow from a ghost he does not know yet raises no call. Once it is known, two blows still
  // make a single entry.
  caller.memorySystem.onBeAttacked(boss)
  expect(rescueEntitys).toHaveLength(0)
  caller.memorySystem.updateEnemyTargets(boss)
  for (let hit = 0; hit < 2; hit++) caller.memorySystem.onBeAttacked(boss)
  expect(rescueEntitys).toHaveLength(1)

  // The roll must exceed aloofIndex, so -1 lets the helper go and 100 holds the other back.
  Object.assign(helper.attrSystem, { aloofIndex: -1 })
  Object.assign(other.attrSystem, { aloofIndex: 100 })
  await run(2 * TICK_MS)
  expect([player, helper, other, caller].map(helped)).toEqual([null, caller._index, null, null])
  expect(helper.memorySystem.selfEnemyTargets?._index).toBe(boss._index)
  // The player is helping him up.
  for (const { bttree } of [player, other]) bttree.database.setData('TreatTarget', caller)
  // Bots with the same target are released, while the main role keeps his.
  clearTargetTreat(helper)
  expect([player, helper, other].map(helped)).toEqual([caller._index, null, null])
  expect(rescueEntitys).toHaveLength(0)

  // Who helps nobody any more interrupts nobody.
  const interrupted = vi.spyOn(other.bttree, 'reset')
  // The helper's slot is already null, so the function returns before it reaches the others.
  clearTargetTreat(helper)
  expect(interrupted).not.toHaveBeenCalled()
})
