import { BTStatus } from './BTEnums'
import { BTComposite } from './BTNode'

/**
 * Runs its children one after the other, each from the frame after the one before it ended, whether that
 * succeeded or failed. Whether it may begin is the first child's matter alone, whether it goes on the running
 * child's.
 */
export class BTSequence extends BTComposite {
  private _activeIndex = -1

  protected override doEvaluate(): boolean {
    if (!this._activeChild) return this._children[0]?.evaluate() ?? false
    if (this._activeChild.evaluate()) return true
    this._activeIndex = -1
    this.leaveActiveChild()
    return false
  }

  override tick(): BTStatus {
    if (!this._activeChild) this.begin(0)
    const result = this._activeChild?.tick() ?? BTStatus.Fail
    if (result === BTStatus.Running) return result
    this.leaveActiveChild()
    this.begin(this._activeIndex + 1)
    return this._activeChild ? BTStatus.Running : result
  }

  override clear(): void {
    this._activeIndex = -1
    this._activeChild = null
    for (const child of this._children) child.clear()
  }

  private begin(index: number): void {
    this._activeChild = this._children[index] ?? null
    this._activeIndex = this._activeChild ? index : -1
  }
}
