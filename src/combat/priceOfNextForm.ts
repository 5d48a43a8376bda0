import { EntityType, GhostStage } from '../core/names/MatchEnums'
import type { MonsterCfg } from '../data/tables/roles'
import type { RoleEntity } from '../entity/role/RoleEntity'

export const priceOfNextForm = ({ roleData }: RoleEntity) =>
  (roleData.cfg as MonsterCfg).evilKarmaNumForEvolve

/** Answers whether the boss has earned its next form. A player's boss is ordered to take it. */
export function checkEvolution(ghost: RoleEntity): boolean {
  const { bttree, gameInfo, isMainRole, isPhase, roleData } = ghost
  if (roleData.type !== EntityType.Boss || isPhase === GhostStage.GhostKing) return false
  if (gameInfo.soakUpNum < priceOfNextForm(ghost)) return false
  if (isMainRole) bttree.database.setData('IsStartUpGrade', true)
  return true
}
