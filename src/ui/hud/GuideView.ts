import { layout } from '../../engine/layout/layout'
import { guideViewLayout } from '../layouts/guideViewLayout'

/** The overlay of the first match. */
export class GuideView extends layout(guideViewLayout) {
  resetView(): void {
    this.visible = false
  }
}
