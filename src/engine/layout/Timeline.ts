import type { DisplayNode } from '../display/DisplayNode'
import { Ease } from '../Ease'
import { EventDispatcher } from '../EventDispatcher'
import { engine } from '../engine'
import type { AnimationRecord, Keyframe } from './LayoutRecord'

/** One property of one node, and the keyframe it has reached. */
interface Track {
  node: Record<string, unknown>
  key: string
  frames: readonly Keyframe[]
  at: number
}

/** Moves nodes of a layout by keyframes. Raises "complete" when it was played once to its end. */
export class Timeline extends EventDispatcher {
  isPlaying = false
  loop = false
  /** Number of the last frame. */
  readonly length: number

  private readonly tracks: Track[] = []
  private readonly frameRate: number
  private startFrame = 0
  private startTime = 0

  /** Nodes that `find` does not know are left out. */
  constructor(record: AnimationRecord, find: (compId: number) => DisplayNode | undefined) {
    super()
    this.frameRate = record.frameRate
    let length = 0
    for (const { target, keyframes } of record.nodes) {
      const node = find(target) as unknown as Record<string, unknown> | undefined
      for (const [key, frames] of Object.entries(keyframes)) {
        length = Math.max(length, frames.at(-1)?.index ?? 0)
        if (node && frames.length > 0) this.tracks.push({ node, key, frames, at: -1 })
      }
    }
    this.length = length
  }

  play(start = 0, loop = false): void {
    this.isPlaying = true
    this.loop = loop
    this.startFrame = start
    this.startTime = engine.timer.now
    for (const track of this.tracks) track.at = -1
    this.show(start)
    engine.timer.frameLoop(1, this, this.advance, [], 'hud')
  }

  /** Everything stays as it is now; "complete" is not raised. */
  stop(): void {
    this.isPlaying = false
    engine.timer.clear(this, this.advance)
  }

  /** Stops and forgets all listeners. */
  clear(): void {
    this.stop()
    this.offAll()
  }

  private advance(): void {
    const frame = this.startFrame + ((engine.timer.now - this.startTime) * this.frameRate) / 1000
    if (frame < this.length) this.show(frame)
    else if (this.loop) this.show(this.length > 0 ? frame % this.length : 0)
    else {
      this.show(this.length)
      this.stop()
      this.event('complete')
    }
  }

  private show(frame: number): void {
    for (const track of this.tracks) {
      const { frames } = track
      let at = Math.max(0, track.at)
      if ((frames[at] as Keyframe).index > frame) at = 0
      while (at + 1 < frames.length && (frames[at + 1] as Keyframe).index <= frame) at++
      const from = frames[at] as Keyframe
      const to = frames[at + 1]
      if (to && from.tween && typeof from.value === 'number' && typeof to.value === 'number') {
        const ease = Ease[from.tweenMethod ?? 'linearNone']
        track.node[track.key] = ease(
          frame - from.index,
          from.value,
          to.value - from.value,
          to.index - from.index,
        )
      }
      // A value that holds is written once, so that code may change it meanwhile.
      else if (at !== track.at) track.node[track.key] = from.value
      track.at = at
    }
  }
}
