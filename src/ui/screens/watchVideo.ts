import type { UIBaseView } from '../../core/screen/UIBaseView'
import { platform } from '../../data/channel/platform'

/** Screens that wait for a video. */
const waiting = new WeakSet<UIBaseView>()

/**
 * Shows a rewarded video, one at a time for each screen. Its answer counts once, and only while the screen is open.
 * Some platforms never answer.
 */
export function watchVideo(view: UIBaseView, answered: (isComplete: boolean) => void): void {
  if (waiting.has(view)) return
  waiting.add(view)
  platform.createRewardedVideoAd((isComplete) => {
    if (waiting.delete(view) && !view.destroyed) answered(isComplete)
  })
}
