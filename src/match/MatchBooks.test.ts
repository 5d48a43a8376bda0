/*
 * Exercises the bookkeeping of a match through the shared `GameMgr` instance: karma, props, skin
 * trials, pedestal light and reward pools. Each test awaits `startRules` before it touches the
 * manager, then calls the methods directly and reads back fields or recorded calls. Time passes
 * only where a test awaits `run`, so delayed effects can be checked on both sides of their
 * deadline.
 */
import { expect, test, vi } from 'vitest'
import { RoleMatch, startRules } from '../../tests/roles'
import { EventMgr } from '../core/EventMgr'
import { EventName } from '../core/names/EventName'
import { PatternType } from '../core/names/MatchEnums'
import { PlayerData } from '../data/player/PlayerData'
import { CfgMgr } from '../data/tables/CfgMgr'
import { type GoodsCfg, GoodType } from '../data/tables/goods'
import { TICK_MS } from '../engine/GameTimer'
import { run } from '../engine/node/startNode'
import { GameMgr } from './GameMgr'

// The view is stubbed before karma is added, because `showKarma` reports each change of the main
// role to it. A gain passes no `spent`, so the loss animation is expected once, for the cut of 3.
// Props stop at zero: 2 less 5 leaves 0, as does an id never added.
test('karma, props and trials are booked', async () => {
  await startRules()
  const match = new RoleMatch()
  const { instance: gameMgr } = GameMgr
  const human = await match.human([0, 0])
  const cutGoodKarmaAni = vi.fn()
  const setSoulTip = vi.fn()
  gameMgr.gameViewMgr = { cutGoodKarmaAni, setSoulTip } as never
  const most = CfgMgr.instance.getRoleCfgById(1001).goodKarmaVolume
  gameMgr.addGoodKarma(human, most - 1)
  gameMgr.addGoodKarma(human, 5)
  expect(human.gameInfo.goodKarmaNum).toBe(most)
  gameMgr.cutGoodKarma(human, 3)
  expect(human.gameInfo.goodKarmaNum).toBe(most - 3)
  expect(cutGoodKarmaAni.mock.calls).toEqual([[1000, human.inPattern, 3]])
  expect(setSoulTip).toHaveBeenLastCalledWith(most - 3, most)

  gameMgr.addTempProp(30101, 2)
  gameMgr.reduceProp(30101, 5)
  expect([gameMgr.getTempProp(30101), gameMgr.getTempProp(30202)]).toEqual([0, 0])

  const { adTryOutRewardNum } = CfgMgr.instance.getSkinRoleCfgById(100101)
  const { ticketTryOutRewardNum } = CfgMgr.instance.getSkinMonsterCfgById(200201)
  gameMgr.setTry(100101)
  gameMgr.setTryJuan(200201)
  expect([gameMgr.videoTryRewardId, gameMgr.trynum]).toEqual([10010101, adTryOutRewardNum])
  expect([gameMgr.juanTryRewardId, gameMgr.juanTryRewardNum]).toEqual([20020101, ticketTryOutRewardNum])

  gameMgr.canShowInsert = false
  gameMgr.insertIntervalSec = 30
  gameMgr.startInsertCooldown()
  await run(29_000)
  expect(gameMgr.canShowInsert).toBe(false)
  await run(1000)
  expect(gameMgr.canShowInsert).toBe(true)
})

// Zero rows are left out since a draw that outruns all odds also returns 0, which could swell
// their share. The seed makes the 20,000 draws repeatable.
test('a soul lights a pedestal as often as the table says', async () => {
  const { chance } = await startRules()
  chance.seed(1)
  const rows = Object.values(CfgMgr.instance.getKarmaCfg())
  const rolls = Array.from({ length: 20_000 }, () => GameMgr.instance.rollJewelProgress())
  for (const { karmaPercent, odds } of rows.filter((row) => row.karmaPercent > 0)) {
    const share = rolls.filter((roll) => roll === karmaPercent).length / rolls.length
    expect(Math.abs(share - odds), `${karmaPercent} %`).toBeLessThan(0.01)
  }
})

test('an element that is full unlocks its pedestal once: for a hunter at once, else when it was seen to fill', async () => {
  const { timer } = await startRules()
  const { instance: gameMgr } = GameMgr
  const unlocked: number[] = []
  EventMgr.instance.on(EventName.ArrayEyesActiveAni, unlocked, (element) => unlocked.push(element))
  for (const [pattern, due] of [
    [PatternType.HiderIII, 210],
    [PatternType.CatcherIII, 0],
    [PatternType.Guide, 210],
  ] as const) {
    gameMgr.changePattern(pattern)
    // No match is on that would hear of it.
    gameMgr.patternFsm.currentPattern.exit()
    // A fresh array for each mode, since an element left at 100 would make `addJewelProgress`
    // return early. Here 70 + 20 gives 90, so nothing may unlock yet.
    gameMgr.jewelProgress = [0, 70, 100, 100, 100]
    gameMgr.addJewelProgress(1, 20)
    await run(1000)
    expect([pattern, ...unlocked]).toEqual([pattern])
    // Two souls at once.
    gameMgr.addJewelProgress(1, 20)
    // The call before took 90 to 100, capped from 110. This one changes nothing and returns before
    // it can book a second unlock.
    gameMgr.addJewelProgress(1, 20)
    // For the hunter the list is already filled, so the loop is skipped and 0 ms have passed. The
    // other modes wait 210 ms, rounded up to whole ticks.
    const begun = timer.now
    while (unlocked.length === 0) await run(1)
    expect(timer.now - begun).toBeCloseTo(Math.ceil(due / TICK_MS) * TICK_MS, 3)
    await run(1000)
    expect(unlocked.splice(0)).toEqual([1])
  }
})

test('bundles are opened, fragments never come twice, and a bundle in itself ends', async () => {
  await startRules()
  const entry = (goodsID: number, goodsNum = 1) => ({ goodsID, goodsNum, weight: 1 })
  vi.spyOn(CfgMgr.prototype, 'getRewardPoolCfg').mockReturnValue({
    1: [entry(804, 2)],
    804: [entry(100101), entry(100201)],
    2: [entry(1, 50)],
    3: [entry(801)],
    801: [entry(801)],
  })
  vi.spyOn(CfgMgr.prototype, 'getRewardPoolControlCfg').mockReturnValue({
    804: { packagePoolGetNum: 1, alternative: { id: 2, num: 1 } },
  })
  // Only ids 801 to 899 are bundles, so goods 1 from pool 2 is paid out as it is, although a pool
  // 1 exists.
  vi.spyOn(CfgMgr.prototype, 'getGoodsCfgById').mockImplementation(
    (id) => ({ goodType: Number(id) > 800 && Number(id) < 900 ? GoodType.pack : 0 }) as GoodsCfg,
  )
  const { instance: gameMgr } = GameMgr
  PlayerData.instance.roleSkins = [100101]
  expect(gameMgr.getRandom_pool([], 1)).toEqual([100201, 100201].map((id) => ({ id, num: 1 })))
  PlayerData.instance.roleSkins = [100101, 100201]
  expect(gameMgr.getRandom_regular([{ id: 7, num: 1 }], 1)).toEqual([
    { id: 7, num: 1 },
    { id: 1, num: 50 },
    { id: 1, num: 50 },
  ])
  expect(gameMgr.getRandom_regular([], 3)).toEqual([])
  vi.restoreAllMocks()
  expect(gameMgr.getRandom_pool([], 1)).toEqual([])
})
