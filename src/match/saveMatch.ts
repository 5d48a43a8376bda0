import { SkinId } from '../core/names/Ids'
import { PlayerData } from '../data/player/PlayerData'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { RoleData } from '../entity/role/RoleData'
import { GameMgr } from './GameMgr'
import { gradeOf } from './grades'
import type { MatchGains, SettlementRecord } from './SettlementRecord'

/** Pays the player for a match, once: what he gets is his before any screen shows it. */
export function saveMatch(record: SettlementRecord): MatchGains {
  record.gains ??= book(record)
  return record.gains
}

function book(record: SettlementRecord): MatchGains {
  const { isBossMode, isWin, bossInfo, playerArray } = record
  const { instance: player } = PlayerData
  const { instance: match } = GameMgr
  const settled = isBossMode ? bossInfo : playerArray[0]
  // Whatever the ghost has grown into: every hunt is one of the wraith that it began as.
  const skin = isBossMode ? SkinId.Wraith : (match.roleData as RoleData).skinId
  const role = roleOf(skin)
  const before = { exp: player.getPlayerExp(), mastery: player.getRoleProficiency(role) }

  player.addPlayerExp(CfgMgr.instance.getGlobalCfg().basicExpPerGame.value)
  player.addRoleProficiency(role, (settled && gradeOf(settled)?.deturMastery) ?? 0)
  const [gold, cap] = player.getLevelReward()
  payLevelReward()

  player.isplayHideFirst = true
  if (isBossMode) player.IsFinishMonster = player.firstGhostMatchBoost = false
  else player.winOrLoseStreak = goOn(player.winOrLoseStreak, isWin)
  match.isVideoTry = match.isJuanTry = false
  noteShownLevel()
  return {
    skin,
    exp: [before.exp, player.getPlayerExp()],
    mastery: [before.mastery, player.getRoleProficiency(role)],
    gold,
    cap,
  }
}

/** What a match brings at the player's level; a second time after a video. */
export function payLevelReward(): void {
  const { instance: player } = PlayerData
  const [gold, cap] = player.getLevelReward()
  player.gold += gold
  player.cap += cap
}

function roleOf(skin: number): number {
  const cfg = CfgMgr.instance.getSkinCfgById(skin)
  return 'roleID' in cfg ? cfg.roleID : cfg.monsterID
}

/** Other editions of the game, which share the profile, go on from here. */
function noteShownLevel(): void {
  const { instance: player } = PlayerData
  ;[player.LastEXP, player.LastMaxEXP] = player.getLevelProgress()
  player.UpdateLevel = CfgMgr.instance.getPlayerLevelCfg()[player.getPlayerLevel()]?.scoreSection[1] ?? 0
}

/** Above 0 wins in a row, below it losses. */
function goOn(streak: number, isWin: boolean): number {
  const side = isWin ? 1 : -1
  return streak * side > 0 ? streak + side : side
}
