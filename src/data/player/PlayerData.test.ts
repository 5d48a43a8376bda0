/*
 * Runs the player's data through whole sessions: a test plays, starts again on the same storage
 * and compares what came back. The storage is replaced before each test, so within one test a
 * second start() stands for a restart. Other tests let another page, a full device or the server's
 * modules change the data under a running player, and the later ones check levels, props, free
 * plays, streaks and dates on a fresh one. playAWhile, look and SAVED describe the same profile
 * and have to change together.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { startWithTables } from '../../../tests/startWithTables'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { engine } from '../../engine/engine'
import { MemoryStorage } from '../../engine/node/MemoryStorage'
import type { NodeHost } from '../../engine/node/NodeHost'
import { WebStorage } from '../../engine/web/WebStorage'
import { ServerData } from '../server/ServerData'
import { PlayerData } from './PlayerData'
import { type ProfileName, profileFields } from './profileFields'

const HOUR = 3_600_000

const TABLES = {
  // 50 experience for each of the first ten levels, then 1000
  playerLevel: Object.fromEntries(
    Array.from({ length: 12 }, (_, level) => {
      // Level 9 covers 450 to 500, level 10 covers 500 to 1500, and level 11, the last, 1500 to
      // 2500. Each level starts where the one before ends, since a level is left as soon as
      // experience reaches its upper bound.
      const low = level < 10 ? level * 50 : 500 + (level - 10) * 1000
      return [
        level,
        { scoreSection: [low, low + (level < 10 ? 50 : 1000)], awardGoodNum: 30, awardGoodNum2: 600 },
      ]
    }),
  ),
  idReplace: { 204: { newId: '30101' }, 205: { newId: '30202' } },
  skinRole: { 100101: { playerHeadIcon: 'a.png' }, 100201: { playerHeadIcon: 'b.png' } },
  skinMonster: { 200201: { playerHeadIcon: 'c.png' } },
  dynamicDifficulty: {
    1: [2, 3, 4, 5].map((seriesNum) => ({ seriesNum })),
    2: [2, 3, 10].map((seriesNum) => ({ seriesNum })),
  },
}

let storage: MemoryStorage

/** Starts the game on the same device. */
function start(): PlayerData {
  // The tables have to be there before init(), which looks up levels and skins in them while it
  // checks what was loaded.
  startWithTables(TABLES, { storage })
  PlayerData.instance.init()
  return PlayerData.instance
}

beforeEach(() => {
  storage = new MemoryStorage()
})

function playAWhile(): void {
  const player = start()
  player.gold = 120
  player.guideWinTimes = 3
  player.nickName = '道士 "12"'
  player.isplayHideFirst = true
  player.IsFinishMonster = false
  player.addProp(30101, 4)
  player.replaceSuitProps('30101', 1)
  player.addRoleSkin(100201)
  player.curSkin = 100201
  player.curTryRoleSkin = 100201
  // 60 is past the end of level 0 at 50 and short of 100, so the player stands at level 1.
  player.addPlayerExp(60)
}

const look = (player: PlayerData) => ({
  gold: player.gold,
  guideWinTimes: player.guideWinTimes,
  nickName: player.nickName,
  isplayHideFirst: player.isplayHideFirst,
  IsFinishMonster: player.IsFinishMonster,
  props: player.getPropNum(30101),
  suiProps: player.suiProps,
  roleSkins: player.roleSkins,
  curSkin: player.curSkin,
  playerLevel: player.getPlayerLevel(),
  playerExp: player.getPlayerExp(),
})

const SAVED = {
  gold: 120,
  guideWinTimes: 3,
  nickName: '道士 "12"',
  isplayHideFirst: true,
  IsFinishMonster: false,
  props: 4,
  suiProps: ['', '30101', ''],
  roleSkins: [100201],
  curSkin: 100201,
  playerLevel: 1,
  playerExp: 60,
}

test('who closed the game at the reward of the tutorial has it at the next start', () => {
  for (const guideWinTimes of [0, 1, 2]) {
    // Object.assign goes through the setters, so both values are stored before the next start.
    // Emptying roleSkins also takes away the reward that the previous round left there.
    Object.assign(start(), { guideWinTimes, roleSkins: [] })
    const player = start()
    // With 1 or 2, init() finishes the tutorial and gives the skin; with 0 it leaves both fields
    // alone.
    expect([player.guideWinTimes, player.roleSkins]).toEqual(guideWinTimes ? [3, [100101]] : [0, []])
  }
})

