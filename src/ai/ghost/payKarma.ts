/*
 * Takes evil karma from a ghost and, if it is the main role, brings the player's view up to date.
 */
import type { MonsterCfg } from '../../data/tables/roles'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'

const SHOWN_MS = 1000

/** A ghost spends evil karma; the player sees what his own one spends. */
export function payKarma(ghost: RoleEntity, amount: number): void {
  const { gameViewMgr } = GameMgr.instance
  // The change carries its sign: an amount of 10 goes in as -10. It precedes showKarma, which
  // reads soakUpNum.
  GameMgr.instance.reducebadKarma(ghost, -amount)
  if (!ghost.isMainRole) return
  gameViewMgr.cutGoodKarmaAni(SHOWN_MS, ghost.inPattern, amount)
  showKarma(ghost)
}

export function showKarma({ gameInfo, roleData }: RoleEntity): void {
  const { evilKarmaNumForEvolve } = roleData.cfg as MonsterCfg
  GameMgr.instance.gameViewMgr.setSoulTip(gameInfo.soakUpNum, evilKarmaNumForEvolve)
}
