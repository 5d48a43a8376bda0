/*
 * Runs a lone AiMoveToTreasureAction on a small square of ground and follows the bot's target and
 * arrival slots. First a rival controls the soul that the bot wants, so the bot must change to the
 * other one and reach it. Then the entry point of that one is moved away and the bot must give it
 * up. The second part builds on the first, whose target is still in its slot when the tree is
 * reset.
 */
import { expect, test } from 'vitest'
import { layGround } from '../../../tests/layGround'
import { RoleMatch, startRules } from '../../../tests/roles'
import { BTDataName } from '../../core/names/BTDataName'
import { run } from '../../engine/node/startNode'
import { claimantOf, MState } from '../../entity/memory/MState'
import { MStateType } from '../../entity/things/MapObjectState'
import { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../../match/GameMgr'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { AiMoveToTreasureAction } from './AiMoveToTreasureAction'

test('a bot goes to another soul when somebody else is there first, and drops one that it cannot reach', async () => {
  await startRules()
  layGround(
    [
      [-20, -20],
      [20, -20],
      [20, 20],
      [-20, 20],
    ],
    [
      [0, 1, 2],
      [0, 2, 3],
    ],
  )
  const match = new RoleMatch()
  const rival = await match.human([5, 0])
  const bot = await match.human([0, 0])
  // Both souls are 6 away from the bot, on opposite sides, so a negative x later proves which one
  // it walked to.
  const boxes = [6, -6].map((x, i) => {
    const view = new TreasureBoxView(i, { position: [x, 0, 0], rotation: [0, 0, 0, 1] })
    return new MState(view, MStateType.TreasureBox, i)
  })
  const [first, second] = boxes as [MState<TreasureBoxView>, MState<TreasureBoxView>]
  Object.assign(GameMgr.instance, { propBoxTotal: 2, treasureMStates: boxes })
  bot.memorySystem.initTreasureMstate(boxes)
  bot.memorySystem.selfTreasureMState = boxes.map((record) => record.clone())
  const { bttree } = bot
  const target = () => bttree.database.getDataByName(BTDataName.TargetTreasure)
  const hasArrived = () => bttree.database.getDataByName(BTDataName.ArriveAtTargetTreasure)
  bttree._root = new BTPrioritySelector()
  bttree._root.addChild(new AiMoveToTreasureAction(null))
  bttree.activate()
  match.start()

  await run(300)
  bttree.database.setData(BTDataName.TargetTreasure, first.entity)
  first.addLockArr(claimantOf(bot))
  first.addControls(claimantOf(rival))
  await run(300)
  expect([target(), first.lockArr]).toEqual([second.entity, []])
  await run(2000)
  expect([hasArrived(), bot.sp.position.x < -4]).toEqual([true, true])

  // The ground ends at x = -20, so no path leads to -40. The target outlasts the first 300 and is
  // gone after 1500 more, when the retries are used up.
  second.entity.enterPointCfg = { position: [-40, 0, 0], rotation: [0, 0, 0, 1] }
  bttree.reset()
  await run(300)
  expect(target()).toBe(second.entity)
  await run(1500)
  expect([target(), hasArrived()]).toEqual([null, false])
})
