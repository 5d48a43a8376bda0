import { expect, test } from 'vitest'
import { readText } from '../files'
import { checkTables } from './checkTables'
import { completeTable } from './completeTable'
import { Files } from './Files'
import { readTables } from './makeTables'

// biome-ignore lint/suspicious/noExplicitAny: the cases spoil tables in ways that their types forbid
type Spoiled = any

/**
 * Any clip but `dance` counts as present, which leaves one name for the case of a clip that no
 * model has.
 */
const CLIPS = { has: (name: string) => name !== 'dance' }
/**
 * Each path exists here, so `Files.find` has no faults to mix with those that a case is about.
 */
const allThere = new Files(() => true, {}, CLIPS)

/** What is said of the game's own tables, spoiled. */
function faultsAfter(spoil: (tables: Spoiled) => void, files = allThere): string[] {
  // Asked for anew in each call, because `spoil` writes into the rows and one case must not see
  // the damage of another.
  const tables = readTables([])
  spoil(tables)
  return checkTables({ tables, files })
}

// The first entry is both the title of the case and the text to look for. Some cases lean on what
// a row holds: `buffID.push(7)` becomes number 2 only while skill 5001 has one buff. The case of
// `playerLevel` 4 changes three columns together, 250 - 201 = 49, since a fault within a row would
// keep `checkRows` from its rule for the whole table.
test.each<[fault: string, spoil: (tables: Spoiled) => void]>([
  // ids
  ['skinRole · 100101 · roleID names 1009, which role lacks', (t) => (t.skinRole[100101].roleID = 1009)],
  ['skill · 5001 · buffID number 2 names 7, which buff lacks', (t) => t.skill[5001].buffID.push(7)],
  [
    'skinRole · 100101 · hitSound names the sound "oops", which no table has',
    (t) => (t.skinRole[100101].hitSound = 'oops'),
  ],
  [
    'skill · 301 · skillAction names the clip "dance", which no model has',
    (t) => (t.skill[301].skillAction = 'dance'),
  ],
  [
    'scene · 101 · gatePointKey names the points "1_Gate", which scenesInfo lacks',
    (t) => (t.scene[101].gatePointKey = '1_Gate'),
  ],
  [
    'skinMonster · 200201 · normalAttack number 1 must be 200101 or 200201 or 300201 or 8002, is 4001',
    (t) => (t.skinMonster[200201].normalAttack = [4001]),
  ],
  [
    'skinMonster · 200301 · summonSkill must be 50301, by which this skin summons',
    (t) => (t.skinMonster[200301].summonSkill = 50201),
  ],
  ['goods · 30401 · id is of a kind whose ids stand in prop, which lacks 30401', (t) => delete t.prop[30401]],
  ['playerLevel · 2 · param_1 names 1011, which role lacks', (t) => (t.playerLevel[2].param_1 = 1011)],
  // types and columns
  ['role · 1003 · walkSpeed must be a number from 3.8 to 4.3, is "4"', (t) => (t.role[1003].walkSpeed = '4')],
  ['buff · 30101 · buffDuration is missing', (t) => delete t.buff[30101].buffDuration],
  ['buff · 30101 · duration is not a column of this table', (t) => (t.buff[30101].duration = 1)],
  [
    'global · value · betrayDisplaceTime must be a number, is null',
    (t) => (t.global.betrayDisplaceTime.value = null),
  ],
  [
    'global · value · betrayTime is not a column of this table',
    (t) => (t.global.betrayTime = { key: 'betrayTime', value: 3 }),
  ],
  ['welfare · 1, number 2 · goodNum must be above 0, is 0', (t) => (t.welfare[1][1].goodNum = 0)],
  ['boxInfo_101 · 1 · group 2 has no spot', (t) => (t.boxInfo_101[1][1] = [])],
  // ranges, levels, odds
  ['enmityTrigger is missing: content/tables/enmityTrigger.json', (t) => delete t.enmityTrigger],
  [
    'global · value · treasureMoveTime must not fall, is [9,3]',
    (t) => (t.global.treasureMoveTime.value = [9, 3]),
  ],
  ['playerLevel · 7 · id is missing: levels are counted without a gap', (t) => delete t.playerLevel[7]],
  [
    'playerLevel · 4 · scoreSection must begin at 200, where the one before ends',
    (t) =>
      Object.assign(t.playerLevel[4], { scoreSection: [201, 250], scoreSectionA: 201, intervalSpan: 49 }),
  ],
  [
    'accountGrade · 101 · scoreSection must begin at 60, or a score has no grade or two',
    (t) => (t.accountGrade[101].scoreSection = [61, 99999]),
  ],
  ['karma · all · odds must add up to 0.995, add up to 1.003', (t) => (t.karma[1].odds = 0.1)],
  // what would stall a match
  [
    'skill · 5001 · advanceTiggerDistance must be within 4.2, the reach of its slide, is 6',
    (t) => (t.skill[5001].slideDistanceWhenOperant = 4),
  ],
  [
    'buff · 6001001 · createEffectID must begin with what the victim loses at each beat, below 0',
    (t) => (t.effect[60010001].effectValue1 = 15),
  ],
  [
    'scenesInfo · broken_03 · OutSide lies',
    (t) => (t.scenesInfo['1_GatePoint'].broken_03.OutSide.position = [0, 2, 0]),
  ],
])('%s', (fault, spoil) => {
  // One spoiled cell can bring several faults, so the text only has to be part of one of them.
  expect(faultsAfter(spoil)).toContainEqual(expect.stringContaining(fault))
})

