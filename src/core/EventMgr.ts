import { EventDispatcher } from '../engine/EventDispatcher'

/** The bus for everything that one part of the game tells the others. Names: `EventName`. */
export class EventMgr extends EventDispatcher {
  static instance: EventMgr
}
