import { type Object3D, Vector3 } from 'three'
import { PathOrderType } from '../core/names/MatchEnums'
import { engine } from '../engine/engine'
import type { NavPath } from './NavPath'

const POOL_SIGN = 'PathOrder'

/** A request for a path that waits for its turn. */
export class PathOrder {
  type = PathOrderType.Static
  readonly originVec = new Vector3()
  readonly targetVec = new Vector3()
  /** The walker, and whom it walks to, where they stand when the request is handled. */
  sp1: Object3D | null = null
  sp2: Object3D | null = null
  passesDoors = false
  resolve!: (path: NavPath | null) => void

  static create(): PathOrder {
    return engine.pool.take(POOL_SIGN, () => new PathOrder())
  }

  recover(): void {
    this.originVec.set(0, 0, 0)
    this.targetVec.set(0, 0, 0)
    this.sp1 = this.sp2 = null
    engine.pool.give(POOL_SIGN, this)
  }
}
