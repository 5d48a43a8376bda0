import { engine } from '../../engine/engine'

const POOL_SIGN = 'PlayerBehaviorMsg'
const make = () => new PlayerBehaviorMsg()

/** A line of the match's message feed. */
export class PlayerBehaviorMsg {
  static _id = 1

  desc = ''
  type = 1
  /** New with every use: the feed knows its lines by it. */
  id = -1

  static create(): PlayerBehaviorMsg {
    const message = engine.pool.take(POOL_SIGN, make)
    message.desc = ''
    message.type = 1
    message.id = ++PlayerBehaviorMsg._id
    return message
  }

  recover(): void {
    engine.pool.give(POOL_SIGN, this)
  }
}
