import { Utils } from '../../core/Utils'
import type { Method } from '../../engine/callSafely'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import type { Sprite } from '../../engine/display/Sprite'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { HudButtons } from './HudButtons'

/** What points at things: lines, the fingers and words of the first match, and signs for who is out of the picture. */
export abstract class HudPointers extends HudButtons {
  // ---- Lines to what is meant

  showGuideLine(show: boolean): void {
    this.showLine('', show)
  }

  setGuideLine(show: boolean, slot: number): void {
    this.showLine(slot, show)
  }

  drawGuideLine(x1: number, y1: number, x2: number, y2: number, colour: string, width = 2): void {
    this.drawLine('', x1, y1, x2, y2, colour, width)
  }

  drawMonstGuideLine(
    x1: number,
    y1: number,
    x2: number,
    y2: number,
    colour: string,
    width: number,
    slot: number,
  ): void {
    this.drawLine(slot, x1, y1, x2, y2, colour, width)
  }

  private showLine(which: number | '', show: boolean): void {
    for (const node of [this.member(`guideLine${which}`), this.member(`guide_p${which}`)]) {
      if (node) node.visible = show
    }
  }

  private drawLine(
    which: number | '',
    x1: number,
    y1: number,
    x2: number,
    y2: number,
    colour: string,
    width: number,
  ): void {
    const line = this.member<Sprite>(`guideLine${which}`)
    const end = this.member(`guide_p${which}`)
    if (!line || !end) return
    const from = line.globalToLocal({ x: x1, y: y1 })
    const to = line.globalToLocal({ x: x2, y: y2 })
    line.graphics.clear()
    line.graphics.drawLine(from.x, from.y, to.x, to.y, colour, width)
    end.x = to.x
    end.y = to.y
  }

  // ---- The overlay of the first match

  showGuideView(show: boolean): void {
    this.view.guideView.visible = show
  }

  /** Shows it; the flag is only for its dim background. */
  showGuideTxtBoard(withBg: boolean): void {
    this.view.guideView.bg.visible = withBg
    this.showGuideView(true)
  }

  showGuideTxt(n: number, show: boolean): void {
    this.view.guideView.showItem(n, show)
  }

  isGuideTxtShow(n: number): boolean {
    return this.view.guideView.item(n)?.visible ?? false
  }

  breathGuideTxt(n: number, on: boolean): void {
    this.view.guideView.breathe(n, on)
  }

  playGuideAni(n: number, play: boolean, loop = true): void {
    this.view.guideView.playAni(n, play, loop)
  }

  playGuideCustomAni(n: number, play: boolean, loop = true): void {
    this.view.guideView.playFinger(n, play, loop)
  }

  hideAllGuideTxt(): void {
    this.view.guideView.hideItems()
  }

  setGuideSkipBtnClick(handler: Method, caller: object): void {
    Utils.addClick(this.view.guideView.skip_btn, handler, caller)
  }

  showGuideTxtSkipBtn(show: boolean): void {
    this.view.guideView.skip_box.visible = show
  }

  // ---- Where others are

  /** Toward a human whom the player's ghost may hear; to be called in each tick. */
  showTargetIndication(index: number, self: RoleEntity, target: RoleEntity, inRange: boolean): void {
    this.view.targetIndicator.updateIndicator(index, self, target, inRange)
  }

  showIndication(show: boolean): void {
    this.view.targetIndicator.visible = show
  }

  initBossIndicationView(boss: RoleEntity): void {
    this.view.TipIconView.initBossIndication(boss)
  }

  initHideIndicationView(humans: readonly RoleEntity[]): void {
    this.view.TipIconView.initPattinHide(humans)
  }

  /** `occluded`: something stands between them. */
  setTipIconAlphainHide(
    occluded: boolean,
    self: RoleEntity,
    boss: RoleEntity,
    show: boolean,
    inRange: boolean,
  ): void {
    this.view.TipIconView.updateBoss(self, boss, show, inRange, occluded)
  }

  setTipIconAlphainBoss(
    occluded: boolean,
    self: RoleEntity,
    human: RoleEntity,
    show: boolean,
    inRange: boolean,
  ): void {
    this.view.TipIconView.updateHuman(self, human, show, inRange, occluded)
  }

  showRoleIndicationView(show: boolean): void {
    this.view.roleIndication.visible = show
  }

  /** Whether the player's human is seen, and heard. */
  showRoleHintTip(seen: boolean, heard: boolean): void {
    this.view.roleIndication.showRoleIndicationTip(seen, heard)
  }

  /** One of a family that goes by numbers; nothing for a number that is not there. */
  protected member<T = DisplayNode>(name: string): T | undefined {
    return (this.view as unknown as Record<string, T | undefined>)[name]
  }
}
