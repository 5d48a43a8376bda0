import { MathUtils, type Object3D, type PerspectiveCamera, Quaternion, Vector3 } from 'three'
import { debugLog } from '../../core/debugLog'
import { GlobalSetting } from '../../core/GlobalSetting'
import { Vec3 } from '../../core/space/Vec3'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import type { PointerMessage, TouchFollower } from '../../engine/display/Pointers'
import { DESIGN_WIDTH, STAGE_HEIGHT } from '../../engine/display/Stage'
import { Ease, type EaseFunction } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import { Script } from '../../engine/scene/Script'
import {
  localEuler,
  lookRotation,
  setLocalEuler,
  setWorldPosition,
  setWorldRotation,
  worldPosition,
  worldRotation,
} from '../../engine/scene/transform'
import { CameraArm } from './CameraArm'

/**
 * How a role is looked at: distance, height of the middle of the view above its feet, pitch; and how far it reaches
 * toward the camera, be it with a king's hair.
 */
interface View {
  radius: number
  height: number
  pitch?: number
  reach: number
  /** The camera comes no nearer to the eyes, which are so high. */
  nearest: number
  eyes: number
}
const VIEWS: Readonly<Record<string, View>> = {
  normal: { radius: 2.9, height: 1.7, pitch: 10, reach: 0.6, nearest: 2, eyes: 1.5 },
  boss: { radius: 3.2, height: 2, pitch: 10, reach: 0.9, nearest: 2.6, eyes: 1.5 },
  downed: { radius: 2, height: 1, pitch: 20, reach: 0.9, nearest: 2, eyes: 0.8 },
}
const OTHER_VIEW: View = { radius: 2.2, height: 1.55, reach: 0.9, nearest: 2, eyes: 1.5 }

const DESIGN_SHAPE = DESIGN_WIDTH / STAGE_HEIGHT
const SAME_SHAPE = 0.99

const LOWEST_PITCH = -20
const HIGHEST_PITCH = 30
/** Degrees for each pixel of a drag. */
const YAW_A_PIXEL = 1 / 3
const PITCH_A_PIXEL = 1 / 5
/** Share of the turn that is left, made in each tick. */
const TURN = 0.3

const VIEW_MS = 300
const LOOK_AT_MS = 2000

/** Keys O and P, for those who make the game. */
const ZOOM_A_TICK = 0.1
const NEAREST = 1
const FARTHEST = 12

/** Looking about from a fixed place: degrees to either side, and beyond that against resistance. */
const LOOK_RANGE = 10
const LOOK_BEYOND = 5
const LOOK_RESISTANCE = 30
const LOOK_A_PIXEL = 1 / 10
const SPRING_BACK_MS = 1000

/** Nobody walks as far in one tick: a target that does was placed. */
const FARTHEST_STEP = 1

/** Who flies farther than across a room rises so high on the way: over the roofs, not through the houses. */
const ROOM = 8
const ROOFS = 10

const place = new Vector3()
const head = new Vector3()
const orbit = new Vector3()
const turn = new Quaternion()

/**
 * The camera of a match. It lives on a root that stands at the role and turns around it, with the camera as
 * the root's first child. Scripted shots take the camera away for a while, and so does looking about from a
 * fixed place.
 */
export class CameraScript extends Script implements TouchFollower {
  body!: Object3D
  camera!: PerspectiveCamera
  target: Object3D | null = null

  /** Distance on a screen of the design's shape. */
  radius = 2.2
  private view = OTHER_VIEW
  /** Of the root above the target. */
  height = 1.5
  /** Pitch in degrees; above 0 the camera looks down. */
  cameraRtX = 15
  /** Where the view is to turn, in degrees and beyond full turns. The root's own yaw is the negative. */
  bodyRtY = 180

  /** A scripted shot has the camera. */
  isFixedAni = false
  /** The player looks about from a fixed place. */
  isOnlyCam = false
  /** False while an opening plays. */
  IsEnter = true

  /** The root's yaw as it is now. */
  private yaw = -180
  /** Where the target stands. */
  private readonly feet = new Vector3()
  private wasFollowing = false
  private readonly arm = new CameraArm()

