/*
 * Builds its two children once and forwards its own properties to them, so it keeps no second copy
 * of a path, text or font size, and the child's setter decides what is marked as changed.
 */
import { Box } from './Box'
import { Image } from './Image'
import { Label } from './Label'

/** A picture with a caption in its middle. */
export class Button extends Box {
  /**
   * Added before the caption, so at equal `zOrder` it is drawn below it.
   */
  private readonly picture = this.addChild(new Image())
  private readonly caption = this.addChild(new Label())

  constructor() {
    super()
    this.picture.left = this.picture.right = this.picture.top = this.picture.bottom = 0
    this.caption.centerX = this.caption.centerY = 0
  }

  get skin(): string {
    return this.picture.skin
  }
  set skin(path: string) {
    this.picture.skin = path
  }

  get label(): string {
    return this.caption.text
  }
  set label(text: string) {
    this.caption.text = text
  }

  get labelSize(): number {
    return this.caption.fontSize
  }
  set labelSize(size: number) {
    this.caption.fontSize = size
  }
}
