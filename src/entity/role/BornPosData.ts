/*
 * Lends out a position with a rotation from the engine's pool, for reuse once given back.
 */
import { Vec3 } from '../../core/space/Vec3'
import { engine } from '../../engine/engine'

const POOL_SIGN = 'BornPosData'
const make = () => new BornPosData()

/** Where a role comes into the match. */
export class BornPosData {
  readonly pos = Vec3.create()
  readonly rotation = Vec3.create()

  /** All zero. */
  static create(): BornPosData {
    const data = engine.pool.take(POOL_SIGN, make)
    data.pos.set(0, 0, 0)
    data.rotation.set(0, 0, 0)
    return data
  }

  /**
   * Keep no reference afterwards: a later `create` may zero this same object for another user.
   */
  recover(): void {
    engine.pool.give(POOL_SIGN, this)
  }
}
