import { beforeEach, expect, test } from 'vitest'
import { EventMgr } from '../src/core/EventMgr'
import { GameState } from '../src/core/names/MatchEnums'
import { UIMgr } from '../src/core/screen/UIMgr'
import { ViewTable } from '../src/core/screen/ViewTable'
import { PlayerData } from '../src/data/player/PlayerData'
import { GameMgr } from '../src/match/GameMgr'
import { type Game, play } from './play'

let game: Game

beforeEach(async () => {
  game = await play()
})

const isTop = (entry: (typeof ViewTable)['EnterView']) => UIMgr.topUI()?.$uiConfig === entry

test('from the title through a match and back to the choice of a side', async () => {
  await game.until(() => isTop(ViewTable.EnterView), 60_000)
  await game.wait(3000)
  PlayerData.instance.guideWinTimes = 3
  PlayerData.instance.roleSkins = [100101]
  UIMgr.closeUI(ViewTable.EnterView)
  UIMgr.openUI(ViewTable.EnterView)
  await game.wait(3000)
  console.time('a')
  await game.tap('start_btn')
  await game.until(() => isTop(ViewTable.PatternSelectView))
  await game.wait(1000)
  await game.tap('enter_btn')
  await game.until(() => isTop(ViewTable.SelRoleView))
  console.timeLog('a', 'role', game.engine.timer.now)
  await game.wait(1500)
  await game.tap('start_btn')
  await game.until(() => GameMgr.instance.curPhase.isValue(GameState.InGame))
  console.timeLog('a', 'match', game.engine.timer.now)
  await game.wait(1000)
  EventMgr.instance.event('GAME_END', true)
  await game.until(() => isTop(ViewTable.RankView))
  console.timeLog('a', 'end', game.engine.timer.now)
  expect(PlayerData.instance.playerExp).toBe(60)
  expect(PlayerData.instance.gold).toBe(600)
  await game.wait(3000)
  await game.tap('btn_back')
  await game.wait(100)
  await game.tap('resume_btn')
  await game.until(() => isTop(ViewTable.PatternSelectView))
  console.timeLog('a', 'back', game.engine.timer.now)
  await game.wait(1000)
})
