import { MathUtils, Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { RayCastMgr } from '../../ground/RayCastMgr'

const { AllWall, CameraBlockGroup, NavMesh } = CollisionGroup

/** The camera keeps so far above the ground behind it, on stairs and bridges. */
const ABOVE_GROUND = 0.25
/** The ground ends so far before the walls that are seen: what reaches no deeper hides nobody. */
const BEFORE_WALL = 0.2
/** It comes no nearer to the head: with the back to a wall it looks through that. */
const NEAREST = 1.2
const SAME = 0.001

/** In each tick it glides by this share of what is left, and no faster than a role runs up to a wall. */
const GLIDE = 0.25
const FASTEST = 0.025
const GLIDE_ASIDE = 0.15

/** A wall is grazed below this sine of the angle to it... */
const GRAZING = 0.5
/** ...and then the camera moves aside by no more than this, the less the steeper the way runs into the wall. */
const MOST_ASIDE = 1
/** Normals above this belong to the ground. */
const STEEP = 0.5

const place = new Vector3()
const low = new Vector3()
const way = new Vector3()
const normal = new Vector3()
const before = new Vector3()

/**
 * Holds the camera behind a head, as far out as walls allow. When a wall comes between or goes, the camera is on
 * it or back at once. But mostly walls come between because the head moves: then the camera glides, and stays
 * behind a wall for a while.
 */
export class CameraArm {
  /** Where the camera is. */
  readonly end = new Vector3()
  /** How far the arm is out, from 0 at the head to 1, and where the next wall is. */
  out = 1
  free = 1

  private speed = 0
  /** How far it reaches past a wall that it grazes. */
  private readonly aside = new Vector3()
  /** How far one could see in the last tick, and from where to where. */
  private seen = 1
  private readonly lastHead = new Vector3()
  private readonly lastTip = new Vector3()

  get isBehindWall(): boolean {
    return this.out > this.free + SAME
  }

  /**
   * One tick, with the head and where the camera wants to be; `isPlaced` when the head was placed, not moved.
   * Answers whether the camera jumped.
   */
  update(head: Vector3, tip: Vector3, isPlaced: boolean): boolean {
    const { aside, lastHead, lastTip } = this
    const hasJumped = isPlaced || Math.abs(freeShare(lastHead, lastTip) - this.seen) > SAME
    this.seen = freeShare(lastHead.copy(head), lastTip.copy(tip))
    this.free = this.seen < 1 ? reach(head, place.copy(tip), this.seen) : 1
    const wanted = Math.max(this.free, Math.min(1, NEAREST / head.distanceTo(tip)))
    if (hasJumped) {
      this.out = wanted
      this.speed = 0
    } else this.glide(wanted - this.out)
    aside.lerp(this.seen < 1 ? place.sub(tip) : place.setScalar(0), hasJumped ? 1 : GLIDE_ASIDE)
    this.end.addVectors(tip, aside).lerp(head, 1 - this.out)
    return hasJumped
  }

  private glide(left: number): void {
    this.speed += (MathUtils.clamp(left * GLIDE, -FASTEST, FASTEST) - this.speed) * GLIDE
    this.out += this.speed
  }
}

/**
 * How far the camera may be out on its way to `tip`, of which a ray has just `seen` that share. From behind a
 * wall that the way only grazes, `tip` moves aside: who walks along a wall keeps his camera behind him.
 */
function reach(head: Vector3, tip: Vector3, seen: number): number {
  normal.copy(RayCastMgr.instance.outHitResult.normal)
  if (Math.abs(normal.y) > STEEP) return seen
  way.subVectors(tip, head)
  const inward = -normal.dot(way)
  const room = MOST_ASIDE * (1 - inward / way.length() / GRAZING)
  before.copy(head).addScaledVector(normal, BEFORE_WALL)
  if (freeShare(before, way.add(before)) === 1) return 1
  if (room <= 0) return seen
  tip.addScaledVector(normal, Math.min(room, inward * (1 - seen) + SAME))
  return freeShare(head, tip)
}

/** Share of the way from one point to another before the first wall. */
function freeShare(from: Vector3, to: Vector3): number {
  low.copy(to).setY(to.y - ABOVE_GROUND)
  const hit = RayCastMgr.instance.rayCastFromTo(from, low, AllWall, CameraBlockGroup | NavMesh)
  return hit.succeeded ? hit.distance / from.distanceTo(low) : 1
}
