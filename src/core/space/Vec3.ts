import { Vector3 } from 'three'
import { engine } from '../../engine/engine'

const POOL_SIGN = 'Vec3'
const make = () => new Vec3()
const constant = (x: number, y: number, z: number) => Object.freeze(new Vector3(x, y, z)) as Vector3

/**
 * A vector from the pool: take it with `create`, give it back with `recover` and never touch it again.
 * The static operations write their result into `out`, which may be one of the operands.
 */
export class Vec3 extends Vector3 {
  static readonly UP = constant(0, 1, 0)
  static readonly DOWN = constant(0, -1, 0)
  static readonly LEFT = constant(-1, 0, 0)
  static readonly RIGHT = constant(1, 0, 0)
  static readonly FORWARD = constant(0, 0, -1)
  static readonly BACK = constant(0, 0, 1)
  /** Scratch for a few lines of reckoning, never kept. */
  static readonly tempV3 = new Vector3()

  /** All zero. */
  static create(): Vec3 {
    return engine.pool.take(POOL_SIGN, make)
  }

  recover(): void {
    this.set(0, 0, 0)
    engine.pool.give(POOL_SIGN, this)
  }

  static distance(a: Vector3, b: Vector3): number {
    return a.distanceTo(b)
  }

  static distanceSquared(a: Vector3, b: Vector3): number {
    return a.distanceToSquared(b)
  }

  static dot(a: Vector3, b: Vector3): number {
    return a.dot(b)
  }

  static add<V extends Vector3>(a: Vector3, b: Vector3, out: V): V {
    return out.addVectors(a, b)
  }

  static subtract<V extends Vector3>(a: Vector3, b: Vector3, out: V): V {
    return out.subVectors(a, b)
  }

  static scale<V extends Vector3>(a: Vector3, factor: number, out: V): V {
    return out.copy(a).multiplyScalar(factor)
  }

  /** Length 1; a zero vector stays zero. */
  static normalize<V extends Vector3>(a: Vector3, out: V): V {
    return out.copy(a).normalize()
  }

  static cross<V extends Vector3>(a: Vector3, b: Vector3, out: V): V {
    return out.crossVectors(a, b)
  }
}
