import type { Vector3 } from 'three'
import { KeyMgr } from '../../match/keys/KeyMgr'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { RENEWAL, WalkAction } from '../moving/WalkAction'

/** Who has caught up waits until his spirit is so far ahead again. */
const AHEAD = 1

export class HasSteerPointCondition extends BTEntityPrecondition {
  override check(): boolean {
    return KeyMgr.instance.getModel(this.entity._index) !== null
  }
}

/** A bot that has nothing else to do goes where its key spirit leads. */
export class MoveToSteerPointAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    super(precondition, { renewal: RENEWAL, retries: Number.POSITIVE_INFINITY })
  }

  protected override findTarget(out: Vector3): boolean {
    const spirit = KeyMgr.instance.getModel(this.entity._index)
    // The spirits go first when a match ends.
    if (!spirit) return false
    out.copy(spirit.position)
    return out.distanceTo(this.entity.sp.position) >= AHEAD
  }

  protected override onArrive(): void {
    if (!this.findTarget(this.target)) this.stand()
  }

  protected override stand(): void {
    super.stand()
    this.onLost()
  }

  /** He has caught up with it: it need not hover until he comes. */
  protected override onLost(): void {
    KeyMgr.instance.setOut(this.entity._index)
  }
}
