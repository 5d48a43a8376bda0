/*
 * Walks a role to the place of the soul in its `TargetTreasure` slot, as it was when the walk
 * began. Arrival sets a flag that hands over to the ritual actions; a lost soul empties the slot,
 * so the order ends. The claim with `take` is left to `RitualAction.enter`.
 */
import type { Vector3 } from 'three'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Placement } from '../../data/tables/maps'
import { setTarget } from '../../entity/memory/claims'
import { isTaken } from '../../entity/memory/MState'
import { SelectState } from '../../entity/things/MapObjectState'
import type { BTGuard } from '../framework/BTNode'
import { WalkAction, type WalkSettings } from '../moving/WalkAction'

/** A role goes to the soul on its blackboard, and leaves it to others when somebody is there first. */
export class MoveToTreasureAction extends WalkAction {
  /** Where the soul waited when the role set out. */
  private place: Placement | null = null

  constructor(precondition: BTGuard | null, settings: WalkSettings = {}) {
    const radius = CfgMgr.instance.getGlobalCfg().distance_exorcise.value
    // Caller settings are spread last, so a `radius` or `retries` given there replaces these
    // defaults.
    super(precondition, { radius, retries: 3, ...settings })
  }

  override enter(): void {
    // Set before `super.enter()`, so that `findTarget` can't answer with the place of an earlier
    // walk.
    this.place = this.read('TargetTreasure')?.enterPointCfg ?? null
    super.enter()
  }

  protected override findTarget(out: Vector3): boolean {
    if (this.place) out.set(...this.place.position)
    return this.place !== null
  }

  protected override isGone(): boolean {
    const box = this.read('TargetTreasure')
    // An empty slot gives undefined, which differs from any `place`, even null; so `box.record` is
    // not touched without a box. A soul that now waits elsewhere counts as gone too.
    if (box?.enterPointCfg !== this.place || box.record.state === SelectState.NonSelect) return true
    return isTaken(box.record, this.entity)
  }

  protected override onArrive(): void {
    // `TreasureOrderCondition` wants this flag false and `AtTreasureCondition` wants it true: this
    // write moves the role from walking to working.
    this.write('ArriveAtTargetTreasure', true)
  }

  protected override onLost(): void {
    setTarget(this.entity, 'TargetTreasure', null)
  }
}
