/*
 * Draws health as a ring of three pies: a dark floor, a white part for what trails behind, and a
 * coloured part for what is left. The floor is drawn once, the other two at each follow.
 */
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { Health } from '../Health'

/** It shows around a head of 60 pixels. */
const RADIUS = 37

const lifeRingLayout = {
  type: 'View',
  child: [
    { type: 'Sprite', props: { var: 'floor', runtime: 'script/component/Pie', alpha: 0.75 } },
    { type: 'Sprite', props: { var: 'bg_mask', runtime: 'script/component/Pie', fillColor: '#ffffff' } },
    { type: 'Sprite', props: { var: 'bosshp_mask', runtime: 'script/component/Pie' } },
  ],
} as const satisfies LayoutRecord

/** Below each share of health, its colour. */
const COLOURS = [
  [0.3, '#e0483a'],
  [0.6, '#f2a65a'],
  [2, '#6ccb86'],
] as const

/** Health around a head, about the node's own place. */
export class LifeRing extends layout(lifeRingLayout) {
  readonly health = new Health()

  constructor() {
    super()
    for (const pie of [this.floor, this.bg_mask, this.bosshp_mask]) pie.radius = RADIUS
    this.floor.show(0, 1)
  }

  follow(share: number): void {
    const { health, bg_mask, bosshp_mask } = this
    health.follow(share)
    // White covers just the stretch between the current share and the trailing one.
    bg_mask.show(health.now, health.trail)
    // The bounds are exclusive: exactly 0.3 is already orange. The last bound, 2, lies above a
    // full share of 1, so full health finds a colour too.
    bosshp_mask.fillColor = COLOURS.find(([below]) => health.now < below)?.[1] ?? ''
    bosshp_mask.show(0, health.now)
  }
}
