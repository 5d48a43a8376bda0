import { Utils } from '../../core/Utils'
import type { Method } from '../../engine/callSafely'
import { layout } from '../../engine/layout/layout'
import { debugBtnLayout } from '../layouts/debugBtnLayout'

/** A button of the HUD for those who make the game. */
export class DebugBtn extends layout(debugBtnLayout) {
  bindClick(handler: Method, caller: object): void {
    Utils.addClick(this.debug_btn1, handler, caller)
  }

  removeClick(): void {
    this.debug_btn1.offAll()
  }
}
