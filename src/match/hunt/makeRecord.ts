/*
 * Gathers the counters of a finished match into one record for the settlement. makeRecord finds
 * out which side the player was on and turns the humans' result into his own, then has one helper
 * describe the boss and the other each human. It only reads the match, so the roles must not be
 * cleared before it runs.
 */
import type { RoleCfg, SkinMonsterCfg } from '../../data/tables/roles'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'
import type { MatchResult, SettledBoss, SettledHuman } from '../SettlementRecord'

/** How the match that is over went for everybody. */
export function makeRecord(humansWin: boolean): MatchResult {
  const { bossMonsterEntitys, monsterCampEntitys, playerCampEntitys, roleData } = GameMgr.instance
  const [boss] = bossMonsterEntitys
  if (!boss) throw new Error('A match without a boss has no result')
  // Compared by identity: the player is the boss only if both hold the very same RoleData object.
  const isBossMode = boss.roleData === roleData
  const damage = monsterCampEntitys.reduce((sum, { gameInfo }) => sum + gameInfo.damageDealt, 0)
  // The player wins when exactly one of humansWin and isBossMode is true: if the humans win and he
  // is the boss, true !== true gives false. Damage is told as a negative number, and 0 - damage
  // keeps none at 0, where a bare minus would give -0.
  return {
    isBossMode,
    isWin: humansWin !== isBossMode,
    isbossdie: boss.roleData.HP <= 0,
    ...(isBossMode ? {} : { rewardNum: 0 }),
    bossInfo: tellBoss(boss, !humansWin, isBossMode ? 0 : 0 - damage),
    playerArray: playerCampEntitys.map((human) => tellHuman(human, humansWin)),
  }
}

/**
 * The result is that of the whole camp, so a dead human can have won.
 */
function tellHuman({ gameInfo, roleData, stateSystem }: RoleEntity, iswin: boolean): SettledHuman {
  return {
    roleName: (roleData.cfg as RoleCfg).profession,
    userName: roleData.getName(),
    roleImage: roleData.countIconUrl,
    iswin,
    installNum: gameInfo.inlayJewelNum,
    killBossinWraithNum: gameInfo.killBossinWraithNum,
    killBossinghostNum: gameInfo.killBossinghostNum,
    killBossinghostKingNum: gameInfo.killBossinghostKingNum,
    helpOtherNum: gameInfo.helpOtherNum,
    pinMonsterTime: gameInfo.pinMonsterTime,
    isDead: stateSystem.isDead,
    isClear: stateSystem.isClear,
  }
}

function tellBoss({ gameInfo, roleData }: RoleEntity, iswin: boolean, damage: number): SettledBoss {
  return {
    roleName: (roleData.skinCfg as SkinMonsterCfg).profession,
    userName: roleData.getName(),
    roleImage: roleData.countIconUrl,
    iswin,
    removeinstallnum: gameInfo.removeinstallnum,
    sneakNum: gameInfo.sneakNum,
    killPlayerNum: gameInfo.killPlayerNum,
    changePlayerNum: gameInfo.changePlayerNum,
    callNum: gameInfo.callNum,
    monsterCampTotalDamage: damage,
  }
}
