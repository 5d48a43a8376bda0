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
    /** Ms into it, with all its rounds, when the animator last looked. */
    public time: number,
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
  /** When it last looked at the game's clock. */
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
  play(clip: string, start = 0): void {
    this.begin(clip, start, null)
  }

  /** Starts a clip and lets the former one go over `share` of the new one's length. */
  crossFade(clip: string, share = 0.1, start = 0): void {
    // A clip cannot be blended with itself.
    this.begin(clip, start, this.clip === clip ? null : this.current)
    this.fadeFrom = engine.timer.now
    this.fadeLength = share * (this.lengthOf(clip) ?? 0)
  }

  get speed(): number {
    return this.rate
  }

  set speed(speed: number) {
    this.look()
    this.rate = speed
  }

  /** While false, the pose stands still. */
  get enabled(): boolean {
    return this.running
  }

  set enabled(enabled: boolean) {
    this.look()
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
    return playing.time + this.passed
  }

  /** Share of the current clip in the pose; the rest is the previous clip's. */
  get fade(): number {
    if (!this.previous || this.fadeLength <= 0) return 1
    return Math.min(1, (engine.timer.now - this.fadeFrom) / this.fadeLength)
  }

  onRemove(): void {}

  private begin(clip: string, start: number, previous: Playing | null): void {
    this.look()
    this.previous = previous
    this.current = new Playing(clip, start * (this.lengthOf(clip) ?? 0))
  }

  /** Ms by which clips have gone on since it last looked. */
  private get passed(): number {
    return this.running ? (engine.timer.now - this.since) * this.rate : 0
  }

  private look(): void {
    const { passed } = this
    if (this.current) this.current.time += passed
    if (this.previous) this.previous.time += passed
    this.since = engine.timer.now
  }
}
