import type { Vector3 } from 'three'
import type { Picture, Thing } from './Eyes'
import { ScreenPlayer } from './ScreenPlayer'

const STRIKE = 'game_shanye_'
const REACH = 6
const WRAITH = /^r_5/

/** Turns on every wraith that he sees in reach, and strikes it as often as he can. */
export class StrikingPlayer extends ScreenPlayer {
  protected override useHand(pad: Picture | undefined, self: Vector3 | null): void {
    if (self && this.findWraith(self))
      for (const { middle } of this.eyes.named(STRIKE)) this.thumbs.tap(middle)
    super.useHand(pad, self)
  }

  protected override chooseGoal(self: Vector3, pad: Picture): Vector3 | null {
    return this.findWraith(self)?.place ?? super.chooseGoal(self, pad)
  }

  private findWraith(self: Vector3): Thing | undefined {
    return this.eyes.things.find(({ name, place }) => WRAITH.test(name) && place.distanceTo(self) < REACH)
  }
}
