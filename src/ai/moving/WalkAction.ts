import { Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import type { Vec3 } from '../../core/space/Vec3'
import { engine } from '../../engine/engine'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { forward } from '../../engine/scene/transform'
import type { Pace } from '../../entity/role/RoleSpeed'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import type { NavPath } from '../../ground/NavPath'
import { BTAction } from '../framework/BTAction'
import type { BTDatabase } from '../framework/BTDatabase'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { MoveClips } from './MoveClips'
import { showTrail } from './showTrail'
import { WayPast } from './WayPast'

/** In what one kind of walk differs from others. */
export interface WalkSettings {
  /** Arrives as soon as its target is so near; without it, at the path's end. */
  radius?: number
  /** How often a path is asked for again when none is found, before the target is given up. */
  retries?: number
  /** Ticks after which a new path is asked for again and again: for targets that move. */
  renewal?: number
  /** Lets nobody stop it but walls. */
  pushesThrough?: boolean
  /** Closed doors are open to it. */
  passesDoors?: boolean
  /** Share of its speed at which the role goes. */
  share?: number
  /** How it looks then, if not as usual. */
  pace?: Pace
  /** The role has that speed from its first step on. */
  isSteady?: boolean
  /** When there was no way, the tree goes on with something else for a while. */
  rests?: boolean
}

/** For targets that walk: ticks from one path to the next. */
export const RENEWAL = 20
/** Who cannot be reached is left alone for so long. */
const REST_MS = 5000

/** Ticks from a failed request to the next one. */
const RETRY = 20
/** Whoever gets no new path for so many ticks stops. */
const PATIENCE = 10
/** Whoever gets on by less than this share of his step is held up. */
const LEAST_STEP = 0.5
/** Cosine of the widest bend that is none. */
const STRAIGHT = 0.985
/** A target beside the ground is reached from so far. */
const REACH = 1

const facing = new Vector3()
const way = new Vector3()
const ahead = new Vector3()

/**
 * Walks its role along a path to a target. It never ends by itself: who extends it tells where to go and writes
 * into the blackboard what became of it, and the guard sees that.
 */
export abstract class WalkAction extends BTAction {
  protected clips!: MoveClips
  protected readonly target = new Vector3()
  private wayPast!: WayPast
  private path: NavPath | null = null
  /** Only the latest request counts. */
  private request = 0
  private failures = 0
  /** Ticks of walking, in which the role has gained speed, and ticks without a path. */
  private walked = 0
  private waited = 0
  /** Ticks for which somebody or a wall has held it up. */
  private heldUp = 0
  private restEnd = 0

  constructor(
    precondition: BTGuard | null,
    protected readonly settings: WalkSettings = {},
  ) {
    super(precondition)
  }

  /** Writes into `out` where the path is to lead, at every request. False when there is nowhere to go. */
  protected abstract findTarget(out: Vector3): boolean
  /** The role is there. */
  protected abstract onArrive(): void
  /** There is no way, or it ends too far from the target. */
  protected abstract onLost(): void

  /** Looked at in every tick: the target is none any more. */
  protected isGone(): boolean {
    return false
  }

  /** Where the target is now; who walks is elsewhere than when the path was asked for. */
  protected get goal(): Vector3 {
    return this.target
  }

  /** How near to its target the role has arrived; without it, at the path's end. */
  protected get radius(): number | undefined {
    return this.settings.radius
  }

  /** A path that ends so near to the target leads there. */
  protected get reach(): number {
    return Math.max(REACH, this.settings.radius ?? 0)
  }

  protected requestPath(): Promise<NavPath | null> {
    const { entity, settings, target } = this
    return NavMeshMgr.instance.findPointPathASync(entity.sp.position, target, settings.passesDoors)
  }

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.wayPast = new WayPast(this.entity, database.getDataByName('AllEntitys'))
    this.clips = new MoveClips(this.entity)
  }

  protected override doEvaluate(): boolean {
    return engine.timer.now >= this.restEnd
  }

  override enter(): void {
    const { renewal } = this.settings
    showTrail(this.entity)
    this.walked = this.waited = this.heldUp = this.failures = 0
    this.wayPast.reset()
    this.entity.stateSystem.moveRotationTime = 0
    // A door has opened or closed.
    EventMgr.instance.on(EventName.CHANGE_FINDPATH, this, this.askForPath)
    if (renewal) engine.timer.frameLoop(renewal, this, this.askForPath)
    this.askForPath()
  }

  override execute(): BTStatus {
    const { radius } = this
    if (this.isGone()) this.onLost()
    else if (radius && this.isWithin(radius)) this.onArrive()
    else if (this.path) this.walk(this.path)
    else if (++this.waited > PATIENCE) this.stand()
    return BTStatus.Running
  }

  protected stand(): void {
    this.walked = 0
    this.entity.stateSystem.isMove = false
    this.clips.stand()
  }

  override exit(): void {
    const { stateSystem } = this.entity
    EventMgr.instance.offAllCaller(this)
    this.request++
    this.dropPath()
    stateSystem.isMove = false
    stateSystem.moveRotationTime = 0
  }

  /** The role walks on along its old path until the new one is there. */
  protected askForPath(): void {
    if (!this.findTarget(this.target)) {
      this.onLost()
      return
    }
    const request = ++this.request
    engine.timer.sequence(this, async () => {
      const path = await this.requestPath()
      if (request === this.request) this.takePath(path)
      else path?.recover()
    })
  }

  private takePath(path: NavPath | null): void {
    this.dropPath()
    this.entity.stateSystem.moveRotationTime = 0
    // A way to the nearest ground is none when that lies elsewhere.
    if (path?.success && path.targetVec.distanceTo(this.goal) <= this.reach) {
      this.path = path
      this.failures = this.waited = 0
      this.skipPassed(path)
      return
    }
    path?.recover()
    const { renewal, retries = 0 } = this.settings
    if (this.failures++ >= retries) this.lose()
    else if (!renewal) this.askAgain()
  }

  /** In a while: something may have changed by then. */
  protected askAgain(): void {
    engine.timer.frameOnce(RETRY, this, this.askForPath)
  }

  /** He has walked on since he asked, and does not turn back for a corner behind him. */
  private skipPassed(path: NavPath): void {
    const { position } = this.entity.sp
    while (path.pathPointNum > 2) {
      const [start, corner] = path.pathPoints as [Vec3, Vec3]
      if (way.subVectors(corner, start).dot(ahead.subVectors(corner, position)) > 0) return
      path.nextPoint()
    }
  }

  protected dropPath(): void {
    this.path?.recover()
    this.path = null
  }

  private walk(path: NavPath): void {
    const { entity, settings } = this
    const { sp, stateSystem } = entity
    const { isSteady, pace, share = 1 } = settings
    let left = -entity.getSpeed_new(isSteady ? Number.POSITIVE_INFINITY : ++this.walked) * share
    stateSystem.isMove = true
    this.clips.walk(left * TICKS_A_SECOND, pace)
    if (path.curPathTargetPoint) stateSystem.AiRotationEuler(path.curPathTargetPoint)
    forward(sp, facing).negate()
    for (let point = path.curPathTargetPoint; point && left > 0; point = path.curPathTargetPoint) {
      way.subVectors(point, sp.position).setY(0)
      const length = way.length()
      if (length > left) {
        way.divideScalar(length)
        // Who still turns is not carried along sideways or backwards.
        left *= Math.max(0, way.dot(facing))
        if (!settings.pushesThrough) this.wayPast.bend(way, point)
        ahead.copy(sp.position)
        NavMeshMgr.instance.walk(sp.position, way.multiplyScalar(left), settings.passesDoors)
        this.checkProgress(ahead.distanceTo(sp.position) / left)
        return
      }
      NavMeshMgr.instance.walk(sp.position, way, settings.passesDoors)
      stateSystem.moveRotationTime = 0
      path.nextPoint()
      // A step ends at a corner, and goes on over points on a straight way.
      left = isStraight(way, sp.position, path.curPathTargetPoint) ? left - length : 0
    }
    if (path.curPathTargetPoint) return
    this.dropPath()
    this.onPathEnd()
  }

  /** Who went around somebody may have come behind a corner, from where his path leads into a wall. */
  private checkProgress(share: number): void {
    this.heldUp = share < LEAST_STEP ? this.heldUp + 1 : 0
    if (this.heldUp <= PATIENCE) return
    this.heldUp = 0
    this.askForPath()
  }

  /** The role has walked its path to the end. */
  protected onPathEnd(): void {
    if (this.isWithin(this.radius ?? REACH)) this.onArrive()
    else this.lose()
  }

  /** There is no way to a target that is there. */
  private lose(): void {
    this.restEnd = engine.timer.now + (this.settings.rests ? REST_MS : 0)
    this.onLost()
  }

  private isWithin(radius: number): boolean {
    return this.entity.sp.position.distanceTo(this.goal) <= radius
  }
}

function isStraight(way: Vector3, place: Vector3, next: Vector3 | undefined): boolean {
  if (!next) return true
  ahead.subVectors(next, place).setY(0)
  return way.dot(ahead) >= STRAIGHT * way.length() * ahead.length()
}
