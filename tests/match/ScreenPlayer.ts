import { MathUtils, Vector3 } from 'three'
import { Chance } from '../../src/engine/Chance'
import type { DisplayNode } from '../../src/engine/display/DisplayNode'
import type { Point } from '../../src/engine/display/PlacedNode'
import type { Runtime } from '../../src/engine/Runtime'
import { Eyes, type Picture, type Thing } from './Eyes'

/** Ticks from one look at the screen to the next, and degrees by which a thumb misses its way. */
const REACTION = [6, 24] as const
const MISS = 12
const TAP_TICKS = 5
const DRAG_TICKS = 24
const DRAG_A_TICK = 9
/** Who has tapped somewhere waits this long before he does it again. */
const PATIENCE_MS = 1500
/** It takes a moment to see whether a hand taps or slides. */
const WATCH_MS = 600
const SLIDES = 100

/** Where his figure stands in the picture, from its top, and how far he looks ahead in it. */
const FEET = 0.78
const SIGHT = 650

const WALKING_THUMB = 31
const OTHER_THUMB = 32
const RIM = 110
const LOOSE = 15
const AROUND_PAD = 250

/** Pictures by which he knows what they are for. */
const PAD = 'game_rocking_barz_floor'
const KNOB = 'game_rocking_barz_1'
const HAND = 'game/ShouZhi'
const ARROW = 'guide_arrow_2'
const LINE_END = 'guide_light_spot'
const WORDS = 'game_frame'
const DIALOG_BUTTON = 'ty_button'

const SPIRIT = /^props_(butterfly|lotusseed)/
const FOOTSTEP = /^footprint/
const ROLE = /^r_\d/

/** He does not run into what leads him. */
const ARRIVED = 0.9
/** His own figure is never farther from the eye. */
const FIGURE = 7
const STUCK_MS = 700
const ASIDE_MS = 500
const PROGRESS = 0.3

export interface Habits {
  /** Keys and mouse instead of two thumbs. */
  usesKeys?: boolean
  /** Does not care for fingers. */
  isStubborn?: boolean
}

/**
 * Plays any match as somebody who knows only what the screen shows: he taps where a finger taps, drags where
 * a hand drags, and goes where footprints, a spirit or a line lead him.
 */
export class ScreenPlayer {
  /** Ms: the longest time in which he could act and nothing told him what to do. */
  silent = 0
  protected readonly eyes: Eyes
  private quietSince = 0
  private nextLook = 0
  private readonly tappedAt = new Map<string, number>()
  private readonly hands = new Map<DisplayNode, { since: number; from: number; to: number }>()
  /** Where he will tap next. */
  private readonly plans: Point[] = []
  /** What the other thumb does, for so many ticks more. */
  private gesture: { place: Point; ticks: number; way: number } | null = null
  private pushed = false
  private readonly lastPlace = new Vector3()
  private movedAt = 0
  private aside = 0
  private asideUntil = 0

  constructor(
    protected readonly engine: Runtime,
    readonly habits: Habits = {},
    protected readonly chance = new Chance(1),
  ) {
    this.eyes = new Eyes(engine)
  }

  protected get now(): number {
    return this.engine.timer.now
  }

  /** Once a tick. */
  act(): void {
    const { tick } = this.engine.timer
    this.moveThumb()
    if (tick < this.nextLook) return
    const [quick, slow] = REACTION
    this.nextLook = tick + quick + Math.floor(this.chance.next() * (slow - quick))
    this.eyes.look()
    const [pad] = this.eyes.named(PAD)
    this.listen(pad)
    this.useHand(pad)
    const way = pad && this.chooseWay(pad)
    if (way === undefined) this.stand()
    else this.push(pad as Picture, way + (this.chance.next() * 2 - 1) * MISS)
  }

  private listen(pad: Picture | undefined): void {
    const told = this.eyes.named(HAND, ARROW, LINE_END, WORDS).length > 0 || this.findLead() !== null
    if (!pad || told) this.quietSince = this.now
    this.silent = Math.max(this.silent, this.now - this.quietSince)
  }

  // ---- The thumb that taps and turns the view

  protected useHand(pad: Picture | undefined): void {
    if (this.gesture) return
    for (const hand of this.habits.isStubborn ? [] : this.eyes.named(HAND)) {
      const watched = this.hands.get(hand.node) ?? { since: this.now, from: hand.tip.x, to: hand.tip.x }
      this.hands.set(hand.node, watched)
      watched.from = Math.min(watched.from, hand.tip.x)
      watched.to = Math.max(watched.to, hand.tip.x)
      if (this.now - watched.since < WATCH_MS) continue
      if (watched.to - watched.from > SLIDES) this.drag(hand.tip, DRAG_A_TICK)
      else this.tap(hand.tip)
    }
    const [plan] = this.plans
    if (plan && !this.gesture) this.tap(plan)
    if (this.gesture) this.plans.shift()
    if (!pad) for (const { middle } of this.eyes.named(DIALOG_BUTTON)) this.tap(middle)
  }

  protected plan(place: Point): void {
    this.plans.push(place)
  }

  protected tap(place: Point): void {
    const key = `${Math.round(place.x / 40)} ${Math.round(place.y / 40)}`
    if (this.gesture || this.now - (this.tappedAt.get(key) ?? Number.NEGATIVE_INFINITY) < PATIENCE_MS) return
    this.tappedAt.set(key, this.now)
    this.begin(place, TAP_TICKS, 0)
  }

  private drag(place: Point, way: number): void {
    if (!this.gesture) this.begin(place, DRAG_TICKS, way)
  }

