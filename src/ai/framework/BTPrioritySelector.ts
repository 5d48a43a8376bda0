import { BTStatus } from './BTEnums'
import { BTComposite } from './BTNode'

/**
 * Runs the first child that may run. It looks from the top in every frame, so a child of higher priority
 * takes over as soon as it can: the running one is ended first, in the same frame.
 */
export class BTPrioritySelector extends BTComposite {
  protected override doEvaluate(): boolean {
    for (const child of this._children) {
      if (!child.evaluate()) continue
      if (child !== this._activeChild) {
        this.leaveActiveChild()
        this._activeChild = child
      }
      return true
    }
    this.leaveActiveChild()
    return false
  }

  override tick(): BTStatus {
    if (!this._activeChild) return BTStatus.Fail
    const result = this._activeChild.tick()
    if (result !== BTStatus.Running) this.leaveActiveChild()
    return result
  }

  override clear(): void {
    this.leaveActiveChild()
  }
}
