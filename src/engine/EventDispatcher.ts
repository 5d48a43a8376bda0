import { callSafely, type Method, type ReportError } from './callSafely'
import { engine } from './engine'
import type { Owner } from './Owners'

interface Listener {
  caller: Owner
  handler: Method
  args: readonly unknown[]
  once: boolean
}

const report: ReportError = (error, caller) => {
  if (!engine) throw error
  engine.host.reportError(error, caller)
}

/** For events whose payloads nobody has written down. */
// biome-ignore lint/suspicious/noExplicitAny: the handlers know what they are given
type AnyEvents = Record<string, any[]>
type Payload<Events, Name extends keyof Events> = Events[Name] extends readonly unknown[]
  ? Events[Name]
  : never
/** A single value needs no list around it. */
type Sent<List extends readonly unknown[]> = List extends readonly []
  ? []
  : List extends readonly [infer Only]
    ? [payload: Only | List]
    : number extends List['length']
      ? [payload?: unknown]
      : [payload: List]

/**
 * Calls handlers by event name, at once and in the order of their registration. The handlers run are
 * those registered when the event was raised, less those taken off meanwhile; an error in one of them does
 * not keep the others from running.
 */
export class EventDispatcher<Events extends object = AnyEvents> {
  /** Lists are never changed, only replaced: a dispatch that is under way walks the one it began with. */
  #listeners = new Map<string, readonly Listener[]>()

  /** The same caller and handler again replace the earlier registration. */
  on<Name extends keyof Events & string, Given extends readonly unknown[] = []>(
    name: Name,
    caller: Owner,
    handler: (...args: [...Given, ...Payload<Events, Name>]) => unknown,
    args?: Given,
  ): this {
    return this.#add(name, { caller, handler, args: args ?? [], once: false })
  }

  once<Name extends keyof Events & string, Given extends readonly unknown[] = []>(
    name: Name,
    caller: Owner,
    handler: (...args: [...Given, ...Payload<Events, Name>]) => unknown,
    args?: Given,
  ): this {
    return this.#add(name, { caller, handler, args: args ?? [], once: true })
  }

  off(name: keyof Events & string, caller: Owner, handler: Method): this {
    return this.#keep(name, (listener) => listener.caller !== caller || listener.handler !== handler)
  }

  /** Without a name, every listener goes. */
  offAll(name?: keyof Events & string): this {
    if (name === undefined) this.#listeners.clear()
    else this.#listeners.delete(name)
    return this
  }

  offAllCaller(caller: Owner): this {
    for (const name of [...this.#listeners.keys()]) this.#keep(name, (listener) => listener.caller !== caller)
    return this
  }

  hasListener(name: keyof Events & string): boolean {
    return this.#listeners.has(name)
  }

  /** A list payload is spread over the handler's arguments. True when anybody listened. */
  event<Name extends keyof Events & string>(name: Name, ...sent: Sent<Payload<Events, Name>>): boolean {
    const payload: unknown = sent[0]
    const listeners = this.#listeners.get(name)
    if (!listeners) return false
    const given = Array.isArray(payload) ? payload : payload === undefined ? [] : [payload]
    for (const listener of listeners) {
      const now = this.#listeners.get(name)
      if (now !== listeners && !now?.includes(listener)) continue
      if (listener.once) this.#keep(name, (other) => other !== listener)
      callSafely(report, listener.caller, listener.handler, [...listener.args, ...given])
    }
    return true
  }

  #add(name: string, listener: Listener): this {
    this.#keep(name, (other) => other.caller !== listener.caller || other.handler !== listener.handler)
    this.#listeners.set(name, [...(this.#listeners.get(name) ?? []), listener])
    return this
  }

  #keep(name: string, wanted: (listener: Listener) => boolean): this {
    const rest = this.#listeners.get(name)?.filter(wanted)
    if (rest?.length) this.#listeners.set(name, rest)
    else this.#listeners.delete(name)
    return this
  }
}
