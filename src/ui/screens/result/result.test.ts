import { beforeEach, expect, test } from 'vitest'
import { StillMatch } from '../../../../content/gallery/states/StillMatch'
import { Game } from '../../../../tests/play'
import { startRules } from '../../../../tests/roles'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { installPlatform } from '../../../data/channel/platform'
import { PlayerData } from '../../../data/player/PlayerData'
import { engine } from '../../../engine/engine'
import { GameMgr } from '../../../match/GameMgr'
import { deedsOf, gradeOf } from '../../../match/grades'
import type { SettledBoss, SettledHuman, SettlementRecord } from '../../../match/SettlementRecord'
import { saveMatch } from '../../../match/saveMatch'
import { bossRecord, humanRecord } from '../../../match/setup/records'
import type { RewardItem } from '../../item/RewardItem'
import type { RankView } from './RankView'

let game: Game
let player: PlayerData

beforeEach(async () => {
  game = new Game(await startRules())
  player = PlayerData.instance
  StillMatch.openHud()
  GameMgr.instance.roleData = humanRecord(100201)
})

const HUMAN = { installNum: 0, killBossinWraithNum: 0, killBossinghostNum: 0, killBossinghostKingNum: 0 }
const BOSS = { removeinstallnum: 0, sneakNum: 0, killPlayerNum: 0, changePlayerNum: 0, callNum: 0 }
const human = (iswin: boolean, done: Partial<SettledHuman> = {}) =>
  ({ ...HUMAN, helpOtherNum: 0, iswin, ...done }) as SettledHuman
const boss = (iswin: boolean, done: Partial<SettledBoss> = {}) => ({ ...BOSS, iswin, ...done }) as SettledBoss

const match = (isWin: boolean, done?: Partial<SettledHuman>): SettlementRecord => ({
  isBossMode: false,
  isWin,
  isbossdie: false,
  bossInfo: boss(!isWin),
  playerArray: [human(isWin, done)],
})
const hunt = (isWin: boolean): SettlementRecord => ({
  ...match(!isWin),
  isWin,
  isBossMode: true,
  bossInfo: boss(isWin),
})

test('from 60 points on one has done well, on each side and for each result', () => {
  const grades = [
    [human(true), 102],
    [human(true, { killBossinghostNum: 5, killBossinghostKingNum: 3 }), 102],
    [human(true, { installNum: 4 }), 101],
    [human(false, { installNum: 4 }), 103],
    // No limit holds a count back.
    [human(false, { helpOtherNum: 12 }), 103],
    [boss(true, { killPlayerNum: 12 }), 201],
    [boss(false), 204],
    [human(true, { installNum: 10_000 }), undefined],
  ] as const
  expect(grades.map(([settled]) => gradeOf(settled)?.id)).toEqual(grades.map(([, id]) => id))

  const done = deedsOf(human(true, { helpOtherNum: 2, killBossinghostKingNum: 1 })).filter(
    (deed) => deed.count,
  )
  expect(done.map(({ row, count }) => `${row.badgeText} ${count}`)).toEqual(['救助队友 2', '抵御鬼王 1'])
})

test('a match pays once: experience, coins, the role that was played, and what the bots go by', () => {
  const record = match(true)
  expect(saveMatch(record)).toEqual({ skin: 100201, exp: [0, 60], mastery: [0, 3], gold: 600, cap: 30 })
  saveMatch(record)
  expect([player.gold, player.cap, player.playerExp, player.playerLevel]).toEqual([600, 30, 60, 1])
  expect([player.isplayHideFirst, player.IsFinishMonster, player.winOrLoseStreak]).toEqual([true, true, 1])
  expect([player.LastEXP, player.LastMaxEXP, player.UpdateLevel]).toEqual([10, 50, 100])

  const streak = [true, false, false, true].map((isWin) => {
    saveMatch(match(isWin))
    return player.winOrLoseStreak
  })
  expect(streak).toEqual([2, -1, -2, 1])
  const { roleProficiency } = player
  // Nobody has a grade for so much.
  saveMatch(match(true, { installNum: 10_000 }))
  expect(player.roleProficiency).toEqual(roleProficiency)
})

