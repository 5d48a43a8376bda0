import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BTGuard } from '../framework/BTNode'
import { FollowAction } from '../moving/FollowAction'

const REACH = 0.4
const TURN_MS = 1000
/** While its leap rests, a ghost stops so far off, and goes on when he has got farther away than that. */
const OFF = { least: 2, most: 3 }

/** Runs after the human whom it hates most, and stays before him. */
export class ChaseAction extends FollowAction {
  private turnAt = 0

  constructor(precondition: BTGuard | null = null) {
    super(precondition, { radius: REACH, passesDoors: true, rests: true })
  }

  protected override get radius(): number {
    const { skillSystem, stateSystem } = this.entity
    if (skillSystem.canPlaynomorSkill()) return REACH
    return stateSystem.isMove ? OFF.least : OFF.most
  }

  override enter(): void {
    this.turnAt = 0
    super.enter()
  }

  protected override findFollowed(): RoleEntity | null {
    return this.entity.hatredSystem.target
  }

  protected override onArrive(): void {
    const { stateSystem } = this.entity
    this.clips.stand()
    stateSystem.isMove = false
    if (engine.timer.now < this.turnAt) return
    this.turnAt = engine.timer.now + TURN_MS
    stateSystem.AiPickPropRotationEuler(this.goal)
  }

  protected override onLost(): void {}
}
