import { Vector3 } from 'three'
import type { Picture } from './Eyes'
import { ScreenPlayer } from './ScreenPlayer'

/** In each look at the screen. */
const WHIM = 1 / 40
const RUN = 15
const REST_MS = 120_000
/** Who cannot get so far gives up. */
const LONGEST_RUN_MS = 8000

/** Does at random moments what nobody told him: runs off, stands for two minutes, taps every button. */
export class StrayingPlayer extends ScreenPlayer {
  private until = 0
  private way: number | null = null
  private readonly from = new Vector3()

  protected override useHand(pad: Picture | undefined): void {
    if (this.now >= this.until) super.useHand(pad)
    if (!pad || this.now < this.until || this.chance.next() > WHIM) return
    const self = this.findSelf()
    const whim = Math.floor(this.chance.next() * 3)
    if (whim === 0 && self) {
      this.way = this.chance.next() * 360
      this.from.copy(self)
      this.until = this.now + LONGEST_RUN_MS
    } else if (whim === 1) this.until = this.now + REST_MS
    else for (const { middle } of this.eyes.named('gameiii/game_')) this.plan(middle)
  }

  protected override chooseWay(pad: Picture): number | undefined {
    if (this.now >= this.until) this.way = null
    const self = this.findSelf()
    if (this.way !== null && self && self.distanceTo(this.from) > RUN) this.until = 0
    return this.now < this.until ? (this.way ?? undefined) : super.chooseWay(pad)
  }
}
