import { expect, test, vi } from 'vitest'
import { EventMgr } from '../src/core/EventMgr'
import { GlobalSetting } from '../src/core/GlobalSetting'
import { loadOrAsk } from '../src/core/screen/loadOrAsk'
import { UIMgr } from '../src/core/screen/UIMgr'
import { ViewTable } from '../src/core/screen/ViewTable'
import { Utils } from '../src/core/Utils'
import { NodeHost } from '../src/engine/node/NodeHost'
import { play } from './play'

test('the game starts as often as one likes, each time as if it were the first', async () => {
  const start = async () => {
    const game = await play()
    await game.until(() => game.find('start_btn'))
    const screens = UIMgr.getUIArr().map(({ $uiConfig, zOrder }) => [$uiConfig?.class, zOrder])
    return { game, seen: [game.engine.timer.tick, game.engine.stage.numChildren, screens] }
  }
  const { game, seen } = await start()
  GlobalSetting.DebugLog = Utils.banClickSound = true
  UIMgr.playDarkPageAni(true)
  UIMgr.showTips('')
  game.engine.host.hide(true)
  const old = vi.fn()
  EventMgr.instance.on('RefreshGold', game, old)

  expect((await start()).seen).toEqual(seen)
  expect([GlobalSetting.DebugLog, Utils.banClickSound]).toEqual([false, false])
  EventMgr.instance.event('RefreshGold')
  expect(old).not.toHaveBeenCalled()
})

test('while the page is hidden everything stands, and goes on where it stood', async () => {
  const game = await play()
  const { host, timer, tweens } = game.engine
  const moved = { x: 0 }
  const heard = vi.fn()
  EventMgr.instance.on('FOCUS_BACK_CHECK_CONTROL', moved, heard)
  let beats = 0
  let waits = 0
  timer.frameLoop(1, moved, () => beats++)
  timer.loop(100, moved, () => waits++)
  tweens.to(moved, { x: 1000 }, 1000)

  await game.wait(500)
  const before = [moved.x, beats, waits]
  host.hide(true)
  await game.wait(5000)
  expect([moved.x, beats, waits]).toEqual(before)
  expect(heard).not.toHaveBeenCalled()
  host.hide(false)
  await game.wait(500)
  expect([moved.x, beats, waits]).toEqual([1000, 60, 10])
  expect(heard).toHaveBeenCalledOnce()
  // The logo makes way after 2 s that it was seen.
  await game.until(() => UIMgr.findUI(ViewTable.LoadingView))
  expect(timer.now).toBeCloseTo(2000, -2)
})

test('what cannot be loaded is named, and the game goes on when it is back', async () => {
  const game = await play()
  const gone = new Set(['cfg/role.json', 'cfg/skill.json'])
  const { load } = NodeHost.prototype
  vi.spyOn(NodeHost.prototype, 'load').mockImplementation(async function (this: NodeHost, url, type) {
    if (gone.has(url)) throw new Error('offline')
    return load.call(this, url, type)
  })
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const done = vi.fn()
  const urls = ['res/cfg/role.json', 'cfg/skill.json', 'cfg/goods.json']
  loadOrAsk(urls.map((url) => ({ url, type: 'json' }))).then(done)
  const text = () => (game.find('lab_text') as unknown as { text: string } | null)?.text
  await game.wait(100)
  expect(text()).toContain('cfg/role.json\ncfg/skill.json')
  expect(text()).not.toContain('cfg/goods.json')

  gone.delete('cfg/role.json')
  await game.tap('btn')
  await game.wait(100)
  expect(text()).not.toContain('cfg/role.json')
  expect(done).not.toHaveBeenCalled()
  gone.clear()
  // Any faster, and the tap would pass for the second half of the first one.
  await game.wait(300)
  await game.tap('btn')
  await game.wait(100)
  expect(text()).toBeUndefined()
  expect(done).toHaveBeenCalled()
  warn.mockRestore()
  vi.restoreAllMocks()
})
