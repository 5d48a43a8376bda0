import type { Owner, Owners } from './Owners'

// biome-ignore lint/suspicious/noExplicitAny: a timer hands on whatever arguments its owner gave
export type Method = (...args: any[]) => unknown
export type ReportError = (error: unknown, owner: Owner) => void

export interface Entry {
  owner: Owner
  method: Method
  args: readonly unknown[]
  /** Time at which it runs next, in ms of its clock. */
  due: number
  /** Length of one beat in ms; 0 for a single call. */
  beat: number
  order: number
  live: boolean
  forget: () => void
}

/** Two times closer than this are the same time: a tick is 1000/60 ms, which no number holds exactly. */
const SAME_MS = 1e-6

/** Calls in order of time, each held by its owner. The clock behind it is the subclass's. */
export abstract class TimerQueue {
  private readonly heap: Entry[] = []
  private readonly keyed = new WeakMap<Owner, Map<Method, Entry>>()
  private orders = 0

  constructor(
    protected readonly owners: Owners,
    protected readonly report: ReportError,
  ) {}

  /** Milliseconds since the clock began. */
  abstract get now(): number

  /** One call after `ms`, never at once. The same owner and method again replace the running timer. */
  once(ms: number, owner: Owner, method: Method, args: readonly unknown[] = []): void {
    this.replace(this.push(this.now + Math.max(0, ms), 0, owner, method, args))
  }

  /** A call every `ms`, at most one a tick, always on the beat of its start. */
  loop(ms: number, owner: Owner, method: Method, args: readonly unknown[] = []): void {
    const beat = Math.max(1, ms)
    this.replace(this.push(this.now + beat, beat, owner, method, args))
  }

  /** Settles after `ms`; never settles once the owner was cleared. Waits do not replace one another. */
  wait(ms: number, owner: Owner): Promise<void> {
    return new Promise((resolve) => {
      this.push(this.now + Math.max(0, ms), 0, owner, resolve, [])
    })
  }

  clear(owner: Owner, method: Method): void {
    const entry = this.keyed.get(owner)?.get(method)
    if (entry) this.drop(entry)
  }

  protected push(due: number, beat: number, owner: Owner, method: Method, args: readonly unknown[]): Entry {
    const entry: Entry = {
      owner,
      method,
      args,
      due,
      beat,
      order: this.orders++,
      live: true,
      forget: () => {},
    }
    entry.forget = this.owners.onClear(owner, () => this.drop(entry))
    this.sift(entry)
    return entry
  }

  protected replace(entry: Entry): void {
    let methods = this.keyed.get(entry.owner)
    if (!methods) {
      methods = new Map()
      this.keyed.set(entry.owner, methods)
    }
    const former = methods.get(entry.method)
    if (former) this.drop(former)
    methods.set(entry.method, entry)
  }

  /** Runs everything due up to now; what is registered meanwhile waits for the next time. */
  protected runDue(): void {
    const now = this.now
    const limit = this.orders
    const postponed: Entry[] = []
    while (this.heap[0] && (!this.heap[0].live || this.heap[0].due <= now + SAME_MS)) {
      const entry = this.pop()
      if (!entry.live) continue
      if (entry.order >= limit) {
        postponed.push(entry)
        continue
      }
      if (entry.beat > 0) {
        const missed = Math.floor((now - entry.due + SAME_MS) / entry.beat)
        entry.due += entry.beat * (missed + 1)
        this.sift(entry)
      } else this.drop(entry)
      this.call(entry.owner, entry.method, entry.args)
    }
    for (const entry of postponed) this.sift(entry)
  }

  protected call(owner: Owner, method: Method, args: readonly unknown[]): void {
    try {
      method.apply(owner, args as unknown[])
    } catch (error) {
      this.report(error, owner)
    }
  }

  private drop(entry: Entry): void {
    entry.live = false
    entry.forget()
    const methods = this.keyed.get(entry.owner)
    if (methods?.get(entry.method) === entry) methods.delete(entry.method)
  }

  private sift(entry: Entry): void {
    const heap = this.heap
    let at = heap.push(entry) - 1
    while (at > 0) {
      const above = (at - 1) >> 1
      if (!before(entry, heap[above] as Entry)) break
      heap[at] = heap[above] as Entry
      at = above
    }
    heap[at] = entry
  }

  private pop(): Entry {
    const heap = this.heap
    const first = heap[0] as Entry
    const last = heap.pop() as Entry
    const size = heap.length
    if (size > 0) {
      let at = 0
      for (;;) {
        let next = at * 2 + 1
        if (next >= size) break
        if (next + 1 < size && before(heap[next + 1] as Entry, heap[next] as Entry)) next++
        if (!before(heap[next] as Entry, last)) break
        heap[at] = heap[next] as Entry
        at = next
      }
      heap[at] = last
    }
    return first
  }
}

function before(a: Entry, b: Entry): boolean {
  return a.due < b.due - SAME_MS || (a.due <= b.due + SAME_MS && a.order < b.order)
}
