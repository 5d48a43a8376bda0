import { MathUtils, Vector3 } from 'three'
import { CollisionGroup } from '../core/CollisionGroup'
import { RayCastMgr } from './RayCastMgr'

const { AllWall, CameraBlockGroup, NavMesh } = CollisionGroup

/** The camera keeps so far above the ground behind it, on stairs and bridges. */
const ABOVE_GROUND = 0.25
/** How eagerly it glides, for each tick: in comes from behind a wall, out only gets a better view. */
const GLIDE_IN = 0.25
const GLIDE_OUT = 0.15
const ASIDE = 0.15
const SAME = 0.001

/** A wall is grazed below this sine of the angle to it... */
const GRAZING = 0.5
/** ...and then the camera moves aside by no more than this, the less the steeper the way runs into the wall. */
const MOST_ASIDE = 1
/** Normals above this belong to the ground. */
const STEEP = 0.5

const low = new Vector3()
const way = new Vector3()

/**
 * Holds the camera behind a head, as far out as walls allow. When a wall comes between or goes, the camera is on
 * it or back at once. But mostly walls come between because the head moves: then the camera glides, and where the
 * head slips around a corner it looks through that for a moment.
 */
export class CameraArm {
  /** Where the camera is. */
  readonly end = new Vector3()
  /** How far the arm is out, from 0 at the head to 1, and how fast it gets there. */
  out = 1
  private speed = 0
  /** How far it reaches past a wall that it grazes. */
  private readonly aside = new Vector3()

  /** What was free in the last tick, and from where to where. */
  private lastFree = 1
  private readonly lastHead = new Vector3()
  private readonly lastTip = new Vector3()

  /**
   * One tick, with the head and where the camera wants to be; `isPlaced` when the head was placed, not moved.
   * Answers whether the camera jumped.
   */
  update(head: Vector3, tip: Vector3, isPlaced: boolean): boolean {
    const { aside, lastHead, lastTip } = this
    const hasJumped = isPlaced || Math.abs(freeShare(lastHead, lastTip) - this.lastFree) > SAME
    lastHead.copy(head)
    this.lastFree = reach(head, lastTip.copy(tip))
    aside.lerp(way.subVectors(lastTip, tip), hasJumped ? 1 : ASIDE)
    if (hasJumped) {
      this.out = this.lastFree
      this.speed = 0
    } else this.glide(this.lastFree - this.out)
    this.end.addVectors(tip, aside).lerp(head, 1 - this.out)
    return hasJumped
  }

  private glide(left: number): void {
    const eagerness = left < 0 ? GLIDE_IN : GLIDE_OUT
    this.speed += eagerness * (eagerness * left - 2 * this.speed)
    this.out = MathUtils.clamp(this.out + this.speed, 0, 1)
  }
}

/**
 * Share of the way from one point to another that is free. From behind a wall that the way only grazes, the
 * other point moves out to the side: who walks along a wall keeps his camera behind him.
 */
function reach(from: Vector3, to: Vector3): number {
  const free = freeShare(from, to)
  const { normal } = RayCastMgr.instance.outHitResult
  if (free === 1 || Math.abs(normal.y) > STEEP) return free
  const inward = -normal.dot(way.subVectors(to, from))
  const room = MOST_ASIDE * (1 - inward / way.length() / GRAZING)
  if (room <= 0) return free
  to.addScaledVector(normal, Math.min(room, inward * (1 - free) + SAME))
  return freeShare(from, to)
}

/** Share of the way from one point to another before the first wall. */
function freeShare(from: Vector3, to: Vector3): number {
  low.copy(to).setY(to.y - ABOVE_GROUND)
  const hit = RayCastMgr.instance.rayCastFromTo(from, low, AllWall, CameraBlockGroup | NavMesh)
  return hit.succeeded ? hit.distance / from.distanceTo(low) : 1
}
