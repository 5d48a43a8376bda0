import { type Object3D, Quaternion, Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { Vec3 } from '../../core/space/Vec3'
import { engine } from '../../engine/engine'
import { lookRotation } from '../../engine/scene/transform'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import type { NavPath } from '../../ground/NavPath'
import { RayCastMgr } from '../../ground/RayCastMgr'

/** In what one kind of flight differs from others. */
export interface FlightKind {
  /** Ticks after which the way is looked for again and again: for targets that move. */
  renewal: number
  /** Units a tick that it gains in each tick. */
  acceleration: number
}

/** Ticks until a way is looked for again when there was none. */
const RETRY = 40
/** Share of the rest of a turn that each tick takes. */
const TURN_SHARE = 0.18
const PROBE_HEIGHT = 1
const PROBE_LENGTH = 15

const way = new Vector3()
const ahead = new Vector3()
const rotation = new Quaternion()

/** Carries the model of a key spirit over the ground to where it is wanted. */
export class SpiritFlight {
  /** It has flown its way to the end, or there is none. */
  isOver = false
  private path: NavPath | null = null
  /** Only the latest request counts. */
  private request = 0
  private ticks = 0
  private speed = 0

  constructor(private readonly model: Object3D) {}

  /** For another target. It goes on along its old way until the new one is there. */
  restart(): void {
    this.ticks = this.speed = 0
    this.isOver = false
  }

  stop(): void {
    this.request++
    this.takePath(null)
  }

  /** Flies on for a tick, at no more than `topSpeed` units a tick. */
  fly(target: Vector3, topSpeed: number, { renewal, acceleration }: FlightKind): void {
    if (this.ticks++ % renewal === 0) this.askForPath(target)
    this.speed = Math.min(topSpeed, this.speed + acceleration)
    const point = this.path?.curPathTargetPoint
    if (!point) return
    const { position } = this.model
    way.subVectors(point, position).setY(0)
    const length = way.length()
    if (length >= this.speed) {
      this.turnAlong(way)
      position.addScaledVector(way, this.speed / length)
      this.followGround()
      return
    }
    position.copy(point)
    this.path?.nextPoint()
    this.isOver = !this.path?.curPathTargetPoint
  }

  private askForPath(target: Vector3): void {
    const request = ++this.request
    engine.timer.sequence(this, async () => {
      const path = await NavMeshMgr.instance.findPointPathASync(this.model.position, target)
      if (request === this.request) this.takePath(path)
      else path.recover()
    })
  }

  private takePath(path: NavPath | null): void {
    this.path?.recover()
    this.path = path
    this.isOver = !path?.curPathTargetPoint
    if (!path?.success) this.ticks = -RETRY
  }

  private turnAlong(direction: Vector3): void {
    const { position, quaternion } = this.model
    ahead.addVectors(position, direction)
    quaternion.slerp(lookRotation(position, ahead, Vec3.UP, rotation), TURN_SHARE)
  }

  private followGround(): void {
    const { position } = this.model
    const { ray } = RayCastMgr.instance
    ray.origin.copy(position).y += PROBE_HEIGHT
    ray.direction.set(0, -1, 0)
    const hit = RayCastMgr.instance.rayCastSync(CollisionGroup.NavMesh, CollisionGroup.NavMesh, PROBE_LENGTH)
    if (hit.succeeded) position.y = hit.point.y
  }
}