  private touchView: DisplayNode | null = null
  private curTouchId: number | null = null
  private readonly lastMousePos = { x: 0, y: 0 }
  /** Angles of the camera while the player looks about, and where he began. */
  private readonly look = new Vector3()
  private readonly lookMiddle = new Vector3()
  private readonly flight = { share: 0 }
  private readonly markPos = new Vector3()
  private readonly markRt = new Quaternion()
  private syncCamera: Object3D | null = null

  override onAwake(): void {
    this.body = this.owner
    this.camera = this.owner.children[0] as PerspectiveCamera
    engine.poses.track(this.body)
    engine.poses.track(this.camera)
    this.initStartPos()
    debugLog(this)
  }

  override onDestroy(): void {
    this.removeControl()
    engine.poses.untrack(this.body)
    engine.poses.untrack(this.camera)
  }

  override onUpdate(): void {
    const follows = this.follow()
    if (follows) this.seeThrough(this.arm.out * this.distance - this.view.reach)
    else if (this.wasFollowing) this.seeThrough(0)
    this.camera.userData.cutaway = follows ? this.arm.cutaway : undefined
    this.wasFollowing = follows
  }

  /** Roles are nearly gone that are so near to the camera, until it follows somebody again. */
  seeThrough(distance: number): void {
    this.camera.userData.seeThrough = distance
  }

  /** False when the camera does not follow anybody. */
  private follow(): boolean {
    if (this.isFixedAni || this.isOnlyCam) return false
    if (this.syncCamera && this.IsEnter) {
      this.copyPose(this.syncCamera)
      return false
    }
    if (GlobalSetting.Debug) this.zoomByKeys()
    if (!this.target || !this.IsEnter) return false

    const { arm, feet } = this
    worldPosition(this.target, place)
    const isPlaced = !this.wasFollowing || place.distanceTo(feet) > FARTHEST_STEP
    feet.copy(place)
    this.yaw += (-this.bodyRtY - this.yaw) * TURN
    this.pose()
    setWorldPosition(this.body, place.setY(feet.y + this.height))

    const [yaw, pitch] = [MathUtils.degToRad(this.yaw), MathUtils.degToRad(this.cameraRtX)]
    const { distance } = this
    const away = distance * Math.cos(pitch)
    const tip = place.add(orbit.set(Math.sin(yaw) * away, distance * Math.sin(pitch), Math.cos(yaw) * away))
    const { eyes, nearest } = this.view
    arm.update(head.copy(feet).setY(feet.y + eyes), tip, nearest, isPlaced)
    arm.cutaway.floor = feet.y
    setWorldPosition(this.camera, arm.end)
    setLocalEuler(this.camera, -this.cameraRtX, arm.yaw, 0)
    if (isPlaced) {
      engine.poses.cut(this.body)
      engine.poses.cut(this.camera)
    }
    return true
  }

  /** The yaw of the view: what the player calls ahead. Near walls it is not quite the root's. */
  get facing(): number {
    return this.yaw + (this.wasFollowing ? this.arm.yaw : 0)
  }

  /** A narrower screen sees less at its sides, so the camera stands farther off. */
  get distance(): number {
    const { width, height } = engine.stage
    const shape = width / height / DESIGN_SHAPE
    return this.radius + (shape < SAME_SHAPE ? 2 * shape : 0)
  }

  private pose(): void {
    setLocalEuler(this.body, 0, this.yaw, 0)
    setLocalEuler(this.camera, -this.cameraRtX, 0, 0)
  }

  private zoomByKeys(): void {
    const way = Number(engine.keys.isDown('O')) - Number(engine.keys.isDown('P'))
    if (way) this.radius = MathUtils.clamp(this.radius + way * ZOOM_A_TICK, NEAREST, FARTHEST)
  }

  // ---- Whom it follows, and how

  /**
   * `kind` is "normal", "boss" or "downed". With `resetAngles` the view turns back to its beginning at once; with
   * `tween` distance and height glide over.
   */
  followRole(role: Object3D, kind = 'normal', resetAngles = true, tween = false): void {
    this.view = VIEWS[kind] ?? OTHER_VIEW
    const { radius, height, pitch = this.cameraRtX } = this.view
    if (tween) this.tweenViewDistance(radius, height, VIEW_MS)
    else this.setViewDistance(radius, height)
    if (resetAngles) this.setCameraAngles(180, pitch)
    this.target = role
  }

