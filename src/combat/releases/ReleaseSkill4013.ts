/*
 * Works out the whole flight before it starts: plan() fills flight with points and sets landing,
 * and update() then uses up one point each tick. When none are left, the figure sinks in equal
 * steps until it is within one step of landing, and the order is emptied. However the skill ends,
 * end() puts the role on landing, so plan() must have run first.
 */
import { Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import type { SkillCfg } from '../../data/tables/combat'
import { engine } from '../../engine/engine'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { forward } from '../../engine/scene/transform'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { numbersOf } from '../skillNumbers'
import { ReleaseSkill } from './ReleaseSkill'

/** Ground farther below is no landing place. */
const DEPTH = 10

const way = new Vector3()
const below = new Vector3()

/** A human opens his umbrella and glides in an arc over what lies ahead, up to the next wall. */
export class ReleaseSkill4013 extends ReleaseSkill {
  /** One point for each tick, the last one above the landing place. */
  private flight: Vector3[] = []
  private readonly landing = new Vector3()
  private sinking = 0

  protected override play(cfg: Readonly<SkillCfg>): void {
    const { entity } = this
    const { attackForwardTime, operantTime, skillAction, skillAction_Squat } = cfg
    const { effectValue1, effectValue2 } = numbersOf(cfg)
    const [height, points] = effectValue1 as [number, number]
    const [length, , speed] = effectValue2 as [number, number, number]
    this.sinking = speed / TICKS_A_SECOND
    this.plan(height, points, length)
    this.at(attackForwardTime, () => {
      this.show(entity.stateSystem.isSneak && skillAction_Squat ? skillAction_Squat : skillAction)
    })
    this.at(attackForwardTime + operantTime, () => {
      this.pay()
      this.strike(entity)
    })
  }

  protected override update(): void {
    const { landing, sinking } = this
    const { position } = this.entity.sp
    const next = this.flight.shift()
    if (next) position.copy(next)
    else if (position.y - landing.y > sinking) position.y -= sinking
    else this.finish()
  }

  /** Nobody stays in the air. */
  protected override end(): void {
    const { sp } = this.entity
    const isDown = sp.position.distanceTo(this.landing) <= this.sinking
    sp.position.copy(this.landing)
    if (!isDown) engine.poses.cut(sp)
  }

  /** The arc as far as nothing stands in its way and there is ground below. */
  private plan(height: number, points: number, length: number): void {
    const { position } = this.entity.sp
    // Shapes a parabola that peaks at height halfway along length. With height 2, length 10 and
    // points 10, bend is -2 / (5 * 5) = -0.08, so the rise is -0.08 * 25 + 2 = 0 at i = 0 and 2 at
    // i = 5.
    const bend = -height / ((length / 2) * (points / 2))
    forward(this.entity.sp, way).negate()
    this.flight = []
    this.landing.copy(position)
    let last = position
    let landsAfter = 0
    for (let i = 0; i <= points; i++) {
      const next = position.clone().addScaledVector(way, i)
      next.y += bend * (i - length / 2) ** 2 + height
      const wall = RayCastMgr.instance.rayCastFromTo(
        last,
        next,
        CollisionGroup.AllWall,
        CollisionGroup.SolidGroup,
      )
      // A wall ends the arc for good, and the point behind it is not kept.
      if (wall.succeeded) break
      this.flight.push(next)
      last = next
      below.copy(next).y -= DEPTH
      const ground = RayCastMgr.instance.rayCastFromTo(
        next,
        below,
        CollisionGroup.NavMesh,
        CollisionGroup.NavMesh,
      )
      // Missing ground is just a gap that the arc may cross, so the loop goes on and landing keeps
      // the last ground found.
      if (!ground.succeeded) continue
      this.landing.copy(ground.point)
      landsAfter = i + 1
    }
    // Drops the points past the last one with ground. If points 0 to 6 are clear and ground was
    // last found at 4, landsAfter is 5 and points 0 to 4 stay. With no ground at all the flight is
    // empty and landing is the starting place.
    this.flight.length = landsAfter
  }
}
