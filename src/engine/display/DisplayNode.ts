import { callSafely } from '../callSafely'
import { engine } from '../engine'
import { Changed, type DrawPart, type Shape } from './Drawing'
import { PlacedNode, type Point } from './PlacedNode'
import type { Stage } from './Stage'

const NOTHING: readonly DrawPart[] = []
const TAPS = ['click', 'mousedown', 'mouseup', 'mousemove', 'mouseout']

/**
 * A node of the display tree: its look, its children and the taps on it. Whatever draws the tree reads it as
 * described in Drawing.ts.
 */
export class DisplayNode extends PlacedNode {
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

  /** The stage while the node is in its tree. */
  stage: Stage | null = null
  destroyed = false

  #alpha = 1
  #visible = true
  #active = true
  #gray = false
  #zOrder = 0
  #blendMode = ''
  #renderType = ''
  #bgColor = ''
  #drawOrder: readonly DisplayNode[] | null = null
  #awake = false
  #enabled = false

  // ---- Look

  get alpha(): number {
    return this.#alpha
  }
  set alpha(value: number) {
    if (this.#alpha === value) return
    this.#alpha = value
    this.mark(Changed.look)
  }

  get visible(): boolean {
    return this.#visible
  }
  set visible(value: boolean) {
    if (this.#visible === value) return
    this.#visible = value
    this.#markShown()
  }

  /** A second switch beside `visible`: a node that is not active is not seen, and its `onDisable` ran. */
  get active(): boolean {
    return this.#active
  }
  set active(value: boolean) {
    if (this.#active === value) return
    this.#active = value
    this.#markShown()
    if (!this.stage) return
    if (value) this.#enable()
    else this.#disable()
  }

  /** Drawn and open to taps, as far as the node itself decides. */
  get shown(): boolean {
    return this.#visible && this.#active
  }

  get gray(): boolean {
    return this.#gray
  }
  set gray(value: boolean) {
    if (this.#gray === value) return
    this.#gray = value
    this.mark(Changed.look)
  }

  /** "lighter" adds the node's colours to what lies below. */
  get blendMode(): string {
    return this.#blendMode
  }
  set blendMode(value: string) {
    this.#blendMode = value
    this.mark(Changed.look)
  }

  /** Colour of the node's rectangle; empty for none. */
  get bgColor(): string {
    return this.#bgColor
  }
  set bgColor(value: string) {
    this.#bgColor = value
    this.mark(Changed.content)
  }

  /** Higher ones are drawn above; equal ones in the order in which they were added. */
  get zOrder(): number {
    return this.#zOrder
  }
  set zOrder(value: number) {
    if (this.#zOrder === value) return
    this.#zOrder = value
    if (this.parent) this.parent.#reordered()
  }

  /** "mask": the node masks its parent. "render": it is the template of its list's cells. */
  get renderType(): string {
    return this.#renderType
  }
  set renderType(value: string) {
    this.#renderType = value
    if (this.parent) this.parent.#reordered()
  }

  // ---- For the drawer, see Drawing.ts

  /** The children that are drawn, from the lowest to the highest. */
  get drawOrder(): readonly DisplayNode[] {
    this.#drawOrder ??= this.children
      .filter((child) => child.#renderType !== 'mask' && child.#renderType !== 'render')
      .sort((a, b) => a.#zOrder - b.#zOrder)
    return this.#drawOrder
  }

  /** Nothing outside the node's rectangle is seen or takes taps. */
  get clips(): boolean {
    return false
  }

  drawParts(): readonly DrawPart[] {
    return this.#bgColor ? [{ kind: 'shapes', shapes: [this.#rectangle()] }] : NOTHING
  }

  /** What shows of the parent when the node is its mask. */
  maskShapes(): readonly Shape[] {
    return [{ ...this.#rectangle(), fill: '#ffffff' }]
  }

  // ---- Tree

  get numChildren(): number {
    return this.children.length
  }

  addChild<T extends DisplayNode>(child: T): T {
    return this.addChildAt(child, this.children.length)
  }

  addChildAt<T extends DisplayNode>(child: T, index: number): T {
    if (child.contains(this)) {
      throw new Error(`${child.name || child.constructor.name} cannot be added below itself`)
    }
    if (child.parent === this) this.#detach(child)
    else child.removeSelf()
    this.#list.splice(index, 0, child)
    child.parent = this
    this.#reordered()
    this.changedBelow = true
    child.layOut()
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

  // ---- Taps

  /** Topmost node here that takes taps at a point of the parent, or null. The point is used up. */
  hit(point: Point): DisplayNode | null {
    if (!this.shown || this.mouseEnabled === false || this.scaleX === 0 || this.scaleY === 0) return null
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

  /** After a child came, went or changed its order. */
  protected childrenChanged(): void {}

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
    return { kind: 'rect', x: 0, y: 0, width: this.width, height: this.height, fill: this.#bgColor } as const
  }

  #detach(child: DisplayNode): void {
    this.#list.splice(this.#list.indexOf(child), 1)
  }

  #reordered(): void {
    this.#drawOrder = null
    this.mark(Changed.children)
    this.childrenChanged()
  }

  #markShown(): void {
    this.mark(Changed.look)
    if (this.#renderType === 'mask') this.parent?.mark(Changed.children)
  }

  /** An error in a hook keeps neither its caller nor other nodes from going on. */
  #run(hook: () => void): void {
    callSafely((error) => engine.host.reportError(error, this), this, hook)
  }

  #enter(stage: Stage): void {
    this.#spread(stage)
    this.#wake()
    if (this.#active) this.#enable()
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
    for (let up = this.parent; up; up = up.parent) if (!up.#active) return
    this.#enabled = true
    for (const child of [...this.children]) if (child.#active) child.#enable()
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
