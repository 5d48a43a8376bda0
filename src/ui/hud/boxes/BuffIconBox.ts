import { Box } from '../../../engine/display/Box'
import { Image } from '../../../engine/display/Image'
import { Pie } from '../Pie'

const MOST = 10
const SIZE = 34
const PITCH = 47

/** What works on the player's human, side by side. Places count from 1. */
export class BuffIconBox extends Box {
  private readonly icons = Array.from({ length: MOST }, (_, place) => {
    const icon = this.addChild(new Image())
    const used = icon.addChild(new Pie())
    icon.width = icon.height = SIZE
    icon.x = place * PITCH + (PITCH - SIZE) / 2
    icon.visible = false
    used.x = used.y = used.radius = SIZE / 2
    used.alpha = 0.6
    return { icon, used }
  })

  constructor() {
    super()
    this.height = SIZE
    this.setBuffNum(0)
  }

  setBuffNum(count: number): void {
    this.width = Math.min(count, MOST) * PITCH
    for (const [place, { icon }] of this.icons.entries()) icon.visible = place < count
  }

  setBuffIcon(place: number, picture: string): void {
    const buff = this.icons[place - 1]
    if (buff) buff.icon.skin = picture
  }

  /** The share of its time that has passed is dark. */
  setBuffMaskPro(place: number, share: number): void {
    this.icons[place - 1]?.used.show(0, share)
  }
}
