import { callSafely } from '../callSafely'
import { EventDispatcher } from '../EventDispatcher'
import { engine } from '../engine'
import { Changed, type DrawPart, type Shape } from './Drawing'
import type { Stage } from './Stage'

export interface Point {
  x: number
  y: number
}

/** Distances that place a node in its parent, and stretch it where two opposite ones are given. */
interface Rules {
  left?: number
  right?: number
  top?: number
  bottom?: number
  centerX?: number
  centerY?: number
}

const NOTHING: readonly DrawPart[] = []
const TAPS = ['click', 'mousedown', 'mouseup', 'mousemove', 'mouseout']

/**
 * A node of the display tree: a place, a size and children. `x` and `y` say where in the parent the
 * node's pivot lies; it is scaled and turned about the pivot. Whatever draws the tree reads it as
 * described in Drawing.ts.
 */
export class DisplayNode extends EventDispatcher {
  name = ''
  /** Whatever the owner of a screen or cell hands to it. */
  dataSource: unknown
  /**
   * False: neither the node nor anything below it takes taps. True: it takes them. Unset: it takes
   * them when it listens for them.
   */
  mouseEnabled: boolean | undefined
  /** Taps where no child shows reach what lies beneath. */
  mouseThrough = false

  parent: DisplayNode | null = null
  readonly children: readonly DisplayNode[] = []
  /** The stage while the node is in its tree. */
  stage: Stage | null = null
  destroyed = false

  /** For the drawer: bits of `Changed`, and whether anything below has changed. */
  changed: number = Changed.all
  changedBelow = false

  #px = 0
  #py = 0
  #pivotAtX = 0
  #pivotAtY = 0
  #anchorAtX: number | undefined
  #anchorAtY: number | undefined
  #scaledX = 1
  #scaledY = 1
  #turned = 0
  #opacity = 1
  #isVisible = true
  #isActive = true
  #isGray = false
  #order = 0
  #blend = ''
  #role = ''
  #fill = ''
  #ownWidth: number | undefined
  #ownHeight: number | undefined
  #rules: Rules | null = null
  #ordered: readonly DisplayNode[] | null = null
  #awake = false
  #enabled = false

  // ---- Place

