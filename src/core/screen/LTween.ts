import type { Method } from '../../engine/callSafely'
import type { EaseFunction } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import { FrameTicker } from './FrameTicker'

type RatioEase = (ratio: number) => number

interface TweenOptions {
  /** The timeline starts again when it ends. */
  loop?: boolean
}

type Param =
  | {
      type: 'tween'
      end: Record<string, number>
      ease: RatioEase | undefined
      /** End less start, field by field. Read on the first run and kept for every repetition. */
      differences: Record<string, number> | null
    }
  | { type: 'set'; values: Record<string, unknown> }
  | { type: 'wait' }
  | { type: 'call'; method: Method; thisObj: object | null; args: readonly unknown[] }

interface Step {
  /** Milliseconds on the tween's timeline. */
  startTime: number
  endTime: number
  param: Param
}

const SIGN = 'LTween'

const tweensOf = new WeakMap<object, LTween[]>()

/**
 * A chain of steps on one target, over wall time: `LTween.get(node).to({ alpha: 0 }, 200).call(...)`.
 * Tweens come from a pool, so nobody may keep one that has ended.
 */
export class LTween {
  private $target: object | null = null
  private $loop = false
  private $steps: Step[] = []
  private $copy: Step[] = []
  private $needCopy = true
  private $timer: FrameTicker | null = null
  private $endTime = 0

  static get(target: object, options: TweenOptions = {}): LTween {
    const tween = engine.pool.take(SIGN, () => new LTween())
    tween.begin(target, options.loop ?? false)
    return tween
  }

  /** Ends what runs on the target first. */
  static getClean(target: object, options?: TweenOptions): LTween {
    LTween.clear(target)
    return LTween.get(target, options)
  }

  /** Ends all tweens of the target where they are. */
  static clear(target: object): void {
    for (const tween of [...(tweensOf.get(target) ?? [])]) tween.clear()
  }

  /** The same for the target and everything below it. */
  static clearAll(target: { readonly children?: readonly object[] }): void {
    LTween.clear(target)
    for (const child of target.children ?? []) LTween.clearAll(child)
  }

  static turnEase(ease: EaseFunction): RatioEase {
    return (ratio) => ease(ratio, 0, 1, 1)
  }

  /** Milliseconds the tween has been running. */
  get $curTime(): number {
    return this.$timer?.runTime ?? 0
  }

  to(end: Record<string, number>, ms: number, ease?: RatioEase): this {
    if (!(ms > 0)) return this.set(end)
    return this.append(ms, { type: 'tween', end, ease, differences: null })
  }

  set(values: Record<string, unknown>): this {
    return this.append(0, { type: 'set', values })
  }

  wait(ms: number): this {
    return ms > 0 ? this.append(ms, { type: 'wait' }) : this
  }

  call(
    method: Method | null | undefined,
    thisObj: object | null = null,
    args: readonly unknown[] = [],
  ): this {
    return method ? this.append(0, { type: 'call', method, thisObj, args }) : this
  }

  /** Appends the last `count` steps again, `times` times over; without a count all of them. */
  repeat(times: number, count = 0): this {
    const last = this.$steps.slice(count > 0 ? -count : 0)
    for (let time = 0; time < times; time++) {
      for (const { startTime, endTime, param } of last) this.append(endTime - startTime, param)
    }
    return this
  }

  stop(): this {
    this.$timer?.stop()
    return this
  }

  resume(): this {
    this.$timer?.start()
    return this
  }

  /** Ends the tween where it is and gives it back to the pool. */
  clear(): this {
    const { $timer, $target } = this
    if (!$timer || !$target) return this
    const rest = tweensOf.get($target)?.filter((tween) => tween !== this)
    if (rest?.length) tweensOf.set($target, rest)
    else tweensOf.delete($target)
    $timer.clear()
    this.$timer = null
    this.$target = null
    this.$steps = []
    this.$copy = []
    engine.pool.give(SIGN, this)
    return this
  }

  private begin(target: object, loop: boolean): void {
    tweensOf.set(target, [...(tweensOf.get(target) ?? []), this])
    this.$target = target
    this.$loop = loop
    this.$endTime = 0
    this.$needCopy = true
    this.$timer = new FrameTicker(this.tick, this)
  }

  private append(ms: number, param: Param): this {
    if (!this.$timer) return this
    const startTime = this.$endTime
    this.$endTime += ms
    this.$steps.push({ startTime, endTime: this.$endTime, param })
    this.$timer.start()
    return this
  }

  private tick(): void {
    const { $timer, $target } = this
    if (!$timer || !$target) return
    if ('destroyed' in $target && $target.destroyed) {
      this.clear()
      return
    }
    if (this.$needCopy) {
      this.$copy = [...this.$steps]
      this.$needCopy = false
    }
    const time = this.$curTime
    for (let step = this.$steps[0]; step && step.startTime <= time; step = this.$steps[0]) {
      const isOver = step.endTime <= time
      if (isOver) this.$steps.shift()
      run(step, time, $target)
      // A call may have ended this tween, and the pool may have handed it out anew.
      if (this.$timer !== $timer) return
      if (!isOver) return
    }
    if (this.$steps.length > 0) return
    if (this.$loop) {
      $timer.reset()
      this.$steps = [...this.$copy]
    } else this.clear()
  }
}

function run({ startTime, endTime, param }: Step, time: number, target: object): void {
  switch (param.type) {
    case 'tween': {
      const fields = target as Record<string, number>
      const ratio = Math.min(1, (time - startTime) / (endTime - startTime))
      const left = ratio < 1 ? 1 - (param.ease?.(ratio) ?? ratio) : 0
      param.differences ??= differencesOf(fields, param.end)
      for (const key in param.differences) {
        fields[key] = (param.end[key] as number) - (param.differences[key] as number) * left
      }
      break
    }
    case 'set':
      Object.assign(target, param.values)
      break
    case 'call':
      param.method.apply(param.thisObj, param.args as unknown[])
      break
  }
}

/** Fields that the target lacks are left alone. */
function differencesOf(fields: Record<string, number>, end: Record<string, number>): Record<string, number> {
  const differences: Record<string, number> = {}
  for (const key in end) {
    const now = fields[key]
    if (now !== null && now !== undefined) differences[key] = (end[key] as number) - now
  }
  return differences
}
