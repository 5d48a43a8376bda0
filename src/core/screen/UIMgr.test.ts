/*
 * Drives `UIMgr` on a bare game and checks the screens, the dark cover, the tips and the ads. One
 * test class stands in for several entries and writes what happens to it into a shared log, which
 * `said` empties at each question, so every expectation covers only what came since the last one.
 * Time moves on through `game.wait`, and many numbers below are sums of those waits.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type Game, playBare } from '../../../tests/play'
import { DefaultPlatform, installPlatform } from '../../data/channel/platform'
import { PlayerData } from '../../data/player/PlayerData'
import { TICK_MS } from '../../engine/GameTimer'
import { EventMgr } from '../EventMgr'
import { ChannelId } from '../names/ChannelId'
import { screen } from './UIBaseView'
import { UIMgr } from './UIMgr'
import { type ViewEntry, ViewTable } from './ViewTable'

const { IndexView, SelRoleView, PatternSelectView, ResLoadView } = ViewTable
/**
 * Entries are told apart by identity, so this one counts as a screen of its own although it shares
 * its class name with `IndexView`.
 */
const dialog: ViewEntry = { id: 99, class: IndexView.class, tween: true, mask: true }
let game: Game
let log: string[]

/** Says what it hears. */
class TestScreen extends screen({
  type: 'UIBaseView',
  props: { width: 1000, height: 750 },
  child: [{ type: 'Box', props: { var: 'btn', width: 100, height: 100 } }],
}) {
  /**
   * `openUI` sets the entry before it adds the screen to the stage, so the name is already known
   * in `onAwake`.
   */
  private get entry(): string {
    return this.$uiConfig === dialog ? 'dialog' : String(this.$uiConfig?.class.slice('script/'.length))
  }
  override onAwake(): void {
    log.push(`${this.entry} opens`)
    this.regEvent('RefreshGold', () => log.push(`${this.entry} hears`))
    this.regClick(this.btn, () => log.push(`${this.entry} is tapped`))
  }
  override onShow(): void {
    log.push(`${this.entry} on top`)
  }
  override onHide(): void {
    log.push(`${this.entry} covered`)
  }
  override onDestroy(): void {
    log.push(`${this.entry} closes`)
  }
}

beforeEach(() => {
  game = playBare()
  // Without this there is no dark cover, and `playDarkPageAni` would only warn and settle at once.
  UIMgr.initPageAni()
  for (const entry of [IndexView, SelRoleView, PatternSelectView, ResLoadView]) {
    game.engine.classes.register({ [entry.class]: TestScreen })
  }
  log = []
})

/** What was said since the last question. */
function said(): string[] {
  const all = log
  log = []
  return all
}

const orders = () => UIMgr.getUIArr().map((view) => view.zOrder)

test('screens stack, and the topmost one knows that it is', async () => {
  const index = UIMgr.openUI(IndexView, 'data')
  UIMgr.openUI(SelRoleView)
  // An entry that is open is not opened twice, and the new data is dropped: `dataSource` stays
  // 'data'.
  expect(UIMgr.openUI(IndexView, 'other')).toBeNull()
  expect(index?.dataSource).toBe('data')
  expect(said()).toEqual(['IndexView opens', 'SelRoleView opens', 'IndexView covered'])
  UIMgr.openUI(PatternSelectView)
  UIMgr.closeUI(SelRoleView)
  await game.wait(100)
  // `SelRoleView` was not the topmost one when it closed, so nobody is told to be on top, however
  // long the wait.
  expect(said()).toEqual(['PatternSelectView opens', 'SelRoleView covered', 'SelRoleView closes'])
  // Orders are handed out once and not filled up again: 1001 went with `SelRoleView`.
  expect(orders()).toEqual([1000, 1002])

  UIMgr.closeUI(PatternSelectView)
  // The screen below learns of it two frames after the closing, so the first tick brings only the
  // closing itself.
  await game.wait(TICK_MS)
  expect(said()).toEqual(['PatternSelectView closes'])
  await game.wait(TICK_MS)
  expect(said()).toEqual(['IndexView on top'])

  UIMgr.openUI(SelRoleView)
  UIMgr.bringToTop(IndexView)
  expect(orders()).toEqual([1003, 1004])
  expect(UIMgr.topUI()).toBe(index)
  said()
  expect(UIMgr.closeUIWithoutAny(IndexView, 0)).toBe(index)
  // Only `undefined` counts as no data; a 0 replaces what was there.
  expect(index?.dataSource).toBe(0)
  expect(said()).toEqual(['SelRoleView closes', 'IndexView on top'])
  UIMgr.closeUIWithoutAny(SelRoleView)
  expect(said()).toEqual(['IndexView closes', 'SelRoleView opens'])
})

test('an entry without a screen opens nothing, and a closed screen hears nothing', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // One entry has no class at all, the other has one that is no `UIBaseView`. Both give a warning
  // and null.
  game.engine.classes.register({ [ViewTable.RankView.class]: Map })
  expect([UIMgr.openUI(ViewTable.PlayerInfoView), UIMgr.openUI(ViewTable.RankView)]).toEqual([null, null])
  expect(warn).toHaveBeenCalledTimes(2)
  warn.mockRestore()

  UIMgr.openUI(IndexView)
  EventMgr.instance.event('RefreshGold')
  await game.tap('btn')
  UIMgr.closeUI(IndexView)
  EventMgr.instance.event('RefreshGold')
  expect(said()).toEqual(['IndexView opens', 'IndexView hears', 'IndexView is tapped', 'IndexView closes'])
  await expect(game.tap('btn')).rejects.toThrow('sees no')
})

