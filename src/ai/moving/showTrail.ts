import { EntityType } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../../entity/role/RoleEntity'

const TRAIL = 'er_2002_trail_01'

/** What a boss leaves behind as it goes, if its model brings any. */
export function showTrail({ bossSelfSp, roleData, sp }: RoleEntity): void {
  if (bossSelfSp) bossSelfSp.visible = true
  const trail = roleData.type === EntityType.Boss && sp.getObjectByName(TRAIL)
  if (trail) trail.visible = true
}
