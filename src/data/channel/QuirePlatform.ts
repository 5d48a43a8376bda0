/*
 * Passes the game's ad requests on to the shared AdBridge, logging each one first. It keeps no ad
 * state of its own, so AdBridge decides when a video is over.
 */
import { ChannelId } from '../../core/names/ChannelId'
import { AdBridge } from './AdBridge'
import { DefaultPlatform } from './platform'

/** The Android app. */
export class QuirePlatform extends DefaultPlatform {
  override platType = ChannelId.Quire
  override BackStageID = '10000001'

  constructor() {
    super()
    console.info('QuirePlatform---成功引入', this)
  }

  override createRewardedVideoAd(watched: (isComplete: boolean, message?: string) => void): void {
    console.info('调用视频广告')
    AdBridge.instance.androidShowRewardVideo(watched)
  }

  override setBannerVisible(visible: boolean): void {
    console.info('拉取banner相关')
    AdBridge.instance.androidBannerVisible(visible)
  }

  androidVideoInterstitial(): void {
    console.info('拉取视频插屏广告')
    AdBridge.instance.androidVideoInterstitial()
  }

  /**
   * Reaches the app as showInsertAd with kind '0', while the video variant above becomes
   * showInterstitial.
   */
  androidShowPicInterstitial(): void {
    console.info('拉取图片插屏广告')
    AdBridge.instance.androidShowPicInterstitial()
  }
}
