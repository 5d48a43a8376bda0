import { SkinId } from '../core/names/Ids'
import { TrackEvent } from '../data/channel/TrackEvent'
import { PlayerData } from '../data/player/PlayerData'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { RoleData } from '../entity/role/RoleData'
import { GameMgr } from './GameMgr'
import { gradeOf } from './grades'
import type { MatchResult, SettlementRecord } from './SettlementRecord'

/** Pays the player for a match, and writes down what later ones go by: it is his before any screen shows it. */
export function saveMatch(result: MatchResult): SettlementRecord {
  const { isBossMode, isWin, bossInfo, playerArray } = result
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

  if (!player.isplayHideFirst) TrackEvent.onceTrackEvent('xs19', 4)
  player.isplayHideFirst = true
  player.gameCount++
  if (isBossMode) player.IsFinishMonster = player.firstGhostMatchBoost = false
  else {
    player.winOrLoseStreak = goOn(player.winOrLoseStreak, isWin)
    saveProps(isWin)
  }
  match.isVideoTry = match.isJuanTry = false
  noteShownLevel()
  const exp = [before.exp, player.getPlayerExp()] as const
  const mastery = [before.mastery, player.getRoleProficiency(role)] as const
  return { ...result, gains: { skin, exp, mastery, gold, cap } }
}

/** What he brought is used up; what is left of it, and what he found, he has only after a win. */
function saveProps(isWin: boolean): void {
  const { instance: player } = PlayerData
  player.resetSuitProps()
  if (!isWin) return
  for (const [id, count] of Object.entries(GameMgr.instance.tempProps)) player.addProp(id, count)
}

/** The tutorial pays nothing: its reward waits on the screen that follows. */
export function saveGuide(): void {
  GameMgr.instance.isLoadBeginnerGuide = false
  PlayerData.instance.guideWinTimes = 1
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
