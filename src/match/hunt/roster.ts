import { SkinId } from '../../core/names/Ids'
import { FakeIconDir } from '../../core/names/ResDir'
import { Utils } from '../../core/Utils'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { ModeCfg } from '../../data/tables/match'
import type { RoleData } from '../../entity/role/RoleData'
import { GameMgr } from '../GameMgr'
import { bossRecord, humanRecord, smallGhostRecords } from '../setup/records'

/** For who chose a skin that the game does not have. */
const COMMON_SKIN = 100101

/** Number of the picture that others see of the player. */
const PLAYER_FACE = 1001

/** The player as a human, three others, and a boss that a bot plays. */
export function makeHiderRoster(mode: Readonly<ModeCfg>, smallGhosts: number): void {
  const match = beginRoster(mode)
  const player = PlayerData.instance
  const chosen = player.curTryRoleSkin === -1 ? player.curSkin : player.curTryRoleSkin
  const skin = [chosen, player.roleSkins[0] ?? COMMON_SKIN, COMMON_SKIN].find(isHumanSkin) as number
  if (skin !== chosen) player.curSkin = skin
  match.roleData = asPlayer(humanRecord(skin))
  match.playerDatas = [match.roleData, ...drawHumans(mode.aiRoleNum, skin)]

  player.curGameMonsterSkin = Utils.randomInArray(opponents().skinBossID) as number
  match.bossDatas = Array.from({ length: mode.aiBossNum }, () => bossRecord(SkinId.Wraith))
  finishRoster(smallGhosts)
}

/** The player as the boss, and humans whom bots play. */
export function makeCatcherRoster(mode: Readonly<ModeCfg>, smallGhosts: number): void {
  const match = beginRoster(mode)
  const player = PlayerData.instance
  if (!CfgMgr.instance.getSkinMonsterCfgById(player.curMonsterSkin)) player.curMonsterSkin = SkinId.Wraith
  player.curGameMonsterSkin = player.curMonsterSkin
  match.roleData = asPlayer(bossRecord(SkinId.Wraith))
  match.bossDatas = [match.roleData]
  match.playerDatas = drawHumans(mode.aiRoleNum)
  finishRoster(smallGhosts)
}

function beginRoster({ aiRoleNum, aiBossNum }: Readonly<ModeCfg>): GameMgr {
  const match = GameMgr.instance
  match.resetRoleMsg()
  match.aiNum = aiRoleNum
  match.bossNum = aiBossNum
  return match
}

/** All get their places, and bots their names and faces. */
function finishRoster(smallGhosts: number): void {
  const match = GameMgr.instance
  match.monsterNum = smallGhosts
  match.monsterDatas = smallGhostRecords(PlayerData.instance.curGameMonsterSkin, smallGhosts)

  const bots = [...match.playerDatas, ...match.bossDatas].filter(({ isMe }) => !isMe)
  const names = CfgMgr.instance.getRandomNicknames(bots.length)
  const faces = CfgMgr.instance.getRandomBotIconIds(bots.length)
  for (const [i, bot] of bots.entries()) {
    bot.nickName = names[i] ?? null
    wearFace(bot, faces[i] ?? PLAYER_FACE)
  }
  for (const list of [match.playerDatas, match.bossDatas, match.monsterDatas]) {
    for (const [i, data] of list.entries()) data.index = i
  }
}

/** Humans in skins of which no two belong to one role, as long as there are enough. */
function drawHumans(count: number, taken?: number): RoleData[] {
  const skins = Utils.shuffle(opponents().skinRoleID.filter((skin) => skin !== taken))
  const drawn: number[] = []
  const isNew = (skin: number) => drawn.every((other) => roleOf(other) !== roleOf(skin))
  for (const skin of skins) if (isNew(skin)) drawn.push(skin)
  return Array.from({ length: count }, (_, i) => humanRecord(drawn[i % drawn.length] as number))
}

const roleOf = (skin: number) => CfgMgr.instance.getSkinRoleCfgById(skin).roleID

const isHumanSkin = (skin: number) => Boolean(CfgMgr.instance.getSkinRoleCfgById(skin))

/** What bots may wear, by the player's level. */
function opponents() {
  const { aiManagementID } = CfgMgr.instance.getLevelCfgByScore(0)
  return CfgMgr.instance.getAiManagementCfgById(aiManagementID)
}

function asPlayer(data: RoleData): RoleData {
  data.isMe = true
  data.nickName = PlayerData.instance.nickName
  return wearFace(data, PLAYER_FACE)
}

function wearFace(data: RoleData, face: number): RoleData {
  data.fakeIconId = face
  data.fakeIconUrl = `${FakeIconDir}ua${face}.jpg`
  return data
}
