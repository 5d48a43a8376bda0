import { Utils } from '../../../core/Utils'
import type { Method } from '../../../engine/callSafely'
import { layout } from '../../../engine/layout/layout'

/** A button of the HUD for those who make the game. */
export class DebugBtn extends layout({
  type: 'View',
  props: { width: 100, height: 100 },
  child: [
    {
      type: 'Image',
      props: { var: 'debug_btn1', skin: 'gameiii/game_zhuanhuan.png', width: 100, height: 100 },
    },
  ],
}) {
  bindClick(handler: Method, caller: object): void {
    Utils.addClick(this.debug_btn1, handler, caller)
  }
}
