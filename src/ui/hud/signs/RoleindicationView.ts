import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'

const WIDTH = 320
/** From one tip to the other. */
const PITCH = 150

const WORDS = { fontSize: 20, color: '#efe6d2', stroke: 2, strokeColor: '#05080b' } as const

const tip = <const Name extends string>(name: Name, skin: string, text: string) =>
  ({
    type: 'Image',
    props: { var: name, skin, y: 43, anchorX: 0.5, anchorY: 0.5, visible: false },
    child: [{ type: 'Label', props: { ...WORDS, text, centerX: 0, y: 62 } }],
  }) as const

const roleindicationLayout = {
  type: 'View',
  props: { width: WIDTH, height: 100, mouseEnabled: false },
  child: [
    tip('tip1', 'gameiii/game_vision.png', '鬼看见你了'),
    tip('tip2', 'gameiii/game_hearing.png', '鬼听见你了'),
  ],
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
