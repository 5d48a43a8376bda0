import { expect, test } from 'vitest'
import { ChannelId } from '../../core/names/ChannelId'
import { DefaultPlatform, installPlatform, platform } from './platform'

test.each([
  [ChannelId.None, ['isNone']],
  [ChannelId.Pellix, ['isPellix', 'isLoaderBoostChannel']],
  [ChannelId.Quire, ['isQuire', 'isAdBridgeChannel']],
  [42, []],
])('channel %i has the flags %j', (platType, flags) => {
  installPlatform(Object.assign(new DefaultPlatform(), { platType, hasVideo: false }))
  expect(Object.entries(platform).flatMap(([name, value]) => (value === true ? name : []))).toEqual(flags)
})