  setTarget(role: Object3D, kind?: string): void {
    this.followRole(role, kind)
  }

  /** The camera stays where it is. */
  removeTarget(): void {
    this.target = null
  }

  setViewDistance(radius = 2.2, height = 1.5): void {
    engine.tweens.clear(this)
    this.radius = radius
    this.height = height
  }

  tweenViewDistance(radius = 2.2, height = 1.5, ms = 500): void {
    engine.tweens.clear(this)
    engine.tweens.to(this, { radius, height }, ms)
  }

  /** Turns the view at once. */
  setCameraAngles(yaw: number, pitch: number): void {
    this.bodyRtY = yaw
    this.cameraRtX = pitch
    this.initStartPos()
  }

  /** Turns the view at once, or the short way round over the next ticks. */
  setCameraRotaion(applyNow: boolean, yaw: number): void {
    this.bodyRtY = yaw
    if (applyNow) this.initStartPos()
    else this.yaw += 360 * Math.round((-yaw - this.yaw) / 360)
  }

  /** Degrees to turn, the short way, until the camera stands on a side: in degrees around y, 0 is south. */
  wayTo(side: number): number {
    return MathUtils.euclideanModulo(180 - side - this.bodyRtY, 360) - 180
  }

  /** Turns the view by so many degrees. The player may turn it himself meanwhile. */
  turnBy(yaw: number, pitch: number, ms: number): void {
    const turned = { share: 0 }
    let last = 0
    const update = () => {
      const step = turned.share - last
      last = turned.share
      this.bodyRtY += yaw * step
      this.cameraRtX += pitch * step
    }
    engine.tweens.to(turned, { share: 1 }, ms, { ease: Ease.sineInOut, owner: this, update })
  }

  /** Puts the camera where it belongs without a wall. */
  initStartPos(): void {
    if (!this.body) return
    this.yaw = -this.bodyRtY
    this.pose()
    const { distance } = this
    const pitch = MathUtils.degToRad(this.cameraRtX)
    this.camera.position.set(0, distance * Math.sin(pitch), distance * Math.cos(pitch))
    this.seeThrough(0)
    this.wasFollowing = false
  }

  // ---- The player's finger

  /** The area in which a drag begins. */
  setTouchView(view: DisplayNode): void {
    this.touchView = view
  }

  /** Lets the player turn the view. */
  addControl(): void {
    this.removeControl()
    this.touchView?.on('mousedown', this, this.onDown)
  }

  removeControl(): void {
    this.touchView?.off('mousedown', this, this.onDown)
    engine.tweens.clear(this.look)
    this.curTouchId = null
    this.isOnlyCam = false
  }

  /** From now on the player looks about from where the camera is. `removeControl` ends it. */
  enterOnlyCam(): void {
    this.addControl()
    this.isOnlyCam = true
    this.lookMiddle.copy(localEuler(this.camera, this.look))
  }

  private onDown({ touchId, stageX, stageY }: PointerMessage): void {
    if (this.curTouchId !== null) return
    this.curTouchId = touchId
    this.lastMousePos.x = stageX
    this.lastMousePos.y = stageY
    engine.tweens.clear(this.look)
    engine.stage.follow(touchId, this)
  }

  touchMoved(touchId: number, stageX: number, stageY: number): void {
    if (touchId !== this.curTouchId) return
    const { lastMousePos } = this
    const x = stageX - lastMousePos.x
    const y = stageY - lastMousePos.y
    lastMousePos.x = stageX
    lastMousePos.y = stageY
    if (this.isOnlyCam) this.lookAbout(x, y)
    else {
      this.bodyRtY += x * YAW_A_PIXEL
      this.cameraRtX = MathUtils.clamp(this.cameraRtX + y * PITCH_A_PIXEL, LOWEST_PITCH, HIGHEST_PITCH)
    }
  }

