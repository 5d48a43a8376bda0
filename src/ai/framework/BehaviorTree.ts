import { BTDatabase } from './BTDatabase'
import type { BTNode } from './BTNode'

/** What drives a role: a tree of nodes and their blackboard. */
export class BehaviorTree {
  _root: BTNode | null = null
  readonly database = new BTDatabase()
  /** The slot that orders a reset at the next activation: always the first one. */
  readonly resetId = this.database.setData('ResetTree', false)

  private isUpdating = false
  private isResetDue = false

  /** Once, when the nodes stand and the slots are filled that they look up. */
  activate(): void {
    if (this.database.getDataById(this.resetId)) {
      this.reset()
      this.database.setDataById(this.resetId, false)
    }
    this._root?.activate(this.database)
  }

  /** One frame. */
  update(): void {
    this.isUpdating = true
    try {
      if (this._root?.evaluate()) this._root.tick()
    } finally {
      this.isUpdating = false
      if (this.isResetDue) this.reset()
    }
  }

  /**
   * Ends whatever runs; the next frame begins at the root again. A node of this very tree may ask for it
   * while the tree works: then it happens as soon as the frame's work is done.
   */
  reset(): void {
    this.isResetDue = this.isUpdating
    if (!this.isUpdating) this._root?.clear()
  }
}
