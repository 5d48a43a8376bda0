import { Vector3 } from 'three'
import { CollisionGroup } from '../core/CollisionGroup'
import { RayCastMgr } from './RayCastMgr'

const { AllWall, CameraBlockGroup, NavMesh } = CollisionGroup

/** The camera keeps so far above the ground behind it, on stairs and bridges. */
const ABOVE_GROUND = 0.25
/** Ticks ahead at which it looks for walls that will come between: a walker may go on, or turn to a side... */
const AHEAD = [5, 10]
const SIDES = [0, 1, -1]
/** ...which counts less, by this share of the arm. */
const UNLIKELY = 0.5
/** Shares of the way that is left, made in each tick. */
const GLIDE_IN = 0.2
const GLIDE_OUT = 0.1
const SAME = 0.001
/** Pushed in by more than this share, the camera was behind the wall. */
const JUMP = 0.05

/** A wall is grazed below this sine of the angle to it... */
const GRAZING = 0.5
/** ...and then the camera moves aside by no more than this, the less the steeper the way runs into the wall. */
const MOST_ASIDE = 1
/** Normals above this belong to the ground. */
const STEEP = 0.5

const head = new Vector3()
const tip = new Vector3()
const low = new Vector3()
const way = new Vector3()

/**
 * Fills in where the head will be in so many ticks, and where the camera wants to be then. `side` is 0 for who
 * goes on as he does, 1 and -1 for who turns off.
 */
export type Aim = (ticks: number, side: number, head: Vector3, tip: Vector3) => void

/**
 * Holds the camera behind a head, as far out as walls allow. A wall that comes between pushes it in at once.
 * But mostly walls come between because the head moves: then the camera glides in before, and out again
 * behind them. When the wall itself has gone, it is out at once.
 */
export class CameraArm {
  /** Where the camera is. */
  readonly end = new Vector3()
  /** How far the arm is out, from 0 at the head to 1. */
  out = 1

  /** What was free in the last tick, and from where to where. */
  private lastFree = 1
  private readonly lastHead = new Vector3()
  private readonly lastTip = new Vector3()

  constructor(private readonly aim: Aim) {}

  /** Moves on by one tick; `isPlaced` when the head was placed, not moved. Answers whether the camera jumped. */
  update(isPlaced: boolean): boolean {
    const { lastFree, lastHead, lastTip } = this
    const isWallGone = lastFree < 1 && freeShare(lastHead, lastTip) > lastFree + SAME
    this.aim(0, 0, lastHead, lastTip)
    const free = reach(lastHead, lastTip)
    this.lastFree = free
    const out = isPlaced || isWallGone ? free : this.glide(free)
    const isPushed = this.out - free > JUMP && out > free
    this.out = Math.min(free, out)
    this.end.lerpVectors(lastHead, lastTip, this.out)
    return isPlaced || isWallGone || isPushed
  }

  private glide(free: number): number {
    let wanted = free
    for (const ticks of AHEAD) {
      for (const side of SIDES) {
        this.aim(ticks, side, head, tip)
        wanted = Math.min(wanted, reach(head, tip) + (side === 0 ? 0 : UNLIKELY))
      }
    }
    const left = wanted - this.out
    if (Math.abs(left) < SAME) return wanted
    return this.out + left * (left < 0 ? GLIDE_IN : GLIDE_OUT)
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
