import { Object3D } from 'three'
import { expect, test } from 'vitest'
import { playBare } from '../../tests/play'
import { GameState, MapId, PatternType } from '../core/names/MatchEnums'
import { UIMgr } from '../core/screen/UIMgr'
import { ViewTable } from '../core/screen/ViewTable'
import { Vec3 } from '../core/space/Vec3'
import { run, startNode } from '../engine/node/startNode'
import { PlayerBehaviorMsg } from '../entity/body/PlayerBehaviorMsg'
import { GameInfo } from '../entity/role/GameInfo'
import { RoleData } from '../entity/role/RoleData'
import type { RoleEntity } from '../entity/role/RoleEntity'
import type { MapCheckPoint } from '../entity/things/MapCheckPoint'
import type { TreasureBoxView } from '../entity/things/TreasureBoxView'
import type { GameViewMgr } from '../ui/hud/GameViewMgr'
import type { MapMgr } from '../world/MapMgr'
import { GameMgr } from './GameMgr'
import { GamePattern } from './GamePattern'
import { MatchState } from './MatchState'

/** A mode that writes down what is asked of it. */
class LoggedPattern extends GamePattern {
  readonly patternCfgId = 1
  startGame = () => {}

  constructor(
    readonly type: PatternType,
    private readonly log: string[],
  ) {
    super()
  }

  override enter(): void {
    this.log.push(`enter ${PatternType[this.type]}`)
  }
  override exit(): void {
    this.log.push(`exit ${PatternType[this.type]}`)
  }
  override initRoleMsg(): void {}
  override onBackIndexView(): void {
    this.log.push('left')
  }
}

function makeGameMgr(log: string[]): GameMgr {
  const patterns = {
    hider: new LoggedPattern(PatternType.HiderIII, log),
    catcher: new LoggedPattern(PatternType.CatcherIII, log),
    guide: new LoggedPattern(PatternType.Guide, log),
  }
  // `isUpdating` is false, so `resetMatch` does its work at once instead of putting it off to the
  // tick's end.
  const gameMgr = new GameMgr({
    entityMgr: { isUpdating: false, removeAllEntity: () => log.push('entities') },
    patterns,
    // Whatever name is read from this HUD, the answer is a function that does nothing, so
    // `beginMatch` can call its methods freely.
    makeHud: () => new Proxy({}, { get: () => () => {} }) as GameViewMgr,
  })
  // With `isInited` true, a failed start also calls the mode's `onBackIndexView`, which logs
  // 'left'.
  gameMgr.mapMgr = {
    recoverEffect: ({ name }: Object3D) => log.push(name),
    isInited: true,
    init: () => {},
    changeMap: (map: MapId) => log.push(MapId[map]),
  } as unknown as MapMgr
  return gameMgr
}

test('a cleared match leaves its objects to the next one, and the roster to the screens', async () => {
  const { pool, timer } = startNode()
  const log: string[] = []
  const gameMgr = makeGameMgr(log)
  gameMgr.resetMatch()
  // `splice(0)` empties the log as it reads it, so the next check sees new entries alone.
  expect(log.splice(0)).toEqual(['entities'])

  const role = (name: string) => ({ destroy: () => log.push(name) }) as unknown as RoleEntity
  // A box is logged twice, by `recoverEffect` through the name of `sp` and by its own `recover`;
  // the portal gets `recover` alone.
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
  // The same point stands in two fields, so `resetMatch` recovers it twice. The pool must still
  // count 2 points, not 3.
  gameMgr.roleBornPos = Vec3.create()
  gameMgr.playerBornPos = [gameMgr.roleBornPos, Vec3.create()]
  gameMgr.treasureBoxs = [thing('box')]
  gameMgr.portal = thing('portal')
  gameMgr.tempProps[30101] = 2
  gameMgr.firstJewel = false
  gameMgr.mapId = 100
  gameMgr.curPhase.value = GameState.end
  // Due at 10, well within the run of 50, so it would show in the log if clearing the owner
  // `match` had not dropped it.
  timer.once(10, gameMgr.match, () => log.push('a timer of the old match'))

  gameMgr.resetMatch()
  await run(50)
  expect(log).toEqual(['entities', 'human', 'boss', 'box', 'box', 'portal'])
  expect(['Vec3', 'GameInfo', 'PlayerBehaviorMsg', 'RoleData'].map((sign) => pool.count(sign))).toEqual([
    2, 1, 1, 0,
  ])
  expect(gameMgr).toMatchObject(new MatchState())
  // A new `GameClickStats` starts at 0, so -1 proves that `reset` ran.
  expect(gameMgr.keyBoardInput.rockerPer).toBe(-1)
  expect([gameMgr.mapId, gameMgr.playerDatas.length]).toEqual([100, 1])
  expect(gameMgr.curPhase.isValue(GameState.end)).toBe(true)

  gameMgr.resetRoleMsg()
  expect([gameMgr.playerDatas.length, pool.count('RoleData')]).toEqual([0, 1])
})

test('one match at a time; one that fails to begin leaves the way open for the next', async () => {
  const { engine } = playBare()
  const log: string[] = []
  const gameMgr = makeGameMgr(log)
  gameMgr.init(engine.stage)
  gameMgr.changePattern(PatternType.CatcherIII)
  expect(log.splice(0)).toEqual(['exit HiderIII', 'enter CatcherIII'])

  // The second call finds the phase `InGame` and returns before it logs anything, so `begun`
  // appears once.
  gameMgr.startGame()
  gameMgr.startGame()
  const begun = ['entities', 'exit CatcherIII', 'enter CatcherIII', 'MAP_101']
  expect(log.splice(0)).toEqual(begun)
  expect([gameMgr.curPhase.value, gameMgr.isPattern(PatternType.CatcherIII)]).toEqual([
    GameState.InGame,
    true,
  ])

  // Leaves `InGame`, or the next start would be refused. The failure must bring back this same
  // value.
  gameMgr.curPhase.value = GameState.end
  const mode = gameMgr.patternFsm.currentPattern as LoggedPattern
  // The mode starts after the map has changed, so all of `begun` is logged before the error.
  mode.startGame = () => {
    throw new Error('no boss')
  }
  gameMgr.startGame()
  expect(log.splice(0)).toEqual([...begun, 'left'])
  // `startGame` catches the error and hands it to the host, so the caller sees no throw.
  expect(engine.host.takeErrors()).toEqual([new Error('no boss')])
  expect(gameMgr.curPhase.value).toBe(GameState.end)
  expect(UIMgr.topUI()?.$uiConfig).toBe(ViewTable.EnterView)
  mode.startGame = () => {}
  gameMgr.startGame()
  expect(gameMgr.curPhase.value).toBe(GameState.InGame)
})
