import { canPassWall } from '../../combat/WallPass'
import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import { BTEntityPrecondition } from '../framework/BTPrecondition'

/** The ghost is ordered to drain somebody with this skill. */
export class OtherSkillCondition extends BTEntityPrecondition {
  constructor(private readonly targetSkillId: number) {
    super()
  }

  override check(): boolean {
    const { isEvolve, isPhase, roleData } = this.entity
    if ((roleData.type === EntityType.Boss && isEvolve) || isPhase !== GhostStage.Ghosts) return false
    return this.read('SoulkSkill')?.skillCfg.id === this.targetSkillId
  }
}

/** The bot wraith has chosen this skill. */
export class WraithOtherSkillCondition extends BTEntityPrecondition {
  constructor(private readonly skillId: number) {
    super()
  }

  override check(): boolean {
    const { isEvolve, isPhase } = this.entity
    if (isEvolve || isPhase !== GhostStage.Wraith) return false
    return this.read('otherSkill')?.skillCfg.id === this.skillId
  }
}

/** The same for the sneak attack. */
export class SelectedSkillIsCondition extends WraithOtherSkillCondition {}

/** Places in the wraith's list of skills. */
const WALL_PASS = 0
const AMBUSH = 1

/** The ambush has cooled down. */
export class SkillReadyCondition extends BTEntityPrecondition {
  override check(): boolean {
    return isReady(this.entity, AMBUSH)
  }
}

/** So has the wall pass, and the wraith stands before a wall for it. */
export class SlideSkillCondition extends BTEntityPrecondition {
  override check(): boolean {
    return isReady(this.entity, WALL_PASS) && canPassWall(this.entity)
  }
}

/** Chooses a skill that the next tick releases. */
abstract class SelectSkillAction extends BTAction {
  protected abstract readonly place: number

  override execute(): BTStatus {
    const { entity } = this
    const skill = entity.skillSystem.getOtherSkillByKey(idAt(entity, this.place))
    if (skill && !this.read('otherSkill')) this.write('otherSkill', skill)
    return BTStatus.Running
  }
}

export class SelectFirstSkillAction extends SelectSkillAction {
  protected override readonly place = WALL_PASS
}

export class SelectSecondSkillAction extends SelectSkillAction {
  protected override readonly place = AMBUSH
}

const idAt = ({ roleData }: RoleEntity, place: number) => roleData.skinCfg.skillID[place] ?? 0
const isReady = (role: RoleEntity, place: number) =>
  role.skillSystem.canPlayOtherSkillByKey(idAt(role, place))
