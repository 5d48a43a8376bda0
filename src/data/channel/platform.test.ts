/*
 * Checks that installPlatform fills a channel's gaps in place, without replacing what the channel
 * brings, and raises just the flags that match its platType.
 */
import { expect, test, vi } from 'vitest'
import { play } from '../../../tests/play'
import { ChannelId } from '../../core/names/ChannelId'
import { DefaultPlatform, installPlatform, platform } from './platform'

test('an app that brings its own services keeps them, and gets what it lacks', async () => {
  const share = vi.fn()
  const channel = { platType: ChannelId.Fennet, hasVideo: false, share, onLaunch: vi.fn() }
  await play({ channel })
  expect(platform).toBe(channel)
  expect([platform.isFennet, platform.hasVideo, platform.share]).toEqual([true, false, share])
  expect(platform.getSystemInfoSync()?.brand).toBe('PC')
  expect(channel.onLaunch).toHaveBeenCalledOnce()
})

test.each([
  [ChannelId.None, ['isNone']],
  [ChannelId.Pellix, ['isPellix', 'isLoaderBoostChannel']],
  [ChannelId.Quire, ['isQuire', 'isAdBridgeChannel']],
  [42, []],
])('channel %i has the flags %j', (platType, flags) => {
  // hasVideo is true by default, so it is turned off here: the next line collects each member that
  // is true, and only flags may show up there.
  installPlatform(Object.assign(new DefaultPlatform(), { platType, hasVideo: false }))
  expect(Object.entries(platform).flatMap(([name, value]) => (value === true ? name : []))).toEqual(flags)
})
