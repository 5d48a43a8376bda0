import { engine } from '../engine'
import { DisplayNode } from './DisplayNode'
import { Changed, type DrawPart } from './Drawing'

type Grid = readonly [number, number, number, number]

/** A picture, in its own size unless another one is given. */
export class Image extends DisplayNode {
  private path: string
  private margins: Grid | null = null

  constructor(skin = '') {
    super()
    this.path = skin
  }

  /** Path of the picture; empty shows none. */
  get skin(): string {
    return this.path
  }
  set skin(path: string) {
    if (this.path === path) return
    this.path = path
    if (this.hasOwnWidth && this.hasOwnHeight) this.mark(Changed.content)
    else this.resized()
  }

  /** Margins that keep their size when the picture is stretched: "top,right,bottom,left" in pixels. */
  get sizeGrid(): string {
    return this.margins?.join(',') ?? ''
  }
  set sizeGrid(text: string) {
    const [top = 0, right = 0, bottom = 0, left = 0] = text.split(',').map((part) => Number(part) || 0)
    this.margins = text ? [top, right, bottom, left] : null
    this.mark(Changed.content)
  }

  override drawParts(): readonly DrawPart[] {
    const parts = super.drawParts()
    if (!this.path) return parts
    const { path, width, height, margins: grid } = this
    return [...parts, { kind: 'picture', path, width, height, grid }]
  }

  protected override naturalWidth(): number {
    return engine.pictures.size(this.path)?.width ?? 0
  }

  protected override naturalHeight(): number {
    return engine.pictures.size(this.path)?.height ?? 0
  }
}
