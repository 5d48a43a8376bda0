import type { Object3D } from 'three'
import { engine } from '../engine'
import { attachComponent, type Component, findComponent, removeComponent } from './components'

/** What an animator can play. Copies of one prefab share it. */
export interface ClipSet {
  /** Name of the prefab whose file holds the clips. */
  readonly prefab: string
  /** Length of each clip in ms. */
  readonly lengths: Readonly<Record<string, number>>
  /** Clips that stand still at their end; all others begin again. */
  readonly once: readonly string[]
}

/** One clip as it is played. */
export class Playing {
  constructor(
    readonly clip: string,
    /** The animator's own time at which the clip's beginning lies. */
    readonly begin: number,
  ) {}
}

/**
 * Knows which clip a model plays and how far it is. It reads the game's clock and moves no bone: rules
 * wait for clips without a screen, and the browser poses the model from what is told here.
 */
export class Animator implements Component {
  /** What plays now; null before the first clip. */
  current: Playing | null = null
  /** What is being faded out. */
  previous: Playing | null = null

  private fadeFrom = 0
  private fadeLength = 0
  /** The animator's own time, which runs at `speed`: its value at `since` of the game's clock. */
  private banked = 0
  private since = engine.timer.now
  private rate = 1
  private running = true

  constructor(readonly clips: ClipSet) {}

  /** The animator at or below a node. */
  static of(node: Object3D): Animator | null {
    return findComponent(node, Animator)
  }

  /** Gives a node a new animator, in place of its own. It plays nothing, so bones may be posed by hand. */
  static attach(node: Object3D, clips: ClipSet): Animator {
    removeComponent(node, Animator)
    const animator = new Animator(clips)
    attachComponent(node, animator)
    return animator
  }

  /** Starts a clip at once, `start` of its length in. */
  play(clip: string, _layer = 0, start = 0): void {
    this.previous = null
    this.current = this.begin(clip, start)
  }

  /** Starts a clip and lets the former one go over `share` of the new one's length. */
  crossFade(clip: string, share = 0.1, _layer = 0, start = 0): void {
    // A clip cannot be blended with itself.
    this.previous = this.clip === clip ? null : this.current
    this.current = this.begin(clip, start)
    this.fadeFrom = engine.timer.now
    this.fadeLength = share * (this.lengthOf(clip) ?? 0)
  }

  get speed(): number {
    return this.rate
  }

  set speed(speed: number) {
    this.bank()
    this.rate = speed
  }

  /** While false, the pose stands still. */
  get enabled(): boolean {
    return this.running
  }

  set enabled(enabled: boolean) {
    this.bank()
    this.running = enabled
  }

  /** Name of the clip that plays, or "". */
  get clip(): string {
    return this.current?.clip ?? ''
  }

  /** Lengths of the clip since it began: 1 is its end, 2.5 the middle of the third round. */
  get normalizedTime(): number {
    if (!this.current) return 0
    const length = this.lengthOf(this.current.clip)
    // Nothing may wait for ever for a clip that the model lacks.
    return length ? this.timeOf(this.current) / length : 1
  }

  /** Length of a clip in ms; undefined when the model lacks it. */
  lengthOf(clip: string): number | undefined {
    return this.clips.lengths[clip]
  }

  /** Milliseconds into a clip that plays, with all its rounds. */
  timeOf(playing: Playing): number {
    return this.time() - playing.begin
  }

  /** Share of the current clip in the pose; the rest is the previous clip's. */
  get fade(): number {
    if (!this.previous || this.fadeLength <= 0) return 1
    return Math.min(1, (engine.timer.now - this.fadeFrom) / this.fadeLength)
  }

  onRemove(): void {}

  private begin(clip: string, start: number): Playing {
    return new Playing(clip, this.time() - start * (this.lengthOf(clip) ?? 0))
  }

  private time(): number {
    return this.banked + (this.running ? (engine.timer.now - this.since) * this.rate : 0)
  }

  private bank(): void {
    this.banked = this.time()
    this.since = engine.timer.now
  }
}
