import { DisplayNode } from './DisplayNode'
import type { DrawPart } from './Drawing'
import { Changed } from './Drawing'

/** A plain container, with a colour or a picture behind its children when given. */
export class Box extends DisplayNode {
  #styleSkin = ''

  /** Picture stretched over the box. */
  get styleSkin(): string {
    return this.#styleSkin
  }
  set styleSkin(path: string) {
    this.#styleSkin = path
    this.mark(Changed.content)
  }

  override drawParts(): readonly DrawPart[] {
    const parts = super.drawParts()
    if (!this.#styleSkin) return parts
    const { width, height } = this
    return [...parts, { kind: 'picture', path: this.#styleSkin, width, height, grid: null }]
  }
}
