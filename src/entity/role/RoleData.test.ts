/*
 * Checks that a record from the pool is wiped when it is taken again, since `recover` gives it
 * back as it is.
 */
import { expect, test } from 'vitest'
import { EntityType } from '../../core/names/MatchEnums'
import { startNode } from '../../engine/node/startNode'
import { GameInfo } from './GameInfo'
import { RoleData } from './RoleData'

test('a record that was used comes back blank', () => {
  startNode()
  const boss = RoleData.create()
  Object.assign(boss, { type: EntityType.Boss, suitSkills: [8001], nickName: 'A', HP: 0, isMe: true })
  boss.recover()
  const human = RoleData.create()
  // The same object, so the check below is not passed merely by a new one.
  expect(human).toBe(boss)
  expect(human).toEqual(new RoleData())

  const info = GameInfo.create()
  info.soakUpNum = 30
  info.recover()
  expect(GameInfo.create().soakUpNum).toBe(0)
})
