/*
 * Shows, breathes and plays the numbered texts and fingers of the guide overlay. The number given
 * by a caller becomes a field name in `member`, so 3 leads to `guide_txt3`, `ani3` or `cAni3`.
 * `resetView` closes the overlay as a whole, while `hideItems` leaves its frame as it is.
 */
import { LTween } from '../../core/screen/LTween'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import { layout } from '../../engine/layout/layout'
import { Timeline } from '../../engine/layout/Timeline'
import { guideViewLayout } from '../layouts/guideViewLayout'
import { UIAniUtil } from './UIAniUtil'

type Finger = DisplayNode & { ani1: Timeline }

/** The overlay of the first match. Its items go by numbers; one that is not there is passed over. */
export class GuideView extends layout(guideViewLayout) {
  item(n: number): DisplayNode | undefined {
    return this.member(`guide_txt${n}`)
  }

  showItem(n: number, show: boolean): void {
    const item = this.item(n)
    if (item) item.visible = show
  }

  breathe(n: number, on: boolean): void {
    const item = this.item(n)
    if (!item) return
    if (on) UIAniUtil.breatheTween(item)
    else LTween.clearAll(item)
  }

  playAni(n: number, on: boolean, loop = true): void {
    playOrStop(this.member<Timeline>(`ani${n}`), on, loop)
  }

  playFinger(n: number, on: boolean, loop = true): void {
    playOrStop(this.member<Finger>(`cAni${n}`)?.ani1, on, loop)
  }

  /** Hidden, with nothing shown or moving in it. */
  resetView(): void {
    this.visible = this.skip_box.visible = this.bg.visible = false
    this.hideItems()
  }

  hideItems(): void {
    // Goes by the fields of the view itself, so a new layout member is reset only if it is a
    // Timeline or its name has one of these prefixes.
    for (const [name, member] of Object.entries(this)) {
      if (member instanceof Timeline) member.stop()
      else if (name.startsWith('guide_txt')) member.visible = false
      else if (name.startsWith('cAni')) member.ani1.stop()
    }
  }

  private member<T = DisplayNode>(name: string): T | undefined {
    return (this as unknown as Record<string, T | undefined>)[name]
  }
}

function playOrStop(timeline: Timeline | undefined, on: boolean, loop: boolean): void {
  // Asking for the state it is already in does nothing: a repeated call neither starts the run
  // over nor changes `loop`.
  if (!timeline || timeline.isPlaying === on) return
  if (on) timeline.play(0, loop)
  else timeline.stop()
}
