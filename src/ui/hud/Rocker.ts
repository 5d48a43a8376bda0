import { MathUtils } from 'three'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Point } from '../../engine/display/PlacedNode'
import type { PointerMessage, TouchFollower } from '../../engine/display/Pointers'
import { engine } from '../../engine/engine'
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { layout } from '../../engine/layout/layout'

/** Its hint: the knob goes round, about once a second. */
const rockerLayout = {
  type: 'View',
  props: { width: 260, height: 260 },
  child: [
    // A thumb that misses the pad by a little steers all the same.
    { type: 'Box', props: { left: -45, right: -45, top: -45, bottom: -20, mouseEnabled: true } },
    {
      type: 'Image',
      props: { var: 'roker_bg', left: 0, right: 0, top: 0, bottom: 0 },
      child: [
        {
          type: 'Image',
          props: {
            skin: 'gameiii/game_rocking_barz_floor.png',
            x: 122,
            y: 127,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
        {
          type: 'Image',
          compId: 3,
          props: {
            var: 'roker_p',
            skin: 'gameiii/game_rocking_barz_1.png',
            x: 130,
            y: 130,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'roker',
            skin: 'gameiii/game_rocking_barz_frame.png',
            left: 0,
            right: 0,
            top: 0,
            bottom: 0,
            anchorX: 0.5,
            anchorY: 0.5,
          },
        },
      ],
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      nodes: [
        {
          target: 3,
          keyframes: {
            x: [
              { index: 0, value: 112, tween: true },
              { index: 7, value: 171, tween: true },
              { index: 14, value: 186, tween: true },
              { index: 21, value: 79.5, tween: true },
              { index: 28, value: 59, tween: true },
              { index: 35, value: 112 },
            ],
            y: [
              { index: 0, value: 112, tween: true },
              { index: 7, value: 79.5, tween: true },
              { index: 14, value: 159, tween: true },
              { index: 21, value: 191, tween: true },
              { index: 28, value: 89, tween: true },
              { index: 35, value: 112 },
            ],
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord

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
  /** The finger on the pad. It stays there while the joystick is taken away. */
  private curTouchId: number | null = null
  private isSteering = false
  /** Where the finger is on the stage. */
  private readonly finger: Point = { x: 0, y: 0 }
  private readonly point: Point = { x: 0, y: 0 }

  override onEnable(): void {
    this.radius = this.width / 2
    this.minPer = CfgMgr.instance.getGlobalCfg().digitSpeedRatio.value
  }

  override onDestroy(): void {
    this.curTouchId = null
  }

  /** From now on a press on the pad is followed. */
  addControl(moveCall: MoveCall): void {
    this.moveCall = moveCall
    this.removeControl()
    this.on('mousedown', this, this.onMouseDown)
    this.goOn()
  }

  /** A finger that has stayed on the pad steers again. */
  goOn(): void {
    if (this.curTouchId === null || !this.visible) return
    this.isSteering = true
    this.aim()
    engine.timer.frameLoop(1, this, this._updateMouse, [], 'input')
  }

  /** `angle` in radians, -1 at rest. */
  get radians(): number {
    return this.angle < 0 ? -1 : MathUtils.degToRad(this.angle)
  }

  /** The finger on the pad steers no more. The next press is followed again: to end that, hide the pad. */
  removeControl(): void {
    this.rest()
    this._updateMouse()
  }

  /** Whatever finger was on the pad is gone. */
  letGo(): void {
    if (this.curTouchId !== null) this.touchEnded(this.curTouchId)
  }

  /** The knob shows what to do, until the first press. Under a finger it need not. */
  playRockerGuide(): void {
    if (!this.isSteering) this.ani1.play(0, true)
  }

  private onMouseDown({ touchId, stageX, stageY }: PointerMessage): void {
    this.ani1.stop()
    if (this.isSteering) return
    this.curTouchId = touchId
    this.touchMoved(touchId, stageX, stageY)
    engine.stage.follow(touchId, this)
    this.goOn()
  }

  touchMoved(touchId: number, stageX: number, stageY: number): void {
    if (touchId !== this.curTouchId) return
    this.finger.x = stageX
    this.finger.y = stageY
    if (this.isSteering) this.aim()
  }

  private aim(): void {
    const { point, radius, roker, roker_p } = this
    this.globalToLocal(this.finger, point)
    const x = point.x - roker.x
    const y = point.y - roker.y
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
    this.curTouchId = null
    if (!this.isSteering) return
    this.moveCall?.(this.angle, 0)
    this.rest()
  }

  private _updateMouse(): void {
    if (this.per > 0) this.per = Math.max(this.minPer, this.per)
    this.moveCall?.(this.angle, this.per)
  }

  private rest(): void {
    engine.timer.clear(this, this._updateMouse)
    this.ani1.stop()
    this.isSteering = false
    this.angle = -1
    this.per = 0
    this.roker_p.x = this.roker.x
    this.roker_p.y = this.roker.y
  }
}
