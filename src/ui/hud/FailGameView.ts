import { Utils } from '../../core/Utils'
import type { Method } from '../../engine/callSafely'
import { layout } from '../../engine/layout/layout'
import { ON_STRIP } from '../layouts/menuParts'

/** The player is out, and the match goes on without him. */
export class FailGameView extends layout({
  type: 'View',
  props: { left: 0, right: 0, height: 750, mouseThrough: true, visible: false },
  child: [
    { type: 'Image', props: { skin: 'gameiii/game_fight.png', centerX: 0, y: 146 } },
    {
      type: 'Image',
      props: {
        var: 'btn_ok',
        skin: 'gameiii/ty_button_1.png',
        sizeGrid: '0,40,0,40',
        width: 222,
        height: 84,
        right: 136,
        bottom: 60,
      },
      child: [{ type: 'Label', props: { ...ON_STRIP, text: '退出本局', fontSize: 38 } }],
    },
  ],
}) {
  showBtn(show: boolean): void {
    this.visible = show
  }

  bindClick(handler: Method, caller: object): void {
    Utils.addClick(this.btn_ok, handler, caller)
  }

  resetBtnState(): void {
    this.visible = false
  }
}
