import type { ReportError } from './callSafely'
import { Ease, type EaseFunction } from './Ease'
import type { GameTimer } from './GameTimer'
import type { Holding, Owner, Owners } from './Owners'
import type { Waits } from './Waits'

interface TweenOptions {
  ease?: EaseFunction
  /** Milliseconds before it starts; the start values are read then. */
  delay?: number
  /** After every step. */
  update?: () => void
  complete?: () => void
  /** Whose end ends the tween; the target by default. */
  owner?: Owner
}

interface Tween extends Holding {
  target: Record<string, number>
  to: Record<string, number>
  from: Record<string, number> | null
  begun: number
  ms: number
  ease: EaseFunction
  options: TweenOptions
  owner: Owner
  live: boolean
}

/** Moves numeric fields of any object to new values over game time. */
export class Tweens {
  private running: Tween[] = []

  constructor(
    private readonly timer: GameTimer,
    private readonly owners: Owners,
    private readonly waits: Waits,
    private readonly report: ReportError,
  ) {}

  to(target: object, to: Record<string, number>, ms: number, options: TweenOptions = {}): void {
    const owner = options.owner ?? target
    for (const key in to) {
      if (typeof (target as Record<string, unknown>)[key] === 'number') continue
      throw new Error(`"${key}" is no number of ${target.constructor?.name}, so it cannot be moved`)
    }
    const tween: Tween = {
      target: target as Record<string, number>,
      to,
      from: null,
      begun: this.timer.now,
      ms,
      ease: options.ease ?? Ease.linearNone,
      options,
      owner,
      live: true,
      end: () => {
        tween.live = false
        this.owners.drop(owner, tween)
      },
    }
    this.owners.hold(owner, tween)
    this.running.push(tween)
  }

  /** The same as a promise; it never settles when the tween is cleared. */
  run(
    target: object,
    to: Record<string, number>,
    ms: number,
    options: Omit<TweenOptions, 'complete'> = {},
  ): Promise<void> {
    const owner = options.owner ?? target
    return new Promise((resolve) => {
      this.to(target, to, ms, { ...options, complete: () => this.waits.settle(owner, resolve) })
    })
  }

  /** Stops every tween of a target where it is, without its completion. */
  clear(target: object): void {
    for (const tween of this.running) if (tween.live && tween.target === target) tween.end()
  }

  step(): void {
    const running = this.running
    if (running.length === 0) return
    // What a tween starts in its completion begins to move in the next tick.
    const count = running.length
    for (let i = 0; i < count; i++) {
      const tween = running[i] as Tween
      const time = this.timer.now - tween.begun - (tween.options.delay ?? 0)
      if (!tween.live || time < 0) continue
      try {
        this.advance(tween, time)
      } catch (error) {
        this.report(error, tween.owner)
      }
    }
    if (running.some((tween) => !tween.live)) this.running = running.filter((tween) => tween.live)
  }

  private advance(tween: Tween, time: number): void {
    const { target, to, options } = tween
    const over = !(time < tween.ms)
    if (over) tween.end()
    tween.from ??= Object.fromEntries(Object.keys(to).map((key) => [key, target[key] as number]))
    for (const key in to) {
      const from = tween.from[key] as number
      const end = to[key] as number
      target[key] = over ? end : tween.ease(time, from, end - from, tween.ms)
    }
    options.update?.()
    if (over) options.complete?.()
  }
}
