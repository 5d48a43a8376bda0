/*
 * Plays small matches of humans and a ghost and checks what the world's systems leave behind on
 * the roles, in the order queue and on a mocked HUD. Each test starts the rules and fills a new
 * match before `match.start()`. Between calls of `run` it changes the roles' state directly, and
 * the effect shows only after the next call, since the systems work during ticks.
 */
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../tests/roles'
import { run } from '../engine/node/startNode'
import { GameMgr } from '../match/GameMgr'
import { HudAlertSystem } from './crowd/HudAlertSystem'
import { WorldSystemMgr } from './crowd/WorldSystemMgr'
import type { RoleEntity } from './role/RoleEntity'

test('roles know who touches them and how far the player is', async () => {
  await startRules()
  const match = new RoleMatch()
  const player = await match.human([0, 0])
  const near = await match.human([0.6, 0])
  const far = await match.human([0.8, 0])
  const ghost = await match.ghost([0, 3])
  ghost.sp.position.y = 4
  near.canOverlap = far.canOverlap = true
  match.start()
  await run(16)
  // Near stands 0.6 from the player and 0.2 from far, so it touches both; the 0.8 between player
  // and far is too much.
  expect([player, near, far, ghost].map((role) => role.overlapGroup)).toEqual([[1], [0, 2], [1], []])
  // The first value is a squared distance that counts height: 3² + 4² = 25.
  expect([ghost.mainRoledisquart, ghost.mainRoleDisY]).toEqual([25, 4])
  expect(near.overlabSys.getTargetDis(ghost, player)).toBe(25)

  near.canOverlap = false
  await run(16)
  expect([player, near, far].flatMap((role) => role.overlapGroup)).toEqual([])

  // His friends go on without him.
  player.stateSystem.isDead = true
  near.sp.position.set(0, 0, 1)
  await run(16)
  // With the player dead, distances are taken to near at (0, 0, 1): 4² + 2² = 20 for the ghost,
  // 0.8² + 1² = 1.64 for far.
  expect([ghost.mainRoledisquart, far.mainRoledisquart]).toEqual([20, expect.closeTo(1.64)])
})

test('checks of one role on another take their turn, one a tick', async () => {
  await startRules()
  const match = new RoleMatch()
  const [a, b, c] = [await match.human([0, 0]), await match.human([5, 0]), await match.human([9, 0])]
  const orders = a.visionSystem
  const log: RoleEntity[] = []
  const check = (target: RoleEntity) => log.push(target)
  for (const target of [b, c, b]) orders.addOrders(a, target, check)
  orders.addOrders(b, a, check)
  orders.addOrders(b, c, check)
  orders.removeOrders(b, a)
  orders.removeOrders(c, a)
  match.start()
  const seen: number[] = []
  for (let tick = 0; tick < 4; tick++) {
    await run(16)
    seen.push(log.length)
  }
  expect(seen).toEqual([1, 2, 3, 3])
  // The repeated order of a on b counts once and that of b on a was removed, which leaves a on b,
  // a on c and b on c.
  expect(log).toEqual([b, c, c])
})

test('the HUD tells whom the boss is after, and when no prop can be used', async () => {
  await startRules()
  const match = new RoleMatch()
  const player = await match.human([0, 0])
  const bot = await match.human([30, 0])
  const boss = await match.ghost([60, 0])
  const shown = { locked: false, edge: '' }
  const alert = Object.assign(new HudAlertSystem(), {
    gameViewMgr: {
      showPropBtnAllMask: (locked: boolean) => Object.assign(shown, { locked }),
      showRedScreenEffect: (red: boolean) => Object.assign(shown, { edge: red ? 'red' : '' }),
      showWarnScreenEffect: () => Object.assign(shown, { edge: 'orange' }),
    },
    roleEntity: player,
    monsterCampEntitys: GameMgr.instance.monsterCampEntitys,
    playerCampEntitys: GameMgr.instance.playerCampEntitys,
  })
  WorldSystemMgr.instance.addSystem(alert)
  match.start()
  await run(16)
  expect(shown).toEqual({ locked: false, edge: '' })
  boss.hatredSystem.audiHatreds.addAudiHatred(bot._index, 10)
  player.stateSystem.isExorcising = true
  await run(16)
  expect(shown).toEqual({ locked: true, edge: 'orange' })
  // 20 outweighs the 10 for the bot, so the boss turns to the player and the edge goes from orange
  // to red.
  boss.hatredSystem.audiHatreds.addAudiHatred(player._index, 20)
  player.stateSystem.isExorcising = false
  await run(16)
  expect(shown).toEqual({ locked: false, edge: 'red' })
})