  touchEnded(touchId: number): void {
    if (touchId !== this.curTouchId) return
    this.curTouchId = null
    if (!this.isOnlyCam) return
    const inRange = (angle: number, middle: number) =>
      MathUtils.clamp(angle, middle - LOOK_RANGE, middle + LOOK_RANGE)
    const { look, lookMiddle } = this
    const back = { x: inRange(look.x, lookMiddle.x), y: inRange(look.y, lookMiddle.y) }
    engine.tweens.to(look, back, SPRING_BACK_MS, {
      ease: Ease.sineOut,
      owner: this,
      update: () => this.showLook(),
    })
  }

  private lookAbout(x: number, y: number): void {
    const { look, lookMiddle } = this
    look.x = resist(look.x, -y * LOOK_A_PIXEL, lookMiddle.x)
    look.y = resist(look.y, -x * LOOK_A_PIXEL, lookMiddle.y)
    this.showLook()
  }

  private showLook(): void {
    setLocalEuler(this.camera, this.look.x, this.look.y, this.look.z)
  }

  // ---- Shots. They leave the camera where it ends up, until somebody ends them

  /** Flies to a place in the world. A flight that `resetCamera` ends, or another one replaces, never settles. */
  moveToFixedPosWithRt(
    position: Vector3,
    rotation: Quaternion,
    ms: number,
    ease: EaseFunction = Ease.sineInOut,
    skipIfBusy = false,
  ): Promise<void> {
    if (skipIfBusy && this.isFixedAni) return Promise.resolve()
    this.isFixedAni = true
    const { camera, flight } = this
    const from = worldPosition(camera, new Vector3())
    const fromRotation = worldRotation(camera, new Quaternion())
    const to = position.clone()
    const toRotation = rotation.clone()
    engine.tweens.clear(flight)
    flight.share = 0
    const rise = from.distanceTo(to) > ROOM ? ROOFS : 0
    const update = () => {
      if (!this.isFixedAni) return
      place.lerpVectors(from, to, flight.share)
      place.y += rise * (1 - (2 * flight.share - 1) ** 4)
      setWorldPosition(camera, place)
      setWorldRotation(camera, turn.slerpQuaternions(fromRotation, toRotation, flight.share))
    }
    return engine.tweens.run(flight, { share: 1 }, ms, { ease, owner: this, update })
  }

  moveToPosLookAt(position: Vector3, point: Vector3): Promise<void> {
    const rotation = lookRotation(position, point, Vec3.UP, new Quaternion())
    return this.moveToFixedPosWithRt(position, rotation, LOOK_AT_MS, Ease.linearNone)
  }

  setFixedAni(on: boolean): void {
    this.isFixedAni = on
  }

  endFixedShot(): void {
    this.isFixedAni = false
  }

  clearFixedAni(): void {
    this.endFixedShot()
  }

  restisFixedAni(): void {
    this.endFixedShot()
  }

  /** Ends a shot, also one that is under way. */
  resetCamera(): void {
    this.isFixedAni = false
    engine.tweens.clear(this.flight)
    if (this.camera) setLocalEuler(this.camera, -this.cameraRtX, 0, 0)
  }

  markCamPos(): void {
    worldPosition(this.camera, this.markPos)
    worldRotation(this.camera, this.markRt)
  }

  backToMarkPos(ms: number, ease?: EaseFunction): Promise<void> {
    return this.moveToFixedPosWithRt(this.markPos, this.markRt, ms, ease)
  }

  /** The camera goes with a node until it is given none. */
  setSyncCamera(node: Object3D | null): void {
    this.syncCamera = node
    if (node) this.copyPose(node)
  }

  private copyPose(node: Object3D): void {
    setWorldPosition(this.camera, worldPosition(node, place))
    setWorldRotation(this.camera, worldRotation(node, turn))
  }
}

/** Turns on by a step; beyond the range around `middle`, going farther is hard. */
function resist(angle: number, step: number, middle: number): number {
  const beyond = Math.sign(step) * (angle - middle) - LOOK_RANGE
  const next = angle + (beyond > 0 ? (step * beyond) / LOOK_RESISTANCE : step)
  const most = LOOK_RANGE + LOOK_BEYOND
  return MathUtils.clamp(next, middle - most, middle + most)
}
