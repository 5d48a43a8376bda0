/*
 * Plays three sessions in a row on one storage and a fake server, to follow the player's gold from
 * the device to what the server has saved. The sessions must run in this order, since each goes on
 * with the gold that the one before left in the storage.
 */
import { expect, test } from 'vitest'
import { Online } from '../../tests/online'
import { play } from '../../tests/play'
import { UIMgr } from '../core/screen/UIMgr'
import { ViewTable } from '../core/screen/ViewTable'
import { PlayerData } from '../data/player/PlayerData'
import { MemoryStorage } from '../engine/node/MemoryStorage'

test('before his progress first goes to the server the player is told, and nothing waits for it', async () => {
  const online = new Online()
  const storage = new MemoryStorage()
  storage.set('HM3_guideWinTimes_22jul', '3')
  const start = async (day: number) => {
    const wallTime = Date.UTC(2025, 0, day)
    const game = await play({ storage, wallTime, request: online.network, settings: online.settings })
    await game.until(() => game.find('start_btn'))
    // Whatever was asked before the title stood does not count; from here on it must ask nothing.
    online.asked.length = 0
    await game.wait(3000)
    expect(online.asked).toEqual([])
    PlayerData.instance.gold += 50
    await game.tap('start_btn')
    return game
  }
  const first = await start(6)
  await first.wait(500)
  expect(online.asked).toEqual([])
  await first.tap('btn')
  await first.wait(3000)
  expect(online.saved.currencyInfo?._gold).toBe(50)

  online.network = () => new Promise(() => {})
  const silent = await start(7)
  await silent.until(() => UIMgr.findUI(ViewTable.PatternSelectView), 2000)

  online.network = online.answer
  await (await start(8)).wait(3000)
  // Each of the three starts adds 50, so the gold of the silent session has come along too.
  expect(online.saved.currencyInfo?._gold).toBe(150)
})
