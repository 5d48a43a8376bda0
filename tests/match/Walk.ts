import { Vector3 } from 'three'
import type { Runtime } from '../../src/engine/Runtime'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import type { Eyes, Picture } from './Eyes'
import type { Thumbs } from './Thumbs'

const KNOB = 'game_rocking_barz_1'
/** The way to a place is looked for so often. */
const RENEWAL_MS = 400
const AT_POINT = 0.5
/** Who has not come so far meanwhile is stuck. */
const PROGRESS = 0.5
const STUCK_MS = 1500

/** How a player's thumb brings his figure to a place, around what is in between. */
export class Walk {
  private points: Vector3[] = []
  private course: { pad: Picture; knob: Picture | undefined; goal: Vector3; miss: number } | null = null
  private askAt = 0
  private readonly lastPlace = new Vector3()
  private movedAt = 0

  constructor(
    private readonly engine: Runtime,
    private readonly eyes: Eyes,
    private readonly thumbs: Thumbs,
  ) {}

  private get now(): number {
    return this.engine.timer.now
  }

  /** Lets go of the stick. */
  stand(): void {
    this.movedAt = this.now
    this.course = null
    this.thumbs.stand()
  }

  /** He has pushed the stick for a while and not come on. */
  isStuck(self: Vector3): boolean {
    const isStuck = self.distanceTo(this.lastPlace) <= PROGRESS
    if (isStuck && this.now - this.movedAt <= STUCK_MS) return false
    this.movedAt = this.now
    if (!isStuck) this.lastPlace.copy(self)
    return isStuck
  }

  /** From now on, with a thumb that misses its way by so many degrees. */
  goTo(goal: Vector3, self: Vector3, pad: Picture, miss: number): void {
    if (this.now >= this.askAt) {
      this.askAt = this.now + RENEWAL_MS
      void this.findWay(self, goal)
    }
    const [knob] = this.eyes.named(KNOB)
    this.course = { pad, knob, goal, miss }
  }

  /** Also between two looks, and while he turns the view. Answers where he pushes the stick. */
  keepCourse(self: Vector3 | undefined): number {
    const { course, points } = this
    if (!course || !self) return 180
    while (points[0] && points[0].distanceTo(self) < AT_POINT) points.shift()
    const degrees = this.eyes.degreesOf((points[0] ?? course.goal).clone().sub(self))
    this.thumbs.push(course.pad.middle, course.knob?.middle, degrees + course.miss)
    return degrees
  }

  private async findWay(self: Vector3, goal: Vector3): Promise<void> {
    const path = await NavMeshMgr.instance.findPointPathASync(self, goal)
    this.points = path.pathPoints.slice(1).map(({ x, y, z }) => new Vector3(x, y, z))
    path.recover()
  }
}
