import { AttrName } from '../../core/names/MatchEnums'
import type { BTDatabase, SlotId } from './BTDatabase'
import { BTEntityPrecondition } from './BTPrecondition'

/** No health left. */
export class RoleDeadCondition extends BTEntityPrecondition {
  override check(): boolean {
    return this.entity.attrSystem.getData(AttrName.healthPoint) <= 0
  }
}

export class BeAttackedCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { beAttkSkills, lastBeAttkSkill } = this.entity.skillSystem
    return beAttkSkills.length > 0 && Boolean(lastBeAttkSkill)
  }
}

/** This skill was the last to hit the role. */
export class BeAttackSkillCondition extends BTEntityPrecondition {
  constructor(private readonly beAttkSkillId: number) {
    super()
  }

  override check(): boolean {
    return this.entity.skillSystem.lastBeAttkSkill?.skillCfg.id === this.beAttkSkillId
  }
}

/** Out of the match for good. */
export class RoleStateFlagCondition extends BTEntityPrecondition {
  override check(): boolean {
    return this.entity.stateSystem.isDead
  }
}

/** The same, for the ghost boss. */
export class DeadFlagCondition extends RoleStateFlagCondition {}

export class IsPuppetCondition extends BTEntityPrecondition {
  override check(): boolean {
    return this.entity.stateSystem.isPuppet
  }
}

export class HasBuffCondition extends BTEntityPrecondition {
  constructor(private readonly buffId: number) {
    super()
  }

  override check(): boolean {
    return this.entity.attrSystem.hasBuff(this.buffId)
  }
}

/** The player's ghost is ordered through a wall. */
export class ThroughWallOrderCondition extends BTEntityPrecondition {
  private orderId: SlotId<'ThroughTheWall'> = -1

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.orderId = database.getDataId('ThroughTheWall')
  }

  override check(): boolean {
    return Boolean(this.database.getDataById(this.orderId))
  }
}

/** The guide match asks the player to call the key spirits. */
export class CallOrderCondition extends BTEntityPrecondition {
  override check(): boolean {
    return this.entity.stateSystem.isCallFlider
  }
}
