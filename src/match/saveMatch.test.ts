/*
 * Checks how a settled match is graded and what `saveMatch` writes into the player's profile.
 * Small builders make the counts of one side, then a match played as a human or a hunt played as
 * the ghost, with the two sides always on opposite results. Within a test the saved matches build
 * on one another, since they change the same profile, so their order is part of the expected
 * numbers.
 */
import { beforeEach, expect, test } from 'vitest'
import { startRules } from '../../tests/roles'
import { PlayerData } from '../data/player/PlayerData'
import { GameMgr } from './GameMgr'
import { deedsOf, gradeOf } from './grades'
import type { MatchResult, SettledBoss, SettledHuman } from './SettlementRecord'
import { saveMatch } from './saveMatch'
import { bossRecord, humanRecord } from './setup/records'

let player: PlayerData

beforeEach(async () => {
  await startRules()
  player = PlayerData.instance
  // For a match as a human, `saveMatch` takes the skin, and through it the role that gains
  // mastery, from this record.
  GameMgr.instance.roleData = humanRecord(100201)
})

const HUMAN = { installNum: 0, killBossinWraithNum: 0, killBossinghostNum: 0, killBossinghostKingNum: 0 }
const BOSS = { removeinstallnum: 0, sneakNum: 0, killPlayerNum: 0, changePlayerNum: 0, callNum: 0 }
const human = (iswin: boolean, done: Partial<SettledHuman> = {}) =>
  ({ ...HUMAN, helpOtherNum: 0, iswin, ...done }) as SettledHuman
const boss = (iswin: boolean, done: Partial<SettledBoss> = {}) => ({ ...BOSS, iswin, ...done }) as SettledBoss

const match = (isWin: boolean, done?: Partial<SettledHuman>): MatchResult => ({
  isBossMode: false,
  isWin,
  isbossdie: false,
  bossInfo: boss(!isWin),
  playerArray: [human(isWin, done)],
})
/**
 * The fields after the spread win over it. So `hunt(true)` holds a human who lost and a boss who
 * won, and `isBossMode` makes `saveMatch` settle the boss.
 */
const hunt = (isWin: boolean): MatchResult => ({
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

test('a match pays experience, coins, the role that was played, and what the bots go by', () => {
  const { gains } = saveMatch(match(true))
  expect(gains).toEqual({ skin: 100201, exp: [0, 60], mastery: [0, 3], gold: 600, cap: 30 })
  expect([player.gold, player.cap, player.playerExp, player.playerLevel]).toEqual([600, 30, 60, 1])
  expect([player.isplayHideFirst, player.IsFinishMonster, player.winOrLoseStreak]).toEqual([true, true, 1])
  // 60 points are 10 into a level that is 50 wide, so it began at 50 and ends at 100.
  expect([player.LastEXP, player.LastMaxEXP, player.UpdateLevel]).toEqual([10, 50, 100])

  // The win saved above left the streak at 1. A second win makes 2, a loss starts over at -1, the
  // next gives -2, and a win turns it to 1 again.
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
  expect(saveMatch(hunt(false)).gains).toMatchObject({ skin: 500101, mastery: [0, 80] })
  saveMatch(hunt(true))
  // The lost hunt brought 80 and the won one 50 more, both to the role of the wraith and none to
  // that of skin 300201.
  expect(player.roleProficiency).toEqual({ 5001: 130 })
  expect([player.IsFinishMonster, player.firstGhostMatchBoost, player.winOrLoseStreak]).toEqual([
    false,
    false,
    0,
  ])
})

test('what he brought is used up; what is left of it, and what he found, he has only after a win', () => {
  const { instance: gameMgr } = GameMgr
  gameMgr.tempProps = { 30101: 2, 30201: 0 }
  player.replaceSuitProps('30101', 0)
  saveMatch(match(false))
  expect([player.getPropNum(30101), ...player.suiProps]).toEqual([0, '', '', ''])
  // A hunt does not touch props at all, so even a won one adds nothing, though `tempProps` still
  // holds two.
  saveMatch(hunt(true))
  expect(player.getPropNum(30101)).toBe(0)
  saveMatch(match(true))
  expect(player.getPropNum(30101)).toBe(2)
})