  get x(): number {
    return this.#px
  }
  set x(value: number) {
    if (this.#px === value) return
    this.#px = value
    this.mark(Changed.place)
  }

  get y(): number {
    return this.#py
  }
  set y(value: number) {
    if (this.#py === value) return
    this.#py = value
    this.mark(Changed.place)
  }

  /** The pivot in the node's own pixels. */
  get pivotX(): number {
    return this.#pivotAtX
  }
  set pivotX(value: number) {
    this.#pivotAtX = value
    this.mark(Changed.place)
    this.#layOut()
  }

  get pivotY(): number {
    return this.#pivotAtY
  }
  set pivotY(value: number) {
    this.#pivotAtY = value
    this.mark(Changed.place)
    this.#layOut()
  }

  /** The pivot as a fraction of the size; holds over `pivotX` while it is set. */
  get anchorX(): number | undefined {
    return this.#anchorAtX
  }
  set anchorX(value: number | undefined) {
    this.#anchorAtX = value
    this.mark(Changed.place)
    this.#layOut()
  }

  get anchorY(): number | undefined {
    return this.#anchorAtY
  }
  set anchorY(value: number | undefined) {
    this.#anchorAtY = value
    this.mark(Changed.place)
    this.#layOut()
  }

  /** The pivot that holds, in own pixels. */
  get pivotPointX(): number {
    return this.#anchorAtX === undefined ? this.#pivotAtX : this.#anchorAtX * this.width
  }
  get pivotPointY(): number {
    return this.#anchorAtY === undefined ? this.#pivotAtY : this.#anchorAtY * this.height
  }

  get scaleX(): number {
    return this.#scaledX
  }
  set scaleX(value: number) {
    if (this.#scaledX === value) return
    this.#scaledX = value
    this.mark(Changed.place)
    if (dependsOnScale(this.#rules?.centerX, this.#rules?.left, this.#rules?.right)) this.#layOut()
  }

  get scaleY(): number {
    return this.#scaledY
  }
  set scaleY(value: number) {
    if (this.#scaledY === value) return
    this.#scaledY = value
    this.mark(Changed.place)
    if (dependsOnScale(this.#rules?.centerY, this.#rules?.top, this.#rules?.bottom)) this.#layOut()
  }

  /** Degrees clockwise. */
  get rotation(): number {
    return this.#turned
  }
  set rotation(value: number) {
    if (this.#turned === value) return
    this.#turned = value
    this.mark(Changed.place)
  }

  // ---- Size

  /** The size given, or else the size of what the node shows. */
  get width(): number {
    return this.#ownWidth ?? this.naturalWidth()
  }
  set width(value: number) {
    if (this.#ownWidth === value) return
    this.#ownWidth = value
    this.resized()
  }

  get height(): number {
    return this.#ownHeight ?? this.naturalHeight()
  }
  set height(value: number) {
    if (this.#ownHeight === value) return
    this.#ownHeight = value
    this.resized()
  }

  get hasOwnWidth(): boolean {
    return this.#ownWidth !== undefined
  }
  get hasOwnHeight(): boolean {
    return this.#ownHeight !== undefined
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

  // ---- Look

  get alpha(): number {
    return this.#opacity
  }
  set alpha(value: number) {
    if (this.#opacity === value) return
    this.#opacity = value
    this.mark(Changed.look)
  }

  get visible(): boolean {
    return this.#isVisible
  }
  set visible(value: boolean) {
    if (this.#isVisible === value) return
    this.#isVisible = value
    this.#markShown()
  }

  /** A second switch beside `visible`: a node that is not active is not seen, and its `onDisable` ran. */
  get active(): boolean {
    return this.#isActive
  }
  set active(value: boolean) {
    if (this.#isActive === value) return
    this.#isActive = value
    this.#markShown()
    if (!this.stage) return
    if (value) this.#enable()
    else this.#disable()
  }

  /** Drawn and open to taps, as far as the node itself decides. */
  get shown(): boolean {
    return this.#isVisible && this.#isActive
  }

  get gray(): boolean {
    return this.#isGray
  }
  set gray(value: boolean) {
    if (this.#isGray === value) return
    this.#isGray = value
    this.mark(Changed.look)
  }

  /** "lighter" adds the node's colours to what lies below. */
  get blendMode(): string {
    return this.#blend
  }
  set blendMode(value: string) {
    this.#blend = value
    this.mark(Changed.look)
  }

  /** Colour of the node's rectangle; empty for none. */
  get bgColor(): string {
    return this.#fill
  }
  set bgColor(value: string) {
    this.#fill = value
    this.mark(Changed.content)
  }

  /** Higher ones are drawn above; equal ones in the order in which they were added. */
  get zOrder(): number {
    return this.#order
  }
  set zOrder(value: number) {
    if (this.#order === value) return
    this.#order = value
    if (this.parent) this.parent.#reordered()
  }

  /** "mask": the node masks its parent. "render": it is the template of its list's cells. */
  get renderType(): string {
    return this.#role
  }
  set renderType(value: string) {
    this.#role = value
    if (this.parent) this.parent.#reordered()
  }

  // ---- For the drawer, see Drawing.ts

  /** The children that are drawn, from the lowest to the highest. */
  get drawOrder(): readonly DisplayNode[] {
    this.#ordered ??= this.children
      .filter((child) => child.#role !== 'mask' && child.#role !== 'render')
      .sort((a, b) => a.#order - b.#order)
    return this.#ordered
  }

  /** How far all children are moved, as by scrolling. */
  get shiftX(): number {
    return 0
  }
  get shiftY(): number {
    return 0
  }

  /** Nothing outside the node's rectangle is seen or takes taps. */
  get clips(): boolean {
    return false
  }

  drawParts(): readonly DrawPart[] {
    return this.#fill ? [{ kind: 'shapes', shapes: [this.#rectangle()] }] : NOTHING
  }

  /** What shows of the parent when the node is its mask. */
  maskShapes(): readonly Shape[] {
    return [{ ...this.#rectangle(), fill: '#ffffff' }]
  }

  // ---- Tree

  get numChildren(): number {
    return this.children.length
  }

  get displayedInStage(): boolean {
    return this.stage !== null
  }

  addChild<T extends DisplayNode>(child: T): T {
    return this.addChildAt(child, this.children.length)
  }

  addChildAt<T extends DisplayNode>(child: T, index: number): T {
    if (child.contains(this)) throw new Error(`${child.#describe()} cannot be added below itself`)
    if (child.parent === this) {
      this.#detach(child)
      this.#list.splice(Math.min(index, this.#list.length), 0, child)
    } else {
      child.removeSelf()
      this.#list.splice(Math.min(index, this.#list.length), 0, child)
      child.parent = this
    }
    this.#reordered()
    this.changedBelow = true
    child.#layOut()
    if (this.stage && !child.stage) child.#enter(this.stage)
    return child
  }

  removeChild<T extends DisplayNode>(child: T): T {
    if (child.parent !== this) return child
    this.#detach(child)
    child.parent = null
    this.#reordered()
    if (child.stage) child.#leave()
    return child
  }

  removeSelf(): this {
    this.parent?.removeChild(this)
    return this
  }

  removeChildren(): void {
    for (const child of [...this.children]) this.removeChild(child)
  }

  getChildAt(index: number): DisplayNode | undefined {
    return this.children[index]
  }

  getChildByName(name: string): DisplayNode | undefined {
    return this.children.find((child) => child.name === name)
  }

  getChildIndex(child: DisplayNode): number {
    return this.children.indexOf(child)
  }

  /** Whether `node` is this node or lies below it. */
  contains(node: DisplayNode): boolean {
    for (let up: DisplayNode | null = node; up; up = up.parent) if (up === this) return true
    return false
  }

  /** Ends the node and everything below it, with all listeners, timers and tweens they own. */
  destroy(): void {
    if (this.destroyed) return
    this.removeSelf()
    this.destroyed = true
    for (const child of [...this.children]) child.destroy()
    this.#run(this.onDestroy)
    this.offAll()
    engine.owners.clear(this)
  }

  // ---- Coordinates

  /** A point of the node in stage coordinates; the answer is a new point, or `out`. */
  localToGlobal(point: Point, out: Point = { x: 0, y: 0 }): Point {
    out.x = point.x
    out.y = point.y
    for (let node: DisplayNode | null = this; node?.parent; node = node.parent) node.toParent(out)
    return out
  }

  globalToLocal(point: Point, out: Point = { x: 0, y: 0 }): Point {
    out.x = point.x
    out.y = point.y
    this.#fromStage(out)
    return out
  }

  /** Changes a point of the parent into one of the node. */
  fromParent(point: Point): void {
    point.x -= this.#px + (this.parent?.shiftX ?? 0)
    point.y -= this.#py + (this.parent?.shiftY ?? 0)
    if (this.#turned !== 0) turn(point, -this.#turned)
    point.x = point.x / this.#scaledX + this.pivotPointX
    point.y = point.y / this.#scaledY + this.pivotPointY
  }

  /** Changes a point of the node into one of the parent. */
  toParent(point: Point): void {
    point.x = (point.x - this.pivotPointX) * this.#scaledX
    point.y = (point.y - this.pivotPointY) * this.#scaledY
    if (this.#turned !== 0) turn(point, this.#turned)
    point.x += this.#px + (this.parent?.shiftX ?? 0)
    point.y += this.#py + (this.parent?.shiftY ?? 0)
  }

  // ---- Taps

  /** Topmost node here that takes taps at a point of the parent, or null. The point is used up. */
  hit(point: Point): DisplayNode | null {
    if (!this.shown || this.mouseEnabled === false || this.#scaledX === 0 || this.#scaledY === 0) return null
    if (this.parent) this.fromParent(point)
    const { x, y } = point
    if (this.clips && !this.#holds(x, y)) return null
    for (let i = this.drawOrder.length - 1; i >= 0; i--) {
      point.x = x
      point.y = y
      const found = (this.drawOrder[i] as DisplayNode).hit(point)
      if (found) return found
    }
    if (!this.takesTaps()) return null
    // A node without a size is as large as what it shows; so is one that lets taps through.
    const whole = !this.mouseThrough && this.width > 0 && this.height > 0
    return (whole ? this.#holds(x, y) : this.#covers(x, y)) ? this : null
  }

  /** Whether the node itself takes taps, not only its children. */
  takesTaps(): boolean {
    return this.mouseEnabled ?? TAPS.some((type) => this.hasListener(type))
  }

  /** A finger or the mouse was put down on the node or below it, whoever stops the event. */
  touched(_touchId: number, _stageX: number, _stageY: number): void {}

  // ---- Hooks

  /** Once, when the node first enters the stage; what lies below it is awake by then. */
  onAwake(): void {}
  /** Each time the node is on the stage and active. */
  onEnable(): void {}
  onDisable(): void {}
  onDestroy(): void {}

  // ---- For subclasses

  protected naturalWidth(): number {
    return 0
  }
  protected naturalHeight(): number {
    return 0
  }

  /** After a child came, went or changed its order. */
  protected childrenChanged(): void {}

  /** To be called after every change that a drawer must see. */
  protected mark(bits: number): void {
    this.changed |= bits
    for (let up = this.parent; up && !up.changedBelow; up = up.parent) up.changedBelow = true
  }

  /** To be called whenever the size may have changed. */
  protected resized(): void {
    this.mark(Changed.content | Changed.place)
    this.#layOut()
    for (const child of this.children) child.#layOut()
    this.event('resize')
  }

  // ---- Inside

  #holds(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.width && y < this.height
  }

  /** Whether any child shows at the point. */
  #covers(x: number, y: number): boolean {
    return this.drawOrder.some((child) => {
      if (!child.shown || child.mouseEnabled === false) return false
      const point = { x, y }
      child.fromParent(point)
      return child.#holds(point.x, point.y) || child.#covers(point.x, point.y)
    })
  }

  get #list(): DisplayNode[] {
    return this.children as DisplayNode[]
  }

  #rectangle() {
    return { kind: 'rect', x: 0, y: 0, width: this.width, height: this.height, fill: this.#fill } as const
  }

  #describe(): string {
    return this.name || this.constructor.name
  }

  #fromStage(point: Point): void {
    if (!this.parent) return
    this.parent.#fromStage(point)
    this.fromParent(point)
  }

  #detach(child: DisplayNode): void {
    this.#list.splice(this.#list.indexOf(child), 1)
  }

  #reordered(): void {
    this.#ordered = null
    this.mark(Changed.children)
    this.childrenChanged()
  }

  #markShown(): void {
    this.mark(Changed.look)
    if (this.#role === 'mask') this.parent?.mark(Changed.children)
  }

  #rule(name: keyof Rules, value: number | undefined): void {
    if (this.#rules?.[name] === value) return
    this.#rules ??= {}
    this.#rules[name] = value
    if (value !== undefined) this.#layOut()
  }

  #layOut(): void {
    const rules = this.#rules
    const { parent } = this
    if (!rules || !parent) return
    const { left, right, top, bottom, centerX, centerY } = rules
    const scaleX = Math.abs(this.#scaledX)
    const scaleY = Math.abs(this.#scaledY)
    if (left !== undefined && right !== undefined && scaleX > 0) {
      this.width = Math.max(0, parent.width - left - right) / scaleX
    }
    if (top !== undefined && bottom !== undefined && scaleY > 0) {
      this.height = Math.max(0, parent.height - top - bottom) / scaleY
    }
    if (left !== undefined || right !== undefined || centerX !== undefined) {
      this.x = place(left, right, centerX, parent.width, this.width, this.pivotPointX, this.#scaledX)
    }
    if (top !== undefined || bottom !== undefined || centerY !== undefined) {
      this.y = place(top, bottom, centerY, parent.height, this.height, this.pivotPointY, this.#scaledY)
    }
  }

  /** An error in a hook keeps neither its caller nor other nodes from going on. */
  #run(hook: () => void): void {
    callSafely((error) => engine.host.reportError(error, this), this, hook)
  }

  #enter(stage: Stage): void {
    this.#spread(stage)
    this.#wake()
    if (this.#isActive) this.#enable()
  }

  #leave(): void {
    this.#disable()
    this.#spread(null)
  }

  #spread(stage: Stage | null): void {
    this.stage = stage
    for (const child of this.children) child.#spread(stage)
  }

  #wake(): void {
    for (const child of [...this.children]) if (child.stage) child.#wake()
    if (this.#awake) return
    this.#awake = true
    this.#run(this.onAwake)
  }

  #enable(): void {
    if (!this.stage || this.#enabled) return
    for (let up = this.parent; up; up = up.parent) if (!up.#isActive) return
    this.#enabled = true
    for (const child of [...this.children]) if (child.#isActive) child.#enable()
    this.#run(this.onEnable)
    this.event('display')
  }

  #disable(): void {
    if (!this.#enabled) return
    this.#enabled = false
    for (const child of [...this.children]) child.#disable()
    this.#run(this.onDisable)
    this.event('undisplay')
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
