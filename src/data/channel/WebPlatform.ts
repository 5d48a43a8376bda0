import { Notice } from '../../core/screen/Notice'
import { engine } from '../../engine/engine'
import { ServerApi } from '../server/ServerApi'
import { type ChannelLogin, DefaultPlatform } from './platform'

const SHORT_MS = 15
const LONG_MS = 200

/** Length of what stands in for a rewarded video. */
const VIDEO_S = 5

/** The game in a browser, without a store. */
export class WebPlatform extends DefaultPlatform {
  private isCovered = false
  private isAway = false
  private shown = () => {}
  private hidden = () => {}

  constructor() {
    super()
    engine.host.onVisibility(() => this.lookWhetherSeen())
  }

  override onShow(shown: () => void): void {
    this.shown = shown
  }

  override onHide(hidden: () => void): void {
    this.hidden = hidden
  }

  /** The device itself is the account. */
  override login(answered: (login: ChannelLogin) => void): void {
    answered({ code: 0, loginCode: ServerApi.getCacheAccountId() })
  }

  override vibrateShort(): void {
    engine.host.vibrate(SHORT_MS)
  }

  override vibrateLong(): void {
    engine.host.vibrate(LONG_MS)
  }

  /** There are no videos: the player waits for a moment instead, or goes without the reward. */
  override createRewardedVideoAd(watched: (isComplete: boolean, message?: string) => void): void {
    let left = VIDEO_S
    const text = () => `歇一歇，${left} 秒后领取奖励`
    const end = (isComplete: boolean) => {
      video.destroy()
      this.cover(false)
      if (isComplete) watched(true)
      else watched(false, '视频未观看完整')
    }
    const video = Notice.show(text(), '关闭', () => end(false))
    this.cover(true)
    engine.wall.loop(1000, video, () => {
      if (engine.host.isHidden) return
      left--
      video.lab_text.text = text()
      if (left === 0) end(true)
    })
  }

  /** As on every channel, the game stands while a video covers it. */
  private cover(isCovered: boolean): void {
    this.isCovered = isCovered
    this.lookWhetherSeen()
  }

  private lookWhetherSeen(): void {
    const isAway = engine.host.isHidden || this.isCovered
    if (isAway === this.isAway) return
    this.isAway = isAway
    if (isAway) this.hidden()
    else this.shown()
  }
}
