import type { Object3D } from 'three'
import { Vec3 } from '../../core/space/Vec3'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../role/RoleEntity'

const POOL_SIGN = 'RoleFallRecord'
const make = () => new RoleFallRecord()

/** Marks a human whom a ghost drains, in that human's blackboard. */
export class RoleFallRecord {
  readonly pos = new Vec3()
  entity: RoleEntity | null = null
  /** Shown on the human meanwhile. */
  effect: Object3D | null = null

  static create(): RoleFallRecord {
    return engine.pool.take(POOL_SIGN, make)
  }

  recover(): void {
    this.pos.set(0, 0, 0)
    this.entity = this.effect = null
    engine.pool.give(POOL_SIGN, this)
  }
}
