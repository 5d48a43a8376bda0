import { DisplayNode } from './DisplayNode'
import { Changed, type DrawPart, type Shape } from './Drawing'

/** A node that code draws into. */
export class Sprite extends DisplayNode {
  readonly graphics = new Graphics(() => this.mark(Changed.content))

  override drawParts(): readonly DrawPart[] {
    const parts = super.drawParts()
    return this.graphics.shapes.length > 0
      ? [...parts, { kind: 'shapes', shapes: this.graphics.shapes }]
      : parts
  }

  override maskShapes(): readonly Shape[] {
    return this.graphics.shapes
  }
}

/** Shapes in the order in which they were drawn. */
class Graphics {
  readonly shapes: readonly Shape[] = []

  constructor(private readonly changed: () => void) {}

  clear(): void {
    if (this.shapes.length === 0) return
    ;(this.shapes as Shape[]).length = 0
    this.changed()
  }

  /** Part of a disc, in degrees clockwise from the right; 0 to 360 is all of it. */
  drawPie(x: number, y: number, radius: number, from: number, to: number, fill: string): void {
    this.add({ kind: 'pie', x, y, radius, from, to, fill })
  }

  drawLine(x1: number, y1: number, x2: number, y2: number, line: string, lineWidth = 1): void {
    this.add({ kind: 'line', x1, y1, x2, y2, line, lineWidth })
  }

  /** `points` are x, y, x, y, ... relative to the given place. */
  drawPoly(x: number, y: number, points: readonly number[], fill: string): void {
    const placed = points.map((value, index) => value + (index % 2 === 0 ? x : y))
    this.add({ kind: 'polygon', points: placed, fill })
  }

  private add(shape: Shape): void {
    ;(this.shapes as Shape[]).push(shape)
    this.changed()
  }
}
