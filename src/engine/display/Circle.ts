import { DisplayNode } from './DisplayNode'
import { Changed, type DrawPart, type Shape } from './Drawing'

/** A disc in a square of twice its radius. */
export class Circle extends DisplayNode {
  private reach = 0
  private inside = '#000000'
  private edge = ''
  private edgeWidth = 1

  get radius(): number {
    return this.reach
  }
  set radius(value: number) {
    this.reach = value
    this.resized()
  }

  get fillColor(): string {
    return this.inside
  }
  set fillColor(value: string) {
    this.inside = value
    this.mark(Changed.content)
  }

  get lineColor(): string {
    return this.edge
  }
  set lineColor(value: string) {
    this.edge = value
    this.mark(Changed.content)
  }

  get lineWidth(): number {
    return this.edgeWidth
  }
  set lineWidth(value: number) {
    this.edgeWidth = value
    this.mark(Changed.content)
  }

  override drawParts(): readonly DrawPart[] {
    return [...super.drawParts(), { kind: 'shapes', shapes: this.maskShapes() }]
  }

  override maskShapes(): readonly Shape[] {
    const { reach: radius, inside: fill, edge: line, edgeWidth: lineWidth } = this
    return [{ kind: 'pie', x: radius, y: radius, radius, from: 0, to: 360, fill, line, lineWidth }]
  }

  protected override naturalWidth(): number {
    return this.reach * 2
  }

  protected override naturalHeight(): number {
    return this.reach * 2
  }
}
