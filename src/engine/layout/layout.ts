import { DisplayNode } from '../display/DisplayNode'
import { View } from '../display/View'
import { buildLayout } from './LayoutBuilder'
import type { LayoutRecord, Members } from './LayoutRecord'
import { Timeline } from './Timeline'

/** What every layout object has beside the members of its own record. */
export interface LayoutObject {
  /** All animations of the record. */
  readonly animations: readonly Timeline[]
  /** Builds the children; runs once, while the object is constructed. Fields of subclasses come later. */
  createChildren(): void
  createView(record: LayoutRecord): void
  /** Builds everything anew, as if the object had just been made. What code has added to it stays. */
  renew(): void
}

type LayoutClass<R, V> = {
  new (): V & LayoutObject & Members<R>
  readonly uiView: R
}

/**
 * The class of a layout. Its objects have the nodes and animations that the record names as members, with
 * their types; a subclass uses them and never declares them:
 *
 *     class SetView extends layout(setViewLayout) {
 *       override onAwake() { this.btn_close.on('click', this, this.close) }
 *     }
 */
export function layout<const R extends LayoutRecord>(record: R): LayoutClass<R, View>
export function layout<const R extends LayoutRecord, V extends View>(
  record: R,
  Base: new () => V,
): LayoutClass<R, V>
export function layout(record: LayoutRecord, Base: new () => View = View): LayoutClass<LayoutRecord, View> {
  class Layout extends Base implements LayoutObject {
    static readonly uiView = record
    readonly animations: Timeline[] = []
    private built: readonly DisplayNode[] = []

    constructor() {
      super()
      this.createChildren()
    }

    createChildren(): void {
      this.createView(record)
    }

    createView(of: LayoutRecord): void {
      const before = new Set(this.children)
      this.animations.push(...buildLayout(this, of))
      this.built = this.children.filter((child) => !before.has(child))
    }

    renew(): void {
      for (const animation of this.animations.splice(0)) animation.clear()
      for (const child of this.built) child.destroy()
      const members = this as unknown as Record<string, unknown>
      for (const name of Object.keys(members)) {
        const member = members[name]
        const isGone = member instanceof DisplayNode && member.destroyed
        if (isGone || member instanceof Timeline) delete members[name]
      }
      this.createChildren()
    }

    override destroy(): void {
      for (const animation of this.animations) animation.clear()
      super.destroy()
    }
  }
  return Layout as unknown as LayoutClass<LayoutRecord, View>
}
