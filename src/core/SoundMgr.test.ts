/*
 * Runs SoundMgr on two small sound tables and reads the outcome from the host's `music`, `played`
 * and `playing`. Each test begins with a new game, so these records start out empty. Music and
 * delayed sounds wait on the timer, so a test calls `run` before it looks at what they did. Some
 * tests swap the platform, or restart the game on the same storage, to reach what is read only
 * then.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { startWithTables } from '../../tests/startWithTables'
import { DefaultPlatform, installPlatform } from '../data/channel/platform'
import type { NodeRuntime } from '../engine/node/startNode'
import { run } from '../engine/node/startNode'
import { EventMgr } from './EventMgr'
import { GlobalSetting } from './GlobalSetting'
import { ChannelId } from './names/ChannelId'
import { SoundMgr } from './SoundMgr'

/**
 * The path that plays is `soundPath/value`: `row('click.mp3')` becomes "mapSounds/click.mp3".
 */
const row = (value: string | string[], soundPath = 'mapSounds') => ({ value, soundPath, isLoad: true })
const tables = {
  soundGeneral: {
    click: row('click.mp3'),
    bgm1: row('menu.mp3'),
    bgm2: row('hide.mp3'),
    bgm3: row('hunt.mp3'),
    nightLoop: row('night.mp3'),
    steps: row(['a.mp3', 'b.mp3']),
    unmade: row(''),
  },
  sound: { seSkill: row('skill.mp3', 'skills') },
}
let game: NodeRuntime

beforeEach(() => {
  game = startWithTables(tables)
})

test('sounds go by their names in either table, at once, later or until stopped', async () => {
  const { instance } = SoundMgr
  const { sound } = game.host
  EventMgr.instance.event('SOUND_MGR_PLAY_BTN_CLICK')
  expect(instance.playSoundByName('seSkill')?.isPlaying).toBe(true)
  // Each delayed call gives the timer a closure of its own, so two equal requests both play: 2
  // sounds before, 4 after.
  instance.playSoundByName('seSkill', 500)
  instance.playSoundByName('seSkill', 500)
  expect(sound.played).toEqual(['mapSounds/click.mp3', 'skills/skill.mp3'])
  await run(500)
  expect(sound.played).toHaveLength(4)

  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Both names end in an empty path, which is not played. Only "none" warns, because "unmade" has
  // a row and merely lacks a file.
  for (const name of ['unmade', 'none']) expect(instance.playSoundByName(name)).toBeUndefined()
  expect(warn).toHaveBeenCalledOnce()
  warn.mockRestore()
  expect(instance.playSound('mapSounds/')).toBeUndefined()

  // Any of several files plays, and all of them stop.
  for (let i = 0; i < 20; i++) instance.playSoundByName('steps', 0, 0)
  // With `loops` 0 they all keep playing, and twenty draws from two files all but surely hit both.
  expect(new Set(sound.playing.filter((url) => /[ab]\.mp3/.test(url))).size).toBe(2)
  instance.stopSoundByName('steps')
  expect(sound.playing.filter((url) => /[ab]\.mp3/.test(url))).toEqual([])
})

test('the last music asked for plays, unless it was stopped before it began', async () => {
  const { instance } = SoundMgr
  const { sound } = game.host
  instance.playBGM(2)
  instance.playSoundByName('click', 500)
  // Clears every timer of SoundMgr, so neither music 2 nor the click due at 500 ms comes. The
  // check of `played` below finds the night sound alone, begun once for both pieces of music.
  instance.playBGM(4)
  await run(600)
  expect([sound.music, instance.curType, instance.isBGM]).toEqual(['mapSounds/hunt.mp3', 4, true])
  // The night goes on from one piece to the next, and ends with the last.
  instance.playBGM(2)
  await run(100)
  expect([sound.played, sound.playing]).toEqual([['mapSounds/night.mp3'], ['mapSounds/night.mp3']])

  instance.playBGM(1)
  instance.stopBGM()
  await run(100)
  expect([sound.music, sound.playing, instance.isBGM]).toEqual([null, [], false])

  instance.playBGM(1)
  instance.playSoundByName('click', 5)
  // Stopping the music does not clear the delayed click. It still comes due after 5 ms, but
  // `playSound` looks at the switch again and drops it, so `played` stays at 1.
  instance.isOpenVoice = false
  await run(100)
  expect([sound.music, instance.isBGM, sound.played.length]).toEqual([null, false, 1])
})

test('on a channel that brings a player along, that one plays the music', async () => {
  const audio = { src: '', volume: 1, play: vi.fn(), stop: vi.fn() }
  const channel = new DefaultPlatform()
  channel.platType = ChannelId.Mossel
  channel.createInnerAudioContext = () => audio
  installPlatform(channel)
  const startMusic = async (brand: string) => {
    channel.getSystemInfoSync = () => ({ brand, model: '', system: '', benchmarkLevel: 1 })
    // The brand is asked for when the music starts, so the same player gets the bare path first
    // and the CDN address the second time.
    SoundMgr.instance.playBGM(2)
    await run(100)
    return audio.src
  }
  expect(await startMusic('PC')).toBe('mapSounds/hide.mp3')
  expect(await startMusic('phone')).toBe(`${GlobalSetting.CDN}mapSounds/hide.mp3`)
  expect([audio.play.mock.calls.length, game.host.sound.music]).toEqual([2, null])
  SoundMgr.instance.stopBGM()
  expect(audio.stop).toHaveBeenCalled()
})

test('the device remembers whether the player wants sound', async () => {
  SoundMgr.instance.isOpenVoice = false
  // The switch is read from storage when SoundMgr is constructed, so only a restart with the same
  // storage shows that it was kept.
  game = startWithTables(tables, { storage: game.host.storage })
  SoundMgr.instance.playBGM()
  SoundMgr.instance.playBtnClick()
  await run(100)
  expect([game.host.sound.music, game.host.sound.played]).toEqual([null, []])
  SoundMgr.instance.isOpenVoice = true
  game = startWithTables(tables, { storage: game.host.storage })
  SoundMgr.instance.playBGM()
  await run(100)
  expect(game.host.sound.music).toBe('mapSounds/menu.mp3')
})
