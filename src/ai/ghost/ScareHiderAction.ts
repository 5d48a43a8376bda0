/*
 * Once it is known where the player hides, the ghost walks to a look point of that place, and its
 * arrival starts the second half of the same action. A flag passes control from the inherited walk
 * to the looking, which only turns the ghost towards its target while a timer starts the clip.
 * Since looking returns Running in every tick, the action does not end itself.
 */
import type { Vector3 } from 'three'
import { EntityType } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import { worldPosition } from '../../engine/scene/transform'
import { BTStatus } from '../framework/BTEnums'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { WalkAction } from '../moving/WalkAction'
import { playClip } from './playClip'

const LOOK = 'look'
const LOOK_MS = 1500
const AT_POINT = 0.3

/** The player hides from this ghost, and it knows where. */
export class TargetHidingCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { target } = this.entity.hatredSystem
    if (!target?.isMainRole || target.stateSystem.isDead || !target.stateSystem.isHide) return false
    const place = target.bttree.database.getDataByName('TargetHidePoint')
    // A place marked isSafe fails the check just as a missing one does.
    return Boolean(place && !place.isSafe)
  }
}

/** A small ghost goes to the player's hiding place, and after a while it looks in. */
export class ScareHiderAction extends WalkAction {
  private isLooking = false

  constructor() {
    super(null, { radius: AT_POINT, passesDoors: true })
  }

  override enter(): void {
    // The flag outlives a run, so it is cleared before the walk starts; left true, execute would
    // skip the walking and look at once.
    this.isLooking = false
    super.enter()
  }

  protected override findTarget(out: Vector3): boolean {
    const { hatredSystem, roleData } = this.entity
    const place = hatredSystem.target?.bttree.database.getDataByName('TargetHidePoint')
    if (!place) return false
    worldPosition(roleData.type === EntityType.Boss ? place.bossLookPoint : place.lookPoint, out)
    return true
  }

  override execute(): BTStatus {
    if (!this.isLooking) return super.execute()
    const { hatredSystem, stateSystem } = this.entity
    if (hatredSystem.target) stateSystem.AiPickPropRotationEuler(hatredSystem.target.sp.position)
    return BTStatus.Running
  }

  protected override onArrive(): void {
    this.isLooking = true
    this.entity.stateSystem.isMove = false
    this.clips.stand()
    // The clip waits 1500 ms after the ghost has stopped; meanwhile execute keeps it facing the
    // target.
    engine.timer.once(LOOK_MS, this, () => playClip(this.entity, LOOK))
  }

  /** From afar it looks as well. */
  protected override onLost(): void {
    this.onArrive()
  }
}
