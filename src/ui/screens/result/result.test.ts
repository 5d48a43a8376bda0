/*
 * Checks the screens that follow a match: the climbing experience, the doubling by video and the
 * handing over of gifts. Each test gets a fresh game with the HUD open and a human role. playMatch
 * settles a won match through saveMatch, and its record goes to RankView as the data source.
 */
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
import type { SettledBoss } from '../../../match/SettlementRecord'
import { saveMatch } from '../../../match/saveMatch'
import { humanRecord } from '../../../match/setup/records'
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

/**
 * The record wants a boss, but with isBossMode false book reads the first player instead. As that
 * list is empty, the match brings no mastery.
 */
const BOSS = { iswin: false } as SettledBoss
/** A match that brings the player 60 of experience, and of coins and caps what his level is worth. */
const playMatch = () =>
  saveMatch({ isBossMode: false, isWin: true, isbossdie: false, bossInfo: BOSS, playerArray: [] })

test('each level fills up under its own number', async () => {
  // 240 lies 40 into level 4. The match adds 60, which crosses 250 and stops at exactly 300, where
  // level 6 begins.
  player.addPlayerExp(240)
  expect(player.playerLevel).toBe(4)
  const view = UIMgr.openUI<RankView>(ViewTable.RankView, playMatch()) as RankView
  // A set keeps each text once and in the order of its first appearance, so it reads as the course
  // of the climb.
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
  // The fake platform collects the callbacks, so the test decides when, how often and with what
  // result each video is answered.
  const videos: ((isComplete: boolean) => void)[] = []
  installPlatform({ createRewardedVideoAd: (watched) => videos.push(watched) })
  const open = () => UIMgr.openUI(ViewTable.RankView, playMatch())
  const isOpen = () => UIMgr.findUI(ViewTable.RankView) !== null
  open()
  await game.tap('double')
  await game.wait(400)
  // While the first video is unanswered, a second tap must not ask for another.
  await game.tap('double')
  expect(videos).toHaveLength(1)
  videos[0]?.(true)
  // The match has paid once and the video pays once more. The repeated answer must neither pay
  // again nor count another pass.
  videos[0]?.(true)
  expect([player.gold, player.cap, player.gamePassTimes, isOpen()]).toEqual([1200, 60, 1, false])

  // It is answered after the player has gone on, and while he looks at the next result.
  await game.wait(400)
  open()
  await game.tap('double')
  await game.tap('btn_back')
  open()
  videos[1]?.(true)
  // The two further matches account for the added 1200. The late answer pays nothing and leaves
  // the new result open.
  expect([player.gold, isOpen()]).toEqual([2400, true])
  await game.wait(400)
  await game.tap('double')
  videos[2]?.(false)
  expect([player.gold, isOpen()]).toEqual([2400, false])
})

test('gifts are the player’s at once, each in its own cell; instead of a skin that he has he gets its price', async () => {
  player.addRoleSkin(100201)
  player.guideWinTimes = 1
  // 100201 is owned beforehand, so both its entries turn into coins. 100301 is new the first time
  // and a duplicate the second.
  const ids = [100201, 100301, 100201, 1, 50, 100301]
  const closed: string[] = []
  UIMgr.openUI(ViewTable.GetRewardView, {
    arr: ids.map((id) => ({ id, num: 2 })),
    closeCallback: () => closed.push('closed'),
    destroyCallback: () => closed.push('destroyed'),
  })
  // The entry with id 1 brings 2 coins; what remains is the price of the duplicates.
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
  // A leftover cover would catch the taps meant for whatever comes next.
  expect(engine.stage.hit({ x: 600, y: 400 })).toBeNull()
})
