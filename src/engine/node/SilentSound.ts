import type { SoundChannel, SoundOutput } from '../Host'

/** Sound files are not opened here, so that each is taken to be this long. */
const SOUND_MS = 1000

class SilentChannel implements SoundChannel {
  volume = 1

  constructor(
    readonly url: string,
    private readonly now: () => number,
    private end: number,
  ) {}

  get isPlaying(): boolean {
    return this.now() < this.end
  }

  stop(): void {
    this.end = Number.NEGATIVE_INFINITY
  }
}

/** Plays nothing, but knows what would be heard. */
export class SilentSound implements SoundOutput {
  musicVolume = 1
  soundVolume = 1
  muted = false
  /** Urls of all sounds since the start, in order. */
  readonly played: string[] = []
  private channels: SilentChannel[] = []
  private musicChannel: SilentChannel | null = null

  constructor(private readonly now: () => number) {}

  /** Url of the music that plays. */
  get music(): string | null {
    return this.musicChannel?.isPlaying ? this.musicChannel.url : null
  }

  /** Urls of the sounds that play now. */
  get playing(): string[] {
    return this.channels.filter((channel) => channel.isPlaying).map((channel) => channel.url)
  }

  playMusic(url: string, loops = 0): void {
    this.musicChannel = this.begin(url, loops)
  }

  stopMusic(): void {
    this.musicChannel = null
  }

  playSound(url: string, loops = 1): SoundChannel {
    const channel = this.begin(url, loops)
    this.channels = this.channels.filter((other) => other.isPlaying)
    this.channels.push(channel)
    this.played.push(url)
    return channel
  }

  stopSound(url: string): void {
    for (const channel of this.channels) if (channel.url === url) channel.stop()
  }

  stopAllSounds(): void {
    for (const channel of this.channels) channel.stop()
  }

  private begin(url: string, loops: number): SilentChannel {
    const end = loops === 0 ? Number.POSITIVE_INFINITY : this.now() + loops * SOUND_MS
    return new SilentChannel(url, this.now, end)
  }
}
