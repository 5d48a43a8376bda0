import { EventDispatcher } from '../engine/EventDispatcher'
import type { Events } from './names/Events'

/** The bus for everything that one part of the game tells the others. */
export class EventMgr extends EventDispatcher<Events> {
  static instance: EventMgr
}
