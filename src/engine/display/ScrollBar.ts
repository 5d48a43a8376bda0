import { EventDispatcher } from '../EventDispatcher'
import { engine } from '../engine'

/** Pixels a finger may wander before it scrolls and its release is no tap any more. */
const SLACK = 8
/** Share of a drag that still moves the content beyond an end. */
const PULL = 0.4
/** Shares that a tick leaves: of the speed of coasting, and of the way back to an end. */
const GLIDE = 0.95
const SPRING = 0.8
/** Pixels (a tick) below which everything rests. */
const REST = 0.3

interface Finger {
  id: number
  position: number
  /** Way since it was put down. */
  way: number
  scrolls: boolean
}

/**
 * How far a panel is scrolled. `value` can be written and tweened; a finger drags it, it coasts on
 * and, when elastic, swings back from beyond the ends. It has no look of its own.
 */
export class ScrollBar extends EventDispatcher {
  /** May be pulled beyond the ends by a finger. */
  elastic = true

  private at = 0
  /** Pixels a tick, taken from the finger and kept when it lets go. */
  private speed = 0
  private former = 0
  private finger: Finger | null = null

  constructor(private readonly surplus: () => number) {
    super()
  }

  /** Pixels from the beginning; raises "change" whenever it moves. */
  get value(): number {
    return this.at
  }
  set value(value: number) {
    this.move(Math.min(this.max, Math.max(0, value)))
  }

  /** Largest value: what the content is longer than the panel. */
  get max(): number {
    return Math.max(0, this.surplus())
  }

  /** Ends coasting and lets go of the finger. The value stays. */
  stop(): void {
    this.finger = null
    this.speed = 0
    engine.timer.clear(this, this.tick)
  }

  /** A finger is put down on the panel. Positions count along the direction of scrolling. */
  press(id: number, position: number): void {
    if (this.finger) return
    this.stop()
    this.finger = { id, position, way: 0, scrolls: false }
  }

  /** Answers whether the finger scrolls by now. */
  drag(id: number, position: number): boolean {
    const { finger } = this
    if (finger?.id !== id) return false
    const step = finger.position - position
    finger.position = position
    finger.way += step
    if (!finger.scrolls) {
      if (Math.abs(finger.way) < SLACK) return false
      finger.scrolls = true
      this.former = this.at
      engine.timer.frameLoop(1, this, this.tick, [], 'hud')
    }
    if (this.elastic) this.move(this.at + (this.beyond() === 0 ? step : step * PULL))
    else this.value = this.at + step
    return true
  }

  release(id: number): void {
    if (this.finger?.id === id) this.finger = null
  }

  /** Sets the content going, so that it coasts that many pixels. */
  push(pixels: number): void {
    if (this.finger) return
    this.speed += pixels * (1 - GLIDE)
    engine.timer.frameLoop(1, this, this.tick, [], 'hud')
  }

  private tick(): void {
    if (this.finger) {
      this.speed = (this.speed + this.at - this.former) / 2
      this.former = this.at
      return
    }
    const beyond = this.beyond()
    this.speed *= beyond === 0 ? GLIDE : GLIDE / 2
    const next = this.at + this.speed - beyond * (1 - SPRING)
    if (Math.abs(this.speed) < REST && Math.abs(beyond) < REST) {
      this.stop()
      this.value = this.at
    } else if (this.elastic) this.move(next)
    else this.value = next
  }

  /** Pixels beyond the nearer end, negative before the beginning. */
  private beyond(): number {
    return this.at < 0 ? this.at : Math.max(0, this.at - this.max)
  }

  private move(value: number): void {
    if (this.at === value) return
    this.at = value
    this.event('change')
  }
}
