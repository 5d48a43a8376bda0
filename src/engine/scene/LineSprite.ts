/*
 * Draws coloured line segments out of two buffers of fixed size. `addLine` writes behind the lines
 * already there and widens the draw range; `removeLines` only closes that range, so the same
 * buffers are filled again.
 */
import {
  BufferAttribute,
  BufferGeometry,
  type Color,
  DynamicDrawUsage,
  LineBasicMaterial,
  LineSegments,
  type Vector3,
} from 'three'

/** Lines for looking at the workings of the game: paths, sectors, colliders. */
export class LineSprite extends LineSegments<BufferGeometry, LineBasicMaterial> {
  /** How many are drawn. */
  lineCount = 0

  /** What goes beyond `maxLines` is not drawn. */
  constructor(private readonly maxLines = 1000) {
    super(new BufferGeometry(), new LineBasicMaterial({ vertexColors: true }))
    // Three.js would keep the bounding sphere of its first check, and lines added later could be
    // culled by it.
    this.frustumCulled = false
    for (const name of ['position', 'color']) {
      const attribute = new BufferAttribute(new Float32Array(maxLines * 6), 3)
      this.geometry.setAttribute(name, attribute.setUsage(DynamicDrawUsage))
    }
    this.geometry.setDrawRange(0, 0)
  }

  addLine(from: Vector3, to: Vector3, fromColor: Color, toColor = fromColor): void {
    if (this.lineCount === this.maxLines) return
    const { position, color } = this.geometry.attributes as Record<'position' | 'color', BufferAttribute>
    // Two corners a line: with `lineCount` 2, the next line fills corners 4 and 5.
    const end = this.lineCount * 2
    position.setXYZ(end, from.x, from.y, from.z)
    position.setXYZ(end + 1, to.x, to.y, to.z)
    color.setXYZ(end, fromColor.r, fromColor.g, fromColor.b)
    color.setXYZ(end + 1, toColor.r, toColor.g, toColor.b)
    position.needsUpdate = true
    color.needsUpdate = true
    this.geometry.setDrawRange(0, ++this.lineCount * 2)
  }

  removeLines(): void {
    this.lineCount = 0
    this.geometry.setDrawRange(0, 0)
  }
}
