import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { LTween } from '../../core/screen/LTween'
import { screen } from '../../core/screen/UIBaseView'
import { Utils } from '../../core/Utils'
import { Box } from '../../engine/display/Box'
import { Image } from '../../engine/display/Image'
import { Label } from '../../engine/display/Label'
import { engine } from '../../engine/engine'
import { gameViewLayout } from '../layouts/gameViewLayout'

/** Below all that the HUD shows, above the town. */
const TOUCH_ORDER = -1
const NOTCH = 72

/** The HUD of all matches. It opens once, shows while a map does, and is made anew for each match. */
export class GameView extends screen(gameViewLayout) {
  /** Fingers that turn the camera begin here. The camera holds it, so it stays. */
  readonly box_touch = this.addChild(new Box())
  /** For those who make the game. */
  debug_label: Label | null = null

  constructor() {
    super()
    this.box_touch.left = this.box_touch.right = this.box_touch.top = this.box_touch.bottom = 0
    this.box_touch.zOrder = TOUCH_ORDER
  }

  override onAwake(): void {
    this.fit()
  }

  /** Whatever ran or showed is gone, and nothing of it is heard any more. */
  resetView(): void {
    LTween.clearAll(this.contentView)
    this.renew()
    this.fit()
  }

  private fit(): void {
    engine.stage.offAllCaller(this)
    this.fitNarrowStage(this.contentView)
    engine.stage.on('resize', this, this.adapt)
    this.adapt()
    if (GlobalSetting.debug_btn_game) this.addDebugButtons()
  }

  /** Bars lie above and below it on a narrow stage; a long phone may have a notch at the left. */
  private adapt(): void {
    this.topBar.visible = this.bottomBar.visible = this.contentView.scaleX < 1
    this.msgbox.x = Utils.isBangPhone() ? NOTCH : 0
  }

  private addDebugButtons(): void {
    for (const [place, text] of ['赢', '输'].entries()) {
      const button = this.contentView.addChild(new Image('gameiii/ty_button_ho.png'))
      const label = button.addChild(new Label(text))
      Object.assign(button, { x: 1098, y: 120 + place * 80 })
      Object.assign(label, { fontSize: 26, color: '#f3d9a0', centerX: 0, centerY: 0 })
      Utils.addClick(button, () => EventMgr.instance.event(EventName.GAME_END, place === 0), this)
    }
    this.debug_label = this.contentView.addChild(new Label())
    Object.assign(this.debug_label, { x: 1098, y: 290, fontSize: 26, color: '#f3d9a0' })
  }

  // ---- What callers name otherwise than the layout

  get topBar() {
    return this.box_topBar
  }
  get bottomBar() {
    return this.box_bottomBar
  }
  get touchBox() {
    return this.box_touch
  }
  get propBoxPro() {
    return this.soakProgress
  }
  get actionBtnBox() {
    return this.box_btns
  }
  get contextBtnBox() {
    return this.box_door
  }
  get sneakBox() {
    return this.box_sneak
  }
  get skillCd_btn() {
    return this.faker_btn
  }
  get tipsBox() {
    return this.img_tips
  }
  get checkTimeBox() {
    return this.box_openTime
  }
  get bossIcon() {
    return this.img_bossHead
  }
  get debugBox() {
    return this.box_debugText
  }
  get guideTextBox0() {
    return this.guide_line0
  }
  get guideTextBox1() {
    return this.guide_line1
  }
  get guideTextBox2() {
    return this.guide_line2
  }
  get guideTextBox3() {
    return this.guide_line3
  }
  get guideTextBox4() {
    return this.guide_line4
  }

  /** Share of the boss's health that its white trail still shows. */
  get lastbosshpmask(): number {
    return this.bossLife.health.trail
  }
  set lastbosshpmask(share: number) {
    this.bossLife.health.trail = share
  }
}
