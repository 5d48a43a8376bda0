import { Vector3 } from 'three'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { goAround } from './goAround'

/** Whoever has not come so far in so many ticks does not get past this way. */
const PROGRESS = 0.5
const PATIENCE = 40
/** Who has touched nobody for so many ticks is past them. */
const APART = 30

/**
 * How somebody on his path gets past others: around them on one side; where a wall is in the way, on the other;
 * and where neither works, straight on, for they may stand there long.
 */
export class WayPast {
  private readonly from = new Vector3()
  private apart = 0
  private held = 0
  /** How many of the three have failed. */
  private failed = 0
  private side = 0

  constructor(
    private readonly entity: RoleEntity,
    private readonly others: readonly RoleEntity[],
  ) {}

  reset(): void {
    this.from.copy(this.entity.sp.position)
    this.held = this.failed = this.side = 0
  }

  /** In each tick: bends his way, of length 1 and level. Who stands on its `goal` is not in it. */
  bend(way: Vector3, goal: Vector3): void {
    const { entity, from, others } = this
    this.apart = entity.overlapGroup.length > 0 ? 0 : this.apart + 1
    if (this.apart > APART) this.reset()
    else if (from.distanceTo(entity.sp.position) >= PROGRESS) {
      from.copy(entity.sp.position)
      this.held = 0
    } else if (++this.held > PATIENCE) {
      this.held = 0
      this.failed++
    }
    if (this.failed === 0) this.side = goAround(entity, others, way, goal) || this.side
    else if (this.failed === 1) goAround(entity, others, way, goal, -this.side)
  }
}
