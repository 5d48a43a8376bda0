import { CfgMgr } from '../../data/tables/CfgMgr'
import type { RoleEntity } from '../../entity/role/RoleEntity'

/** Plays a clip of the table `action` from its beginning. Answers how long it takes, in ms. */
export function playClip(role: RoleEntity, key: string): number {
  const clip = CfgMgr.instance.getActionCfgById(key)
  role.playAni(clip, true, 0, false, true)
  return role.lengthOf(clip.name)
}
