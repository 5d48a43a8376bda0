import type { Object3D } from 'three'
import type { KeyCfg } from '../../data/tables/match'
import { TICK_MS } from '../../engine/GameTimer'

/** Share of the way to its full reach that a ripple grows in each tick. */
const GROWTH = 0.024

/** The ring that a key spirit sends out again and again. Whatever lies within it is found. */
export class Ripple {
  /** 0 between two ripples. */
  radius = 0
  private ticks = -1
  private readonly shown: number
  private readonly cycle: number

  constructor(
    private readonly cfg: Readonly<KeyCfg>,
    readonly ring: Object3D | null,
  ) {
    this.shown = Math.round(cfg.betrayRippleTime / TICK_MS)
    this.cycle = Math.round(cfg.betrayLoopTime / TICK_MS)
    this.show(0)
  }

  /** One tick. `bonus` widens its full reach. */
  update(bonus: number): void {
    const [start, end] = this.cfg.betrayRippleRange
    this.ticks = (this.ticks + 1) % this.cycle
    if (this.ticks === 0) this.show(start)
    else if (this.ticks >= this.shown) this.show(0)
    if (this.radius > 0) this.show(this.radius + (end + bonus - this.radius) * GROWTH)
  }

  /** The next one begins in its time. */
  end(): void {
    this.show(0)
  }

  private show(radius: number): void {
    this.radius = radius
    if (!this.ring) return
    this.ring.visible = radius > 0
    this.ring.scale.set(radius, 1, radius)
  }
}
