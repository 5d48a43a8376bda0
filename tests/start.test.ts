/*
 * Plays the start of the game without a browser, on a clock that the tests move forward, and
 * checks what must hold around it: a clean restart, standing still while hidden, and the notices
 * for files that fail and storage that refuses. Failures are brought about by replacing methods of
 * the host or the storage, and what the player would read is gathered from the display tree.
 */
import { expect, test, vi } from 'vitest'
import { EventMgr } from '../src/core/EventMgr'
import { GlobalSetting } from '../src/core/GlobalSetting'
import { UIMgr } from '../src/core/screen/UIMgr'
import { ViewTable } from '../src/core/screen/ViewTable'
import { Utils } from '../src/core/Utils'
import { PlayerData } from '../src/data/player/PlayerData'
import type { DisplayNode } from '../src/engine/display/DisplayNode'
import { Label } from '../src/engine/display/Label'
import { MemoryStorage } from '../src/engine/node/MemoryStorage'
import { NodeHost } from '../src/engine/node/NodeHost'
import { isInMatch } from './Night'
import { play } from './play'

test('the game starts as often as one likes, each time as if it were the first', async () => {
  const start = async () => {
    const game = await play()
    await game.until(() => game.find('start_btn'))
    const screens = UIMgr.getUIArr().map(({ $uiConfig, zOrder }) => [$uiConfig?.class, zOrder])
    return { game, seen: [game.engine.timer.tick, game.engine.stage.numChildren, screens] }
  }
  // What follows leaves traces of the first game: static flags, a dark page, a tip, a hidden host
  // and a listener. None of them may show in the second start.
  const { game, seen } = await start()
  GlobalSetting.DebugLog = Utils.banClickSound = true
  UIMgr.playDarkPageAni(true)
  UIMgr.showTips('')
  game.engine.host.hide(true)
  const old = vi.fn()
  EventMgr.instance.on('RefreshGold', game, old)

  expect((await start()).seen).toEqual(seen)
  expect([GlobalSetting.DebugLog, Utils.banClickSound]).toEqual([false, false])
  // The second game sends the event, so a listener that outlived the restart would be called here.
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
  // 500 ms before and 500 ms after make 1000 ms: the tween is at its end, 60 frames and 10 loops
  // of 100 ms have passed. The 5000 ms in hiding count for nothing.
  expect([moved.x, beats, waits]).toEqual([1000, 60, 10])
  expect(heard).toHaveBeenCalledOnce()
  // The logo makes way after 2 s that it was seen.
  await game.until(() => UIMgr.findUI(ViewTable.LoadingView))
  // A precision of -2 allows a difference of less than 50 ms.
  expect(timer.now).toBeCloseTo(2000, -2)
})

/** All that the player reads. */
const read = (node: DisplayNode): string =>
  node.shown ? [node instanceof Label ? node.text : '', ...node.drawOrder.map(read)].join(' ') : ''

test('who waits in the dark for a file reads how far it is; he is asked when it cannot be had, and goes on', async () => {
  const { load } = NodeHost.prototype
  // While this is a function the picture is held back, and each request puts its own `reject`
  // here. Null lets the picture through.
  let fail: ((error: Error) => void) | null = () => {}
  vi.spyOn(NodeHost.prototype, 'load').mockImplementation(async function (this: NodeHost, url, type) {
    if (url === 'loading/loading_bg.jpg' && fail) {
      await new Promise((_, reject) => {
        fail = reject
      })
    }
    return load.call(this, url, type)
  })
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const game = await play()
  const { loader, stage } = game.engine
  await game.wait(10_000)
  expect(read(stage)).toContain('正在载入')
  // The first try and its `retryNum` repeats all have to fail: with 3 repeats this runs 4 times.
  // The extra 100 ms give the next request time to begin, so that `fail` belongs to it.
  for (let tries = 0; tries <= loader.retryNum; tries++) {
    fail?.(new Error('offline'))
    await game.wait(loader.retryDelayMs + 100)
  }
  expect(read(stage)).toContain('请检查网络')
  expect(read(stage)).not.toContain('正在载入')
  fail = null
  await game.tap('btn')
  await game.until(() => game.find('start_btn'))
  expect(warn).toHaveBeenCalledOnce()
  vi.restoreAllMocks()
})

test('a device that stores nothing is told of in the menus, not while a match goes on', async () => {
  const storage = new MemoryStorage()
  const game = await play({ storage, settings: { debug_instGame: true } })
  await game.until(isInMatch)
  // The storage refuses only from here on, when the match already runs, so the notice cannot come
  // up before it.
  vi.spyOn(storage, 'set').mockReturnValue(false)
  PlayerData.instance.gold = 7
  await game.wait(1000)
  expect(read(game.engine.stage)).not.toContain('存储空间')
  EventMgr.instance.event('GAME_END', true)
  await game.until(() => read(game.engine.stage).includes('存储空间'))
  await game.tap('btn')
  // Another save fails after the notice was closed, and it must not come back.
  PlayerData.instance.gold = 8
  await game.wait(100)
  expect(read(game.engine.stage)).not.toContain('存储空间')
})
