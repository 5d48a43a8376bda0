import type { Owner } from './Owners'
import type { Method } from './TimerQueue'

interface Listener {
  caller: Owner
  handler: Method
  args: readonly unknown[]
  once: boolean
}

/**
 * Calls handlers by event name, at once and in the order of their registration. The handlers run are
 * those registered when the event was raised, less those taken off meanwhile.
 */
export class EventDispatcher {
  private listeners = new Map<string, Listener[]>()

  on(name: string, caller: Owner, handler: Method, args: readonly unknown[] = []): this {
    return this.add(name, { caller, handler, args, once: false })
  }

  once(name: string, caller: Owner, handler: Method, args: readonly unknown[] = []): this {
    return this.add(name, { caller, handler, args, once: true })
  }

  off(name: string, caller: Owner, handler: Method): this {
    return this.keep(name, (listener) => listener.caller !== caller || listener.handler !== handler)
  }

  /** Without a name, every listener goes. */
  offAll(name?: string): this {
    if (name === undefined) this.listeners = new Map()
    else this.listeners.delete(name)
    return this
  }

  offAllCaller(caller: Owner): this {
    for (const name of [...this.listeners.keys()]) this.keep(name, (listener) => listener.caller !== caller)
    return this
  }

  hasListener(name: string): boolean {
    return this.listeners.has(name)
  }

  /** A list payload is spread over the handler's arguments. */
  event(name: string, payload?: unknown): boolean {
    const listeners = this.listeners.get(name)
    if (!listeners) return false
    const given = Array.isArray(payload) ? payload : payload === undefined ? [] : [payload]
    for (const listener of [...listeners]) {
      if (!this.listeners.get(name)?.includes(listener)) continue
      if (listener.once) this.keep(name, (other) => other !== listener)
      listener.handler.apply(listener.caller, [...listener.args, ...given])
    }
    return true
  }

  private add(name: string, listener: Listener): this {
    // A new list each time: a dispatch that is under way walks the old one.
    this.listeners.set(name, [...(this.listeners.get(name) ?? []), listener])
    return this
  }

  private keep(name: string, wanted: (listener: Listener) => boolean): this {
    const rest = (this.listeners.get(name) ?? []).filter(wanted)
    if (rest.length > 0) this.listeners.set(name, rest)
    else this.listeners.delete(name)
    return this
  }
}
