/*
 * Plays the game from its start against a fake server and checks when progress is sent there. Each
 * test calls begin for a fresh server and storage, then start, which stops right after the tap on
 * the title. A second start within a test keeps both, so it acts as the same player coming back a
 * day later.
 */
import { expect, test } from 'vitest'
import { Online } from '../../../../tests/online'
import { type Game, play } from '../../../../tests/play'
import { EventMgr } from '../../../core/EventMgr'
import { ChannelId } from '../../../core/names/ChannelId'
import { GameState } from '../../../core/names/MatchEnums'
import { UIMgr } from '../../../core/screen/UIMgr'
import { type ViewEntry, ViewTable } from '../../../core/screen/ViewTable'
import { PlayerData } from '../../../data/player/PlayerData'
import { MemoryStorage } from '../../../engine/node/MemoryStorage'
import { GameMgr } from '../../../match/GameMgr'
import { userAgreement } from './agreements'

const isTop = (entry: ViewEntry) => UIMgr.topUI()?.$uiConfig === entry

let online: Online
let storage: MemoryStorage

/** On that day, up to the tap on the title. */
async function start(day: number, channel?: object): Promise<Game> {
  const wallTime = Date.UTC(2025, 0, day)
  const { network: request, settings } = online
  const game = await play({ storage, wallTime, request, settings, channel })
  await game.until(() => isTop(ViewTable.EnterView))
  // Forgets what was asked while loading, so the check below covers just the three seconds on the
  // title: nothing may be asked before the tap.
  online.asked.length = 0
  await game.wait(3000)
  expect(online.asked).toEqual([])
  await game.tap('start_btn')
  return game
}

/** A player who knows the game. */
function begin(): void {
  online = new Online()
  storage = new MemoryStorage()
  storage.set('HM3_guideWinTimes_22jul', '3')
  storage.set('HM3_roleSkins', '[100101]')
  storage.set('HM3_gold', '50')
}

test('before his progress first goes to the server the player is told, and nothing waits for it', async () => {
  begin()
  const game = await start(6)
  await game.wait(500)
  expect(online.asked).toEqual([])
  await game.tap('btn')
  await game.wait(3000)
  expect(online.saved.currencyInfo?._gold).toBe(50)

  // Replaced before start, which reads the network when called. The promise never settles, yet the
  // player must get past the title within the limit. The tap on 'btn' has stored that he was told,
  // so no notice stands in between.
  online.network = () => new Promise(() => {})
  const silent = await start(7)
  await silent.until(() => isTop(ViewTable.PatternSelectView), 2000)
})

test('a channel that logs nobody in tells of no server, though the build has one', async () => {
  begin()
  const game = await start(6, { platType: ChannelId.Mossel })
  await game.until(() => isTop(ViewTable.PatternSelectView), 2000)
  expect([game.find('btn'), online.asked, userAgreement().includes('服务器')]).toEqual([null, [], false])
})

test('who leaves the page at his reward has it, and after the next start the server has it too', async () => {
  begin()
  // As if the notice had been confirmed earlier: logIn goes straight to the server.
  storage.set('HM3_serverTold', '1')
  const game = await start(6)
  await game.until(() => isTop(ViewTable.PatternSelectView))
  await game.wait(2000)
  await game.tap('enter_btn')
  await game.until(() => isTop(ViewTable.SelRoleView))
  await game.wait(1500)
  await game.tap('start_btn')
  await game.until(() => GameMgr.instance.curPhase.isValue(GameState.InGame))
  await game.wait(1000)
  EventMgr.instance.event('GAME_END', true)
  await game.until(() => isTop(ViewTable.RankView))
  const { gold, playerExp } = PlayerData.instance
  // The reward is already in the player's gold while the server still holds the 50 from begin.
  expect([gold > 50, online.saved.currencyInfo?._gold]).toEqual([true, 50])

  // Same storage, so this login brings the server the gold and experience kept on the device.
  await (await start(7)).wait(3000)
  expect([online.saved.currencyInfo?._gold, online.saved.roleInfo?._playerExp]).toEqual([gold, playerExp])
})
