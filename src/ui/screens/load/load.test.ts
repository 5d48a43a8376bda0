/*
 * Plays through the loading screens in a running game with its clock and taps. The tests cover a
 * package that fails twice before it comes, the search for others with and without a won tutorial,
 * and a tip that must not outlive its menu. Each one builds its own `Game` and opens the HUD
 * before the screen it is about.
 */
import { expect, test, vi } from 'vitest'
import { StillMatch } from '../../../../content/gallery/states/StillMatch'
import { Game } from '../../../../tests/play'
import { startRules } from '../../../../tests/roles'
import { ChannelId } from '../../../core/names/ChannelId'
import { PatternType } from '../../../core/names/MatchEnums'
import { FloatTip } from '../../../core/screen/FloatTip'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { installPlatform } from '../../../data/channel/platform'
import { PlayerData } from '../../../data/player/PlayerData'
import type { Label } from '../../../engine/display/Label'
import { GameMgr } from '../../../match/GameMgr'
import { part } from '../../part'
import type { ResLoadView } from './ResLoadView'

test('a part of the game that did not come is asked for again, and counts as there once it has come', async () => {
  const game = new Game(await startRules())
  UIMgr.initPageAni()
  StillMatch.openHud()
  const asked: string[] = []
  installPlatform({
    platType: ChannelId.Fennet,
    loadSubpackage: async (name) => {
      // `push` answers the new length, so the first two requests fail and the third succeeds.
      if (asked.push(name) < 3) throw new Error('offline')
    },
  })
  // The loading screen looks up its picture and text by this id as it awakes.
  GameMgr.instance.mapId = 100
  UIMgr.openUI(ViewTable.GpMatchView)
  // One round for each failure: the question appears, the flag is still false, and the tap asks
  // again.
  for (let tries = 0; tries < 2; tries++) {
    await game.until(() => game.canTap('lab_btn'))
    expect(GameMgr.instance.isLoadBeginnerGuide).toBe(false)
    await game.tap('btn')
    await game.wait(500)
  }
  expect([asked.length, GameMgr.instance.isLoadBeginnerGuide]).toEqual([3, true])
})

test.each([
  [1, 4],
  [0, 0],
])(
  'after %i won tutorials %i others are found, in the light until the next screen is there',
  async (wins, found) => {
    const game = new Game(await startRules())
    UIMgr.initPageAni()
    StillMatch.openHud()
    PlayerData.instance.guideWinTimes = wins
    GameMgr.instance.changePattern(PatternType.HiderIII)
    const { host } = game.engine
    const load = host.load.bind(host)
    vi.spyOn(host, 'load').mockImplementation(async (url, type) => {
      // One held picture keeps the loading going for at least 4000 ms, so that the look at 3500 ms
      // falls into the search.
      if (url.includes('cast_bg_1')) await game.engine.timer.wait(4000, host)
      return load(url, type)
    })
    const view = UIMgr.openUI<ResLoadView>(ViewTable.ResLoadView) as ResLoadView
    // `player1` is left out: as a hider, the player stands there himself.
    const names = () =>
      [view.player2, view.player3, view.player4, view.monsterBox].map(
        (slot) => part<Label>(slot, 'name').text,
      )
    const before = names()
    await game.wait(3500)
    expect(game.canTap(view.player2)).toBe(true)
    // Once the slot can no longer be tapped the screen is being covered, and whoever was to be
    // found must have his name by then.
    await game.until(() => !game.canTap(view.player2))
    expect(names().filter((name, i) => name !== before[i])).toHaveLength(found)
    await game.until(() => UIMgr.findUI(ViewTable.SelRoleView), 1000)
  },
)

test('what a menu has said goes with it', async () => {
  const game = new Game(await startRules())
  UIMgr.initPageAni()
  StillMatch.openHud()
  PlayerData.instance.roleSkins = [100101]
  UIMgr.openUI(ViewTable.PatternSelectView)
  // Counts visible tips two levels below the stage, whichever screen they came from.
  const tips = () =>
    game.engine.stage.children.flatMap(({ children }) =>
      children.filter((child) => child instanceof FloatTip && child.visible),
    ).length
  await game.tap('monsterPattern_btn')
  expect(tips()).toBe(1)
  await game.tap('enter_btn')
  await game.until(() => UIMgr.findUI(ViewTable.ResLoadView), 1000)
  expect(tips()).toBe(0)
})
