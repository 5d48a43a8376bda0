/*
 * Plays the game against a fake Android app and checks what AdBridge asks of it and makes of its
 * answers. The fake writes requests into one list and keeps the callback of the latest video
 * request, so a test decides when and what the app replies. The last test runs without an app.
 */
import { expect, test, vi } from 'vitest'
import { play } from '../../../tests/play'
import { EventMgr } from '../../core/EventMgr'
import { AdBridge } from './AdBridge'
import { platform } from './platform'
import type { QuirePlatform } from './QuirePlatform'

vi.spyOn(console, 'info').mockImplementation(() => {})

/** Starts the game in an app that writes down what it is asked. */
async function playInApp() {
  const asked: unknown[] = []
  let answer = (_text: string) => {}
  const bridge = {
    call: (...call: unknown[]) => void asked.push(call),
    ask(method: string, answered: (text: string) => void) {
      asked.push([method])
      answer = answered
    },
  }
  const game = await play({
    app: {
      create(name) {
        asked.push(name)
        return bridge
      },
    },
  })
  // Wrapped, because ask() replaces the inner function only when a video is requested; returned
  // directly, it would stay the empty one.
  return { game, asked, answer: (text: string) => answer(text) }
}

test('the app shows the ads that the game asks for', async () => {
  const { asked } = await playInApp()
  expect([platform.platType, platform.BackStageID, platform.isQuire]).toEqual([18001, '10000001', true])
  const app = platform as unknown as QuirePlatform
  app.setBannerVisible(false)
  app.androidVideoInterstitial()
  app.androidShowPicInterstitial()
  AdBridge.instance.showInsertAd(1)
  AdBridge.instance.showOpenAd()
  expect(asked).toEqual([
    'game.NativeBridge',
    ['setBannerVisible', false],
    ['showInterstitial'],
    ['showInsertAd', '0'],
    ['showInsertAd', '1'],
    ['showOpenAd'],
  ])
})

// A row holds the app's reply, the callback's arguments and the number of VideoWatched events;
// with null the app stays silent until the time limit.
test.each([
  ['{"value":"onAdComplete"}', [true, undefined], 1],
  ['{"value":"onAdClose"}', [false, '视频未观看完整'], 0],
  ['{"value":"onAdEmpty"}', [false, '暂无广告,请稍后再试'], 0],
  ['{"value":"other"}', [false, expect.any(String)], 0],
  ['not JSON', [false, expect.any(String)], 0],
  [null, [false, expect.any(String)], 0],
])(
  'a video that the app answers with %s is over once, and the game is heard again',
  async (text, result, events) => {
    const { game, answer } = await playInApp()
    const { sound } = game.engine.host
    const watched = vi.fn()
    const heard = vi.fn()
    EventMgr.instance.on('VideoWatched', game, heard)
    platform.createRewardedVideoAd(watched)
    // The request leaves two frames after muting, so an earlier reply would reach the empty
    // function.
    await game.wait(1000)
    expect([sound.muted, watched.mock.calls]).toEqual([true, []])
    if (text === null) await game.wait(120_000)
    else answer(text)
    // A second reply must change nothing: after onAdClose it would otherwise call back again, with
    // true. The wait below also outlasts the limit of 120 seconds.
    answer('{"value":"onAdComplete"}')
    await game.wait(130_000)
    expect([sound.muted, watched.mock.calls, heard.mock.calls.length]).toEqual([false, [result], events])
  },
)

test('outside the app there is no ad, and who asks for a video hears so at once', async () => {
  await play()
  const watched = vi.fn()
  AdBridge.instance.init()
  AdBridge.instance.showInsertAd()
  AdBridge.instance.androidShowRewardVideo(watched)
  expect(watched.mock.calls).toEqual([[false, expect.any(String)]])
})
