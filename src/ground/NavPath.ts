import { Color, Vector3 } from 'three'
import { EventMgr } from '../core/EventMgr'
import { GlobalSetting } from '../core/GlobalSetting'
import { EventName } from '../core/names/EventName'
import { Vec3 } from '../core/space/Vec3'
import { engine } from '../engine/engine'

const POOL_SIGN = 'NavPath'

const LINE_COLOR = new Color('#00ffff')
const LINE_LIFT = 0.4

/**
 * The answer to a request for a path: the points still to be walked, with the direction and length of each
 * segment between them. Who holds it gives it back with `recover` and never reads it again.
 */
export class NavPath {
  /** The first is where the walker began this segment, the second the one it walks to. */
  readonly pathPoints: Vec3[] = []
  /** Of length 1; zero where two points are one. */
  readonly directions: Vec3[] = []
  readonly disArr: number[] = []
  pathPointNum = 0
  /** Length of the whole path; walking does not lower it. */
  distance = 0
  /** A path was found. */
  success = false
  /** A closed door cuts the walker off from its target: the path ends in front of that door. */
  endsAtDoor = false
  /** Where the path was asked to lead. Most requests move that onto the ground when it lies beside it. */
  readonly targetVec = new Vector3()

  // The same data for those who walk; undefined at the path's end.
  curPathTargetPoint: Vec3 | undefined
  nextDirection: Vec3 | undefined
  nextPathLength: number | undefined

  static create(): NavPath {
    return engine.pool.take(POOL_SIGN, () => new NavPath())
  }

  /** Takes the points over. */
  setPathPoints(points: readonly Vec3[]): void {
    for (const point of points) this.add(point)
    this.setCurrentPoint()
  }

  /** Takes the point over. */
  appendPoint(point: Vec3): void {
    this.add(point)
    this.setCurrentPoint()
  }

  /** The walker has reached its point: the next one is current. */
  nextPoint(draw = false): void {
    this.pathPoints.shift()?.recover()
    this.directions.shift()?.recover()
    this.disArr.shift()
    this.pathPointNum = this.pathPoints.length
    if (draw) this.drawSegment(0)
    this.setCurrentPoint()
  }

  hasNextPoint(): boolean {
    return this.pathPointNum > 1
  }

  setCurrentPoint(): void {
    this.curPathTargetPoint = this.pathPoints[1]
    this.nextDirection = this.directions[1]
    this.nextPathLength = this.disArr[1]
  }

  recover(): void {
    for (const point of this.pathPoints) point.recover()
    for (const direction of this.directions) direction.recover()
    this.pathPoints.length = this.directions.length = this.disArr.length = 0
    this.pathPointNum = this.distance = 0
    this.success = this.endsAtDoor = false
    this.targetVec.set(0, 0, 0)
    this.setCurrentPoint()
    engine.pool.give(POOL_SIGN, this)
  }

  private add(point: Vec3): void {
    const last = this.pathPoints.at(-1)
    this.pathPointNum = this.pathPoints.push(point)
    if (!last) return
    const length = last.distanceTo(point)
    this.directions.push(Vec3.subtract(point, last, Vec3.create()).normalize())
    this.disArr.push(length)
    this.distance += length
    this.drawSegment(this.disArr.length - 1)
  }

  private drawSegment(segment: number): void {
    const start = this.pathPoints[segment]
    const direction = this.directions[segment]
    if (!GlobalSetting.debug_aiNavPathLine || !start || !direction) return
    const raised = start.clone().setY(start.y + LINE_LIFT)
    EventMgr.instance.event(EventName.DEBUG_DRAW_LINE, [raised, direction, LINE_COLOR, this.disArr[segment]])
  }
}
