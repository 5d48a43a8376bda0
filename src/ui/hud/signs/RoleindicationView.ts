import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { GameMgr } from '../../../match/GameMgr'
import { placeOf } from './border'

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

/** At both ends of the screen, for the heads and their names. */
const MARGIN = 200
/** Half of a tip, and where the last line of one ends. */
const HALF = 75
const DEPTH = 100
/** A ghost, half of its width as a share of its height, and half of the sign that may stand over its head. */
const HEIGHT = 2.2
const SLIM = 0.35
const SIGN = 42
/** Share of the way that is left, made in each tick. */
const GLIDE = 0.2

const head = { x: 0, y: 0 }
const feet = { x: 0, y: 0 }

/** Tells the player's human that a ghost sees him, or hears him. It stands beside that ghost, not on it. */
export class RoleindicationView extends layout(roleindicationLayout) {
  showRoleIndicationTip(seen = false, heard = false): void {
    const both = seen && heard ? PITCH / 2 : 0
    const glide = this.tip1.visible || this.tip2.visible ? GLIDE : 1
    this.tip1.visible = seen
    this.tip2.visible = heard
    this.tip1.x = WIDTH / 2 - both
    this.tip2.x = WIDTH / 2 + both
    const { centerX: at = 0 } = this
    if (seen || heard) this.centerX = at + glide * (this.findRoom(HALF + both) - at)
  }

  /** How far from the middle of the screen it covers no ghost. */
  private findRoom(half: number): number {
    const { mapMgr, monsterCampEntitys } = GameMgr.instance
    const { parent } = this
    if (!parent) return 0
    const middle = parent.width / 2
    const most = middle - MARGIN - half
    let aside = 0
    for (const { sp } of monsterCampEntitys) {
      if (!sp.visible || !placeOf(sp, HEIGHT, mapMgr.camera, parent, head)) continue
      placeOf(sp, 0, mapMgr.camera, parent, feet)
      if (head.y - SIGN > this.y + DEPTH || feet.y < this.y) continue
      const room = half + Math.max(SIGN, SLIM * (feet.y - head.y))
      const away = middle + aside - head.x
      if (Math.abs(away) >= room) continue
      const way = away < 0 ? -room : room
      aside = head.x - middle + way
      // There is more room at its other side.
      if (Math.abs(aside) > most) aside -= 2 * way
    }
    return Math.min(most, Math.max(-most, aside))
  }
}
