import { Container, Graphics, StencilMask } from 'pixi.js'
import type { DisplayNode } from '../display/DisplayNode'
import { Changed, type DrawPart, maskOf } from '../display/Drawing'
import { makePartView, type PartTools, type PartView } from './PartView'

export interface ViewTools extends PartTools {
  /** Counts up when all texts must be written anew: other fonts, or another size of the window. */
  edition: number
}

/** What is seen only through the shapes of an object. */
interface Cut {
  object: Container
  effect: StencilMask
}

const views = new WeakMap<DisplayNode, NodeView>()

/**
 * The renderer's objects for one node of the display tree. It reads what has changed since the last
 * frame; a part of the tree without changes, or a hidden one, costs nothing.
 */
export class NodeView {
  readonly container = new Container()
  private parts: PartView[] = []
  private kinds: string[] = []
  private children: NodeView[] = []
  private clip: Cut | null = null
  private mask: Cut | null = null
  private maskView: NodeView | null = null
  private gray = false
  private edition = 0
  private shiftX = 0
  private shiftY = 0

  private constructor(
    private readonly node: DisplayNode,
    private readonly tools: ViewTools,
  ) {}

  static of(node: DisplayNode, tools: ViewTools): NodeView {
    let view = views.get(node)
    if (!view) {
      view = new NodeView(node, tools)
      views.set(node, view)
    }
    return view
  }

  update(grayAbove = false): void {
    const { node, container } = this
    if (node.changed & Changed.look) {
      container.visible = node.shown
      container.alpha = node.alpha
      container.blendMode = node.blendMode === 'lighter' ? 'add' : 'inherit'
    }
    // A hidden node keeps its marks until it is shown.
    if (!node.shown) return
    const { changed } = node
    node.changed = 0
    const gray = grayAbove || node.gray
    const isRestyled = gray !== this.gray || this.tools.edition !== this.edition
    this.gray = gray
    this.edition = this.tools.edition

    if (changed & Changed.place) this.place()
    if (changed & Changed.content || isRestyled) this.showParts()
    if (changed & (Changed.children | Changed.content)) this.arrange()
    if (!node.changedBelow && !isRestyled) return
    node.changedBelow = false
    for (const child of this.children) child.update(gray)
    this.maskView?.update()
  }

  private place(): void {
    const { node, container } = this
    const { parent } = node
    container.position.set(node.x + (parent?.shiftX ?? 0), node.y + (parent?.shiftY ?? 0))
    container.pivot.set(node.pivotPointX, node.pivotPointY)
    container.scale.set(node.scaleX, node.scaleY)
    container.angle = node.rotation
  }

  private showParts(): void {
    const parts = this.partsNow()
    while (this.parts.length > parts.length) this.dropPart()
    parts.forEach((part, index) => {
      if (this.kinds[index] !== part.kind) {
        while (this.parts.length > index) this.dropPart()
        this.kinds.push(part.kind)
        this.parts.push(makePartView(part, this.tools))
      }
      this.parts[index]?.show(part, this.gray)
    })
  }

  private partsNow(): readonly DrawPart[] {
    const { node } = this
    // The colour behind everything is not a part of the stage but what each frame begins with.
    if (!node.parent) return []
    if (node.renderType === 'mask') return [{ kind: 'shapes', shapes: node.maskShapes() }]
    return node.drawParts()
  }

  private dropPart(): void {
    this.kinds.pop()
    this.parts.pop()?.free()
  }

  /** Puts the objects of parts, children and masks in their order. */
  private arrange(): void {
    const { node, container } = this
    const former = this.children
    this.children = node.drawOrder.map((child) => NodeView.of(child, this.tools))
    this.setClip()
    this.setMask(maskOf(node))

    const objects = [
      ...this.parts.map((part) => part.object),
      ...this.children.map((child) => child.container),
    ]
    for (const cut of [this.clip, this.mask]) if (cut) objects.push(cut.object)
    objects.forEach((object, index) => {
      if (container.children[index] !== object) container.addChildAt(object, index)
    })
    if (container.children.length > objects.length) container.removeChildren(objects.length)

    for (const child of former) if (child.node.destroyed) child.free()
    if (node.shiftX === this.shiftX && node.shiftY === this.shiftY) return
    this.shiftX = node.shiftX
    this.shiftY = node.shiftY
    for (const child of this.children) child.place()
  }

  private setClip(): void {
    const { node } = this
    if (!node.clips) {
      this.clip = this.cut(this.clip, null)
      return
    }
    const frame = (this.clip?.object as Graphics | undefined) ?? new Graphics()
    frame.clear().rect(0, 0, node.width, node.height).fill('#ffffff')
    this.clip = this.cut(this.clip, frame)
  }

  private setMask(node: DisplayNode | null): void {
    this.maskView = node && NodeView.of(node, this.tools)
    this.mask = this.cut(this.mask, this.maskView?.container ?? null)
  }

  /** Replaces one limit to what is seen by another. */
  private cut(former: Cut | null, object: Container | null): Cut | null {
    if (former?.object === (object ?? undefined)) return former
    if (former) {
      this.container.removeEffect(former.effect)
      former.effect.destroy()
    }
    if (!object) return null
    const effect = new StencilMask({ mask: object })
    this.container.addEffect(effect)
    return { object, effect }
  }

  private free(): void {
    for (const child of this.children) if (child.node.destroyed) child.free()
    if (this.maskView?.node.destroyed) this.maskView.free()
    while (this.parts.length > 0) this.dropPart()
    this.clip?.object.destroy()
    this.container.destroy()
  }
}
