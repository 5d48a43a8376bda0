import { ChannelId } from '../../core/names/ChannelId'

/** What a channel says of the device. */
interface SystemInfo {
  /** "PC" on a desktop computer. */
  brand: string
  model: string
  /** Name and version of the operating system. */
  system: string
  /** How fast the device is; below 1 when the channel does not know. */
  benchmarkLevel: number
}

/** What a channel's login found; which of the codes is there depends on the channel. */
export interface ChannelLogin {
  /** 0 for success. */
  code: number
  loginCode?: string
  token?: string
  vexacode?: { loginToken: string; code: string }
}

/** A player of one sound that the channel brings along. */
export interface ChannelAudio {
  src: string
  /** 0 to 1. */
  volume: number
  play(): void
  stop(): void
}

/** The services of a channel. Its adapter extends this and replaces what the channel offers. */
export class DefaultPlatform {
  platType: number = ChannelId.None
  /** The game's number in the back office. */
  BackStageID = '10000000'
  appId = ''
  hasVideo = true

  /** The callback runs when the channel has answered: never, where there is no login. */
  login(_answered: (login: ChannelLogin) => void): void {}
  /** What the channel does with its start parameters. */
  onLaunch(): object {
    return {}
  }
  /** `shown` runs whenever the game is seen again. */
  onShow(_shown: () => void): void {}
  onHide(_hidden: () => void): void {}
  closeApp(): void {}
  checkUpdate(): void {}
  getSystemInfoSync(): SystemInfo | null {
    return { brand: 'PC', model: 'web', system: 'web', benchmarkLevel: 100 }
  }
  /** Where the channel's own buttons lie over the game. */
  getMenuButtonRect(): { top: number; left: number; width: number; height: number } | null {
    return null
  }
  /** Resources that the channel delivers apart. `progress` gets a fraction or a percentage. */
  async loadSubpackage(_name: string, _progress: (done: number) => void): Promise<void> {}

  /** Calls back once: whether the video was watched to its end, and otherwise perhaps why not. */
  createRewardedVideoAd(_watched: (isComplete: boolean, message?: string) => void): void {}
  createInterstitialAd(closed: (isShown: boolean) => void): void {
    closed(true)
  }
  setBannerVisible(_visible: boolean): void {}
  /** Native ads in three places, 0 to 2. */
  createCustomAd(_loaded: () => void, _slot: number): void {}
  setCustomAdVisible(_visible: boolean, _slot: number): void {}

  share(_options: object): void {}
  vibrateShort(): void {}
  vibrateLong(): void {}
  /** None where the engine's own sound serves. */
  createInnerAudioContext(): ChannelAudio | null {
    return null
  }
  createVideo(): null {
    return null
  }
  createUserInfoButton(): null {
    return null
  }
  startRecorder(started: (isStarted: boolean) => void): void {
    started(true)
  }
  setUserCloudStorage(_values: object): void {}
  channelTrackEvent(_code: string, _value?: string): void {}
}

/** The channel on which each flag of the platform is up. */
const FLAGS = {
  isNone: ChannelId.None,
  isFennet: ChannelId.Fennet,
  isMossel: ChannelId.Mossel,
  isDrumlin: ChannelId.Drumlin,
  isPellix: ChannelId.Pellix,
  isSorrel: ChannelId.Sorrel,
  isHarrow: ChannelId.Harrow,
  isQuire: ChannelId.Quire,
  // What the game does in a way of its own there
  isAdBridgeChannel: ChannelId.Quire,
  isCustomAdChannel: ChannelId.Mossel,
  isLoaderBoostChannel: ChannelId.Pellix,
  isQuickGameChannel: ChannelId.Harrow,
} as const

type Platform = DefaultPlatform & { readonly [Flag in keyof typeof FLAGS]: boolean }

/** The channel that the game runs on. Start-up sets it. */
export let platform: Platform

/** Completes what a channel offers. */
export function installPlatform(channel: Partial<DefaultPlatform> = {}): void {
  const defaults = new DefaultPlatform() as unknown as Record<string, unknown>
  const names = [...Object.keys(defaults), ...Object.getOwnPropertyNames(DefaultPlatform.prototype)]
  const lacking = names.filter((name) => !(name in channel)).map((name) => [name, defaults[name]])
  platform = Object.assign(channel, Object.fromEntries(lacking))
  const flags = Object.entries(FLAGS).map(([flag, id]) => [flag, platform.platType === id])
  Object.assign(platform, Object.fromEntries(flags))
}
