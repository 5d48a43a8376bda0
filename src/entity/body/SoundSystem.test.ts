/*
 * Checks the order, volume and end of a role's sounds, first through the host's sound player and
 * then through one that the channel brings along. Both log what they are told to play, so the
 * tests compare file names and not audio.
 */
import { Object3D } from 'three'
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { EventMgr } from '../../core/EventMgr'
import { ChannelId } from '../../core/names/ChannelId'
import { EventName } from '../../core/names/EventName'
import { DefaultPlatform, installPlatform } from '../../data/channel/platform'
import { run } from '../../engine/node/startNode'
import { SoundSystem } from './SoundSystem'

test('sounds of a role play in turn, softer from afar, and end with the match', async () => {
  const { host } = await startRules()
  const match = new RoleMatch()
  const ghost = await match.ghost([0, 0])
  const sounds = ghost.sysMgr.addSystem(SoundSystem)
  const camera = new Object3D()
  sounds.setTagets(camera)
  sounds.addSound('steps', ['1.mp3', '2.mp3', '3.mp3'])
  // The first file plays at once and the others about every 4000 ms, which makes four. The spare
  // 200 ms are needed because a sound starts at least a frame after its interval is full.
  await run(12_200)
  expect(host.sound.played).toEqual([1, 2, 3, 1].map((number) => `mapSounds/${number}.mp3`))
  expect([0, 15, 29.9, 30].map((distance) => sounds.disVolumn(distance))).toEqual([1, 0.5, 0.01, 0])
  camera.position.z = 15
  // The volume follows the camera only when the loop runs, so one frame has to pass.
  await run(17)
  expect(sounds.urlManager.get('steps')?.channel?.volume).toBe(0.5)

  EventMgr.instance.event(EventName.GAME_SOUND_STOP)
  await run(5000)
  expect([host.sound.playing, host.sound.played.length]).toEqual([[], 4])

  // The stop has also taken the listener for the event off, and this puts it back.
  sounds.setTagets(camera)
  sounds.addSound('breath', ['4.mp3'])
  match.end()
  expect([host.sound.playing, EventMgr.instance.hasListener(EventName.GAME_SOUND_STOP)]).toEqual([[], false])
})

test('a channel with a player of its own plays those sounds that are meant for it', async () => {
  const { host } = await startRules()
  const log: string[] = []
  const player = { src: '', volume: 0, play: () => log.push(player.src), stop: () => log.push('stop') }
  const adapter = { platType: ChannelId.Fennet, createInnerAudioContext: () => player }
  installPlatform(Object.assign(new DefaultPlatform(), adapter))
  const { sysMgr } = await new RoleMatch().ghost([0, 0])
  const sounds = sysMgr.addSystem(SoundSystem)
  sounds.addSound('breath', ['1.mp3', '2.mp3'], 1000, true)
  sounds.addSound('steps', ['3.mp3'])
  await run(1100)
  sounds.clearByName('breath')
  // Both files go through one player, and without a listener the volume stays at 1.
  expect([log, player.volume]).toEqual([['mapSounds/1.mp3', 'mapSounds/2.mp3', 'stop'], 1])
  expect(host.sound.played).toEqual(['mapSounds/3.mp3'])
})
