import type { Owner } from './Owners'
import { type Method, TimerQueue } from './TimerQueue'

/** Order in which a tick runs its frame loops. */
export const PHASES = ['entities', 'world', 'mode', 'hud', 'camera'] as const
export type Phase = (typeof PHASES)[number]

export const TICKS_A_SECOND = 60
export const TICK_MS = 1000 / TICKS_A_SECOND

/** A deferred call may defer another one, but no chain of them is longer than this in one tick. */
const MOST_DEFERRED = 10_000

interface FrameLoop {
  owner: Owner
  method: Method
  args: readonly unknown[]
  interval: number
  since: number
  live: boolean
  forget: () => void
}

interface Deferred {
  owner: Owner
  method: Method
  args: readonly unknown[]
  live: boolean
  forget: () => void
}

/** The match's clock. It counts ticks and stands still while the game is hidden. */
export class GameTimer extends TimerQueue {
  /** Ticks since the start. */
  tick = 0
  /** While true, `step` does nothing: loops, timers, tweens and waits all stand. */
  paused = false

  private readonly loops = new Map<Phase, FrameLoop[]>(PHASES.map((phase) => [phase, []]))
  private readonly loopOf = new WeakMap<Owner, Map<Method, FrameLoop>>()
  private deferred: Deferred[] = []

  get now(): number {
    return (this.tick * 1000) / TICKS_A_SECOND
  }

  /** Length of a tick in ms. */
  get delta(): number {
    return TICK_MS
  }

  frameOnce(frames: number, owner: Owner, method: Method, args: readonly unknown[] = []): void {
    this.replace(this.push(this.timeOfTick(frames), 0, owner, method, args))
  }

  waitFrames(frames: number, owner: Owner): Promise<void> {
    return new Promise((resolve) => {
      this.push(this.timeOfTick(frames), 0, owner, resolve, [])
    })
  }

  /** A call every `interval` ticks. The same owner and method again replace the running loop. */
  frameLoop(
    interval: number,
    owner: Owner,
    method: Method,
    args: readonly unknown[] = [],
    phase: Phase = 'mode',
  ): void {
    const loop: FrameLoop = {
      owner,
      method,
      args,
      interval: Math.max(1, interval),
      since: this.tick,
      live: true,
      forget: () => {},
    }
    loop.forget = this.owners.onClear(owner, () => this.endLoop(loop))
    let methods = this.loopOf.get(owner)
    if (!methods) {
      methods = new Map()
      this.loopOf.set(owner, methods)
    }
    const former = methods.get(method)
    if (former) this.endLoop(former)
    methods.set(method, loop)
    this.loops.get(phase)?.push(loop)
  }

  /** One call at the end of this tick (or of the next one, between ticks). */
  callLater(owner: Owner, method: Method, args: readonly unknown[] = []): void {
    const former = this.deferred.find((call) => call.live && call.owner === owner && call.method === method)
    if (former) {
      former.args = args
      return
    }
    const call: Deferred = { owner, method, args, live: true, forget: () => {} }
    call.forget = this.owners.onClear(owner, () => {
      call.live = false
    })
    this.deferred.push(call)
  }

  /** Stops one timer, frame loop or deferred call of an owner. */
  override clear(owner: Owner, method: Method): void {
    super.clear(owner, method)
    const loop = this.loopOf.get(owner)?.get(method)
    if (loop) this.endLoop(loop)
    for (const call of this.deferred) {
      if (call.owner !== owner || call.method !== method) continue
      call.live = false
      call.forget()
    }
  }

  /** Ends everything the owner and all below it hold: timers, loops, waits, tweens. */
  clearAll(owner: Owner): void {
    this.owners.clear(owner)
  }

  /** Settles with `promise`, unless the owner is cleared before: then never. */
  when<T>(promise: Promise<T>, owner: Owner): Promise<T> {
    return new Promise((resolve, reject) => {
      let live = true
      const forget = this.owners.onClear(owner, () => {
        live = false
      })
      const settle = (then: () => void) => {
        if (!live) return
        forget()
        then()
      }
      promise.then(
        (value) => settle(() => resolve(value)),
        (error) => settle(() => reject(error)),
      )
    })
  }

  /** Runs a chain of waits; an error in it is reported with its owner and ends only this chain. */
  sequence(owner: Owner, steps: () => Promise<unknown>): void {
    steps.call(owner).catch((error) => this.report(error, owner))
  }

  /** One tick. `tweens` runs between the timers that are due and the frame loops. */
  step(tweens: () => void): void {
    if (this.paused) return
    this.tick++
    this.runDue()
    tweens()
    for (const phase of PHASES) this.runLoops(phase)
    this.runDeferred()
  }

  private timeOfTick(frames: number): number {
    return ((this.tick + Math.max(1, frames)) * 1000) / TICKS_A_SECOND
  }

  private runLoops(phase: Phase): void {
    const loops = this.loops.get(phase) as FrameLoop[]
    let ended = false
    for (let i = 0; i < loops.length; i++) {
      const loop = loops[i] as FrameLoop
      if (!loop.live) ended = true
      else if (this.tick > loop.since && (this.tick - loop.since) % loop.interval === 0) {
        this.call(loop.owner, loop.method, loop.args)
      }
    }
    if (ended)
      this.loops.set(
        phase,
        loops.filter((loop) => loop.live),
      )
  }

  private runDeferred(): void {
    for (let i = 0; i < this.deferred.length; i++) {
      if (i >= MOST_DEFERRED) throw new Error('Calls deferred to the end of the tick keep deferring new ones')
      const call = this.deferred[i] as Deferred
      if (!call.live) continue
      call.live = false
      call.forget()
      this.call(call.owner, call.method, call.args)
    }
    this.deferred = []
  }

  private endLoop(loop: FrameLoop): void {
    loop.live = false
    loop.forget()
    const methods = this.loopOf.get(loop.owner)
    if (methods?.get(loop.method) === loop) methods.delete(loop.method)
  }
}
