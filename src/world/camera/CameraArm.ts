import { MathUtils, Object3D, Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { Cutaway } from '../looks/Cutaway'
import { SeenRoom } from './SeenRoom'

const { AllWall, CameraBlockGroup, NavMesh } = CollisionGroup

/** The camera keeps so far above the ground behind it, on stairs and bridges. */
const ABOVE_GROUND = 0.25

/**
 * A moon gate hides whom it follows from a camera that stands more than this above the head. It ducks then: so high it
 * gets through.
 */
const TOO_HIGH = 0.75
const HEADROOM = 0.5

/** Room is looked for so many times to each side, at this distance from each other. */
const WAYS = 4
const APART = 0.45
const SIDES = [-1, 1] as const
/** The higher, the less counts a way that a wall cuts short. */
const STRICT = 6

/** Farther aside, also as a share of the way to it, the role would leave the middle of the picture. */
const MOST_ASIDE = 1.25
const MOST_SLANT = 0.4

/**
 * With a wall before it the camera swings round the head to where little of the picture is dark. Of so many angles to
 * each side, up to the widest, it takes the best: to swing as far as that, or to change as much, is worth such a
 * share of the picture.
 */
const ANGLES = 5
const WIDEST = MathUtils.degToRad(35)
const FAR_ROUND = 0.12
const LAZY = 0.04
/** That takes time: it is done once in so many ticks. */
const TICKS_A_CHOICE = 4
/** With all of the picture dark it would come nearer by this share. */
const CLOSER = 0.5
/** It also turns a little to what is not dark: this share of the way, and no farther than leaves the role in the middle. */
const TURN = 0.6
const MOST_TURN = MathUtils.degToRad(17)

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

  follow(to: number): void {
    const { share, fastest } = this
    const step = MathUtils.clamp((to - this.at) * share, -fastest, fastest)
    this.speed += (step - this.speed) * EASE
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
 * along a wall or around a corner sees his way and not that wall. It glides, and comes no nearer to the head than
 * lets one see the whole role: with the back to a wall it stands behind that, and looks through it.
 */
export class CameraArm {
  /** Where the camera is. */
  readonly end = new Vector3()
  /** What it sees through the walls before it. */
  readonly cutaway = new Cutaway()

  /** From 0 at the head to 1, no faster than a role runs up to a wall. */
  private readonly length = new Glide(0.25, 0.033)
  /** To the right, in units. */
  private readonly aside = new Glide(0.12, 0.045)
  /** How much lower than it wants to be, in units. */
  private readonly ducked = new Glide(0.2, 0.04)
  /** Round the head, in radians. */
  private readonly round = new Glide(0.1, 0.02)
  /** To the left of the head, in radians. */
  private readonly turn = new Glide(0.1, 0.01)
  /** From where to where one looks. */
  private readonly headWay = new Course()
  private readonly tipWay = new Course()
  private readonly room = new SeenRoom()
  /** With a wall before it: for how many ticks, and the best angle. */
  private ticks = 0
  private clearest = 0

  /** How far the arm is out, from 0 at the head to 1. */
  get out(): number {
    return this.length.at
  }

  /** How far the view is turned to the left, in degrees. */
  get yaw(): number {
    return MathUtils.radToDeg(this.round.at + this.turn.at)
  }

  /**
   * One tick, with the head, where the camera wants to be, and how near it may come; `isPlaced` when the head was
   * placed, not moved.
   */
  update(head: Vector3, tip: Vector3, nearest: number, isPlaced: boolean): void {
    const { aside, ducked, length, round, turn, headWay, tipWay, cutaway, room } = this
    headWay.follow(head, isPlaced)
    tipWay.follow(tip, isPlaced)

    const goesOn = freeShare(head, headWay.next) === 1
    const nextHead = goesOn ? headWay.next : head
    const nextTip = goesOn ? tipWay.next : tip
    const duck = Math.max(tooHigh(head, tip), tooHigh(nextHead, nextTip))
    if (isPlaced) ducked.jump(duck)
    else ducked.follow(duck)
    tip.y -= ducked.at
    if (goesOn) nextTip.y -= ducked.at
    const middle = middleOfRoom(nextHead, nextTip)
    const free = Math.min(
      freeShare(head, beside(head, tip, middle)),
      freeShare(nextHead, beside(nextHead, nextTip, middle)),
    )
    const least = nearest * (cutaway.isOpen ? 1 - CLOSER * cutaway.darkness : 1)
    const wanted = Math.max(free, Math.min(1, least / head.distanceTo(tip)))
    if (isPlaced) {
      length.jump(wanted)
      aside.jump(middle)
      this.ticks = 0
    } else {
      length.follow(wanted)
      aside.follow(middle)
    }

    const isBehindWall = this.isBehindWall(head, tip, 0) || this.isBehindWall(head, tip, round.at)
    if (isBehindWall) {
      room.measure(head, Math.atan2(head.x - tip.x, head.z - tip.z))
      cutaway.head.copy(head)
      if (this.ticks++ % TICKS_A_CHOICE === 0) this.clearest = this.clearestAngle(head, tip)
    } else this.ticks = this.clearest = 0
    if (isPlaced) round.jump(this.clearest)
    else round.follow(this.clearest)
    cutaway.isOpen = this.lookThrough(head, tip, round.at) >= 0 && isBehindWall
    const aim = cutaway.isOpen ? MathUtils.clamp(-TURN * cutaway.middle, -MOST_TURN, MOST_TURN) : 0
    if (isPlaced) turn.jump(aim)
    else turn.follow(aim)
  }

  private isBehindWall(head: Vector3, tip: Vector3, angle: number): boolean {
    this.place(head, tip, angle)
    low.copy(this.end).setY(head.y)
    return RayCastMgr.instance.rayCastFromTo(head, low, AllWall, CameraBlockGroup).succeeded
  }

  private place(head: Vector3, tip: Vector3, angle: number): void {
    const { end, aside, length } = this
    end
      .copy(beside(head, tip, aside.at))
      .sub(head)
      .multiplyScalar(length.at)
    end.applyAxisAngle(Object3D.DEFAULT_UP, angle).add(head)
  }

  /** Goes there, and answers how much of the picture is dark, or -1 when no wall stands before the camera. */
  private lookThrough(head: Vector3, tip: Vector3, angle: number): number {
    const { end, cutaway, room } = this
    this.place(head, tip, angle)
    if (!room.isOutside(end.x, end.z)) return -1
    cutaway.eye.copy(end)
    cutaway.ahead.subVectors(head, tip).setY(0).normalize().applyAxisAngle(Object3D.DEFAULT_UP, angle)
    cutaway.look(room.xs, room.zs, room.corners)
    return cutaway.darkness
  }

  private clearestAngle(head: Vector3, tip: Vector3): number {
    let best = 0
    let least = Number.POSITIVE_INFINITY
    for (let i = -ANGLES; i <= ANGLES; i++) {
      const angle = (i / ANGLES) * WIDEST
      const cost =
        Math.max(0, this.lookThrough(head, tip, angle)) +
        FAR_ROUND * (i / ANGLES) ** 2 +
        (LAZY * Math.abs(angle - this.round.at)) / WIDEST
      if (cost >= least) continue
      least = cost
      best = angle
    }
    return best
  }
}

const mostAside = (head: Vector3, tip: Vector3) => Math.min(MOST_ASIDE, MOST_SLANT * head.distanceTo(tip))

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
  const most = mostAside(head, tip)
  return MathUtils.clamp((sum / all) * APART, -most, most)
}

/** How much lower `tip` must be to see the head, if it is only the upper part of a wall that hides it. */
function tooHigh(head: Vector3, tip: Vector3): number {
  if (tip.y < head.y + TOO_HIGH || freeShare(head, tip) === 1) return 0
  const lowered = place.copy(tip).setY(head.y + HEADROOM)
  return freeShare(head, lowered) === 1 ? tip.y - lowered.y : 0
}

/** Share of the way from one point to another before the first wall. */
function freeShare(from: Vector3, to: Vector3): number {
  low.copy(to).setY(to.y - ABOVE_GROUND)
  const hit = RayCastMgr.instance.rayCastFromTo(from, low, AllWall, CameraBlockGroup | NavMesh)
  return hit.succeeded ? hit.distance / from.distanceTo(low) : 1
}
