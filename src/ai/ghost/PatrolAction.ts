import { Vector3 } from 'three'
import { RangeDetect } from '../../core/space/RangeDetect'
import { Utils } from '../../core/Utils'
import type { PathPoint } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { forward } from '../../engine/scene/transform'
import type { BTDatabase } from '../framework/BTDatabase'
import type { BTGuard } from '../framework/BTNode'
import { WalkAction } from '../moving/WalkAction'

/** Of the points on the most fitting heights, so many are looked at. */
const LOOKED_AT = 10
/** Ticks until a ghost that has found no way tries another point. */
const REST = 20

const facing = new Vector3()

/** Wanders from point to point, along the links of `PatrolPathCfg`, for as long as nothing else is to be done. */
abstract class PatrolAction extends WalkAction {
  protected points: readonly PathPoint[] = []
  /** The point that the ghost goes to, and the one that it came from. */
  protected patrolIndex = -1
  protected lastPatrolIndex = -1

  constructor(precondition: BTGuard | null = null) {
    super(precondition, { passesDoors: true })
  }

  protected abstract chooseFirst(): number
  /** Of those to which the last point leads. */
  protected abstract chooseNext(linked: readonly number[]): number

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.points = this.read('PatrolPathCfg')?.PathPoint ?? []
  }

  override enter(): void {
    this.goTo(this.chooseFirst())
    super.enter()
  }

  protected override findTarget(out: Vector3): boolean {
    const point = this.points[this.patrolIndex]
    if (point) out.set(...point.position)
    return point !== undefined
  }

  protected override onArrive(): void {
    // They are numbered from 1.
    const linked = this.points[this.patrolIndex]?.nextPoint.map((number) => Math.max(0, number - 1)) ?? []
    this.goTo(linked.length > 0 ? this.chooseNext(linked) : this.anyPoint())
    this.askForPath()
  }

  protected override onLost(): void {
    this.goTo(this.anyPoint())
    engine.timer.frameOnce(REST, this, this.askForPath)
  }

  private anyPoint(): number {
    return Utils.randomInArray([...this.points.keys()], this.patrolIndex) ?? -1
  }

  private goTo(index: number): void {
    this.lastPatrolIndex = this.patrolIndex
    this.patrolIndex = index
  }

  /** Points that lie on the ghost's height and ahead of it, or as far from there as any; the nearest first. */
  protected around(onHeight = true, ahead = true): number[] {
    const { position } = this.entity.sp
    forward(this.entity.sp, facing)
    const all = this.points.map(({ position: [x, y, z] }, index) => ({
      index,
      rise: Math.abs(y - position.y) * (onHeight ? 1 : -1),
      turn: -RangeDetect.getVectorDot(facing, position, { x, y, z }) * (ahead ? 1 : -1),
      distance: (x - position.x) ** 2 + (y - position.y) ** 2 + (z - position.z) ** 2,
    }))
    const fitting = all.sort((a, b) => a.rise - b.rise).slice(0, LOOKED_AT)
    return fitting
      .sort((a, b) => a.turn - b.turn)
      .slice(0, Math.max(1, Math.floor(fitting.length / 2)))
      .sort((a, b) => a.distance - b.distance)
      .map(({ index }) => index)
  }
}

/** Small ghosts, puppets and the bot boss wander at random. */
export class MonsterPatrolAction extends PatrolAction {
  protected override chooseFirst(): number {
    const around = this.around(Utils.RandomNum(0, 1) === 1, Utils.RandomNum(0, 1) === 1)
    return Utils.randomInArray(around, this.patrolIndex) ?? -1
  }

  protected override chooseNext(linked: readonly number[]): number {
    return Utils.randomInArray(linked) as number
  }
}

/** The tutorial's ghost walks its round. */
export class GuideGhostPatrolAction extends PatrolAction {
  protected override chooseFirst(): number {
    return this.around()[0] ?? -1
  }

  /** It does not turn back while there is another way. */
  protected override chooseNext(linked: readonly number[]): number {
    return Utils.randomInArray(linked, this.lastPatrolIndex) as number
  }
}
