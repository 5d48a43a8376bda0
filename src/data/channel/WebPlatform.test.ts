import { expect, test } from 'vitest'
import { play } from '../../../tests/play'
import { platform } from './platform'

test('a rewarded video is a moment of waiting, while the game stands', async () => {
  const game = await play()
  const { host, timer } = game.engine
  const answers: unknown[] = []
  const watch = () => platform.createRewardedVideoAd((...answer) => answers.push(answer))
  await game.wait(100)
  const before = timer.now

  watch()
  await game.wait(4000)
  // It does not run out behind the player's back, and the game does not go on before its end.
  host.hide(true)
  await game.wait(3000)
  host.hide(false)
  expect([answers, timer.now]).toEqual([[], before])
  await game.wait(1000)
  expect(answers).toEqual([[true]])
  await game.wait(100)
  expect(timer.now).toBeGreaterThan(before)

  watch()
  await game.wait(1000)
  await game.tap('btn')
  await game.wait(10_000)
  expect(answers).toEqual([[true], [false, '视频未观看完整']])

  platform.vibrateShort()
  platform.vibrateLong()
  expect(host.vibrations).toHaveLength(2)
})
