/** What differs between a browser and Node. Everything else of the engine is the same in both. */
export interface Host {
  /** Milliseconds since 1970-01-01 UTC. */
  wallNow(): number
  /** Fetches one file of the game; rejects when it cannot be had. `progress` hears which share of it has come. */
  load(url: string, type: ResourceType, progress: Progress): Promise<unknown>
  storage: TextStorage
  sound: SoundOutput
  request(request: HttpRequest): Promise<HttpReply>
  reportError(error: unknown, owner: object): void
  /** The player does not see the game: another page or app lies over it. */
  readonly isHidden: boolean
  /** Calls whenever that changes. */
  onVisibility(changed: () => void): void
  /** Begins the game anew. */
  restart(): void
  /** The player wants fewer pixels, and to see them move evenly. */
  isCoarse: boolean
  /** Does nothing where the device cannot. */
  vibrate(ms: number): void
  /** The Android app that the game runs in; none in a browser. */
  readonly app?: NativeApp
  /** Services that a channel has put there before the game. */
  readonly channel?: object
}

/** Told a share from 0 to 1. */
export type Progress = (share: number) => void

export type ResourceType = 'json' | 'atlas' | 'image' | 'sound' | 'prefab'

export interface TextStorage {
  get(key: string): string | null
  /** False when the device refuses it. Then it lasts as long as the game, and is tried again with what comes next. */
  set(key: string, text: string): boolean
  /** Told of the key that another page of the game has changed; null for all of them. */
  changed: (key: string | null) => void
}

export interface SoundChannel {
  /** 0 to 1, on top of the sound volume of the game. */
  volume: number
  readonly isPlaying: boolean
  stop(): void
}

export interface SoundOutput {
  /** 0 to 1. */
  musicVolume: number
  soundVolume: number
  muted: boolean
  /** One piece at a time; another one replaces it. `loops` 0 plays until stopped. */
  playMusic(url: string, loops?: number): void
  stopMusic(): void
  /** `loops` 0 plays until stopped. */
  playSound(url: string, loops?: number): SoundChannel
  stopSound(url: string): void
  stopAllSounds(): void
}

export interface HttpRequest {
  method: 'GET' | 'POST'
  url: string
  body?: string
  headers?: Record<string, string>
  timeoutMs: number
}

export interface HttpReply {
  status: number
  text: string
}

/** The server did not answer in time; any other failure rejects with a plain error. */
export class HttpTimeout extends Error {}

export interface NativeApp {
  /** An object of one of the app's classes. */
  create(className: string): NativeObject
}

export interface NativeObject {
  call(method: string, argument?: string | boolean): void
  /** `answered` gets what the method has to say in the end. */
  ask(method: string, answered: (text: string) => void): void
}
