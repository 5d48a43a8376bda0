import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { engine } from '../../engine/engine'
import { BTAction } from '../framework/BTAction'

/** Modes and HUD see that the boss is out of play once it stands still. */
const PAUSE_TICKS = 10

/** The boss has left the match. */
export class VanishAction extends BTAction {
  override enter(): void {
    const { entity } = this
    entity.canOverlap = false
    entity.stateSystem.moveV0 = 0
    EventMgr.instance.event(EventName.BossVanish, entity)
    engine.timer.callLater(this, () => {
      entity.sp.visible = false
    })
    engine.timer.frameOnce(PAUSE_TICKS, this, () => entity.setPause(true))
  }
}
