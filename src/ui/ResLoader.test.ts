/*
 * Checks with a mocked loader how files are fetched in batches while a game runs, and with made-up
 * channel classes how a device comes to be marked as weak. A bare game is set up before every
 * test, since the tests spy on its loader and read its host.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type Game, playBare } from '../../tests/play'
import { GlobalSetting } from '../core/GlobalSetting'
import { ChannelId } from '../core/names/ChannelId'
import { DefaultPlatform, installPlatform } from '../data/channel/platform'
import { ResLoader } from './ResLoader'

let game: Game

beforeEach(() => {
  game = playBare()
})

test('in the background a few files are loaded at a time, and those that fail stop nothing', async () => {
  const asked: number[] = []
  // Holds the resolver of the latest request, so the test decides when a batch ends and whether it
  // succeeded.
  let answer = (_isThere: boolean) => {}
  vi.spyOn(game.engine.loader, 'load').mockImplementation((items) => {
    asked.push(items.length)
    return new Promise((resolve) => {
      answer = resolve
    })
  })
  const list = Array.from({ length: 12 }, (_, i) => ({ url: `${i}.json`, type: 'json' as const }))
  ResLoader.instance.loadCommonRes(list)
  await game.wait(100)
  expect(asked).toEqual([5])
  answer(false)
  await game.wait(100)
  answer(true)
  await game.wait(100)
  expect(asked).toEqual([5, 5, 2])

  ResLoader.instance.loadCommonRes(list)
  // Ends the batch of 2 that was still open, so a pending batch cannot be the reason why no fourth
  // request comes.
  answer(true)
  await game.wait(100)
  expect(asked).toHaveLength(3)
  ResLoader.instance.resetCommonRes()
  ResLoader.instance.loadCommonRes(list)
  // The list may load again after the reset, but the loop is cleared before its first frame, so
  // nothing is asked.
  ResLoader.instance.stopCommonRes()
  await game.wait(100)
  expect(asked).toHaveLength(3)
})

test.each([
  ['a listed model', ChannelId.Drumlin, { model: 'DRM-A110' }, true],
  ['one that is written otherwise', ChannelId.Drumlin, { model: 'drm-a110' }, false],
  ['a slow device', ChannelId.Fennet, { benchmarkLevel: 18 }, true],
  ['a faster one', ChannelId.Fennet, { benchmarkLevel: 19 }, false],
  ['one that the channel does not know', ChannelId.Fennet, { benchmarkLevel: -1 }, false],
  ['an old iPhone', ChannelId.Fennet, { model: 'iPhone 7 Plus', system: 'iOS 15' }, true],
  ['another channel', ChannelId.Quire, { model: 'DRM-A110', benchmarkLevel: 1 }, false],
])('%s', async (_, channel, device, isWeak) => {
  class Channel extends DefaultPlatform {
    override platType = channel
    override getSystemInfoSync() {
      return { brand: '', model: '', system: '', benchmarkLevel: 100, ...device }
    }
  }
  installPlatform(new Channel())
  const done = vi.fn()
  ResLoader.instance.loadConfig(done)
  await game.until(() => done.mock.calls.length > 0)
  const { host } = game.engine
  expect([GlobalSetting.IS_CHEAP_PHONE, host.isCoarse]).toEqual([isWeak, isWeak])

  // The player chooses otherwise, and after the tutorial all this is loaded again.
  host.isCoarse = false
  // `IS_CHEAP_PHONE` is already true for a weak device, so the second run skips the measuring and
  // leaves `isCoarse` as the player set it.
  ResLoader.instance.loadConfig(done)
  await game.until(() => done.mock.calls.length > 1)
  expect(host.isCoarse).toBe(false)
})
