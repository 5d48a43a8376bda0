import { callSafely, type Method, type ReportError } from './callSafely'
import type { Holding, Owner, Owners } from './Owners'
import type { Waits } from './Waits'

/**
 * Times are whole numbers of this part of a millisecond. It is a power of two, so their sums and differences are
 * exact: what lasts as long ends in the same tick and goes through the same numbers, whenever it began.
 */
export const FINEST_MS = 2 ** -24

/** A call to come, held by its owner until it is over. */
export class PlannedCall implements Holding {
  live = true

  constructor(
    private readonly queue: TimerQueue,
    readonly owner: Owner,
    readonly method: Method,
    public args: readonly unknown[],
  ) {}

  end(): void {
    this.queue.drop(this)
  }
}

class Timer extends PlannedCall {
  /** Place in the heap; -1 once it was taken out. */
  place = -1
  due = 0
  begun = 0
  /** 0 for a single call. */
  beat = 0
  order = 0
}

/** Calls in order of time, each held by its owner. The clock behind it is the subclass's. */
export abstract class TimerQueue {
  /** A binary heap: each timer is due no later than the two at twice its place, plus 1 and plus 2. */
  private readonly heap: Timer[] = []
  private readonly keyed = new WeakMap<Owner, Map<Method, PlannedCall>>()
  private orders = 0

  constructor(
    protected readonly owners: Owners,
    protected readonly waits: Waits,
    protected readonly report: ReportError,
  ) {}

  /** Milliseconds since the clock began. */
  abstract get now(): number

  /** One call after `ms`, never at once. The same owner and method again replace what is running. */
  once(ms: number, owner: Owner, method: Method, args: readonly unknown[] = []): void {
    this.replace(this.start(ms, false, owner, method, args))
  }

  /** A call every `ms`, at most one a tick, always on the beat of its start. */
  loop(ms: number, owner: Owner, method: Method, args: readonly unknown[] = []): void {
    this.replace(this.start(ms, true, owner, method, args))
  }

  /** Settles after `ms`; never settles once the owner was cleared. Waits do not replace one another. */
  wait(ms: number, owner: Owner): Promise<void> {
    return new Promise((resolve) => {
      this.start(ms, false, owner, () => this.waits.settle(owner, resolve), [])
    })
  }

  /** Stops what runs for this owner and method. */
  clear(owner: Owner, method: Method): void {
    this.keyed.get(owner)?.get(method)?.end()
  }

  drop(call: PlannedCall): void {
    if (!call.live) return
    call.live = false
    this.owners.drop(call.owner, call)
    const calls = this.keyed.get(call.owner)
    if (calls?.get(call.method) === call) calls.delete(call.method)
    if (call instanceof Timer && call.place >= 0) this.takeOut(call)
  }

  private start(
    ms: number,
    isLoop: boolean,
    owner: Owner,
    method: Method,
    args: readonly unknown[],
  ): PlannedCall {
    if (Number.isNaN(ms)) this.report(new Error('A timer was given no number of milliseconds'), owner)
    const timer = new Timer(this, owner, method, args)
    const length = Math.max(1, Math.round(ms / FINEST_MS) * FINEST_MS || 0)
    timer.begun = this.now
    timer.beat = isLoop ? length : 0
    timer.due = timer.begun + length
    timer.order = this.orders++
    this.owners.hold(owner, timer)
    this.rise(timer, this.heap.length)
    return timer
  }

  /** Makes `call` the one that runs for its owner and method. */
  protected replace(call: PlannedCall): void {
    let calls = this.keyed.get(call.owner)
    if (!calls) {
      calls = new Map()
      this.keyed.set(call.owner, calls)
    }
    calls.get(call.method)?.end()
    calls.set(call.method, call)
  }

  /** Runs everything due up to now; what is registered meanwhile waits for the next time. */
  protected runDue(): void {
    const { now } = this
    for (let timer = this.heap[0]; timer && timer.due <= now; timer = this.heap[0]) {
      if (timer.beat > 0) {
        const beats = Math.floor((now - timer.begun) / timer.beat) + 1
        timer.due = timer.begun + beats * timer.beat
        this.sink(timer, 0)
      } else this.drop(timer)
      this.run(timer)
    }
  }

  protected run(call: PlannedCall): void {
    callSafely(this.report, call.owner, call.method, call.args)
  }

  private takeOut(timer: Timer): void {
    const last = this.heap.pop() as Timer
    if (last !== timer) {
      this.sink(last, timer.place)
      this.rise(last, last.place)
    }
    timer.place = -1
  }

  /** Puts a timer at a free place, or above it where it belongs. */
  private rise(timer: Timer, place: number): void {
    const heap = this.heap
    let free = place
    while (free > 0) {
      const above = heap[(free - 1) >> 1] as Timer
      if (!isBefore(timer, above)) break
      heap[free] = above
      above.place = free
      free = (free - 1) >> 1
    }
    heap[free] = timer
    timer.place = free
  }

  /** Puts a timer at a free place, or below it where it belongs. */
  private sink(timer: Timer, place: number): void {
    const heap = this.heap
    let free = place
    for (;;) {
      let below = free * 2 + 1
      if (below + 1 < heap.length && isBefore(heap[below + 1] as Timer, heap[below] as Timer)) below++
      const next = heap[below]
      if (!next || !isBefore(next, timer)) break
      heap[free] = next
      next.place = free
      free = below
    }
    heap[free] = timer
    timer.place = free
  }
}

function isBefore(a: Timer, b: Timer): boolean {
  return a.due < b.due || (a.due === b.due && a.order < b.order)
}
