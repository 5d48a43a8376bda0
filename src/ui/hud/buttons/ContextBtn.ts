import { Utils } from '../../../core/Utils'
import type { Method } from '../../../engine/callSafely'
import { SealBtn } from './SealBtn'

/** A button for something that can be done just now. */
export class ContextBtn extends SealBtn {
  /** The handler gets `args`, and then the tap's message. */
  bindClick(handler: Method, caller: object, args: readonly unknown[] = []): void {
    Utils.addClick(this.btn, handler, caller, false, undefined, args)
  }

  resetBtnState(): void {
    this.showBtn(false)
  }
}
