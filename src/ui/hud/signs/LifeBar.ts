/*
 * Draws health as two bars over a dark ground, both fixed at the right edge. Health works out the
 * current share and the one trailing behind it, and follow turns both into widths.
 */
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { Health } from '../Health'

const WIDTH = 110
const BAR = { right: 0, top: 1, bottom: 1 } as const

const lifeBarLayout = {
  type: 'View',
  props: { width: WIDTH, height: 10, bgColor: '#05080b' },
  child: [
    { type: 'Box', props: { var: 'blue_hp', ...BAR, bgColor: '#ffffff' } },
    { type: 'Box', props: { var: 'red_hp', ...BAR, bgColor: '#e0483a' } },
  ],
} as const satisfies LayoutRecord

/** Health as a bar that ends at the right. */
export class LifeBar extends layout(lifeBarLayout) {
  readonly health = new Health()

  /**
   * With now at 0.5 and trail at 0.8 the red bar is 55 wide and the white one 88, so 33 of white
   * show at the left.
   */
  follow(share: number): void {
    this.health.follow(share)
    this.red_hp.width = WIDTH * this.health.now
    this.blue_hp.width = WIDTH * this.health.trail
  }
}
