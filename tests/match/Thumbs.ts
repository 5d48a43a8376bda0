import { MathUtils } from 'three'
import type { Point } from '../../src/engine/display/PlacedNode'
import type { Runtime } from '../../src/engine/Runtime'

const TAP_TICKS = 5
const DRAG_TICKS = 24
/** Who has tapped somewhere waits this long before he does it again. */
const PATIENCE_MS = 1500

const WALKING_THUMB = 31
const OTHER_THUMB = 32
const RIM = 110
const LOOSE = 15

/** A player's hands: one thumb walks, the other taps and turns the view. */
export class Thumbs {
  private readonly tappedAt = new Map<string, number>()
  /** What the other thumb does, for so many ticks more. */
  private gesture: { place: Point; ticks: number; way: number } | null = null
  private pushed = false

  constructor(private readonly engine: Runtime) {}

  /** Once a tick. */
  act(): void {
    const { gesture } = this
    if (!gesture) return
    const { place, way } = gesture
    place.x += way
    if (way) this.engine.stage.pointer('move', OTHER_THUMB, place.x, place.y)
    if (--gesture.ticks <= 0) this.lift()
  }

  private lift(): void {
    if (!this.gesture) return
    const { x, y } = this.gesture.place
    this.engine.stage.pointer('up', OTHER_THUMB, x, y)
    this.gesture = null
  }

  tap(place: Point, patience = PATIENCE_MS): boolean {
    const key = `${Math.round(place.x / 40)} ${Math.round(place.y / 40)}`
    const { now } = this.engine.timer
    if (this.gesture?.way === 0 || now - (this.tappedAt.get(key) ?? Number.NEGATIVE_INFINITY) < patience)
      return false
    this.tappedAt.set(key, now)
    this.lift()
    this.begin(place, TAP_TICKS, 0)
    return true
  }

  /** So far to the right in each tick. */
  drag(place: Point, way: number): void {
    if (!this.gesture) this.begin(place, DRAG_TICKS, way)
  }

  private begin(place: Point, ticks: number, way: number): void {
    this.gesture = { place: { ...place }, ticks, way }
    this.engine.stage.pointer('down', OTHER_THUMB, place.x, place.y)
  }

  /** Pushes the stick: 0 degrees is toward him, 90 to the right. */
  push(pad: Point, knob: Point | undefined, degrees: number): void {
    const angle = MathUtils.degToRad(degrees)
    const [right, down] = [Math.sin(angle), Math.cos(angle)]
    const { stage } = this.engine
    // The knob has not come along: he did not get hold of it.
    if (this.pushed && knob && Math.hypot(knob.x - pad.x, knob.y - pad.y) < LOOSE) this.stand()
    if (!this.pushed) stage.pointer('down', WALKING_THUMB, pad.x, pad.y)
    stage.pointer('move', WALKING_THUMB, pad.x + right * RIM, pad.y + down * RIM)
    this.pushed = true
  }

  /** Lets go of the stick. */
  stand(): void {
    if (!this.pushed) return
    this.pushed = false
    this.engine.stage.pointer('up', WALKING_THUMB, 0, 0)
  }
}
