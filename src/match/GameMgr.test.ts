import { Object3D } from 'three'
import { expect, test } from 'vitest'
import { GameState } from '../core/MatchEnums'
import { Vec3 } from '../core/Vec3'
import { run, startNode } from '../engine/node/startNode'
import { GameInfo } from '../entity/GameInfo'
import type { MapCheckPoint } from '../entity/MapCheckPoint'
import { PlayerBehaviorMsg } from '../entity/PlayerBehaviorMsg'
import { RoleData } from '../entity/RoleData'
import type { RoleEntity } from '../entity/RoleEntity'
import type { TreasureBoxView } from '../entity/TreasureBoxView'
import type { MapMgr } from '../world/MapMgr'
import { GameMgr } from './GameMgr'
import { MatchState } from './MatchState'

test('a cleared match leaves its objects to the next one, and the roster to the screens', async () => {
  const { pool, timer } = startNode()
  const log: string[] = []
  const gameMgr = new GameMgr({
    entityMgr: { isUpdating: false, removeAllEntity: () => log.push('entities') },
    resetCombatObjects: () => log.push('skills'),
  })
  gameMgr.mapMgr = { recoverEffect: ({ name }: Object3D) => log.push(name) } as unknown as MapMgr
  gameMgr.resetMatch()
  expect(log.splice(0)).toEqual(['entities', 'skills'])

  const role = (name: string) => ({ destroy: () => log.push(name) }) as unknown as RoleEntity
  const thing = (name: string) =>
    ({
      sp: Object.assign(new Object3D(), { name }),
      recover: () => log.push(name),
    }) as unknown as TreasureBoxView & MapCheckPoint
  gameMgr.playerDatas = [RoleData.create()]
  gameMgr.playerCampEntitys = [role('human')]
  gameMgr.monsterCampEntitys = [role('boss')]
  gameMgr.playerInfos = [GameInfo.create()]
  gameMgr.globalMsg = [PlayerBehaviorMsg.create()]
  gameMgr.roleBornPos = Vec3.create()
  gameMgr.playerBornPos = [gameMgr.roleBornPos, Vec3.create()]
  gameMgr.treasureBoxs = [thing('box')]
  gameMgr.portal = thing('portal')
  gameMgr.tempProps[30101] = 2
  gameMgr.firstJewel = false
  gameMgr.mapId = 100
  gameMgr.curPhase.value = GameState.end
  timer.once(10, gameMgr.match, () => log.push('a timer of the old match'))

  gameMgr.resetMatch()
  await run(50)
  expect(log).toEqual(['entities', 'human', 'boss', 'skills', 'box', 'box', 'portal'])
  expect(['Vec3', 'GameInfo', 'PlayerBehaviorMsg', 'RoleData'].map((sign) => pool.count(sign))).toEqual([
    2, 1, 1, 0,
  ])
  expect(gameMgr).toMatchObject(new MatchState())
  expect(gameMgr.keyBoardInput.rockerPer).toBe(-1)
  expect([gameMgr.mapId, gameMgr.playerDatas.length]).toEqual([100, 1])
  expect(gameMgr.curPhase.isValue(GameState.end)).toBe(true)

  gameMgr.resetRoleMsg()
  expect([gameMgr.playerDatas.length, pool.count('RoleData')]).toEqual([0, 1])
})
