import { MathUtils } from 'three'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Point } from '../../engine/display/PlacedNode'
import type { PointerMessage, TouchFollower } from '../../engine/display/Pointers'
import { engine } from '../../engine/engine'
import { layout } from '../../engine/layout/layout'
import { rockerLayout } from '../layouts/rockerLayout'

declare module '../../engine/layout/LayoutRecord' {
  interface RuntimeClasses {
    'script/component/Rocker': Rocker
  }
}

/**
 * Hears where the joystick points, in whole degrees from down on the screen over the right, and how far it is
 * pushed: 0 to 1, 0 when it was let go. A joystick that rests points nowhere, -1.
 */
export type MoveCall = (angle: number, per: number) => void

/** The joystick. While a finger holds it, it reports in each tick. */
export class Rocker extends layout(rockerLayout) implements TouchFollower {
  angle = -1
  per = 0
  /** Reach of the knob. */
  private radius = 0
  /** The least that is reported off the middle. */
  private minPer = 0
  private moveCall: MoveCall | null = null
  private curTouchId: number | null = null
  private readonly finger: Point = { x: 0, y: 0 }

  override onEnable(): void {
    this.radius = this.width / 2
    this.minPer = CfgMgr.instance.getGlobalCfg().digitSpeedRatio.value
  }

  /** From now on a press on the pad is followed. */
  addControl(moveCall: MoveCall): void {
    this.moveCall = moveCall
    this.removeControl()
    this.on('mousedown', this, this.onMouseDown)
  }

  /** `angle` in radians, -1 at rest. */
  get radians(): number {
    return this.angle < 0 ? -1 : MathUtils.degToRad(this.angle)
  }

  /** Lets go of the finger that holds the pad. The next press is followed again: to end that, hide the pad. */
  removeControl(): void {
    this.rest()
    this._updateMouse()
  }

  /** The knob shows what to do, until the first press. */
  playRockerGuide(): void {
    this.ani1.play(0, true)
  }

  private onMouseDown({ touchId, stageX, stageY }: PointerMessage): void {
    this.ani1.stop()
    if (this.curTouchId !== null) return
    this.curTouchId = touchId
    this.touchMoved(touchId, stageX, stageY)
    engine.stage.follow(touchId, this)
    engine.timer.frameLoop(1, this, this._updateMouse, [], 'input')
  }

  touchMoved(touchId: number, stageX: number, stageY: number): void {
    if (touchId !== this.curTouchId) return
    const { finger, radius, roker, roker_p } = this
    finger.x = stageX
    finger.y = stageY
    this.globalToLocal(finger, finger)
    const x = finger.x - roker.x
    const y = finger.y - roker.y
    const distance = Math.hypot(x, y)
    this.angle = Math.round(MathUtils.euclideanModulo(MathUtils.radToDeg(Math.atan2(x, y)), 360))
    this.per = Math.min(1, distance / radius)
    // Beyond the rim the knob stays on it.
    const share = distance > radius ? radius / distance : 1
    roker_p.x = roker.x + x * share
    roker_p.y = roker.y + y * share
  }

  /** Lifted, or gone from the window. */
  touchEnded(touchId: number): void {
    if (touchId !== this.curTouchId) return
    this.moveCall?.(this.angle, 0)
    this.rest()
  }

  private _updateMouse(): void {
    if (this.per > 0) this.per = Math.max(this.minPer, this.per)
    this.moveCall?.(this.angle, this.per)
  }

  private rest(): void {
    engine.timer.clear(this, this._updateMouse)
    this.curTouchId = null
    this.angle = -1
    this.per = 0
    this.roker_p.x = this.roker.x
    this.roker_p.y = this.roker.y
  }
}
