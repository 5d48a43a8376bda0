import { Vector3 } from 'three'
import { engine } from '../engine/engine'
import type { RayHit } from '../engine/scene/Physics'

const POOL_SIGN = 'RayCastOrder'

/** A cast that waits for its turn. It comes from its pool as it was: who takes it fills all of it. */
export class RayCastOrder {
  readonly origin = new Vector3()
  readonly direction = new Vector3()
  collisonGroup = 0
  collisonMask = 0
  distance = 0
  resolve!: (hit: RayHit) => void

  static create(): RayCastOrder {
    return engine.pool.take(POOL_SIGN, () => new RayCastOrder())
  }

  recover(): void {
    engine.pool.give(POOL_SIGN, this)
  }
}