test('a file that nobody has made must be listed, and what stands in for it must exist', () => {
  // Just one path is absent, and the cases differ only in what `missing` says about it.
  const files = (missing: Record<string, string>) =>
    new Files((path) => path !== '3d/r_1003.glb', missing, CLIPS)
  // Nothing is spoiled here, so the exact lists below also demand that the authored tables have no
  // other fault.
  const faults = (missing: Record<string, string>) => faultsAfter(() => {}, files(missing))
  expect(faults({})).toEqual([
    'skinRole · 100301 · model names 3d/r_1003.glb: make it, or list it in content/missing.json',
  ])
  expect(faults({ '3d/r_1003.glb': '3d/r_1001.glb' })).toEqual([])
  expect(faults({ '3d/r_1003.glb': 'gameiii/x.png' })).toHaveLength(1)
})

test('a row leaves out its own key, what the default row says, and what the row says that it is like', () => {
  // Row 7 takes life 3 from the default and keeps its own speed 5. Row 8 keeps life 1 and gets
  // speed 5 from row 7, which goes before the 2 of the default. Neither `default` nor `like` is
  // left in the result.
  const bullets = { default: { life: 3, speed: 2 }, 7: { speed: 5 }, 8: { like: 7, life: 1 } }
  expect(completeTable('bullet', bullets)).toEqual({
    7: { id: 7, life: 3, speed: 5 },
    8: { id: 8, life: 1, speed: 5 },
  })
  // A wrong `like` throws instead of returning a fault; `copyTables` completes its tables inside
  // `readJson`, which turns the throw into a line about that file.
  expect(() => completeTable('bullet', { 8: { like: 9 } })).toThrow('row 8 is like 9, which the table lacks')
  // The key does not come back in one form for all tables: here `id` is a list that holds it.
  expect(completeTable('effectControl', { 215: { desc: '' } })).toEqual({ 215: { id: [215], desc: '' } })
  // A row of `global` is written as its bare value, even when that is a list, and is wrapped
  // together with its key.
  expect(completeTable('global', { pause: [1, 2] })).toEqual({ pause: { key: 'pause', value: [1, 2] } })
  expect(completeTable('action', { run_1: { value: 'run' } })).toEqual({
    run_1: { key: 'run_1', value: 'run' },
  })
})

/** Numbers and texts that rules, screens and clips count on: a new one is a change to all of them. */
test('what is settled stands in the tables as it was settled', () => {
  const settled = JSON.parse(readText('content/settled.json'))
  const tables = readTables([]) as Spoiled
  // These three are settled in the short form, so they are completed before they can be compared
  // with what `readTables` gives.
  for (const name of ['global', 'enmityTrigger', 'deedDecision']) {
    settled[name] = completeTable(name as 'global', settled[name])
  }
  // The tables may hold more rows and columns than are settled; only what `settled` names has to
  // agree.
  expect(tables).toMatchObject(settled)
})
