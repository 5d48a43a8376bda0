/*
 * Runs TrackEvent against a platform that only writes down what is sent, and restarts it on the
 * same storage to see what is remembered.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { TextStorage } from '../../engine/Host'
import { startNode } from '../../engine/node/startNode'
import { DefaultPlatform, installPlatform } from './platform'
import { TrackEvent } from './TrackEvent'

afterEach(() => vi.unstubAllGlobals())

function start(device?: TextStorage) {
  const { storage } = startNode({ storage: device }).host
  const sent: unknown[] = []
  const adapter = new DefaultPlatform()
  adapter.channelTrackEvent = (code, value) => sent.push(`${code} ${value}`)
  installPlatform(adapter)
  TrackEvent.init()
  return { storage, sent }
}

test('a code is sent once for good, or with rising values, and only counts once it was sent', () => {
  // Of the rising values 0, 3 and 5 go out; 2 and the second 3 do not exceed the highest so far.
  const tell = () => {
    TrackEvent.onceTrackEvent('once')
    TrackEvent.onceTrackEvent('once', 4)
    for (const value of [0, 3, 2, 3, 5]) TrackEvent.timeTrackEvent('rising', value)
  }
  const first = start()
  tell()
  expect(first.sent).toEqual([])
  // Without this global nothing is sent or stored, so the codes refused above still go out now.
  vi.stubGlobal('vexa', {})
  tell()
  expect(first.sent).toEqual(['once null', 'rising 0', 'rising 3', 'rising 5'])

  const second = start(first.storage)
  tell()
  expect(second.sent).toEqual([])

  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Only the map of single codes is broken: 'once' goes out again, while 'rising' still remembers
  // 5.
  first.storage.set('track_onceMap', '{')
  const third = start(first.storage)
  tell()
  expect(third.sent).toEqual(['once null'])
  expect(warn).toHaveBeenCalledOnce()
  warn.mockRestore()
})
