import { EntityType } from '../core/names/MatchEnums'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { GameMgr } from '../match/GameMgr'
import { checkEvolution } from './priceOfNextForm'

/** Small ghosts and puppets earn for the boss, who alone can spend it. The player sees what his ghost gets. */
export function earnEvilKarma(ghost: RoleEntity, amount: number, ms = 1000): void {
  const { bossMonsterEntitys, gameViewMgr } = GameMgr.instance
  const boss = ghost.roleData.type === EntityType.Boss ? ghost : (bossMonsterEntitys[0] ?? ghost)
  GameMgr.instance.reducebadKarma(boss, amount)
  if (!boss.isMainRole) return
  gameViewMgr.addEvilKarmaAnis(ms, amount)
  if (boss !== ghost) checkEvolution(boss)
}
