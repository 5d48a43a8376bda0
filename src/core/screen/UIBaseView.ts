import type { Method } from '../../engine/callSafely'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import { DESIGN_WIDTH } from '../../engine/display/Stage'
import { View } from '../../engine/display/View'
import { engine } from '../../engine/engine'
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { layout } from '../../engine/layout/layout'
import { EventMgr } from '../EventMgr'
import type { EventName } from '../names/EventName'
import { Utils } from '../Utils'
import type { ViewEntry } from './ViewTable'

const NOTCH_MARGIN = 30

/** Base of all screens. `UIMgr` opens and closes them. */
export class UIBaseView extends View {
  /** What it was opened as. */
  $uiConfig: ViewEntry | null = null

  /** It is the topmost screen again. */
  onShow(): void {}
  /** Another screen was opened over it. */
  onHide(): void {}

  /** Hears of an event for as long as the screen lives. */
  regEvent(name: EventName, handler: Method): void {
    EventMgr.instance.on(name, this, handler)
  }

  /** Makes a node a button, with the screen as `this` of its handler. */
  regClick(
    button: DisplayNode,
    handler: Method,
    once = false,
    guardMs?: number,
    args?: readonly unknown[],
  ): void {
    Utils.addClick(button, handler, this, once, guardMs, args)
  }

  /**
   * Shrinks what is as wide as the design where the stage is narrower, now and whenever the window changes. What
   * covers the whole stage from within it does so all the same.
   */
  fitNarrowStage(content: DisplayNode, ...covers: readonly DisplayNode[]): void {
    const adapt = () => {
      const scale = Math.min(1, engine.stage.width / DESIGN_WIDTH)
      content.scaleX = content.scaleY = scale
      for (const cover of covers) cover.scaleX = cover.scaleY = 1 / scale
    }
    engine.stage.on('resize', this, adapt)
    adapt()
  }

  /** Moves content away from both ends of a long screen, where phones have notches and round corners. */
  keepClearOfNotch(content: DisplayNode): void {
    const { left, right } = content
    const adapt = () => {
      const margins = Utils.isBangPhone() ? { left: NOTCH_MARGIN, right: NOTCH_MARGIN } : { left, right }
      Object.assign(content, margins)
    }
    engine.stage.on('resize', this, adapt)
    adapt()
  }

  override destroy(): void {
    super.destroy()
    EventMgr.instance.offAllCaller(this)
    engine.stage.offAllCaller(this)
  }
}

/** The class of a screen's layout: `class SetView extends screen(setViewLayout)`. */
export const screen = <const R extends LayoutRecord>(record: R) => layout(record, UIBaseView)
