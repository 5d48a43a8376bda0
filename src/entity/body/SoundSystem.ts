/*
 * Plays named sounds over and over, file after file, with a volume that follows the listener's
 * distance. addSound stores an entry and plays it, and the first entry starts a frame loop that
 * counts the time, plays the next file when it is due and sets the volume of what is playing. The
 * loop ends once no entry is left. setTagets should come before the match's end or a stop event,
 * as it ties both to the clean-up.
 */
import { type Object3D, Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { MapSoundDir } from '../../core/names/ResDir'
import { Utils } from '../../core/Utils'
import { type ChannelAudio, platform } from '../../data/channel/platform'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import type { SoundChannel } from '../../engine/Host'
import { worldPosition } from '../../engine/scene/transform'
import { EntitySystem } from '../role/EntitySystem'

/** A sound just within hearing still has this volume. */
const LEAST_VOLUME = 0.01

interface PlaceSound {
  /** Files that are played in turn... */
  urlList: readonly string[]
  /** ...one every so many ms. */
  intervalTime: number
  /**
   * Ms counted since the last file began.
   */
  schedule: number
  /**
   * Starts at -1, so that the first step forward lands on file 0.
   */
  urlIndex: number
  /** By the channel's own player, where there is one... */
  isFennetAudio: boolean
  /** ...which is this. */
  player: ChannelAudio | null
  channel: SoundChannel | ChannelAudio | null
}

/**
 * Scratch vector for all instances, overwritten by each measurement, so its value must not be
 * kept.
 */
const ear = new Vector3()

/** Sounds that come from where a role stands: the farther the listener, the softer. */
export class SoundSystem extends EntitySystem {
  /** The listener. */
  targets: Object3D | null = null
  readonly urlManager = new Map<string, PlaceSound>()
  volumn = 1

  setTagets(listener: Object3D): void {
    this.targets = listener
    EventMgr.instance.on(EventName.GAME_SOUND_STOP, this, this.onGameSoundStop)
    engine.owners.onClear(this, () => this.onGameSoundStop())
  }

  /** Plays the first file at once. */
  addSound(name: string, urlList: readonly string[], intervalTime = 4000, isFennetAudio = false): void {
    const start = { schedule: 0, urlIndex: -1, player: null, channel: null }
    this.urlManager.set(name, { urlList, intervalTime, isFennetAudio, ...start })
    this.playSound(name)
    if (this.urlManager.size === 1) engine.timer.frameLoop(1, this, this.loopTimer)
  }

  playSound(name: string): void {
    const sound = this.urlManager.get(name)
    if (!sound) return
    // After the last of three files, (2 + 1) % 3 leads back to 0. The list needs at least one
    // file, since a remainder by 0 is NaN.
    sound.urlIndex = (sound.urlIndex + 1) % sound.urlList.length
    const url = `${MapSoundDir}${sound.urlList[sound.urlIndex]}`
    // The player is created on the first play and then used again for each file of this sound.
    if (this.fennetMediaPlayer(name)) sound.player ??= platform.createInnerAudioContext()
    if (sound.player) {
      sound.player.src = url
      sound.player.play()
    }
    sound.channel = sound.player ?? engine.host.sound.playSound(url)
    // A new channel starts with the volume last measured, or 1 before the loop has run.
    sound.channel.volume = this.volumn
  }

  fennetMediaPlayer(name: string): boolean {
    return platform.isFennet && (this.urlManager.get(name)?.isFennetAudio ?? false)
  }

  loopTimer(): void {
    this.volumn = this.disUpdate()
    // addSound starts the loop again when it brings the count back to one.
    if (this.urlManager.size === 0) engine.timer.clear(this, this.loopTimer)
    for (const [name, sound] of this.urlManager) {
      if (sound.schedule >= sound.intervalTime) {
        this.playSound(name)
        // Starts from 0 and drops what ran over, so a late frame does not shorten the next
        // interval.
        sound.schedule = 0
      } else sound.schedule += Utils.getTimeDelta()
      if (sound.channel) sound.channel.volume = this.volumn
    }
  }

  disUpdate(): number {
    return this.targets
      ? this.disVolumn(worldPosition(this.targets, ear).distanceTo(this.entity.sp.position))
      : 1
  }

  /** Full at the listener's place, nothing from `soundParam_b` on. */
  disVolumn(distance: number): number {
    const reach = CfgMgr.instance.getGlobalCfg().soundParam_b.value
    if (distance >= reach) return 0
    // With a reach of 30, a distance of 15 gives 0.99 * 15 / 30 + 0.01 = 0.505, rounded down to
    // 0.5. Just inside the reach 0.01 is left, and at the reach it drops to 0.
    const volume = ((1 - LEAST_VOLUME) * (reach - distance)) / reach + LEAST_VOLUME
    return Math.floor(volume * 100) / 100
  }

  clearByName(name: string): void {
    this.urlManager.get(name)?.channel?.stop()
    this.urlManager.delete(name)
  }

  onGameSoundStop(): void {
    engine.timer.clear(this, this.loopTimer)
    // A Map allows entries to be deleted while its keys are walked, and each name is still
    // visited.
    for (const name of this.urlManager.keys()) this.clearByName(name)
    EventMgr.instance.off(EventName.GAME_SOUND_STOP, this, this.onGameSoundStop)
  }
}