test('what a player has is back after a restart, a trial is over', () => {
  playAWhile()
  const player = start()
  expect(look(player)).toEqual(SAVED)
  expect(player.curTryRoleSkin).toBe(-1)
  expect(player.getHeadIconUrl()).toBe('headIconiii/b.png')
  expect(storage.get('HM3_gold')).toBe('120')
})

// Level and experience repair each other: without a usable level, 60 experience lead back to level
// 1, and without experience, level 1 gives its lower bound of 50. Skin 200201 exists, but among
// the ghost skins, so as curSkin it gives way to the initial one.
test.each([
  ['gold', 'abc', 0],
  ['gold', '{"a":1}', 0],
  ['isplayHideFirst', 'maybe', false],
  ['IsFinishMonster', '1', true],
  ['props', '{"30101":', 0],
  ['props', '{"30101":"many"}', 0],
  ['suiProps', '["30101"]', ['', '', '']],
  ['roleSkins', 'null', []],
  ['curSkin', '7', 100101],
  ['curSkin', '200201', 100101],
  ['playerLevel', 'NaN', 1],
  ['playerLevel', '4000', 1],
  ['playerExp', 'NaN', 50],
] as const)('a damaged "%s" (%s) is lost alone', (name, text, expected) => {
  playAWhile()
  storage.set(`HM3_${name === 'suiProps' ? 'suitProps' : name}`, text)
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  expect(look(start())).toEqual({ ...SAVED, [name]: expected })
  warn.mockRestore()
})

test('whichever field is damaged, all others stay', () => {
  playAWhile()
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const names = Object.keys(profileFields) as ProfileName[]
  const all = () => {
    const player = start()
    return Object.fromEntries(names.map((name) => [name, player[name]]))
  }
  // Taken after a restart, because init() itself resets fields such as the trial skins, which
  // would otherwise count as damage.
  const sound = all()
  // The entries are copied first, because each start() writes to the same storage while the loop
  // runs.
  for (const [key, text] of [...storage.texts]) {
    if (!key.startsWith('HM3_')) continue
    storage.set(key, '[{]')
    const now = all()
    const changed = names.filter((name) => JSON.stringify(now[name]) !== JSON.stringify(sound[name]))
    // Zero is allowed too: a field that held its initial value falls back to the same, and a lost
    // level is worked out again from the experience.
    expect(changed.length, `${key}: ${changed}`).toBeLessThanOrEqual(1)
    storage.set(key, text)
  }
  warn.mockRestore()
})

test('a value that no field can hold changes nothing', () => {
  playAWhile()
  const player = start()
  // 4 + NaN stays NaN through floor and max, so the setter's schema refuses the whole record. JSON
  // writes NaN and undefined as null, hence the texts below.
  player.addProp(30101, Number.NaN)
  player.roleSkins = [...player.roleSkins, undefined as never]
  expect((engine.host as NodeHost).takeErrors().map(String)).toEqual([
    'TypeError: The player\'s "props" cannot be {"30101":null}',
    'TypeError: The player\'s "roleSkins" cannot be [100201,null]',
  ])
  // The running player comes first, then a restart: a refused value must reach neither memory nor
  // storage.
  expect([look(player), look(start())]).toEqual([SAVED, SAVED])
})

test('what another page has reached is taken over, a trial is not', () => {
  playAWhile()
  const player = start()
  player.curTryRoleSkin = 100201
  const heard: string[] = []
  for (const name of [EventName.RefreshGold, EventName.REFRESH_PLAYER_INFO]) {
    EventMgr.instance.on(name, heard, () => heard.push(name))
  }
  // Stands for a write by another page: the player is told the key and loads that field alone.
  storage.setElsewhere('HM3_gold', '3000')
  storage.setElsewhere('HM3_curTryRoleSkin', '-1')
  expect([player.gold, player.curTryRoleSkin]).toEqual([3000, 100201])
  // REFRESH_PLAYER_INFO comes once, not twice: the trial's key loads nothing here, so nothing is
  // announced for it.
  expect(heard).toEqual(['RefreshGold', 'REFRESH_PLAYER_INFO'])

  // Pages that rest may hear nothing.
  storage.texts.set('HM3_playerExp', '120')
  ;(engine.host as NodeHost).hide(false)
  // Being seen again loads all shared fields. Only the experience was stored, but 120 lies in
  // level 2, from 100 to 150, so the level follows.
  expect([player.getPlayerExp(), player.getPlayerLevel()]).toEqual([120, 2])
  // Built on the other page's 3000; a stale 120 would store 180 and wipe out what was gained
  // there.
  player.gold += 60
  expect(storage.get('HM3_gold')).toBe('3060')
})

