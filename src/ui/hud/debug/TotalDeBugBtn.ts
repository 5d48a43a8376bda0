/*
 * A cool-down button that carries a written label instead of a picture and remembers whether it is
 * open.
 */
import { Label } from '../../../engine/display/Label'
import { CoolDownBtn } from '../buttons/CoolDownBtn'
import { SEAL } from '../buttons/SealBtn'

/** Opens and closes what only those see who make the game. */
export class TotalDeBugBtn extends CoolDownBtn {
  override rules = { cools: 'accepted', clicks: true, tells: true } as const
  private isopen = false
  private readonly name_txt = this.btn.addChild(
    Object.assign(new Label('打开'), { fontSize: 30, bold: true, color: '#e9c46a', centerX: 0, centerY: 0 }),
  )

  constructor() {
    super()
    // No setIcon call sets the mask's radius here, so it takes half the place, 64.
    this.skillMask.radius = SEAL / 2
  }

  getVisable(): boolean {
    return this.isopen
  }

  /**
   * Flips before the order is given, so a handler that asks getVisable gets the new state.
   */
  protected override onClick(): void {
    this.isopen = !this.isopen
    this.name_txt.text = this.isopen ? '关闭' : '打开'
    super.onClick()
  }
}
