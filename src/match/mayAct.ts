import { GlobalSetting } from '../core/GlobalSetting'
import type { RoleEntity } from '../entity/role/RoleEntity'

/** Whether a bot may act once the match begins. */
export function mayAct({ _index, isMainRole }: RoleEntity): boolean {
  return isMainRole || !(GlobalSetting.debug_noAI || (GlobalSetting.debug_oneAI && _index !== 1))
}