test('what a full device refuses is told, and stored as soon as there is room', () => {
  const texts = new Map<string, string>()
  const device = {
    isFull: false,
    getItem: (key: string) => texts.get(key) ?? null,
    removeItem: (key: string) => void texts.delete(key),
    setItem(key: string, text: string) {
      if (this.isFull) throw new Error('QuotaExceededError')
      texts.set(key, text)
    },
  }
  startWithTables(TABLES, { storage: new WebStorage(() => device) })
  const { instance: player } = PlayerData
  player.init()
  player.onRefused = vi.fn()
  device.isFull = true
  player.addRoleSkin(100201)
  player.gold = 7
  expect(player.onRefused).toHaveBeenCalled()
  expect(texts.get('HM3_roleSkins')).toBeUndefined()
  device.isFull = false
  // The player comes back from where he has made room.
  engine.host.storage.get('HM3_cap')
  // The read just before made the storage write what it had held back, for both fields.
  expect([texts.get('HM3_roleSkins'), texts.get('HM3_gold')]).toEqual(['[100201]', '7'])
})

/** What a login finds on the server, and which modules it lacks afterwards. */
function merge(player: PlayerData, updatetime: number, found: Record<string, object | string>): string[] {
  const lacking: string[] = []
  // Owns the listener, so that offAllCaller removes it and a later merge does not report into this
  // list.
  const caller = {}
  EventMgr.instance.on(ServerData.SERVEDATASTORAGEAREA, caller, (module) => lacking.push(module))
  // A string goes through as it is, which lets a test hand over broken JSON.
  const texts = Object.entries(found).map(([module, data]) => ({
    module,
    updatetime,
    data: typeof data === 'string' ? data : JSON.stringify(data),
  }))
  // Must be filled anew for each merge, because taking the modules sets it to null.
  ServerData.instance.serverModuleList = texts
  player.mergeServerModules()
  EventMgr.instance.offAllCaller(caller)
  return lacking
}

test('who has played in two places keeps what he has won in both, as far as it is sound', () => {
  playAWhile()
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const player = start()
  // No save was taken before, so the two are united instead of replaced: 900 gold beats 120 and
  // the server's skin joins the own one, while the chosen skin and the name stay. The 99 props
  // arrive under a module that does not hold them and do not count.
  const lacking = merge(player, 6, {
    currencyInfo: { _gold: '900', _diamond: 'rich', _props: { 30101: 99 }, _evil: 1 },
    skinInfo: { _roleSkins: [100101], _curSkin: 100101, _curTryRoleSkin: 100101 },
    roleInfo:
      '{"__proto__":{"gold":1},"_nickName":"别人","_signature":"灯","_playerExp":300,"_lastGameDate":7}',
    itemInfo: '{"_props":',
    unknown: {},
  })
  warn.mockRestore()
  // Level 6 begins at 300 experience; the check after the merge raises the level to it.
  const now = {
    ...SAVED,
    gold: 900,
    roleSkins: [100201, 100101],
    playerExp: 300,
    playerLevel: 6,
  }
  expect(look(player)).toEqual(now)
  expect([player.diamond, player.signature, player.curTryRoleSkin, '_evil' in player]).toEqual([
    0,
    '灯',
    -1,
    false,
  ])
  expect(player.lastGameDate).not.toBe(7)
  // The first three differ from the server's copy after uniting, and the broken itemInfo has
  // nothing that could match, so all four are asked for.
  expect(lacking).toEqual(['currencyInfo', 'skinInfo', 'roleInfo', 'itemInfo'])
  expect(look(start())).toEqual(now)
})

test('a newer save is taken whole by who has not played since, and an older one not at all', () => {
  playAWhile()
  const player = start()
  const record = () => ({ currencyInfo: player.moduleRecord('currencyInfo') })
  // The server holds just what the player has, so nothing is lacking, and this state is noted as
  // the last one taken.
  expect(merge(player, 5, record())).toEqual([])
  // Nothing was played since, so the save replaces the module and gold falls from 120 to 50;
  // uniting would not lower it.
  expect([merge(player, 6, { currencyInfo: { _gold: 50, _diamond: 0 } }), player.gold]).toEqual([[], 50])
  player.gold = 40
  // The same save comes again. Its mark is the one taken last, so the 40 stay, and the module is
  // reported because the server still has 50.
  expect([merge(player, 6, { currencyInfo: { _gold: 50, _diamond: 0 } }), player.gold]).toEqual([
    ['currencyInfo'],
    40,
  ])
  // It was sent, and only the answer was lost: what was spent since then stays spent.
  ServerData.instance.noteSent('currencyInfo', player.markOf('currencyInfo'))
  // Has to be built before the next spending, so that its mark equals the one noted as sent.
  const sent = record()
  player.gold = 10
  expect([merge(player, 7, sent), player.gold]).toEqual([['currencyInfo'], 10])
})

