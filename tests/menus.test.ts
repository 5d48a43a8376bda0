/*
 * Plays the real game from its menus without a screen, by taps alone. One test follows a new
 * player and compares his account after each match, one withholds files at four points of the way
 * and answers the notice, and the last lets seeded wanderers tap about. The first two share
 * playTo, which carries the game on to a wanted screen.
 */
import { expect, test, vi } from 'vitest'
import { SceneId } from '../src/core/names/Ids'
import { PatternType } from '../src/core/names/MatchEnums'
import { UIMgr } from '../src/core/screen/UIMgr'
import { type ViewEntry, ViewTable } from '../src/core/screen/ViewTable'
import { platform } from '../src/data/channel/platform'
import { TrackEvent } from '../src/data/channel/TrackEvent'
import { PlayerData } from '../src/data/player/PlayerData'
import { CfgMgr } from '../src/data/tables/CfgMgr'
import type { LoadItem } from '../src/engine/Loader'
import { GameMgr } from '../src/match/GameMgr'
import { matchFiles } from '../src/match/setup/matchFiles'
import { picturesOf } from '../src/ui/picturesOf'
import type { FinishView as FinishScreen } from '../src/ui/screens/result/FinishView'
import { playTo, topScreen, wayOn } from './Night'
import { play } from './play'
import { Wanderer } from './Wanderer'

const { EnterView, PatternSelectView, ResLoadView, SelRoleView, MatchView, FinishView, RankView } = ViewTable

test('a new player taps his way through the tutorial, a match and two hunts, and each pays once', async () => {
  // Set before the game starts, so that the first steps are caught too.
  const told = vi.spyOn(TrackEvent, 'onceTrackEvent')
  const game = await play()
  const player = PlayerData.instance
  const videos = vi.spyOn(platform, 'createRewardedVideoAd')
  // Experience, level, gold, cap and the number of video ads asked for, in that order; each match
  // below adds 60, 1, 600 and 30 to the first four.
  const look = () => [player.playerExp, player.playerLevel, player.gold, player.cap, videos.mock.calls.length]
  /** What is written over the podium: that his side has won. */
  const title = () => (UIMgr.findUI(FinishView) as FinishScreen | null)?.winImg.skin
  /** The side of his last match is chosen already. */
  const hunt = async (isFirst: boolean) => {
    await playTo(game, PatternSelectView)
    await game.wait(500)
    // The side stays chosen after the first hunt, so the second goes on without this tap.
    if (isFirst) await game.tap('monsterPattern_btn')
    await playTo(game, RankView)
    expect(title()).toBe('gameiii/settle_title_7.png')
    expect(GameMgr.instance.isPattern(PatternType.CatcherIII)).toBe(true)
  }
  await playTo(game, PatternSelectView)
  await game.wait(3000)
  expect([player.guideWinTimes, player.roleSkins, look()]).toEqual([3, [100101], [0, 0, 0, 0, 0]])
  await playTo(game, RankView)
  expect(look()).toEqual([60, 1, 600, 30, 0])
  expect(title()).toBe('gameiii/settle_title_1.png')
  // A set keeps the order of first appearance, so a code told twice counts once, at its earliest
  // place.
  const steps = new Set(told.mock.calls.map(([code]) => code))
  expect([...steps].join(' ')).toBe(
    'xs1 xs2 xs21 xs22 xs23 guideReward xs28 xs4 xs6 xs7 xs8 xs9 xs10 firstWin xs19',
  )
  await hunt(true)
  expect(look()).toEqual([120, 2, 1200, 60, 0])
  // The trial that came with the first one is over.
  await game.wait(180_000)
  await hunt(false)
  // The second hunt costs one video, the first none: its trial still covered it.
  expect(look()).toEqual([180, 3, 1800, 90, 1])
  expect([player.guideWinTimes, player.roleSkins]).toEqual([3, [100101]])
})

test('a file that cannot be had is told of, and after either answer a match can be played', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const game = await play()
  const { host, loader } = game.engine
  // Kept before the spy replaces it; calling host.load inside the mock would call the mock again.
  const load = host.load.bind(host)
  let missing = ''
  vi.spyOn(host, 'load').mockImplementation((url, type) =>
    url === missing ? Promise.reject(new Error('404')) : load(url, type),
  )
  const resultFiles = () => [...picturesOf(FinishView), ...picturesOf(RankView)]
  /** What is loaded after each of these screens. */
  const lists: [ViewEntry, () => LoadItem[]][] = [
    [EnterView, () => CfgMgr.instance.getSceneLoadList(SceneId.Guide)],
    [PatternSelectView, () => [...picturesOf(ResLoadView), ...matchFiles()]],
    [SelRoleView, () => [...picturesOf(MatchView), ...matchFiles(), ...resultFiles()]],
    [FinishView, () => picturesOf(PatternSelectView)],
  ]
  const goTo = async (screen: ViewEntry) => {
    // When a screen is already up, the way back to the tutorial leads through the menu: with no
    // guide wins left, closing that menu lets playTo reach the entry screen again.
    if (screen === EnterView && topScreen()) {
      await playTo(game, PatternSelectView)
      PlayerData.instance.guideWinTimes = 0
      await game.wait(500)
      await game.tap('close_btn')
    }
    await playTo(game, screen)
  }
  for (const [screen, files] of lists) {
    // The screen is reached before its list is made, since the list is worked out from the state
    // of the game at that moment.
    await goTo(screen)
    const real = files().filter(({ url, type }) => !loader.withoutFile(url, type))
    // One file for each type is enough: a later url replaces an earlier one of the same type, so
    // the last of them is tried.
    const kinds = new Map(real.map(({ url, type }) => [type, url]))
    for (const [i, url] of [...kinds.values()].entries()) {
      await goTo(screen)
      // A file that is still held would not be asked for again, and its absence would go
      // unnoticed.
      loader.clearRes(url)
      missing = url
      // Goes on as a player would until the notice can be tapped. Each step waits half a second,
      // so a file that nobody misses fails the test after about twenty seconds of game time.
      for (let steps = 0; !game.canTap('lab_btn'); steps++) {
        if (steps > 40) throw new Error(`Nobody misses ${url} after ${screen.class}`)
        const on = wayOn(game)
        if (on) await game.tap(on)
        await game.wait(500)
      }
      // The file is back before the notice is answered, so that either button can lead on to a
      // finished match.
      missing = ''
      // The answers alternate: the first, third and fifth file get btn_other, the second and
      // fourth btn.
      await game.tap(i % 2 ? 'btn' : 'btn_other')
      await playTo(game, RankView)
      // Also who had the tutorial's reward before he played it.
      expect(PlayerData.instance.isTaught).toBe(true)
    }
  }
  vi.restoreAllMocks()
})

/** More of them, for longer: MENU_RUNS=200 npx vitest run --project headless tests/menus */
const IS_LONG = process.env.MENU_RUNS !== undefined
/**
 * Three wanderers by default. Setting MENU_RUNS to any number, even a small one, also makes each
 * run ten minutes long instead of one and prints its wanderer.
 */
const RUNS = Number(process.env.MENU_RUNS ?? 3)
const RUN_MS = IS_LONG ? 600_000 : 60_000

test('whatever a player taps, and whenever he closes the game: he finds on, and has what his matches paid', async () => {
  for (let seed = 1; seed <= RUNS; seed++) {
    const wanderer = new Wanderer(seed)
    await wanderer.wander(RUN_MS)
    if (IS_LONG) console.log(`${seed}: ${wanderer}`)
  }
}, 100_000_000)
