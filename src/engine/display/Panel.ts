/*
 * Scrolls by shifting the children by the scroll bar's value along one axis, while the panel
 * itself stays in place. A press arrives in `touched`, which hands the finger to the bar and has
 * the stage follow it, so moves and release come through `touchMoved` and `touchEnded` even when a
 * child stops the events. The bar asks back for the surplus length, and its changes mark the
 * children for the drawer.
 */
import { Box } from './Box'
import { Changed } from './Drawing'
import type { TouchFollower } from './Pointers'
import { ScrollBar } from './ScrollBar'

/** A container that shows only what lies in its rectangle and, given a direction, scrolls its children. */
export class Panel extends Box implements TouchFollower {
  /**
   * Measured anew whenever the bar asks for `max`, so children that move or grow need not report
   * it.
   */
  readonly scrollBar = new ScrollBar(() => this.#surplus())
  #direction: '' | 'vertical' | 'horizontal' = ''

  constructor() {
    super()
    this.scrollBar.on('change', this, () => this.mark(Changed.children))
  }

  /** Empty: the panel clips and does not scroll. */
  get direction(): '' | 'vertical' | 'horizontal' {
    return this.#direction
  }
  set direction(value: '' | 'vertical' | 'horizontal') {
    this.#direction = value
    this.mark(Changed.children)
  }

  get elasticEnabled(): boolean {
    return this.scrollBar.elastic
  }
  set elasticEnabled(value: boolean) {
    this.scrollBar.elastic = value
  }

  override get clips(): boolean {
    return true
  }

  override get shiftX(): number {
    return this.#direction === 'horizontal' ? -this.scrollBar.value : 0
  }
  override get shiftY(): number {
    return this.#direction === 'vertical' ? -this.scrollBar.value : 0
  }

  override takesTaps(): boolean {
    return super.takesTaps() || (this.mouseEnabled === undefined && this.#direction !== '')
  }

  override touched(touchId: number, stageX: number, stageY: number): void {
    if (this.#direction === '') return
    this.scrollBar.press(touchId, this.#along(stageX, stageY))
    this.stage?.follow(touchId, this)
  }

  touchMoved(touchId: number, stageX: number, stageY: number): void {
    // True once the finger has gone 8 pixels along the axis; from then on its release is no click.
    if (this.scrollBar.drag(touchId, this.#along(stageX, stageY))) this.stage?.cancelTap(touchId)
  }

  touchEnded(touchId: number): void {
    this.scrollBar.release(touchId)
  }

  override onDisable(): void {
    this.scrollBar.stop()
  }

  /**
   * A negative value, from a pull before the beginning, is left alone to swing back.
   */
  protected override childrenChanged(): void {
    // What was taken out may leave the panel scrolled beyond its end.
    if (this.scrollBar.value > this.scrollBar.max) this.scrollBar.value = this.scrollBar.max
  }

  /** How much longer the children are than the panel. */
  #surplus(): number {
    const vertical = this.#direction === 'vertical'
    let end = 0
    for (const child of this.drawOrder) {
      if (!child.shown) continue
      // With y 20, height 100, pivot 50 and scale 2, a child ends at 20 + 50 * 2 = 120.
      const last = vertical
        ? child.y + (child.height - child.pivotPointY) * child.scaleY
        : child.x + (child.width - child.pivotPointX) * child.scaleX
      end = Math.max(end, last)
    }
    return end - (vertical ? this.height : this.width)
  }

  /**
   * The shift applies to the children alone, so scrolling does not alter the position measured
   * here.
   */
  #along(stageX: number, stageY: number): number {
    const point = this.globalToLocal({ x: stageX, y: stageY })
    return this.#direction === 'vertical' ? point.y : point.x
  }
}
