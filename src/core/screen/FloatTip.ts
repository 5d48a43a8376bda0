/*
 * Shows a framed line of text that pops up, holds and fades. The text is set first, then `play`
 * starts growth and fade together and calls `done` once the fade ends; the tip does not remove
 * itself.
 */
import { Image } from '../../engine/display/Image'
import { Label } from '../../engine/display/Label'
import { Sprite } from '../../engine/display/Sprite'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'

const WIDTH = 650
const HEIGHT = 94
const GROW_MS = 200
const FADE_MS = 1000
const HOLD_MS = 1000

/** A line of text that stands over all screens for a moment. */
export class FloatTip extends Sprite {
  private readonly label = new Label()

  constructor() {
    super()
    const floor = new Image('game/tip_floor.png')
    for (const node of [this, floor, this.label]) {
      node.width = WIDTH
      node.height = HEIGHT
    }
    this.addChild(floor)
    this.addChild(this.label)
    this.anchorX = this.anchorY = 0.5
    Object.assign(this.label, {
      fontSize: 34,
      color: '#f3ead6',
      stroke: 4,
      strokeColor: '#12161c',
      align: 'center',
      valign: 'middle',
    })
  }

  get text(): string {
    return this.label.text
  }
  set text(text: string) {
    this.label.text = text
  }

  /** Stands for `holdMs`, then fades away. */
  play(done: () => void, holdMs = 0): void {
    // Starting values are set anew, because an earlier run leaves `alpha` at 0.
    this.scaleX = this.scaleY = 0.8
    this.alpha = 1
    engine.tweens.to(this, { scaleX: 1, scaleY: 1 }, GROW_MS, { ease: Ease.backOut })
    // The delay counts from the start of `play`, so it includes the 200 ms of growth. With
    // `holdMs` 0 the default applies, and `done` comes after about 1000 + 1000 = 2000 ms.
    engine.tweens.to(this, { alpha: 0 }, FADE_MS, {
      delay: holdMs || HOLD_MS,
      ease: Ease.sineIn,
      complete: done,
    })
  }
}