test('a hunt is the wraith’s, whatever the ghost has grown into, and leaves the streak alone', () => {
  const ghost = bossRecord(500101)
  GameMgr.instance.roleData = ghost.wear(300201)
  expect(saveMatch(hunt(false))).toMatchObject({ skin: 500101, mastery: [0, 80] })
  saveMatch(hunt(true))
  expect(player.roleProficiency).toEqual({ 5001: 130 })
  expect([player.IsFinishMonster, player.firstGhostMatchBoost, player.winOrLoseStreak]).toEqual([
    false,
    false,
    0,
  ])
})

test('each level fills up under its own number', async () => {
  player.addPlayerExp(240)
  expect(player.playerLevel).toBe(4)
  const view = UIMgr.openUI<RankView>(ViewTable.RankView, match(true)) as RankView
  const seen = new Set<string>()
  for (let i = 0; i < 80; i++) {
    seen.add(`${view.lab_userLv.text}: ${view.lab_user_exp2.text}`)
    await game.wait(30)
  }
  const shown = [...seen]
  expect(shown.slice(0, 2)).toEqual(['4: 40/50', '4: 41/50'])
  expect(shown).toContain('4: 50/50')
  expect(shown).toContain('5: 49/50')
  expect(shown.at(-1)).toBe('6: 0/80')
  expect(view.img_lvUp.visible).toBe(false)
})

test('a video doubles once, and only while its screen is open', async () => {
  const videos: ((isComplete: boolean) => void)[] = []
  installPlatform({ createRewardedVideoAd: (watched) => videos.push(watched) })
  const open = () => UIMgr.openUI(ViewTable.RankView, match(true))
  const isOpen = () => UIMgr.findUI(ViewTable.RankView) !== null
  open()
  await game.tap('double')
  await game.wait(400)
  await game.tap('double')
  expect(videos).toHaveLength(1)
  videos[0]?.(true)
  videos[0]?.(true)
  expect([player.gold, player.cap, player.gamePassTimes, isOpen()]).toEqual([1200, 60, 1, false])

  // It is answered after the player has gone on, and while he looks at the next result.
  await game.wait(400)
  open()
  await game.tap('double')
  await game.tap('btn_back')
  open()
  videos[1]?.(true)
  expect([player.gold, isOpen()]).toEqual([2400, true])
  await game.wait(400)
  await game.tap('double')
  videos[2]?.(false)
  expect([player.gold, isOpen()]).toEqual([2400, false])
})

test('gifts are the player’s at once, each in its own cell; instead of a skin that he has he gets its price', async () => {
  player.addRoleSkin(100201)
  player.guideWinTimes = 1
  const ids = [100201, 100301, 100201, 1, 50, 100301]
  const closed: string[] = []
  UIMgr.openUI(ViewTable.GetRewardView, {
    arr: ids.map((id) => ({ id, num: 2 })),
    closeCallback: () => closed.push('closed'),
    destroyCallback: () => closed.push('destroyed'),
  })
  const price = player.gold - 2
  expect([player.roleSkins, player.getPropNum(50), price > 0]).toEqual([[100201, 100301], 2, true])
  await game.until(() => game.canTap('sure_btn'))
  const cells = (game.find('box_items')?.children ?? []) as unknown as RewardItem[]
  expect(cells.map(({ text_lab }) => text_lab.text)).toMatchInlineSnapshot(`
    [
      "银元×1200",
      "阿九·檐上雨",
      "银元×1200",
      "银元×2",
      "夜巡令×2",
      "银元×1200",
    ]
  `)
  await game.tap('sure_btn')
  expect([closed, player.guideWinTimes]).toEqual([['destroyed', 'closed'], 2])
  expect(engine.stage.hit({ x: 600, y: 400 })).toBeNull()
})
