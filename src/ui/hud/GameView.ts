import { screen } from '../../core/screen/UIBaseView'
import type { Method } from '../../engine/callSafely'
import { Box } from '../../engine/display/Box'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import { layout } from '../../engine/layout/layout'
import { blackMaskLayout } from '../layouts/blackMaskLayout'
import { gameViewLayout } from '../layouts/gameViewLayout'
import { GuideView } from './GuideView'

// Widgets that others call before they show anything. Each moves to a file of its own when it is built.

export class SoakupProgress extends Box {
  showAni(_show: boolean): void {}
  setTipType(_kind: number): void {}
  playProAni_new(_ms: number, _done?: Method): void {}
  clearAni(): void {}
}
export class CoolDownBtn extends Box {
  startCoolTime(): void {}
  clearCoolTime(): void {}
}
export class GuideModeBox extends Box {
  setGray(_choice = 0): void {}
}
export class BuffIconBox extends Box {
  setBuffNum(_count: number): void {}
  setBuffIcon(_place: number, _picture: string): void {}
  setBuffMaskPro(_place: number, _share: number): void {}
}
export class DebugCheatBox extends Box {
  readonly addSpeed = new Box()
}

const hidden = <N extends DisplayNode>(node: N): N => Object.assign(node, { visible: false })

/** The HUD of all matches. It opens once and is hidden between them. */
export class GameView extends screen(gameViewLayout) {
  /** Share of the boss's health that its white trail still shows. */
  lastbosshpmask = 1

  readonly propBoxPro = hidden(new SoakupProgress())
  readonly throughWall_btn = hidden(new CoolDownBtn())
  readonly detectives_btn = hidden(new CoolDownBtn())
  readonly GuideModeBox = hidden(new GuideModeBox())
  readonly buffBox = hidden(new BuffIconBox())
  readonly gua = hidden(new DebugCheatBox())
  readonly mask_black = hidden(new (layout(blackMaskLayout))())
  readonly guideView = new GuideView()
  readonly check_btn = hidden(new Box())
  readonly pick_btn = hidden(new Box())
  readonly checkTimeBox = hidden(new Box())
  readonly guideTextBox0 = hidden(new Box())
  readonly guideTextBox1 = hidden(new Box())
  readonly guideTextBox2 = hidden(new Box())
  readonly guideTextBox3 = hidden(new Box())
  readonly guideTextBox4 = hidden(new Box())

  /** Fingers that turn the camera begin here. */
  get touchBox(): DisplayNode {
    return this.box_touch
  }

  resetView(): void {
    this.rocker.removeControl()
    this.rocker.visible = false
  }
}
