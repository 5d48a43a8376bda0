import type { SoundChannel, SoundOutput } from '../Host'

/** Longer ones are decoded anew each time: a minute of music takes 20 MB. */
const LONGEST_KEPT_S = 10

/**
 * A loop lasts whole seconds. Its file holds a little of it again on both sides, because browsers disagree on
 * where the first sample of a compressed file is: wherever it is, whole seconds back it sounds the same.
 */
const LOOP_START_S = 0.2

/** What plays without end and could not be loaded is tried again: a screen is long without its music. */
const AGAIN_MS = 5000

/** Sound whose time has not moved for so long stands still. */
const STILL_MS = 300

/** A sound that plays, or waits for the first tap. */
class Channel implements SoundChannel {
  isPlaying = true
  private source: AudioBufferSourceNode | null = null
  private gain: GainNode | null = null
  private share = 1

  constructor(
    readonly url: string,
    readonly loops: number,
    readonly isMusic: boolean,
    private readonly ended: (channel: Channel) => void,
  ) {}

  get volume(): number {
    return this.share
  }
  set volume(value: number) {
    this.share = value
    if (this.gain) this.gain.gain.value = value
  }

  start(buffer: AudioBuffer, output: AudioNode): void {
    const { context } = output
    this.gain = context.createGain()
    this.gain.gain.value = this.share
    this.gain.connect(output)
    this.source = context.createBufferSource()
    this.source.buffer = buffer
    this.source.loop = this.loops !== 1
    if (this.loops === 0) {
      this.source.loopStart = LOOP_START_S
      this.source.loopEnd = LOOP_START_S + Math.floor(buffer.duration - LOOP_START_S)
    }
    this.source.onended = () => this.stop()
    this.source.connect(this.gain)
    this.source.start()
    if (this.loops > 1) this.source.stop(context.currentTime + buffer.duration * this.loops)
  }

  stop(): void {
    if (!this.isPlaying) return
    this.isPlaying = false
    this.source?.stop()
    this.gain?.disconnect()
    this.ended(this)
  }
}

/**
 * Sound as browsers allow it: nothing is heard before the player's first tap, or while the device needs its speaker
 * for a call. What plays without end by then begins afterwards; single sounds are left out, or all would come at once.
 */
export class WebSound implements SoundOutput {
  private context: AudioContext | null = null
  private musicGain: GainNode | null = null
  private soundGain: GainNode | null = null
  private readonly files = new Map<string, Promise<ArrayBuffer>>()
  private readonly decoded = new Map<string, AudioBuffer>()
  private readonly channels = new Set<Channel>()
  private music: Channel | null = null
  private musicShare = 1
  private soundShare = 1
  private isMuted = false
  /** The time of sound when it was last seen to move, and when that was. */
  private moved = { to: 0, at: 0 }

  constructor(private readonly fetchFile: (url: string) => Promise<ArrayBuffer>) {}

  get musicVolume(): number {
    return this.musicShare
  }
  set musicVolume(value: number) {
    this.musicShare = value
    this.setGains()
  }

  get soundVolume(): number {
    return this.soundShare
  }
  set soundVolume(value: number) {
    this.soundShare = value
    this.setGains()
  }

  get muted(): boolean {
    return this.isMuted
  }
  set muted(value: boolean) {
    this.isMuted = value
    this.setGains()
  }

  /** Fetches a sound, so that it can play without delay. */
  load(url: string): Promise<ArrayBuffer> {
    let file = this.files.get(url)
    if (!file) {
      file = this.fetchFile(url)
      this.files.set(url, file)
      file.catch(() => this.files.delete(url))
    }
    return file
  }

  playMusic(url: string, loops = 0): void {
    if (this.music?.isPlaying && this.music.url === url) return
    this.stopMusic()
    this.music = this.play(url, loops, true)
  }

  stopMusic(): void {
    this.music?.stop()
    this.music = null
  }

  playSound(url: string, loops = 1): SoundChannel {
    return this.play(url, loops, false)
  }

  stopSound(url: string): void {
    for (const channel of this.channels) if (!channel.isMusic && channel.url === url) channel.stop()
  }

  stopAllSounds(): void {
    for (const channel of this.channels) if (!channel.isMusic) channel.stop()
  }

  /** To be called from the handler of a tap or a key: only there a browser lets sound begin. */
  unlock(): void {
    if (this.context) {
      // Phones silence the game on their own, for a call for instance.
      if (this.context.state !== 'running') void this.context.resume()
      else if (this.isStill(this.context)) void this.restart(this.context)
      return
    }
    this.context = new AudioContext()
    this.musicGain = this.context.createGain()
    this.soundGain = this.context.createGain()
    this.musicGain.connect(this.context.destination)
    this.soundGain.connect(this.context.destination)
    this.setGains()
    for (const channel of this.channels) void this.begin(channel)
  }

  /** While the page is hidden everything stands, and goes on afterwards where it stood. */
  pause(): void {
    void this.context?.suspend()
  }

  resume(): void {
    if (this.context) void this.restart(this.context)
  }

  /** After a call some phones say that sound runs, and it does only when it was told to stop before. */
  private async restart(context: AudioContext): Promise<void> {
    try {
      await context.suspend()
      await context.resume()
      this.isStill(context)
    } catch (error) {
      console.warn('Sound waits for the next tap:', error)
    }
  }

  private isStill({ state, currentTime }: AudioContext): boolean {
    const now = performance.now()
    if (currentTime !== this.moved.to) this.moved = { to: currentTime, at: now }
    return state !== 'running' || now - this.moved.at > STILL_MS
  }

  private play(url: string, loops: number, isMusic: boolean): Channel {
    const channel = new Channel(url, loops, isMusic, (ended) => this.channels.delete(ended))
    this.channels.add(channel)
    if (this.context) void this.begin(channel)
    else if (loops !== 0) channel.stop()
    return channel
  }

  private async begin(channel: Channel): Promise<void> {
    try {
      const buffer = this.decoded.get(channel.url) ?? (await this.decode(channel.url))
      const output = channel.isMusic ? this.musicGain : this.soundGain
      if (!channel.isPlaying || !output) return
      if (channel.loops !== 0 && this.isStill(output.context as AudioContext)) channel.stop()
      else channel.start(buffer, output)
    } catch (error) {
      console.warn(`The sound ${channel.url} cannot be played:`, error)
      if (channel.loops === 0) setTimeout(() => channel.isPlaying && this.begin(channel), AGAIN_MS)
      else channel.stop()
    }
  }

  private async decode(url: string): Promise<AudioBuffer> {
    const file = await this.load(url)
    // Decoding takes the bytes away, so it gets a copy.
    const buffer = await (this.context as AudioContext).decodeAudioData(file.slice(0))
    if (buffer.duration <= LONGEST_KEPT_S) {
      this.decoded.set(url, buffer)
      this.files.delete(url)
    }
    return buffer
  }

  private setGains(): void {
    const master = this.isMuted ? 0 : 1
    if (this.musicGain) this.musicGain.gain.value = master * this.musicShare
    if (this.soundGain) this.soundGain.gain.value = master * this.soundShare
  }
}
