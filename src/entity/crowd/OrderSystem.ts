/*
 * Keeps a queue of waiting checks, each a pair of roles with a callback, and runs the oldest on
 * each update. Order objects come from the engine's pool and return to it when they are run,
 * removed or cleared, so nobody may hold on to one after `recover`.
 */
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../role/RoleEntity'
import { WorldSystem } from './WorldSystem'

type Check = (target: RoleEntity) => void

const POOL_SIGN = 'ObserveOrder'
const make = () => new ObserveOrder()

class ObserveOrder {
  observer: RoleEntity | null = null
  target: RoleEntity | null = null
  callback: Check | null = null

  static create(observer: RoleEntity, target: RoleEntity, callback: Check): ObserveOrder {
    return Object.assign(engine.pool.take(POOL_SIGN, make), { observer, target, callback })
  }

  /**
   * Drops the references first, so that an order lying in the pool keeps no role of a finished
   * match alive.
   */
  recover(): void {
    this.observer = this.target = this.callback = null
    engine.pool.give(POOL_SIGN, this)
  }
}

/** Spreads costly checks of one role on another over the ticks: one a tick for the whole match, first come first served. */
export class OrderSystem extends WorldSystem {
  private readonly _orders: ObserveOrder[] = []

  hasOrder(observer: RoleEntity, target: RoleEntity): boolean {
    return this.placeOf(observer, target) >= 0
  }

  /** At most one for each observer and target. */
  addOrders(observer: RoleEntity, target: RoleEntity, callback: Check): void {
    if (!this.hasOrder(observer, target)) this._orders.push(ObserveOrder.create(observer, target, callback))
  }

  /**
   * Does nothing when the pair is not waiting, for instance because its check has already run.
   */
  removeOrders(observer: RoleEntity, target: RoleEntity): void {
    const place = this.placeOf(observer, target)
    if (place >= 0) this._orders.splice(place, 1)[0]?.recover()
  }

  handlerOrder(): void {
    const order = this._orders.shift()
    if (!order) return
    // Both are read before `recover` sets them to null. As the order has left the queue by then,
    // the callback may ask for the same pair again, and that goes to the end.
    const { callback, target } = order
    order.recover()
    if (target) callback?.(target)
  }

  override update(): void {
    this.handlerOrder()
  }

  override clear(): void {
    for (const order of this._orders) order.recover()
    this._orders.length = 0
  }

  private placeOf(observer: RoleEntity, target: RoleEntity): number {
    for (let place = 0; place < this._orders.length; place++) {
      const order = this._orders[place]
      if (order?.observer === observer && order.target === target) return place
    }
    return -1
  }
}
