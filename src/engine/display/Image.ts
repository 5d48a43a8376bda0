import { engine } from '../engine'
import { DisplayNode } from './DisplayNode'
import { Changed, type DrawPart } from './Drawing'

type Grid = readonly [number, number, number, number]

/** A picture, in its own size unless another one is given. */
export class Image extends DisplayNode {
  #skin: string
  #grid: Grid | null = null

  constructor(skin = '') {
    super()
    this.#skin = skin
  }

  /** Path of the picture; empty shows none. */
  get skin(): string {
    return this.#skin
  }
  set skin(path: string) {
    if (this.#skin === path) return
    this.#skin = path
    if (this.hasOwnWidth && this.hasOwnHeight) this.mark(Changed.content)
    else this.resized()
  }

  /** Margins that keep their size when the picture is stretched: "top,right,bottom,left" in pixels. */
  get sizeGrid(): string {
    return this.#grid?.join(',') ?? ''
  }
  set sizeGrid(text: string) {
    const [top = 0, right = 0, bottom = 0, left = 0] = text.split(',').map((part) => Number(part) || 0)
    this.#grid = text ? [top, right, bottom, left] : null
    this.mark(Changed.content)
  }

  override drawParts(): readonly DrawPart[] {
    const parts = super.drawParts()
    if (!this.#skin) return parts
    const { skin: path, width, height } = this
    return [...parts, { kind: 'picture', path, width, height, grid: this.#grid }]
  }

  protected override naturalWidth(): number {
    return engine.pictures.size(this.#skin)?.width ?? 0
  }

  protected override naturalHeight(): number {
    return engine.pictures.size(this.#skin)?.height ?? 0
  }
}
