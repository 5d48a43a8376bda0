/*
 * Keeps a bot running between escape points by means of two slots, the target and the arrived
 * flag. PickEscapePointAction fills them, HasEscapePointCondition reads them, and
 * MoveToEscapePointAction resets them on arrival, loss or exit.
 */
import type { Vector3 } from 'three'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { slotsCondition } from '../framework/SlotsCondition'
import { WalkAction } from '../moving/WalkAction'
import { getEscapePoint } from './whereToFlee'

// A bot runs from one place to the next, away from the ghost that it remembers.

export const HasEscapePointCondition = slotsCondition({
  TargetEscapePoint: true,
  ArriveAtTargetEscapePoint: false,
})

export class PickEscapePointAction extends BTAction {
  override execute(): BTStatus {
    const point = getEscapePoint(this.entity)
    this.write('TargetEscapePoint', point)
    // With no point to be had, the flag is set at once, so there is no walk to nowhere.
    this.write('ArriveAtTargetEscapePoint', point === null)
    return BTStatus.Running
  }
}

export class MoveToEscapePointAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    super(precondition)
  }

  override exit(): void {
    super.exit()
    // An interrupted walk also gives up its target; otherwise the old point would still be in the
    // slot afterwards.
    this.onArrive()
  }

  protected override findTarget(out: Vector3): boolean {
    const point = this.read('TargetEscapePoint')
    // Copied, so that work on out leaves the vector in the slot alone.
    if (point) out.copy(point)
    return point !== null
  }

  protected override onArrive(): void {
    this.write('TargetEscapePoint', null)
    this.write('ArriveAtTargetEscapePoint', true)
  }

  /** Another place will do. */
  protected override onLost(): void {
    this.onArrive()
  }
}
