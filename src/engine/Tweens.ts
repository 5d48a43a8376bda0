import { Ease, type EaseFunction } from './Ease'
import type { GameTimer } from './GameTimer'
import type { Owner, Owners } from './Owners'
import type { ReportError } from './TimerQueue'

export interface TweenOptions {
  ease?: EaseFunction
  /** Milliseconds before it starts; the start values are read then. */
  delay?: number
  /** After every step. */
  update?: () => void
  complete?: () => void
  /** Whose end ends the tween; the target by default. */
  owner?: Owner
}

interface Tween extends Required<Pick<TweenOptions, 'ease'>> {
  target: Record<string, number>
  end: Record<string, number>
  from: Record<string, number> | null
  startAt: number
  ms: number
  options: TweenOptions
  owner: Owner
  live: boolean
  forget: () => void
}

/** Moves numeric fields of any object to new values over game time. */
export class Tweens {
  private running: Tween[] = []

  constructor(
    private readonly timer: GameTimer,
    private readonly owners: Owners,
    private readonly report: ReportError,
  ) {}

  to(target: object, end: Record<string, number>, ms: number, options: TweenOptions = {}): void {
    const owner = options.owner ?? target
    const tween: Tween = {
      target: target as Record<string, number>,
      end,
      from: null,
      startAt: this.timer.now + (options.delay ?? 0),
      ms,
      ease: options.ease ?? Ease.linearNone,
      options,
      owner,
      live: true,
      forget: () => {},
    }
    tween.forget = this.owners.onClear(owner, () => {
      tween.live = false
    })
    this.running.push(tween)
  }

  /** The same as a promise; it never settles when the tween is cleared. */
  run(target: object, end: Record<string, number>, ms: number, options: TweenOptions = {}): Promise<void> {
    return new Promise((resolve) => this.to(target, end, ms, { ...options, complete: resolve }))
  }

  /** Stops every tween of a target where it is, without its completion. */
  clear(target: object): void {
    for (const tween of this.running) if (tween.target === target) this.end(tween)
  }

  isRunning(target: object): boolean {
    return this.running.some((tween) => tween.live && tween.target === target)
  }

  step(): void {
    const now = this.timer.now
    const count = this.running.length
    for (let i = 0; i < count; i++) {
      const tween = this.running[i] as Tween
      if (!tween.live || now < tween.startAt) continue
      try {
        this.advance(tween, now - tween.startAt)
      } catch (error) {
        this.end(tween)
        this.report(error, tween.owner)
      }
    }
    if (this.running.some((tween) => !tween.live)) this.running = this.running.filter((tween) => tween.live)
  }

  private advance(tween: Tween, time: number): void {
    const { target, end } = tween
    tween.from ??= Object.fromEntries(Object.keys(end).map((key) => [key, target[key] as number]))
    const over = time >= tween.ms
    for (const key in end) {
      const from = tween.from[key] as number
      const to = end[key] as number
      target[key] = over ? to : tween.ease(time, from, to - from, tween.ms)
    }
    if (over) this.end(tween)
    tween.options.update?.()
    if (over) tween.options.complete?.()
  }

  private end(tween: Tween): void {
    tween.live = false
    tween.forget()
  }
}
