/*
 * Checks AttrSystem on roles placed in a RoleMatch: health and life tokens, the boss's first-match
 * health, buffs with their HUD calls, and a bot's courage. The first two tests call the attribute
 * methods directly and read the numbers back from the role's record. The other two also start the
 * match and advance time with `run`, because buff updates and courage depend on ticks. Each test
 * awaits `startRules` before it makes a role.
 */
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { TestBuff } from '../../../tests/TestBuff'
import { AttrName, PatternType } from '../../core/names/MatchEnums'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { run } from '../../engine/node/startNode'
import { GameMgr } from '../../match/GameMgr'
import { type AttrSystem, DamageKind } from './AttrSystem'
import { makeBuffs } from './Buff'

test('health and life tokens', async () => {
  await startRules()
  const { attrSystem: attr, roleData } = await new RoleMatch().human([0, 0])
  attr.setData(AttrName.defensePoint, 20)
  const most = roleData.MaxHP

  // With defence 20, a hit of -30 costs min(-30 + 20, 0) = -10, so 100 becomes 90; a hit of -10
  // would come to +10 and is cut to 0.
  const cases: [string, (attr: AttrSystem) => unknown, health: number][] = [
    ['defence takes its part', () => attr.countHp(-30), 90],
    ['defence never heals', () => attr.countHp(-10), 100],
    ['but not of true damage', () => attr.countHp(-30, DamageKind.True), 70],
    ['never below 0', () => attr.countHp(-999), 0],
    ['never above the highest', () => attr.countHp(999), most],
    ['a share of the maximum, at most all of it', () => attr.setHpRatio(1.5), most],
    ['a higher maximum can be reached', () => [attr.addMaxHp(30), attr.countHp(999)], most + 30],
    ['and is lost again', () => [attr.addMaxHp(-30), attr.countHp(0)], 100],
    ['whole points', () => attr.countHp(0.7), 100],
    [
      'what was set above stays with a free loss',
      () => [attr.setHp(most + 60), attr.countHpFree(-30)],
      most + 50,
    ],
    ['and falls with the next other change', () => [attr.setHp(most + 60), attr.countHp(-30)], most],
  ]
  for (const [name, change, health] of cases) {
    // Only health starts afresh for each case. The maximum carries over, so the case that adds 30
    // must be followed by the one that takes it away, or later cases compare with a wrong `most`.
    attr.setHp(100)
    change(attr)
    expect([attr.getData(AttrName.healthPoint), roleData.HP], name).toEqual([health, health])
  }

  const tokens = CfgMgr.instance.getRoleCfgById(1001).enlivenerNum
  attr.countEnlivener(99)
  expect(roleData.enlivenerNum).toBe(tokens)
  expect([attr.isEnlivenerDepleted(-tokens), attr.isEnlivenerDepleted(1 - tokens)]).toEqual([true, false])
})

test('only the boss that a player plays for the first time has five times its health, and only then', async () => {
  await startRules()
  const match = new RoleMatch(PatternType.CatcherIII)
  const healthOf = async (isMainRole: boolean) => {
    const boss = await match.ghost([0, 0])
    boss.isMainRole = isMainRole
    // `initByCfg` reads `isMainRole` when it sets the maximum, so the flag has to be set first.
    // The huge gain after it is capped at that maximum, which makes HP show it.
    boss.attrSystem.initByCfg(boss.roleData.cfg)
    boss.attrSystem.countHp(99_999)
    return boss.roleData.HP
  }
  expect([await healthOf(true), await healthOf(false)]).toEqual([6000, 1200])
  PlayerData.instance.firstGhostMatchBoost = false
  expect(await healthOf(true)).toBe(1200)
})

test('buffs refuse, replace and end one another, and the HUD shows them', async () => {
  await startRules()
  const match = new RoleMatch()
  const human = await match.human([0, 0])
  const shown: unknown[] = []
  const buffBox = {
    setBuffNum: (count: number) => shown.push(count),
    setBuffIcon: (place: number, picture: string) => shown.push([place, picture]),
    setBuffMaskPro: () => {},
  }
  GameMgr.instance.gameViewMgr = { view: { buffBox }, showRoleHintTip() {} } as never
  const { attrSystem: attr } = human
  TestBuff.register(30101, 4005001, 4006001, 4001001)
  const log: string[] = []
  const give = (id: number) => {
    const [buff] = makeBuffs([id], human) as TestBuff[]
    // The log must be in place before `addBuff`, which calls `enter` at once.
    attr.addBuff(Object.assign(buff as TestBuff, { log }))
    return buff as TestBuff
  }

  give(30101)
  give(30101)
  expect(log.splice(0), 'the second merges into the first').toEqual(['enter 30101'])
  give(4005001)
  attr.setShieldvalue(50)
  give(4006001)
  expect(log.splice(0), 'one shield at a time').toEqual(['enter 4005001', 'exit 4005001', 'enter 4006001'])
  expect(attr.hasBuff(4005001)).toBe(false)
  // 50 - 80 is held at 0, and a shield at 0 removes its buffs.
  attr.addShield(-80)
  expect([attr.Shieldvalue, ...log.splice(0)]).toEqual([0, 'exit 4006001'])

  // A buff that ends another one in the middle of their updates.
  const first = give(4001001)
  // The older buff stands earlier in the list, so it goes while `updateBuffs` is still walking the
  // array that held both; removal replaces that array and leaves the walk intact.
  first.updated = () => attr.removeBuffById(30101)
  match.start()
  await run(16)
  expect(attr.buffs).toEqual([first])
  first.updated = () => {}
  await run(1016)
  expect(log.splice(0), '61 updates, then it is over').toEqual([
    'enter 4001001',
    'exit 30101',
    'exit 4001001',
  ])

  const icon = CfgMgr.instance.getBuffCfgById(30101).icon
  expect(shown.slice(0, icon ? 2 : 1)).toEqual(icon ? [1, [1, `gameiii/${icon}`]] : [0])
})

test('a bot grows a little braver every 6 seconds and loses heart when it is hit', async () => {
  await startRules()
  const match = new RoleMatch()
  await match.human([0, 0])
  const { attrSystem: bot } = await match.human([5, 0])
  const start = bot.braveIndex
  match.start()
  await run(6000)
  expect(bot.braveIndex).toBe(start)
  // The tick counter must exceed the full 6 seconds, not just reach it, so one more tick is
  // needed.
  await run(16)
  expect(bot.braveIndex).toBe(start + 1)
  bot.reduceBraveIndex()
  bot.reduceBraveIndex()
  // Courage is clamped to 1 at the lowest, whatever the random start was.
  expect(bot.braveIndex).toBe(1)
})
