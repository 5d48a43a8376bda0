/*
 * Decides, for one skill id, whether the role's blackboard currently orders that skill. Activation
 * resolves three slot names to ids once, and each check compares the skills found there with the
 * target id. Player and bot part ways here: a bot's boss attack must also pass a test of form and
 * readiness, and only the main role answers to the repelled slot.
 */
import { SkillId } from '../../core/names/Ids'
import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import type { SkinMonsterCfg } from '../../data/tables/roles'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BTDatabase, SlotId } from './BTDatabase'
import { BTCheck } from './BTPrecondition'

/** The role is ordered to release this skill. */
export class SkillSelectCheck extends BTCheck {
  private entity!: RoleEntity
  private selSkillId: SlotId<'SelSkill'> = -1
  private normalId: SlotId<'nomordisperse'> = -1
  private repelledId: SlotId<'RepelledSkill'> = -1

  constructor(private readonly targetSkillId: number) {
    super()
  }

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.entity = database.getDataByName('SelfEntity')
    this.selSkillId = database.getDataId('SelSkill')
    this.normalId = database.getDataId('nomordisperse')
    this.repelledId = database.getDataId('RepelledSkill')
  }

  override check(): boolean {
    const { isEvolve, isMainRole, roleData, stateSystem } = this.entity
    if (stateSystem.ishasChangSpBuff || (roleData.type === EntityType.Boss && isEvolve)) return false
    const selected = this.database.getDataById(this.selSkillId)
    if (selected?.skillCfg.id === this.targetSkillId) {
      // This answer is final: a bot refused here does not fall back on the normal slot below.
      return isMainRole || this.targetSkillId !== SkillId.BossAttack || this.mayBotAttack()
    }
    return this.isIn(this.normalId) || (isMainRole && this.isIn(this.repelledId))
  }

  private isIn(slot: SlotId<'nomordisperse' | 'RepelledSkill'>): boolean {
    return this.database.getDataById(slot)?.skillCfg.id === this.targetSkillId
  }

  /** A bot boss attacks whenever it can, and drains first while it is small. */
  private mayBotAttack(): boolean {
    const { isPhase, roleData, skillSystem } = this.entity
    if (!skillSystem.canPlaynomorSkill()) return false
    if (isPhase === GhostStage.GhostKing) return true
    const { skillID } = roleData.skinCfg as SkinMonsterCfg
    // In the Ghosts form the blow waits until the skin's own skill cannot be played; any form but
    // these two is refused.
    return isPhase === GhostStage.Ghosts && !skillSystem.canPlayOtherSkillByKey(skillID)
  }
}
