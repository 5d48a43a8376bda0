import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { GameMgr } from '../../../match/GameMgr'
import type { MatchGains, SettlementRecord } from '../../../match/SettlementRecord'
import { gradeOf } from './grades'

/** Whatever the ghost has grown into: every hunt is one of the wraith that it began as. */
const WRAITH_ID = 5001

/** Pays the player for a match, once: what he gets is his before any screen shows it. */
export function bookMatch(record: SettlementRecord): MatchGains {
  record.gains ??= book(record)
  return record.gains
}

function book(record: SettlementRecord): MatchGains {
  const { isBossMode, isWin, bossInfo, playerArray } = record
  const { instance: player } = PlayerData
  const { instance: match } = GameMgr
  const settled = isBossMode ? bossInfo : playerArray[0]
  const role = playedRole(isBossMode)
  const before = { exp: player.getPlayerExp(), mastery: player.getRoleProficiency(role) }

  player.addPlayerExp(CfgMgr.instance.getGlobalCfg().basicExpPerGame.value)
  player.addRoleProficiency(role, (settled && gradeOf(settled)?.deturMastery) ?? 0)
  const [gold, cap] = player.getLevelReward()
  payLevelReward()

  player.isplayHideFirst = true
  if (isBossMode) player.IsFinishMonster = player.firstGhostMatchBoost = false
  else player.winOrLoseStreak = goOn(player.winOrLoseStreak, isWin)
  match.isVideoTry = match.isJuanTry = false
  return {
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

const playedRole = (isBossMode: boolean) =>
  isBossMode ? WRAITH_ID : (GameMgr.instance.roleData?.cfg.id ?? 0)

/** Above 0 wins in a row, below it losses. */
function goOn(streak: number, isWin: boolean): number {
  const side = isWin ? 1 : -1
  return streak * side > 0 ? streak + side : side
}
