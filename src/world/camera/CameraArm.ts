import { MathUtils, Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { RayCastMgr } from '../../ground/RayCastMgr'

const { AllWall, CameraBlockGroup, NavMesh } = CollisionGroup

/** The camera keeps so far above the ground behind it, on stairs and bridges. */
const ABOVE_GROUND = 0.25
/** The ground ends so far before the walls that are seen: a camera that is in no deeper sees past them. */
const BEFORE_WALL = 0.2
/** It comes no nearer to the head: with the back to a wall it looks through that. */
const NEAREST = 1.4
const SAME = 0.001

/** Room is looked for so many times to each side, at this distance from each other. */
const WAYS = 4
const APART = 0.45
const SIDES = [-1, 1] as const
/** The higher, the less counts a way that a wall cuts short. */
const STRICT = 6

/** Farther aside, the role would leave the middle of the picture. */
const MOST_ASIDE = 1.25

/** Behind a wall it goes aside so many times as fast. */
const HURRY = 2.5

/** Room is looked for where the camera will be so many ticks later: it needs them to get there. */
const TICKS_AHEAD = 14
/** Who runs comes so far meanwhile; a view that is swung round would come farther, but soon stops. */
const MOST_AHEAD = 1.2
/** Share by which a course follows a turn, in each tick. */
const SWERVE = 0.2

/** Share by which a speed comes nearer to what it should be, in each tick. */
const EASE = 0.25

/** A number that follows another one smoothly. */
class Glide {
  at = 0
  private speed = 0

  /** In each tick it makes this share of what is left, and no more than `fastest`. */
  constructor(
    private readonly share: number,
    private readonly fastest: number,
  ) {}

  jump(to: number): void {
    this.at = to
    this.speed = 0
  }

  follow(to: number, hurry = 1): void {
    const { share, fastest } = this
    const step = MathUtils.clamp((to - this.at) * share, -fastest, fastest)
    this.speed += (step * hurry - this.speed) * EASE
    this.at += this.speed
  }
}

/** A point that moves. */
class Course {
  readonly at = new Vector3()
  /** Where it will be when it moves on like this. */
  readonly next = new Vector3()
  private readonly speed = new Vector3()

  /** One tick; `isPlaced` when it did not move there. */
  follow(to: Vector3, isPlaced: boolean): void {
    if (isPlaced) this.speed.setScalar(0)
    else this.speed.lerp(this.next.subVectors(to, this.at), SWERVE)
    this.next.copy(this.speed).multiplyScalar(TICKS_AHEAD).clampLength(0, MOST_AHEAD)
    this.next.add(this.at.copy(to))
  }
}

const place = new Vector3()
const low = new Vector3()
const rooms = new Float64Array(2 * WAYS + 1)

/**
 * Holds the camera behind a head, as far out as walls allow, and in the middle of the room that is there: who runs
 * along a wall or around a corner sees his way and not that wall. When a wall comes between or goes, the camera is
 * on it or back at once. But mostly walls come between because the head moves: then the camera glides, and stays
 * behind a wall for a while.
 */
export class CameraArm {
  /** Where the camera is. */
  readonly end = new Vector3()
  isBehindWall = false

  /** From 0 at the head to 1, no faster than a role runs up to a wall. */
  private readonly length = new Glide(0.25, 0.033)
  /** To the right, in units. */
  private readonly aside = new Glide(0.12, 0.045)
  /** From where to where one looks. */
  private readonly headWay = new Course()
  private readonly tipWay = new Course()
  /** How far one could see in the last tick. */
  private seen = 1

  /** How far the arm is out, from 0 at the head to 1. */
  get out(): number {
    return this.length.at
  }

  /**
   * One tick, with the head and where the camera wants to be; `isPlaced` when the head was placed, not moved.
   * Answers whether the camera jumped.
   */
  update(head: Vector3, tip: Vector3, isPlaced: boolean): boolean {
    const { aside, length, headWay, tipWay } = this
    const hasJumped = isPlaced || Math.abs(freeShare(headWay.at, tipWay.at) - this.seen) > SAME
    this.seen = freeShare(head, tip)
    headWay.follow(head, hasJumped)
    tipWay.follow(tip, hasJumped)

    const goesOn = freeShare(head, headWay.next) === 1
    const nextHead = goesOn ? headWay.next : head
    const nextTip = goesOn ? tipWay.next : tip
    const middle = middleOfRoom(nextHead, nextTip)
    const free = Math.min(
      freeShare(head, beside(head, tip, middle)),
      freeShare(nextHead, beside(nextHead, nextTip, middle)),
    )
    const wanted = Math.max(free, Math.min(1, NEAREST / head.distanceTo(tip)))
    if (hasJumped) {
      length.jump(wanted)
      aside.jump(middle)
    } else {
      length.follow(wanted)
      aside.follow(middle, this.isBehindWall ? HURRY : 1)
    }

    this.end.copy(beside(head, tip, aside.at))
    const beyond = length.at - freeShare(head, this.end)
    const inward = -RayCastMgr.instance.outHitResult.normal.dot(low.subVectors(this.end, head))
    this.isBehindWall = beyond > SAME && beyond * inward > BEFORE_WALL
    this.end.lerp(head, 1 - length.at)
    return hasJumped
  }
}

/** To the right of `tip`, as one sees it who looks from there at the head. */
const beside = (head: Vector3, tip: Vector3, aside: number): Vector3 =>
  place
    .set(tip.z - head.z, 0, head.x - tip.x)
    .normalize()
    .multiplyScalar(aside)
    .add(tip)

/**
 * How far to the right of `tip` there is as much room on one side as on the other. It is looked for from where
 * one sees the head, as near to `tip` as possible: what lies behind a post or a corner is no room.
 */
function middleOfRoom(head: Vector3, tip: Vector3): number {
  for (let way = 0; way <= 2 * WAYS; way++) {
    rooms[way] = freeShare(head, beside(head, tip, (way - WAYS) * APART))
  }
  let start = WAYS
  for (let away = 1; away * APART < MOST_ASIDE && rooms[start] !== 1; away++)
    start = rooms[WAYS - away] === 1 ? WAYS - away : rooms[WAYS + away] === 1 ? WAYS + away : WAYS
  let all = (rooms[start] as number) ** STRICT
  let sum = all * (start - WAYS)
  for (const side of SIDES) {
    let room = rooms[start] as number
    for (let way = start + side; way >= 0 && way <= 2 * WAYS; way += side) {
      room = Math.min(room, rooms[way] as number)
      all += room ** STRICT
      sum += room ** STRICT * (way - WAYS)
    }
  }
  return MathUtils.clamp((sum / all) * APART, -MOST_ASIDE, MOST_ASIDE)
}

/** Share of the way from one point to another before the first wall. */
function freeShare(from: Vector3, to: Vector3): number {
  low.copy(to).setY(to.y - ABOVE_GROUND)
  const hit = RayCastMgr.instance.rayCastFromTo(from, low, AllWall, CameraBlockGroup | NavMesh)
  return hit.succeeded ? hit.distance / from.distanceTo(low) : 1
}
