import { callSafely, type Method } from './callSafely'
import type { Owner } from './Owners'
import { FINEST_MS, PlannedCall, TimerQueue } from './TimerQueue'

/** Order in which a tick runs its frame loops. */
const PHASES = ['input', 'entities', 'world', 'mode', 'hud', 'camera'] as const
export type Phase = (typeof PHASES)[number]

export const TICKS_A_SECOND = 60
/** Too long by less than the finest part: what takes a number of ticks is over in the last of them, not in the next. */
export const TICK_MS = Math.ceil(1000 / TICKS_A_SECOND / FINEST_MS) * FINEST_MS

/** Deferred calls may defer others. Beyond so many in one tick they are taken for a circle. */
const MOST_DEFERRED = 10_000

class FrameLoop extends PlannedCall {
  interval = 1
  since = 0
}

/** The match's clock. It counts ticks and stands still while the game is hidden. */
export class GameTimer extends TimerQueue {
  /** Ticks since the start. */
  tick = 0
  /** While true, `step` does nothing: loops, timers, tweens and waits all stand. */
  paused = false

  private readonly loops: Record<Phase, FrameLoop[]> = {
    input: [],
    entities: [],
    world: [],
    mode: [],
    hud: [],
    camera: [],
  }
  private deferred: PlannedCall[] = []
  private readonly deferredOf = new Map<Owner, Map<Method, PlannedCall>>()

  get now(): number {
    return this.tick * TICK_MS
  }

  /** Length of the last tick in ms. */
  get delta(): number {
    return TICK_MS
  }

  /** One call after so many ticks. */
  frameOnce(frames: number, owner: Owner, method: Method, args: readonly unknown[] = []): void {
    this.once(Math.max(1, frames) * TICK_MS, owner, method, args)
  }

  waitFrames(frames: number, owner: Owner): Promise<void> {
    return this.wait(Math.max(1, frames) * TICK_MS, owner)
  }

  /** A call every `interval` ticks. The same owner and method again replace what is running. */
  frameLoop(
    interval: number,
    owner: Owner,
    method: Method,
    args: readonly unknown[] = [],
    phase: Phase = 'mode',
  ): void {
    const loop = new FrameLoop(this, owner, method, args)
    loop.interval = Math.max(1, interval)
    loop.since = this.tick
    this.owners.hold(owner, loop)
    this.replace(loop)
    this.loops[phase].push(loop)
  }

  /** One call at the end of this tick, or of the next one between ticks, however often it is asked for. */
  callLater(owner: Owner, method: Method, args: readonly unknown[] = []): void {
    let calls = this.deferredOf.get(owner)
    if (!calls) {
      calls = new Map()
      this.deferredOf.set(owner, calls)
    }
    const former = calls.get(method)
    if (former?.live) {
      former.args = args
      return
    }
    const call = new PlannedCall(this, owner, method, args)
    calls.set(method, call)
    this.owners.hold(owner, call)
    this.deferred.push(call)
  }

  /** Stops the timer, frame loop or deferred call of this owner and method. */
  override clear(owner: Owner, method: Method): void {
    super.clear(owner, method)
    this.deferredOf.get(owner)?.get(method)?.end()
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
      const settle = (goOn: () => void) => {
        if (!live) return
        forget()
        this.waits.settle(owner, goOn)
      }
      promise.then(
        (value) => settle(() => resolve(value)),
        (error) => settle(() => reject(error)),
      )
    })
  }

  /** Runs a chain of waits; an error in it is reported with its owner and ends only this chain. */
  sequence(owner: Owner, steps: () => Promise<unknown>): void {
    callSafely(this.report, owner, steps)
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

  private runLoops(phase: Phase): void {
    const loops = this.loops[phase]
    let ended = false
    // One that is registered meanwhile stands at the end and has its first beat after this tick.
    for (const loop of loops) {
      const age = this.tick - loop.since
      if (!loop.live) ended = true
      else if (age > 0 && age % loop.interval === 0) this.run(loop)
    }
    if (ended) this.loops[phase] = loops.filter((loop) => loop.live)
  }

  private runDeferred(): void {
    if (this.deferred.length === 0) return
    let done = 0
    for (; done < this.deferred.length && done < MOST_DEFERRED; done++) {
      const call = this.deferred[done] as PlannedCall
      if (!call.live) continue
      call.end()
      this.run(call)
    }
    this.deferred.splice(0, done)
    const next = this.deferred[0]
    if (next)
      this.report(new Error('Calls deferred to the end of a tick defer others without end'), next.owner)
    else this.deferredOf.clear()
  }
}
