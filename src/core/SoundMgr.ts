import { type ChannelAudio, platform } from '../data/channel/platform'
import { CfgMgr } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import type { SoundChannel } from '../engine/Host'
import { debugLog } from './debugLog'
import { EventMgr } from './EventMgr'
import { GlobalSetting } from './GlobalSetting'
import { EventName } from './names/EventName'
import { Utils } from './Utils'

/** The device keeps "1" for sound, "0" for none. */
const VOICE_KEY = 'isOpenVoice'

const CLICK = 'click'
/** Water and crickets, below whatever music plays. */
const NIGHT = 'nightLoop'

/** Types of music. */
export const Music = { Menus: 1, Hiding: 2, Title: 3, Hunting: 4 } as const
const bgmNames: Readonly<Record<number, string>> = { 1: 'bgm1', 2: 'bgm2', 3: 'bgm1', 4: 'bgm3' }

/** Plays music by its type and sounds by their names in the tables. */
export class SoundMgr {
  static instance: SoundMgr

  /** Music plays. */
  isBGM = false
  /** Type of the music that plays or played last. */
  curType: number = Music.Menus
  private _isOpenVoice = (engine.host.storage.get(VOICE_KEY) || '1') === '1'
  /** Plays the music on channels that bring a player along. */
  private innerAudioContext: ChannelAudio | null = null
  private night: SoundChannel | undefined

  constructor() {
    EventMgr.instance.on(EventName.SOUND_MGR_PLAY_BTN_CLICK, this, this.playBtnClick)
  }

  /** The player wants to hear the game. */
  get isOpenVoice(): boolean {
    return this._isOpenVoice
  }
  set isOpenVoice(on: boolean) {
    this._isOpenVoice = on
    if (!on) this.stopBGM()
    engine.host.storage.set(VOICE_KEY, on ? '1' : '0')
  }

  /**
   * Takes the place of the music that plays, and of all sounds that are still to come. The same piece plays on.
   * `loops` 0 plays until stopped.
   */
  playBGM(type: number = Music.Menus, loops = 0, delayMs = 10): void {
    debugLog('playBGM', this.isOpenVoice, this.curType, type)
    if (!this.isOpenVoice) return
    engine.timer.clearAll(this)
    engine.timer.once(delayMs, this, this.startBGM, [type, loops])
  }

  stopBGM(): void {
    engine.timer.clear(this, this.startBGM)
    engine.host.sound.stopMusic()
    this.innerAudioContext?.stop()
    this.night?.stop()
    this.isBGM = false
  }

  playBtnClick(): void {
    this.playSoundByName(CLICK)
  }

  /** `loops` 0 plays until stopped. Answers the channel of a sound that begins at once. */
  playSoundByName(name: string, delayMs = 0, loops = 1): SoundChannel | undefined {
    return this.playSound(this.getFullUrlByName(name), delayMs, loops)
  }

  playSound(path: string, delayMs = 0, loops = 1): SoundChannel | undefined {
    if (!this.isOpenVoice || !path.endsWith('.mp3')) return
    if (delayMs === 0) return engine.host.sound.playSound(path, loops)
    // Another look at the switch then.
    engine.timer.once(delayMs, this, () => this.playSound(path, 0, loops))
  }

  stopSoundByName(name: string): void {
    for (const path of this.pathsOf(name)) engine.host.sound.stopSound(path)
  }

  /** Any of the files that go by this name; empty when there is none. */
  getFullUrlByName(name: string): string {
    return Utils.randomInArray(this.pathsOf(name), undefined, engine.freeChance) ?? ''
  }

  setMusicVolume(volume: number): void {
    engine.host.sound.musicVolume = volume
  }

  setSoundVolume(volume: number): void {
    engine.host.sound.soundVolume = volume
  }

  private startBGM(type: number, loops: number): void {
    const path = this.getFullUrlByName(bgmNames[type] ?? `music ${type}`)
    if (!path) {
      this.stopBGM()
      return
    }
    if (platform.isCustomAdChannel) this.innerAudioContext ??= platform.createInnerAudioContext()
    if (this.innerAudioContext) {
      const isDesktop = platform.getSystemInfoSync()?.brand === 'PC'
      this.innerAudioContext.src = isDesktop ? path : GlobalSetting.CDN + path
      this.innerAudioContext.play()
    } else engine.host.sound.playMusic(path, loops)
    if (!this.night?.isPlaying) this.night = this.playSoundByName(NIGHT, 0, 0)
    this.isBGM = true
    this.curType = type
  }

  /** Nothing sounds before the tables are there. A sound that is still to be made has no file. */
  private pathsOf(name: string): string[] {
    const general = CfgMgr.instance.getSoundGeneralCfg()
    const sound = general?.[name] ?? CfgMgr.instance.getSoundCfg()?.[name]
    if (general && !sound) console.warn(`No sound is named "${name}"`)
    if (!sound) return []
    return [sound.value].flat().flatMap((file) => (file ? `${sound.soundPath}/${file}` : []))
  }
}
