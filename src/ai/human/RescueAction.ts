import type { Vector3 } from 'three'
import type { BTGuard } from '../framework/BTNode'
import { slotsCondition } from '../framework/SlotsCondition'
import { RENEWAL, WalkAction } from '../moving/WalkAction'
import { clearTargetTreat } from './WhomToHelp'

export const TreatOrderCondition = slotsCondition({ TreatTarget: true })

/** A bot runs to where somebody who calls for help has met his ghost. Then nobody else needs to come. */
export class RescueAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    super(precondition, { renewal: RENEWAL, retries: Number.POSITIVE_INFINITY })
  }

  protected override findTarget(out: Vector3): boolean {
    const place = this.read('TreatTarget')?.memorySystem.selfEnemyPos
    if (place) out.copy(place)
    return Boolean(place)
  }

  protected override onArrive(): void {
    clearTargetTreat(this.entity)
  }

  protected override onLost(): void {
    this.onArrive()
  }
}