  private begin(place: Point, ticks: number, way: number): void {
    this.gesture = { place: { ...place }, ticks, way }
    this.engine.stage.pointer('down', this.pointerId, place.x, place.y)
  }

  private moveThumb(): void {
    const { gesture } = this
    if (!gesture) return
    const { place, way } = gesture
    place.x += way
    if (way) this.engine.stage.pointer('move', this.pointerId, place.x, place.y)
    if (--gesture.ticks > 0) return
    this.engine.stage.pointer('up', this.pointerId, place.x, place.y)
    this.gesture = null
  }

  private get pointerId(): number {
    return this.habits.usesKeys ? 0 : OTHER_THUMB
  }

  // ---- The thumb that walks

  /** Where to push the stick, in degrees: 0 is toward him, 90 to the right. Undefined to stand. */
  protected chooseWay(pad: Picture): number | undefined {
    const { camera } = this.eyes
    const self = this.findSelf()
    if (!camera || !self) return undefined
    const lead = this.findLead()
    const [end] = this.eyes.named(LINE_END)
    let way: number | undefined
    if (lead) way = this.wayTo(self, lead)
    else if (end) way = this.wayAlongLine(end)
    else if (this.eyes.named(ARROW).some(({ middle }) => isBeside(middle, pad.middle, AROUND_PAD))) way = 180
    // At his side hovers who may lead him on.
    else if (!this.eyes.things.some(({ name }) => SPIRIT.test(name)))
      this.drag({ x: this.engine.stage.width * 0.6, y: 300 }, DRAG_A_TICK)
    return way === undefined ? way : this.aroundWalls(self, way)
  }

  /** Its end is seen where he is to go: ahead of his feet, or on this side of them. */
  private wayAlongLine({ middle: { x, y } }: Picture): number {
    const { width, height } = this.engine.stage
    const aside = x - width / 2
    const isBehind = y > height * FEET
    return MathUtils.radToDeg(isBehind ? Math.atan2(aside, height * (1 - FEET)) : Math.atan2(aside, -SIGHT))
  }

  /** The figure in the middle of the picture is his own. */
  protected findSelf(): Vector3 | null {
    const { camera, things } = this.eyes
    if (!camera) return null
    const eye = camera.getWorldPosition(new Vector3())
    const roles = things.filter(({ name }) => ROLE.test(name))
    roles.sort((a, b) => a.place.distanceTo(eye) - b.place.distanceTo(eye))
    const [own] = roles
    if (own && own.place.distanceTo(eye) < FIGURE) return own.place
    // Something hides him: he is where he always is.
    return camera.getWorldDirection(new Vector3()).setY(0).normalize().multiplyScalar(2).add(eye)
  }

  /** A place to which something in the world leads him. */
  protected findLead(): Vector3 | null {
    const self = this.findSelf()
    if (!self) return null
    const nearest = (kind: RegExp): Thing | undefined =>
      this.eyes.things
        .filter(({ name }) => kind.test(name))
        .sort((a, b) => a.place.distanceTo(self) - b.place.distanceTo(self))[0]
    const step = nearest(FOOTSTEP)
    // Toes point along -z.
    if (step) return step.place.clone().sub(step.facing)
    // The spirit waits for him while he does what a finger says.
    if (!this.habits.isStubborn && this.eyes.named(HAND).length > 0) return null
    const spirit = nearest(SPIRIT)
    return spirit && spirit.place.distanceTo(self) > ARRIVED ? spirit.place : null
  }

  protected wayTo(self: Vector3, place: Vector3): number {
    const view = (this.eyes.camera as NonNullable<Eyes['camera']>).getWorldDirection(new Vector3())
    const toward = Math.atan2(place.x - self.x, place.z - self.z)
    return MathUtils.radToDeg(toward - Math.atan2(-view.x, -view.z))
  }

  /** Who does not get on tries it a little to one side. */
  private aroundWalls(self: Vector3, way: number): number {
    if (self.distanceTo(this.lastPlace) > PROGRESS || !this.pushed) {
      this.lastPlace.copy(self)
      this.movedAt = this.now
    } else if (this.now - this.movedAt > STUCK_MS && this.now > this.asideUntil) {
      this.aside = this.chance.next() < 0.5 ? -75 : 75
      this.asideUntil = this.now + ASIDE_MS
    }
    return this.now < this.asideUntil ? way + this.aside : way
  }

  protected push({ middle }: Picture, degrees: number): void {
    const angle = MathUtils.degToRad(degrees)
    const [right, down] = [Math.sin(angle), Math.cos(angle)]
    const { keys, stage } = this.engine
    if (this.habits.usesKeys) {
      const held = { W: down < -0.38, S: down > 0.38, A: right < -0.38, D: right > 0.38 }
      for (const [key, isHeld] of Object.entries(held)) isHeld ? keys.press(key) : keys.release(key)
    } else {
      // The knob has not come along: he did not get hold of it.
      const [knob] = this.eyes.named(KNOB)
      if (this.pushed && knob && isBeside(knob.middle, middle, LOOSE)) this.stand()
      if (!this.pushed) stage.pointer('down', WALKING_THUMB, middle.x, middle.y)
      stage.pointer('move', WALKING_THUMB, middle.x + right * RIM, middle.y + down * RIM)
    }
    this.pushed = true
  }

  /** Lets go of the stick. */
  stand(): void {
    if (!this.pushed) return
    this.pushed = false
    if (this.habits.usesKeys) this.engine.keys.releaseAll()
    else this.engine.stage.pointer('up', WALKING_THUMB, 0, 0)
  }
}

const isBeside = (a: Point, b: Point, distance: number) => Math.hypot(a.x - b.x, a.y - b.y) < distance
