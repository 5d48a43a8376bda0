import { Utils } from '../../core/Utils'
import type { Method } from '../../engine/callSafely'
import { engine } from '../../engine/engine'
import { layout } from '../../engine/layout/layout'
import { ON_STRIP } from '../layouts/menuParts'

/** When he has read it, it makes room for what he watches: under the line of tips. */
const READ_MS = 2000
const ASIDE = { scaleX: 0.4, scaleY: 0.4, y: 206 }
const ASIDE_MS = 400

/** The player is out, and the match goes on without him. */
export class FailGameView extends layout({
  type: 'View',
  props: { left: 0, right: 0, height: 750, mouseThrough: true, visible: false },
  child: [
    {
      type: 'Image',
      props: {
        var: 'out_img',
        skin: 'gameiii/game_fight.png',
        centerX: 0,
        y: 224,
        anchorX: 0.5,
        anchorY: 0.5,
      },
    },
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
    if (show) engine.timer.once(READ_MS, this, () => engine.tweens.to(this.out_img, ASIDE, ASIDE_MS))
  }

  bindClick(handler: Method, caller: object): void {
    Utils.addClick(this.btn_ok, handler, caller)
  }

  resetBtnState(): void {
    this.visible = false
  }
}
