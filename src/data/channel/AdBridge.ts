import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { UIMgr } from '../../core/screen/UIMgr'
import { engine } from '../../engine/engine'
import type { NativeObject } from '../../engine/Host'

/** Frames for the sound to fall silent before a video begins. */
const MUTE_FRAMES = 2
/** An answer that has not come by then is lost. No video is that long, should the clock go on below it. */
const ANSWER_MS = 120_000

const NO_VIDEO = '暂时没有可播放的视频'
const NO_AD = '暂无广告,请稍后再试'

interface Outcome {
  isComplete: boolean
  message?: string
  tip?: string
}

const LOST: Outcome = { isComplete: false, message: NO_VIDEO, tip: NO_VIDEO }

/** What the app may answer to a video. */
const OUTCOMES = new Map<string, Outcome>([
  ['onAdComplete', { isComplete: true, tip: '奖励已到手' }],
  ['onAdClose', { isComplete: false, message: '视频未观看完整' }],
  ['onAdEmpty', { isComplete: false, message: NO_AD, tip: NO_AD }],
  ['onAdError', { isComplete: false, message: NO_AD, tip: NO_VIDEO }],
])

/** Ads of the Android app. Outside of it there are none. */
export class AdBridge {
  static instance: AdBridge

  bridge: NativeObject | null = null

  init(): void {
    this.bridge = engine.host.app?.create('game.NativeBridge') ?? null
  }

  showInsertAd(kind = 0): void {
    this.bridge?.call('showInsertAd', String(kind))
  }

  showOpenAd(): void {
    this.bridge?.call('showOpenAd')
  }

  showInterstitial(): void {
    this.bridge?.call('showInterstitial')
  }

  androidVideoInterstitial(): void {
    this.showInterstitial()
  }

  androidShowPicInterstitial(): void {
    this.showInsertAd()
  }

  androidBannerVisible(visible: boolean): void {
    this.bridge?.call('setBannerVisible', visible)
  }

  /** Calls back once: whether the video was watched to its end, and otherwise why not. */
  androidShowRewardVideo(watched: (isComplete: boolean, message?: string) => void): void {
    const { bridge } = this
    const finish = ({ isComplete, message, tip }: Outcome) => {
      watched(isComplete, message)
      if (tip) UIMgr.showTips(tip)
    }
    if (!bridge) {
      finish(LOST)
      return
    }
    const video = { isOver: false }
    const end = (outcome: Outcome) => {
      if (video.isOver) return
      video.isOver = true
      engine.timer.clearAll(video)
      engine.host.sound.muted = false
      finish(outcome)
      if (outcome.isComplete) EventMgr.instance.event(EventName.VideoWatched)
    }
    engine.host.sound.muted = true
    engine.timer.once(ANSWER_MS, video, end, [LOST])
    engine.timer.frameOnce(MUTE_FRAMES, video, () =>
      bridge.ask('showRewardVideo', (answer) => end(outcomeOf(answer))),
    )
  }
}

function outcomeOf(answer: string): Outcome {
  try {
    return OUTCOMES.get(JSON.parse(answer).value) ?? LOST
  } catch {
    return LOST
  }
}
