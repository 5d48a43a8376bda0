import { EventDispatcher } from '../EventDispatcher'
import type { DisplayNode } from './DisplayNode'
import { Changed } from './Drawing'

export interface Point {
  x: number
  y: number
}

/** Distances that place a node in its parent, and stretch it where two opposite ones are given. */
interface EdgeRules {
  left?: number
  right?: number
  top?: number
  bottom?: number
  centerX?: number
  centerY?: number
}

/**
 * What a node of the display tree has of place and size. `x` and `y` say where in the parent its pivot lies;
 * it is scaled and turned about the pivot.
 */
export abstract class PlacedNode extends EventDispatcher {
  parent: DisplayNode | null = null
  readonly children: readonly DisplayNode[] = []

  /** For the drawer: bits of `Changed`, and whether anything below has changed. */
  changed: number = Changed.all
  changedBelow = false

  #x = 0
  #y = 0
  #pivotX = 0
  #pivotY = 0
  #anchorX: number | undefined
  #anchorY: number | undefined
  #scaleX = 1
  #scaleY = 1
  #rotation = 0
  #width: number | undefined
  #height: number | undefined
  #rules: EdgeRules | null = null

  // ---- Place

  get x(): number {
    return this.#x
  }
  set x(value: number) {
    if (this.#x === value) return
    this.#x = value
    this.mark(Changed.place)
  }

  get y(): number {
    return this.#y
  }
  set y(value: number) {
    if (this.#y === value) return
    this.#y = value
    this.mark(Changed.place)
  }

  /** The pivot in the node's own pixels. */
  get pivotX(): number {
    return this.#pivotX
  }
  set pivotX(value: number) {
    this.#pivotX = value
    this.mark(Changed.place)
    this.layOut()
  }

  get pivotY(): number {
    return this.#pivotY
  }
  set pivotY(value: number) {
    this.#pivotY = value
    this.mark(Changed.place)
    this.layOut()
  }

  /** The pivot as a fraction of the size; holds over `pivotX` while it is set. */
  get anchorX(): number | undefined {
    return this.#anchorX
  }
  set anchorX(value: number | undefined) {
    this.#anchorX = value
    this.mark(Changed.place)
    this.layOut()
  }

  get anchorY(): number | undefined {
    return this.#anchorY
  }
  set anchorY(value: number | undefined) {
    this.#anchorY = value
    this.mark(Changed.place)
    this.layOut()
  }

  /** The pivot that holds, in own pixels. */
  get pivotPointX(): number {
    return this.#anchorX === undefined ? this.#pivotX : this.#anchorX * this.width
  }
  get pivotPointY(): number {
    return this.#anchorY === undefined ? this.#pivotY : this.#anchorY * this.height
  }

  get scaleX(): number {
    return this.#scaleX
  }
  set scaleX(value: number) {
    if (this.#scaleX === value) return
    this.#scaleX = value
    this.mark(Changed.place)
    if (dependsOnScale(this.#rules?.centerX, this.#rules?.left, this.#rules?.right)) this.layOut()
  }

  get scaleY(): number {
    return this.#scaleY
  }
  set scaleY(value: number) {
    if (this.#scaleY === value) return
    this.#scaleY = value
    this.mark(Changed.place)
    if (dependsOnScale(this.#rules?.centerY, this.#rules?.top, this.#rules?.bottom)) this.layOut()
  }

  /** Degrees clockwise. */
  get rotation(): number {
    return this.#rotation
  }
  set rotation(value: number) {
    if (this.#rotation === value) return
    this.#rotation = value
    this.mark(Changed.place)
  }

  // ---- Size

  /** The size given, or else the size of what the node shows. */
  get width(): number {
    return this.#width ?? this.naturalWidth()
  }
  set width(value: number) {
    if (this.#width === value) return
    this.#width = value
    this.resized()
  }

  get height(): number {
    return this.#height ?? this.naturalHeight()
  }
  set height(value: number) {
    if (this.#height === value) return
    this.#height = value
    this.resized()
  }

  get hasOwnWidth(): boolean {
    return this.#width !== undefined
  }
  get hasOwnHeight(): boolean {
    return this.#height !== undefined
  }

  // ---- Place by the parent's edges; undefined takes a rule back

  get left(): number | undefined {
    return this.#rules?.left
  }
  set left(value: number | undefined) {
    this.#rule('left', value)
  }

  get right(): number | undefined {
    return this.#rules?.right
  }
  set right(value: number | undefined) {
    this.#rule('right', value)
  }

  get top(): number | undefined {
    return this.#rules?.top
  }
  set top(value: number | undefined) {
    this.#rule('top', value)
  }

  get bottom(): number | undefined {
    return this.#rules?.bottom
  }
  set bottom(value: number | undefined) {
    this.#rule('bottom', value)
  }

  /** Distance between the middles of node and parent; holds over `left` and `right`. */
  get centerX(): number | undefined {
    return this.#rules?.centerX
  }
  set centerX(value: number | undefined) {
    this.#rule('centerX', value)
  }

  get centerY(): number | undefined {
    return this.#rules?.centerY
  }
  set centerY(value: number | undefined) {
    this.#rule('centerY', value)
  }

  // ---- Coordinates

  /** How far all children are moved, as by scrolling. */
  get shiftX(): number {
    return 0
  }
  get shiftY(): number {
    return 0
  }

  /** A point of the node in stage coordinates, as a new point. */
  localToGlobal({ x, y }: Point): Point {
    const out = { x, y }
    for (let node: PlacedNode = this; node.parent; node = node.parent) node.toParent(out)
    return out
  }

  /** The other way round; the answer is a new point, or `out`. */
  globalToLocal(point: Point, out: Point = { x: 0, y: 0 }): Point {
    out.x = point.x
    out.y = point.y
    this.#fromStage(out)
    return out
  }

  /** Changes a point of the parent into one of the node. */
  fromParent(point: Point): void {
    point.x -= this.#x + (this.parent?.shiftX ?? 0)
    point.y -= this.#y + (this.parent?.shiftY ?? 0)
    if (this.#rotation !== 0) turn(point, -this.#rotation)
    point.x = point.x / this.#scaleX + this.pivotPointX
    point.y = point.y / this.#scaleY + this.pivotPointY
  }

  /** Changes a point of the node into one of the parent. */
  toParent(point: Point): void {
    point.x = (point.x - this.pivotPointX) * this.#scaleX
    point.y = (point.y - this.pivotPointY) * this.#scaleY
    if (this.#rotation !== 0) turn(point, this.#rotation)
    point.x += this.#x + (this.parent?.shiftX ?? 0)
    point.y += this.#y + (this.parent?.shiftY ?? 0)
  }

  // ---- For subclasses

  protected naturalWidth(): number {
    return 0
  }
  protected naturalHeight(): number {
    return 0
  }

  /** To be called after every change that a drawer must see. */
  protected mark(bits: number): void {
    this.changed |= bits
    for (let up = this.parent; up && !up.changedBelow; up = up.parent) up.changedBelow = true
  }

  /** To be called whenever the size may have changed. */
  protected resized(): void {
    this.mark(Changed.content | Changed.place)
    this.layOut()
    for (const child of this.children) child.layOut()
    this.event('resize')
  }

  /** Takes the place and the size that the parent's edges give. */
  protected layOut(): void {
    const rules = this.#rules
    const { parent } = this
    if (!rules || !parent) return
    const { left, right, top, bottom, centerX, centerY } = rules
    const scaleX = Math.abs(this.#scaleX)
    const scaleY = Math.abs(this.#scaleY)
    if (left !== undefined && right !== undefined && scaleX > 0) {
      this.width = Math.max(0, parent.width - left - right) / scaleX
    }
    if (top !== undefined && bottom !== undefined && scaleY > 0) {
      this.height = Math.max(0, parent.height - top - bottom) / scaleY
    }
    if (left !== undefined || right !== undefined || centerX !== undefined) {
      this.x = place(left, right, centerX, parent.width, this.width, this.pivotPointX, this.#scaleX)
    }
    if (top !== undefined || bottom !== undefined || centerY !== undefined) {
      this.y = place(top, bottom, centerY, parent.height, this.height, this.pivotPointY, this.#scaleY)
    }
  }

  // ---- Inside

  #fromStage(point: Point): void {
    if (!this.parent) return
    this.parent.#fromStage(point)
    this.fromParent(point)
  }

  #rule(name: keyof EdgeRules, value: number | undefined): void {
    if (this.#rules?.[name] === value) return
    this.#rules ??= {}
    this.#rules[name] = value
    if (value !== undefined) this.layOut()
  }
}

/** Turns a point about the origin, clockwise. */
function turn(point: Point, degrees: number): void {
  const angle = (degrees * Math.PI) / 180
  const cos = Math.cos(angle)
  const sin = Math.sin(angle)
  const { x, y } = point
  point.x = x * cos - y * sin
  point.y = x * sin + y * cos
}

/**
 * Whether a node that is scaled must be placed anew: to stay in the middle, or to fill its place. One that
 * hangs at an edge grows about its pivot, as pressed buttons do.
 */
function dependsOnScale(centre?: number, start?: number, end?: number): boolean {
  return centre !== undefined || (start !== undefined && end !== undefined)
}

/** Where the pivot comes to lie along one axis of the parent. */
function place(
  start: number | undefined,
  end: number | undefined,
  centre: number | undefined,
  room: number,
  size: number,
  pivot: number,
  scale: number,
): number {
  const length = size * Math.abs(scale)
  const before = scale < 0 ? (size - pivot) * -scale : pivot * scale
  if (centre !== undefined) return (room - length) / 2 + centre + before
  if (start !== undefined) return start + before
  return room - (end ?? 0) - length + before
}