test('a dialog grows about its middle and shrinks again, and nothing can be tapped meanwhile', async () => {
  const { stage } = game.engine
  const view = UIMgr.openUI(dialog)
  // The middle of the 1000 by 750 screen in its own coordinates; it must stay at one place on the
  // stage at any scale.
  const middle = () => view?.localToGlobal({ x: 500, y: 375 })
  await game.wait(150)
  expect(view?.scaleX).toBeGreaterThan(0)
  // `backOut` shoots past 1 before it settles, so the bound lies above the final scale.
  expect(view?.scaleX).toBeLessThan(1.2)
  expect(middle()).toEqual({ x: 500, y: 375 })
  expect(stage.hit({ x: 500, y: 375 })).toBeNull()
  await game.wait(200)
  expect(view?.scaleX).toBe(1)
  await game.tap('btn')
  UIMgr.closeUI(dialog)
  // The dialog leaves the list of open screens at once but is destroyed only when its 300 ms of
  // shrinking are over, so it has not said that it closes.
  await game.wait(150)
  expect(said()).toEqual(['dialog opens', 'dialog is tapped'])
  await game.wait(200)
  expect(said()).toEqual(['dialog closes'])
  expect(stage.hit({ x: 500, y: 375 })).toBeNull()
  // The null above must come from an empty place and not from a stage that still refuses taps.
  expect(stage.mouseEnabled).not.toBe(false)
})

test('the dark cover fades over the whole stage, whatever its size, and lets no tap through', async () => {
  const { stage } = game.engine
  const at: Record<string, number> = {}
  const note = (what: string) => () => {
    at[what] = Math.round(game.engine.timer.now)
  }
  UIMgr.openUI(IndexView)
  UIMgr.playDarkPageAni(true, 500, 1500).then(note('dark'))
  await expect(game.tap('btn')).rejects.toThrow('covered')
  await game.wait(1950)
  stage.resize(2400, 1000)
  // The cover lies at 100 001 and tips at 100 000, so only something above the tips passes.
  expect(stage.hit({ x: 1799, y: 749 })?.zOrder).toBeGreaterThan(100_000)
  // What cuts in lets those who wait for the first fade go on.
  UIMgr.playDarkPageAni(true, 200, 0).then(note('dark again'))
  await game.wait(300)
  UIMgr.playDarkPageAni(false, 300, 500).then(note('clear'))
  // The fade out began at 2250 and takes 500 of delay and 300 of fading, up to 3050. At 3000 the
  // cover still catches the tap, at 3100 it is gone.
  await game.wait(750)
  await expect(game.tap('btn')).rejects.toThrow('covered')
  await game.wait(100)
  await game.tap('btn')
  expect(at).toEqual({ dark: 1967, 'dark again': 2150, clear: 3050 })
})

test('three tips at most stand for their time and fade away; the lower row has its own', async () => {
  const tips = () => {
    const rows = game.engine.stage.children.filter((node) => node.zOrder === 100_000)
    return rows.map(({ children }) => children.filter((tip) => tip.visible).map((tip) => tip.alpha))
  }
  // A row has three tips, so the fourth text finds none free and is left out.
  for (let i = 0; i < 4; i++) UIMgr.showTips('text', 500)
  UIMgr.showTipsDown('text')
  await game.wait(500)
  expect(tips()).toEqual([[1, 1, 1], [1]])
  await game.wait(500)
  expect(tips()[0]?.every((alpha) => alpha > 0 && alpha < 1)).toBe(true)
  expect(tips()[1]).toEqual([1])
  await game.wait(550)
  // With 0 digits the tolerance is 0.5, so this takes any alpha between 0 and 1: the lower tip is
  // still fading.
  expect(tips()).toEqual([[], [expect.closeTo(0.5, 0)]])
  UIMgr.showTips('text')
  expect(tips()[0]).toEqual([1])
  UIMgr.hideTips()
  expect(tips()).toEqual([[], []])
})

test('ads go with the topmost screen', () => {
  const custom = new DefaultPlatform()
  custom.platType = ChannelId.Mossel
  const slots: boolean[] = []
  custom.setCustomAdVisible = (visible, slot) => {
    slots[slot] = visible
  }
  installPlatform(custom)
  const shown = [SelRoleView, PatternSelectView, IndexView].map((entry) => {
    UIMgr.openUI(entry)
    return slots.indexOf(true)
  })
  // `PatternSelectView` has no place for an ad, so all slots are switched off and the search gives
  // -1.
  expect(shown).toEqual([1, -1, 0])
  UIMgr.closeUI(IndexView)
  // The closed screen is off the list before the ads are checked, so they follow
  // `PatternSelectView`, which is the topmost one again.
  expect(slots).toEqual([false, false, false])

  const app = new DefaultPlatform()
  app.platType = ChannelId.Quire
  const banners: boolean[] = []
  app.setBannerVisible = (visible) => banners.push(visible)
  installPlatform(app)
  UIMgr.openUI(IndexView)
  // Banners are left alone until this is above 0, so opening `IndexView` before it adds nothing to
  // the list.
  PlayerData.instance.guideWinTimes = 1
  UIMgr.openUI(ResLoadView)
  UIMgr.closeUI(ResLoadView)
  expect(banners).toEqual([true, false])
})
