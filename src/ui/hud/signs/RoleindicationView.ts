import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'

const WIDTH = 320
/** From one tip to the other. */
const PITCH = 150

const tip = <const Name extends string>(name: Name, skin: string) =>
  ({
    type: 'Image',
    props: { var: name, skin, y: 43, anchorX: 0.5, anchorY: 0.5, visible: false },
  }) as const

const roleindicationLayout = {
  type: 'View',
  props: { width: WIDTH, height: 100, mouseEnabled: false },
  child: [tip('tip1', 'gameiii/game_vision.png'), tip('tip2', 'gameiii/game_hearing.png')],
} as const satisfies LayoutRecord

/** Tells the player's human that a ghost sees him, or hears him. */
export class RoleindicationView extends layout(roleindicationLayout) {
  showRoleIndicationTip(seen = false, heard = false): void {
    const both = seen && heard ? PITCH / 2 : 0
    this.tip1.visible = seen
    this.tip2.visible = heard
    this.tip1.x = WIDTH / 2 - both
    this.tip2.x = WIDTH / 2 + both
  }
}
