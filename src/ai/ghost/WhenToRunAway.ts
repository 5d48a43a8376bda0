import { isAhead } from '../../combat/inReach'
import { engine } from '../../engine/engine'
import { BTChoice } from '../framework/BTChoice'
import { strikeRange, VIEW_HALF_ANGLE } from './stalking'
import { getNearFarPoint } from './whereToRun'

/** The wraith runs from a look for so long. */
const FLIGHT_MS = 1500

/** Whom the wraith stalks looks at it: it runs out of his reach, for a while at least. */
export class WhenToRunAway extends BTChoice {
  private until = 0

  protected override choose(): void {
    if (engine.timer.now < this.until && this.read('nearFarPoint')) return
    this.write('nearFarPoint', null)
    const stalked = this.read('SneakAttAckRole')
    const range = strikeRange() + 1
    if (!stalked || !isAhead(stalked, this.entity, range, VIEW_HALF_ANGLE)) return
    this.write('nearFarPoint', getNearFarPoint(this.entity, range))
    this.until = engine.timer.now + FLIGHT_MS
  }
}
