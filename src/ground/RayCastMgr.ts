import { Ray, Vector3 } from 'three'
import { CollisionGroup } from '../core/names/CollisionGroup'
import { engine } from '../engine/engine'
import { RayHit } from '../engine/scene/Physics'
import { RayCastOrder } from './RayCastOrder'

const ENDLESS = 2147483647

/** Between the storeys: walls above it are the upper storey's. */
const UPPER_STOREY = 2.5

const way = new Vector3()

/** Every ray of a match. One ray and one result serve all casts at once, so a cast makes nothing. */
export class RayCastMgr {
  static instance: RayCastMgr

  /** Queued casts worked off in one tick. */
  static ordersPerFrame = 5

  /** Filled by the caller just before `rayCastSync`; the direction may have any length. */
  readonly ray = new Ray()
  /** Of the last cast, until the next one. */
  readonly outHitResult = new RayHit()

  private readonly _orders: RayCastOrder[] = []

  /** Walls that stop who stands at this height. */
  static wallMask(y: number): number {
    return y > UPPER_STOREY ? CollisionGroup.Wall2_3 : CollisionGroup.Wall1_3
  }

  /** Only what stands in this scene is hit from now on. */
  setSimulation(scene: typeof engine.physics.scene): void {
    engine.physics.scene = scene
  }

  /** Casts `ray`. Always pass a mask: no collider is in the default group. */
  rayCastSync(
    group: number = CollisionGroup.AllFilter,
    mask: number = CollisionGroup.Default,
    distance = ENDLESS,
  ): RayHit {
    const { ray, outHitResult } = this
    engine.physics.rayCast(ray.origin, ray.direction, distance, group, mask, outHitResult)
    return outHitResult
  }

  /** Casts from one point to another and leaves `ray` alone. */
  rayCastFromTo(
    from: Vector3,
    to: Vector3,
    group: number = CollisionGroup.AllFilter,
    mask: number = CollisionGroup.AllFilter,
  ): RayHit {
    way.subVectors(to, from)
    engine.physics.rayCast(from, way, way.length(), group, mask, this.outHitResult)
    return this.outHitResult
  }

  /** Casts `ray` as it is now in one of the next ticks; the answer is a result of its own. */
  rayCastASync(
    group: number = CollisionGroup.AllFilter,
    mask: number = CollisionGroup.AllFilter,
    distance = ENDLESS,
  ): Promise<RayHit> {
    return new Promise((resolve) => {
      const order = RayCastOrder.create()
      order.origin.copy(this.ray.origin)
      order.direction.copy(this.ray.direction)
      order.collisonGroup = group
      order.collisonMask = mask
      order.distance = distance
      order.resolve = resolve
      engine.timer.once(1, order, () => this._orders.push(order))
    })
  }

  /** Begins to work off queued casts, also those that were left when it stopped. */
  startCheckOrder(): void {
    engine.timer.frameLoop(1, this, this.processOrders, [], 'world')
  }

  stopCheckOrder(): void {
    engine.timer.clear(this, this.processOrders)
  }

  private processOrders(): void {
    for (const order of this._orders.splice(0, RayCastMgr.ordersPerFrame)) {
      const { origin, direction, distance, collisonGroup, collisonMask } = order
      const hit = new RayHit()
      engine.physics.rayCast(origin, direction, distance, collisonGroup, collisonMask, hit)
      order.resolve(hit)
      order.recover()
    }
  }
}
