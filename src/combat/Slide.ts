import { type Object3D, Vector3 } from 'three'
import { CollisionGroup } from '../core/names/CollisionGroup'
import { TICKS_A_SECOND } from '../engine/GameTimer'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { NavMeshMgr } from '../ground/NavMeshMgr'
import { RayCastMgr } from '../ground/RayCastMgr'
import { GameMgr } from '../match/GameMgr'

/** A part of a slide: it begins with `speed` units a second, which grows by `gain` in a second. */
interface SlidePart {
  readonly speed: number
  readonly gain?: number
  readonly seconds: number
}

/** A way is gone in pieces of at most this length, so that nothing thin is jumped over. */
const PIECE = 0.2
/** Walls are felt at this height above the feet. */
const KNEE = 0.4

const step = new Vector3()
const piece = new Vector3()
const before = new Vector3()
const start = new Vector3()
const end = new Vector3()
const apart = new Vector3()

/** Carries a role straight over the ground: with a lunge of its own, or because of a blow. */
export class Slide {
  private parts: readonly SlidePart[] = []
  private speed = 0
  /** Ticks left of the first part. */
  private ticks = 0

  start(...parts: SlidePart[]): void {
    this.parts = parts
    this.speed = parts[0]?.speed ?? 0
    this.ticks = Math.round((parts[0]?.seconds ?? 0) * TICKS_A_SECOND)
  }

  /** One tick along `way`, whose length stretches the slide. While he is held up, time passes all the same. */
  update(role: RoleEntity, way: Vector3, isHeld = false): void {
    const [part, ...rest] = this.parts
    if (!part) return
    step.copy(way).multiplyScalar(this.speed / TICKS_A_SECOND)
    this.speed += (part.gain ?? 0) / TICKS_A_SECOND
    if (--this.ticks <= 0) this.start(...rest)
    if (!isHeld && !isHeldUp(role, way) && !carry(role.sp, step)) this.start()
  }
}

/** False when a wall or the end of the ground stops it. */
function carry({ position }: Object3D, way: Vector3): boolean {
  const pieces = Math.ceil(way.length() / PIECE)
  piece.copy(way).divideScalar(pieces || 1)
  const least = piece.length() / 2
  start.copy(position).y += KNEE
  for (let i = 0; i < pieces; i++) {
    before.copy(position)
    NavMeshMgr.instance.walk(position, piece)
    if (before.distanceTo(position) < least) return false
    // Along a wall it may have come around a corner, and it is seen to fly straight.
    end.copy(position).y += KNEE
    const mask = RayCastMgr.wallMask(position.y)
    if (!RayCastMgr.instance.rayCastFromTo(start, end, CollisionGroup.AllWall, mask).succeeded) continue
    position.copy(before)
    return false
  }
  return true
}

/** Somebody stands right in front of it. */
function isHeldUp({ overlapGroup, sp }: RoleEntity, way: Vector3): boolean {
  const { allEntitys } = GameMgr.instance
  return overlapGroup.some((index) => {
    const other = allEntitys[index]
    return other && apart.subVectors(other.sp.position, sp.position).setY(0).dot(way) > 0
  })
}
