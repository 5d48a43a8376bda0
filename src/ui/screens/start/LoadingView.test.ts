/*
 * Follows the game from its first screen to the title and, with debug settings, on into a match.
 * All tests but one start a whole game with play. The one about parts uses playBare and a platform
 * of its own, so that it can end, advance or fail each part by hand and read the bar in between.
 */
import { expect, test, vi } from 'vitest'
import { isInMatch } from '../../../../tests/Night'
import { play, playBare } from '../../../../tests/play'
import { ChannelId } from '../../../core/names/ChannelId'
import { PatternType } from '../../../core/names/MatchEnums'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { DefaultPlatform, installPlatform } from '../../../data/channel/platform'
import { PlayerData } from '../../../data/player/PlayerData'
import { GameMgr } from '../../../match/GameMgr'
import type { LoadingView } from './LoadingView'

test('logo, loading bar and title follow each other in the dark, each long enough to be seen', async () => {
  const game = await play()
  // The cover is known by its zOrder and counts while it is shown; without one, the alpha below
  // reads as 0.
  const cover = () => game.engine.stage.children.find(({ zOrder, shown }) => zOrder === 100_001 && shown)
  const seen: Record<number, unknown[]> = {}
  // The first screen opens at the end of the first tick.
  for (const time of [1500, 2000, 2800, 3500, 3700, 4200]) {
    await game.until(() => game.engine.timer.now > time + 1)
    seen[time] = [UIMgr.topUI()?.$uiConfig, Math.round((cover()?.alpha ?? 0) * 100)]
  }
  const { LogoView, LoadingView, EnterView } = ViewTable
  // For each time in milliseconds, the top screen and the cover's opacity in hundredths. At 2000
  // and 3700 the screen has already changed while the cover is still opaque.
  expect(seen).toEqual({
    1500: [LogoView, 0],
    2000: [LoadingView, 100],
    2800: [LoadingView, 0],
    3500: [LoadingView, 0],
    3700: [EnterView, 100],
    4200: [EnterView, 0],
  })
})

test('when the way to the title fails, the player may begin anew', async () => {
  // init is the first call of gotoNextView, so the failure comes after the loading and before the
  // title is opened.
  const init = vi.spyOn(PlayerData.prototype, 'init').mockImplementation(() => {
    throw new Error('a damaged table')
  })
  const errors: unknown[] = []
  const game = await play({ onError: (error) => errors.push(error) })
  await game.until(() => game.find('lab_btn'))
  await game.tap('btn')
  expect([errors.map(String), game.engine.host.restarts]).toEqual([['Error: a damaged table'], 1])
  // The spy sits on the prototype, so without this, init could stay broken for the tests that
  // follow.
  init.mockRestore()
})

test('consent may be asked for at any time, and leads on to the title', async () => {
  const game = await play()
  await game.wait(1700)
  // While the logo fades away: the stage does not stay dark.
  UIMgr.closeUI(ViewTable.LogoView)
  UIMgr.openUI(ViewTable.PrivacyView)
  await game.wait(1000)
  await game.tap('btn_refuse')
  await game.tap('lab_detail1')
  await game.tap('btn_close')
  // Neither refusing nor reading the details takes the consent screen away; it is btn_makeSure
  // that leads on.
  expect(UIMgr.topUI()?.$uiConfig).toBe(ViewTable.PrivacyView)
  await game.tap('btn_makeSure')
  await game.until(() => game.find('start_btn'))
})

test('a channel that delivers the game in parts fills the bar with them, and goes on without them', async () => {
  const game = playBare()
  // One entry for each part that was asked for, with both ends of its promise in the test's hands.
  const steps: { name: string; progress: (done: number) => void; end: () => void; fail: () => void }[] = []
  class Channel extends DefaultPlatform {
    override platType = ChannelId.Fennet
    override loadSubpackage(name: string, progress: (done: number) => void) {
      return new Promise<void>((end, fail) => steps.push({ name, progress, end, fail }))
    }
  }
  installPlatform(new Channel())
  UIMgr.initPageAni()
  const tip = vi.spyOn(UIMgr, 'showTipsDown')
  const view = UIMgr.openUI<LoadingView>(ViewTable.LoadingView)
  /** Hundredths that the bar shows when it has come to rest. */
  const bar = async () => {
    // Longer than the 1200 ms that the bar takes for its whole way, so its tween is over.
    await game.wait(1500)
    // The full bar is 1310 wide, so 13.1 make one hundredth.
    return Math.round((view?.proImg.width ?? 0) / 13.1)
  }
  steps[0]?.end()
  // The view asks for the second part once the first promise has settled; until then steps[1] does
  // not exist.
  await game.wait(100)
  steps[1]?.progress(0.2)
  // Four parts and the remaining files make five equal shares: (1 + 0.2) / 5 = 0.24.
  expect(await bar()).toBe(24)
  // Some report hundredths.
  steps[1]?.progress(50)
  // 50 is above MOST_SHARE and is read as 0.5: (1 + 0.5) / 5 = 0.3.
  expect(await bar()).toBe(30)

  steps[1]?.fail()
  await game.wait(100)
  expect(tip).toHaveBeenCalledOnce()
  // The failure ends the loop, so the third and fourth part are not asked for, and yet the title
  // comes.
  expect(steps.map(({ name }) => name)).toHaveLength(2)
  await game.until(() => UIMgr.findUI(ViewTable.EnterView))
})

test('for those who make the game: past title and choices into a match on either side', async () => {
  for (const isGhost of [false, true]) {
    const game = await play({ settings: { debug_instGame: true, debug_instGameModeBoss: isGhost } })
    // Nobody taps here: the settings alone must lead into the match, with the side taken from
    // choosePattern.
    await game.until(isInMatch)
    expect(GameMgr.instance.isPattern(isGhost ? PatternType.CatcherIII : PatternType.HiderIII)).toBe(true)
  }
})
