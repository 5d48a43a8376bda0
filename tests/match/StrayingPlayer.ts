import type { Vector3 } from 'three'
import type { Point } from '../../src/engine/display/PlacedNode'
import type { Picture } from './Eyes'
import { ScreenPlayer } from './ScreenPlayer'

/** In each look at the screen. */
const WHIM = 1 / 40
const RUN = 15
const NEAR = 2
const REST_MS = 120_000
/** Who cannot get so far gives up. */
const LONGEST_RUN_MS = 8000

/** Does at random moments what nobody told him: runs off, stands for two minutes, taps every button. */
export class StrayingPlayer extends ScreenPlayer {
  private until = 0
  private aim: Vector3 | null = null
  /** Where he will tap next. */
  private readonly plans: Point[] = []

  protected override useHand(pad: Picture | undefined, self: Vector3 | null): void {
    if (this.now >= this.until) super.useHand(pad, self)
    const [plan] = this.plans
    if (plan && this.thumbs.tap(plan)) this.plans.shift()
    if (!pad || this.now < this.until || this.chance.next() > WHIM) return
    const whim = Math.floor(this.chance.next() * 3)
    if (whim === 0 && self) {
      this.aim = this.ahead(self, this.chance.next() * 360, RUN)
      this.until = this.now + LONGEST_RUN_MS
    } else if (whim === 1) this.until = this.now + REST_MS
    else this.plans.push(...this.eyes.named('gameiii/game_').map(({ middle }) => middle))
  }

  protected override chooseGoal(self: Vector3, pad: Picture): Vector3 | null {
    if (this.now >= this.until) this.aim = null
    if (this.aim && self.distanceTo(this.aim) < NEAR) this.until = 0
    return this.now < this.until ? (this.aim ?? self) : super.chooseGoal(self, pad)
  }
}
