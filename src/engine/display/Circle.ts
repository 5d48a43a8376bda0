/*
 * Shows a filled disc, and offers the same shape as a mask for its parent. The natural size
 * follows the radius, so a new radius calls `resized()`, while a new colour only marks the
 * content.
 */
import { DisplayNode } from './DisplayNode'
import { Changed, type DrawPart, type Shape } from './Drawing'

/** A disc in a square of twice its radius. */
export class Circle extends DisplayNode {
  #radius = 0
  #fillColor = '#000000'

  get radius(): number {
    return this.#radius
  }
  set radius(value: number) {
    this.#radius = value
    this.resized()
  }

  get fillColor(): string {
    return this.#fillColor
  }
  set fillColor(value: string) {
    this.#fillColor = value
    this.mark(Changed.content)
  }

  override drawParts(): readonly DrawPart[] {
    return [...super.drawParts(), { kind: 'shapes', shapes: this.maskShapes() }]
  }

  override maskShapes(): readonly Shape[] {
    const { radius, fillColor: fill } = this
    // The centre is at radius, radius: a radius of 10 fills the square from 0, 0 to 20, 20.
    return [{ kind: 'pie', x: radius, y: radius, radius, from: 0, to: 360, fill }]
  }

  protected override naturalWidth(): number {
    return this.#radius * 2
  }

  protected override naturalHeight(): number {
    return this.#radius * 2
  }
}
