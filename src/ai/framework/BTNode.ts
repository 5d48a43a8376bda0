import type { Slots } from '../../core/names/Slots'
import type { BTDatabase } from './BTDatabase'
import { BTStatus } from './BTEnums'

/** What guards a branch. */
export interface BTGuard {
  activate(database: BTDatabase): void
  check(): boolean
}

/**
 * Anything in a tree. A node may stand below several composites; it then has one state, and the parent and
 * index of the one that added it last.
 */
export class BTNode {
  protected readonly _children: BTNode[] = []
  active = false
  parentNode: BTNode | null = null
  /** Place among the parent's children, -1 without a parent. */
  index = -1
  database!: BTDatabase

  constructor(readonly precondition: BTGuard | null = null) {}

  tick(): BTStatus {
    return BTStatus.Fail
  }

  /** Whether the node may run now. */
  evaluate(): boolean {
    return this.active && (this.precondition?.check() ?? true) && this.doEvaluate()
  }

  protected doEvaluate(): boolean {
    return true
  }

  /** Only the first call counts. */
  activate(database: BTDatabase): void {
    if (this.active) return
    this.database = database
    this.precondition?.activate(database)
    for (const child of this._children) child.activate(database)
    this.active = true
  }

  // ---- The blackboard

  protected read<Name extends keyof Slots>(slot: Name): Slots[Name] {
    return this.database.getDataByName(slot)
  }

  protected write<Name extends keyof Slots>(slot: Name, value: Slots[Name]): void {
    this.database.setData(slot, value)
  }

  addChild(child: BTNode | null): void {
    if (!child) return
    child.index = this._children.push(child) - 1
    child.parentNode = this
  }

  /** Ends whatever runs here or below. */
  clear(): void {}

  removeChild(child: BTNode): void {
    this.removeChildById(this._children.indexOf(child))
  }

  removeChildById(index: number): void {
    const child = this._children[index]
    if (!child) return
    this._children.splice(index, 1)
    child.parentNode = null
    child.index = -1
    for (const [place, other] of this._children.entries()) if (other.parentNode === this) other.index = place
  }

  removeSelf(): void {
    this.parentNode?.removeChildById(this.index)
  }

  get children(): readonly BTNode[] {
    return this._children
  }
}

/** A node that runs one of its children at a time. */
export abstract class BTComposite extends BTNode {
  protected _activeChild: BTNode | null = null

  constructor(precondition: BTGuard | null = null, ...children: (BTNode | null)[]) {
    super(precondition)
    for (const child of children) this.addChild(child)
  }

  getActiveChild(): BTNode | null {
    return this._activeChild
  }

  protected leaveActiveChild(): void {
    const child = this._activeChild
    this._activeChild = null
    child?.clear()
  }
}
