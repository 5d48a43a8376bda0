import { BTChoice } from './BTChoice'
import type { BTGuard } from './BTNode'

/** A condition that keeps a clock. It stands before its branch and looks, once a tick; as the guard it says what it saw. */
export abstract class BTWatch extends BTChoice implements BTGuard {
  private holds = false

  protected abstract look(): boolean

  protected override choose(): void {
    this.holds = this.look()
  }

  check(): boolean {
    return this.holds
  }
}
