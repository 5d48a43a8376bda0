/*
 * Plays a role's sound only if the player's role is within soundAppearRadius of it.
 */
import { SoundMgr } from '../core/SoundMgr'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { GameMgr } from '../match/GameMgr'

/** What the role does is heard by the player. */
export function playNear({ sp }: RoleEntity, name: string, loops = 1): void {
  const player = GameMgr.instance.roleEntity
  const { soundAppearRadius } = CfgMgr.instance.getGlobalCfg()
  // Silent too without a name or a player. The player's own sounds have a distance of 0.
  if (!name || !player || player.sp.position.distanceTo(sp.position) > soundAppearRadius.value) return
  SoundMgr.instance.playSoundByName(name, 0, loops)
}
