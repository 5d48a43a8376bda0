/*
 * Makes a ghost run from whoever stands in its OtherController slot. Entering picks one refuge for
 * the whole run, and arriving or losing the way empties the slot, so that BeControlledCondition no
 * longer holds.
 */
import type { Vector3 } from 'three'
import type { Vec3 } from '../../core/space/Vec3'
import type { BTGuard } from '../framework/BTNode'
import { slotsCondition } from '../framework/SlotsCondition'
import { WalkAction, type WalkSettings } from '../moving/WalkAction'
import { bestFarPoint } from './whereToRun'

export const BeControlledCondition = slotsCondition({ OtherController: true })

/** Somebody has the ghost in his power: it runs away from him, whatever it is ordered, until it is there. */
export class ForcedMoveAction extends WalkAction {
  private refuge: Vec3 | null = null

  constructor(precondition: BTGuard, settings: WalkSettings = {}) {
    // The caller's settings are spread last, so a retries value given there replaces the 3.
    super(precondition, { retries: 3, ...settings })
  }

  override enter(): void {
    const { stateSystem } = this.entity
    const controller = this.read('OtherController')
    // Chosen before the base walk starts, so that findTarget has its goal; without a controller it
    // becomes null and findTarget reports no target.
    this.refuge = controller && bestFarPoint(this.entity, controller)
    stateSystem.moveV0 = 0
    stateSystem.ismoveToForcedChangePoint = true
    super.enter()
  }

  override exit(): void {
    super.exit()
    this.entity.stateSystem.ismoveToForcedChangePoint = false
  }

  protected override findTarget(out: Vector3): boolean {
    if (this.refuge) out.copy(this.refuge)
    return this.refuge !== null
  }

  protected override onArrive(): void {
    this.write('OtherController', null)
  }

  protected override onLost(): void {
    this.write('OtherController', null)
  }
}
