import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'

/** A bot boss drains the first human in reach, not the nearest. */
export function chooseDrain({
  bttree,
  isEvolve,
  isPhase,
  roleData,
  skillSystem,
  sp,
  stateSystem,
}: RoleEntity) {
  const { database } = bttree
  if (isPhase !== GhostStage.Ghosts || isEvolve) return
  if (stateSystem.isRepelled) database.fill({ MonsterSoulSucking: null, SoulkSkill: null })
  else if (!database.getDataByName('MonsterSoulSucking')) {
    const reach = CfgMgr.instance.getGlobalCfg().appearDistance_absorb.value
    const target = GameMgr.instance.playerCampEntitys.find(
      (human) => human.stateSystem.canBeAttack() && human.sp.position.distanceTo(sp.position) <= reach,
    )
    const { skillID } = roleData.skinCfg
    if (!target || !skillSystem.canPlayOtherSkillByKey(skillID)) return
    const SoulkSkill = skillSystem.getOtherSkillByKey(skillID) ?? null
    database.fill({ SelSkill: null, MonsterSoulSucking: target, SoulkSkill })
  }
}