test('experience passes every level that it reaches, and stops at the last', () => {
  const player = start()
  player.addPlayerExp(49)
  expect(player.getPlayerLevel()).toBe(0)
  // 49 + 951 makes 1000, which passes ten levels in one call and ends within level 10.
  player.addPlayerExp(951)
  expect(player.getPlayerLevel()).toBe(10)
  player.addPlayerExp(99_000)
  player.addPlayerLevel(1)
  expect([player.getPlayerLevel(), player.getPlayerExp()]).toEqual([11, 100_000])
  expect(player.getLevelReward()).toEqual([600, 30])
})

test('props are never owed, and old ones turn into new ones', () => {
  const player = start()
  // 204 turns into 30101, so 3 + 2 makes 5. No 205 is owned, so no 30202 appears.
  player.addProp(204, 3)
  player.addProp(30101, 2)
  player.replaceOldProps()
  expect([player.getPropNum(204), player.getPropNum(30101), player.hasProp(30202)]).toEqual([0, 5, false])
  // Using 9 of 5 stops at 0.
  player.usePropNum(30101, 9)
  player.reduceProp(30202, 1)
  expect([player.getPropNum(30101), player.getPropNum(30202)]).toEqual([0, 0])
})

test('a free play ends by the real clock, and a video takes nothing of it', () => {
  const player = start()
  player.setFreeToPlayRoleLimitTime(100201, 180)
  engine.wall.skip(100_000)
  expect(player.getFreeToPlayRoleLimitTime(100201)).toBe(80_000)
  // The running play gets 30 seconds more, 80,000 to 110,000 ms, while the skin without one starts
  // with the full 180,000.
  player.shiftFreePlay(30_000, 100101)
  expect(player.getFreeToPlayRoleLimitTime(100201)).toBe(110_000)
  expect(player.getFreeToPlayRoleLimitTime(100101)).toBe(180_000)
  engine.wall.skip(110_000)
  // The end itself no longer counts as free. This call also writes the -1 that the next line
  // finds.
  expect(player.getFreeToPlayRoleLimitTime(100201)).toBe(-1)
  expect(player.freeToPlayRoleLimitTimes[100201]).toBe(-1)
})

// The sign picks the list, and the largest step not above the streak wins: 9 wins give 5, 9 losses
// give 3, since the next step there is 10.
test.each([
  [0, undefined],
  [1, undefined],
  [4, 4],
  [9, 5],
  [-1, undefined],
  [-9, 3],
  [-10, 10],
])('a streak of %i has the difficulty of %s in a row', (streak, seriesNum) => {
  const player = start()
  player.winOrLoseStreak = streak
  expect(player.getDifficultyStep()?.seriesNum).toBe(seriesNum)
})

test('a day and a week begin once', () => {
  const player = start()
  // init() has already checked the time, so today is used up.
  expect(player.checkNewDay()).toBe(false)
  engine.wall.skip(24 * HOUR)
  // checkNewDay also checks the week, so a week that began that day is already noted.
  expect([player.checkNewDay(), player.checkNewDay(), player.checkNewWeek()]).toEqual([true, false, false])
  engine.wall.skip(7 * 24 * HOUR)
  player.onTimeCheck()
  expect(player.lastGameWeekTime).toBe(engine.wall.now)
})

test('changes of the purse are told, and nothing is written while saving is off', () => {
  const player = start()
  const heard: string[] = []
  for (const name of [EventName.RefreshGold, EventName.RefreshDiamond, EventName.RefreshJetton]) {
    EventMgr.instance.on(name, heard, () => heard.push(name))
  }
  player.gold += 1
  player.jetton += 1
  expect(heard).toEqual(['RefreshGold', 'RefreshJetton'])

  // The setter still changes the value in memory, but cacheData returns before it writes, so 2 is
  // held while '1' stays stored.
  GlobalSetting.banDataSave = true
  player.gold += 1
  expect([player.gold, storage.get('HM3_gold')]).toEqual([2, '1'])
})
