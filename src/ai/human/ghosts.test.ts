/*
 * Plays whole encounters between humans and ghosts in a real town, with bots run by their own
 * behaviour trees. The ghosts are mostly given an empty tree, so that whatever happens comes from
 * the human side. Tests set positions, slots or flags by hand, let simulated time pass, and then
 * look at health, memory, slots or events. Each one starts from a fresh town with one more human
 * far down the map.
 */
import { Vector3 } from 'three'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Town } from '../../../tests/town'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { SkillId } from '../../core/names/Ids'
import { AttrName, GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { MonsterCfg } from '../../data/tables/roles'
import { TICK_MS } from '../../engine/GameTimer'
import { run, runUntil } from '../../engine/node/startNode'
import { forward } from '../../engine/scene/transform'
import { SkillData } from '../../entity/body/SkillData'
import { EntityMgr } from '../../entity/role/EntityMgr'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { MachineState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../../match/GameMgr'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { checkSkillPreJudgment } from './fighting'

let town: Town
/** In a long street, along which models look that are not turned. */
let place: Vector3

beforeEach(async () => {
  town = await Town.open()
  place = new Vector3(...town.place(6).position)
  await town.actor(new Vector3(...town.place(25).position))
})

// The spy on CfgMgr.prototype would otherwise reach into the tests that follow.
afterEach(() => vi.restoreAllMocks())

/**
 * Steps along z from a clone, so place itself stays put; a negative distance lies behind an
 * unturned model.
 */
const ahead = (distance: number) => place.clone().add(new Vector3(0, 0, distance))
const healthOf = ({ attrSystem }: RoleEntity) => attrSystem.getData(AttrName.healthPoint)

/** A ghost that does nothing by itself. */
async function meek(distance: number, stage: GhostStage): Promise<RoleEntity> {
  const ghost = await town.boss(ahead(distance), stage)
  // An empty selector has no child to run, so the ghost neither walks nor strikes.
  ghost.bttree._root = new BTPrioritySelector()
  return ghost
}

test.each([4, 9])('a bot that meets the wraith at %i units strikes it', async (distance) => {
  const global = CfgMgr.instance.getGlobalCfg()
  const chaseStopDistance = { ...global.chaseStopDistance, value: 3.5 }
  // Must come before the bot is made, because ChaseGhostAction reads the stop distance once, when
  // it is constructed. At 3.5 it lies below the 4 units asked for at the end.
  vi.spyOn(CfgMgr.prototype, 'getGlobalCfg').mockReturnValue({ ...global, chaseStopDistance })
  const bot = await town.actor(place)
  const wraith = await meek(distance, GhostStage.Wraith)
  const before = healthOf(wraith)
  bot.memorySystem.startCheckTarget(GameMgr.instance.monsterCampEntitys)
  town.start()
  await runUntil(() => healthOf(wraith) < before, 5000)
  // Until it can do so again, it runs after it.
  wraith.sp.position.copy(bot.sp.position).z += 9
  // The wraith stays where it was put, so the gap of 9 closes only if the bot moves.
  await runUntil(() => wraith.sp.position.distanceTo(bot.sp.position) < 4, 5000)
})

test('a bot that is struck from behind turns round as soon as it can, and runs until nobody is at its heels', async () => {
  const bot = await town.actor(place)
  // Two units behind his back, where he does not see it.
  const ghost = await meek(-2, GhostStage.Ghosts)
  bot.memorySystem.startCheckTarget(GameMgr.instance.monsterCampEntitys)
  town.start()
  await run(500)
  bot.skillSystem.beAttack(SkillData.build(SkillId.BossAttack, ghost)?.clone() as SkillData)
  bot.memorySystem.onBeAttacked(ghost)
  await run(1400)
  // The blow was 1400 ms ago and he still knows nobody; 700 ms later he does.
  expect(bot.memorySystem.selfEnemyTargets).toBeNull()
  await run(700)
  expect(bot.memorySystem.selfEnemyTargets).toBe(ghost)
  const before = bot.sp.position.distanceTo(ghost.sp.position)
  await run(2000)
  expect(bot.sp.position.distanceTo(ghost.sp.position)).toBeGreaterThan(before + 4)

  // Half the configured value, taken as seconds: 10 would give 5000 ms. The loop below lasts twice
  // that, so the ghost can only still be known if the memory is renewed on the way.
  const memoryMs = CfgMgr.instance.getGlobalCfg().disappearTimeTofinishChase.value * 500
  for (let ms = 0; ms < 2 * memoryMs; ms += 100) {
    // Put back 2 units along the bot's own facing every 100 ms, so that running does not shake it
    // off.
    ghost.sp.position.copy(bot.sp.position).addScaledVector(forward(bot.sp, new Vector3()), 2)
    await run(100)
  }
  expect(bot.memorySystem.selfEnemyTargets).toBe(ghost)
  ghost.sp.position.copy(ahead(-40))
  // With the ghost 40 units back along the street, the memory runs out, with 500 ms to spare.
  await run(memoryMs + 500)
  expect(bot.memorySystem.selfEnemyTargets).toBeNull()
})

test('a bot repels whoever is within three units', async () => {
  const bot = await town.actor(place)
  // One on each side of the limit of three units.
  const [near, far] = [await meek(2.9, GhostStage.GhostKing), await meek(3.1, GhostStage.GhostKing)]
  town.start()
  const [id] = CfgMgr.instance.getSkinRoleCfgById(100101).skillID_2 as readonly [number]
  bot.bttree.database.setData('RepelledSkill', SkillData.build(id, bot)?.clone() as SkillData)
  const hits = [near, far].map(({ skillSystem }) => vi.spyOn(skillSystem, 'beAttack'))
  await run(2000)
  expect(hits.map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  // The slot is emptied by the use, so the skill is not let off twice.
  expect(bot.bttree.database.getDataByName('RepelledSkill')).toBeNull()
})

test('a bot runs from the evolved boss, never to its last two places; a brave one runs on for a while', async () => {
  const bots = [await town.actor(place), await town.actor(place)]
  const boss = await meek(4, GhostStage.Ghosts)
  town.start()
  const flights = bots.map((): string[] => [])
  const targetOf = ({ bttree }: RoleEntity) => bttree.database.getDataByName('TargetEscapePoint')
  for (let tick = 0; tick < 60 * 60; tick++) {
    for (const [i, bot] of bots.entries()) {
      // Renewed every tick: only the first bot is brave, and both keep the boss in mind.
      bot.stateSystem.deedRollPassed = i === 0
      bot.memorySystem.updateEnemyTargets(boss)
      const flight = flights[i] as string[]
      const target = targetOf(bot)?.toArray().join()
      // A target is noted when it differs from the last one noted, not once for each tick that it
      // lasts.
      if (target && flight.at(-1) !== target) flight.push(target)
    }
    await run(TICK_MS)
  }
  for (const flight of flights) {
    expect(flight.length).toBeGreaterThan(4)
    // For i = 3 the places 1 and 2 are looked at; for i = 0 the slice is empty.
    for (const [i, target] of flight.entries())
      expect(flight.slice(Math.max(0, i - 2), i)).not.toContain(target)
  }

  for (const { memorySystem } of bots) memorySystem.clearEnemyInfor()
  await run(2 * TICK_MS)
  // The danger is gone for both, but DangerCondition holds on for 5000 ms for the one whose
  // deedRollPassed is true.
  expect(bots.map((bot) => targetOf(bot) !== null)).toEqual([true, false])
  await run(5000)
  // Two ticks and 5000 ms exceed that hold, so the brave one has stopped too.
  expect(bots.map((bot) => targetOf(bot))).toEqual([null, null])
})

// Possession has to last 5000 ms. 4900 is too short, and a film of 3000 would bring it to 7900 if
// film time counted. Being down beforehand makes no difference, and health regained before the end
// saves him.
test.each([
  { after: 500, ms: 4900, film: 0, rescue: false, isPuppet: false },
  { after: 500, ms: 4900, film: 3000, rescue: false, isPuppet: false },
  { after: 500, ms: 5000, film: 0, rescue: false, isPuppet: true },
  { after: 0, ms: 5000, film: 0, rescue: false, isPuppet: true },
  { after: 500, ms: 5000, film: 0, rescue: true, isPuppet: false },
])(
  'down for $after ms, possessed for $ms ms, film of $film ms, rescue $rescue: a puppet, $isPuppet',
  async (each) => {
    const bot = await town.actor(place)
    const falls = vi.fn()
    // BecomePuppetAction calls fall as well; hasFallen keeps the event to one for each time he
    // goes down.
    EventMgr.instance.on(EventName.RoleFallDown, town, falls)
    town.start()
    bot.attrSystem.setHp(0)
    await run(each.after)
    bot.stateSystem.changeTarGetRoleisSelf = true
    await run(4000)
    // The entities stand still while the clock runs on, as during a film.
    EntityMgr.instance.stopUpdate()
    await run(each.film)
    EntityMgr.instance.resume()
    if (each.rescue) bot.attrSystem.setHp(100)
    // The rest of the possession, 900 or 1000 ms after the first 4000.
    await run(each.ms - 4000)
    bot.stateSystem.changeTarGetRoleisSelf = false
    // Leaves a few ticks for dropping out and death, which set isDead and the pause.
    await run(3 * TICK_MS)
    const { isDead, isPuppet } = bot.stateSystem
    expect([isPuppet, isDead, bot.isPause]).toEqual([each.isPuppet, each.isPuppet, each.isPuppet])
    // Back on the ground, he has not fallen again.
    expect(falls).toHaveBeenCalledTimes(1)
  },
)

test('a bot that was called from afar lights its next pedestal when the ghost has gone', async () => {
  const helper = await town.actor(place)
  const caller = await town.humanAt(new Vector3(...town.place(25).position))
  expect(caller.sp.position.distanceTo(place)).toBeGreaterThan(60)
  const boss = await meek(4, GhostStage.Ghosts)
  boss.sp.position.copy(caller.sp.position)
  const record = town.pedestal(1, ahead(6))
  // The helper knows of the pedestal beforehand, so it has work to come back to.
  helper.memorySystem.selfMachineMState[0] = record.clone()
  Object.assign(helper.attrSystem, { aloofIndex: -1 })
  // The enemy must be known before the blow, or no call goes out.
  caller.memorySystem.updateEnemyTargets(boss)
  caller.memorySystem.onBeAttacked(boss)
  town.start()
  await run(1000)
  expect(helper.bttree.database.getDataByName('TreatTarget')).toBe(caller)
  await runUntil(() => {
    // The ghost is still there.
    caller.memorySystem.updateEnemyTargets(boss)
    return helper.sp.position.distanceTo(caller.sp.position) < 10
  }, 40_000)
  // Nothing renews the caller's memory from here on, so the call can lapse and the helper can
  // return.
  await runUntil(() => record.entity.state === MachineState.triggered, 40_000)
})

test('a blow on its way when the player reaches the portal changes nothing: his end clip ends the match once', async () => {
  const { roleEntity } = GameMgr.instance
  const player = roleEntity as RoleEntity
  const boss = await town.boss(place, GhostStage.Ghosts)
  boss.sp.position.copy(player.sp.position).z += 1.5
  // Half a turn makes the boss, standing 1.5 units further along z, face the player.
  boss.sp.rotation.y = Math.PI
  const downed = await town.actor(place)
  downed.attrSystem.setHp(0)
  const ends = vi.fn()
  EventMgr.instance.on(EventName.EndClipOver, town, ends)
  town.start()
  boss.bttree.database.setData('SelSkill', SkillData.build(SkillId.BossAttack, boss)?.clone() as SkillData)
  // Long enough for the attack to have begun, but the player's health is only noted after it.
  await run(300)
  const before = healthOf(player)
  player.bttree.database.setData('ArriveAtTargetPortal', true)
  await run(3050)
  // The end comes between 3050 and 3150 ms after arrival, and the 5000 ms after that bring no
  // second one.
  expect(ends).not.toHaveBeenCalled()
  await run(100)
  expect(ends).toHaveBeenCalledTimes(1)
  await run(5000)
  expect(ends).toHaveBeenCalledTimes(1)
  // The blow took no health, and the downed human is paused in his lying clip.
  expect([healthOf(player), downed.isPause, downed.curAniName]).toEqual([before, true, 'idlefall'])
})

test('a bot who reaches the portal in fear, yet brave, ends the match all the same', async () => {
  const friend = await town.actor(place)
  const ends = vi.fn()
  EventMgr.instance.on(EventName.EndClipOver, town, ends)
  town.start()
  friend.bttree.database.setData('ArriveAtTargetPortal', true)
  // Set together with the arrival, so that fear and bravery compete with the portal from the
  // start.
  Object.assign(friend.stateSystem, { isClear: true, haveRedFlags: true, deedRollPassed: true })
  await run(4000)
  expect(ends).toHaveBeenCalledTimes(1)
})

test('a slide is aimed ahead of who walks, and not at all when it cannot reach', async () => {
  const human = await town.actor(place)
  const boss = await meek(2, GhostStage.Ghosts)
  const skill = SkillData.build(5001, human) as SkillData
  const aim = () => checkSkillPreJudgment(human, skill, boss)?.sub(human.sp.position).toArray()
  // A target that stands still is aimed at where it is.
  expect(aim()).toEqual([0, 0, expect.closeTo(2)])
  boss.stateSystem.isMove = true
  const { attackForwardTime, operantTime } = skill.skillCfg
  const { runSpeed } = boss.roleData.cfg as MonsterCfg
  // Speed times the wind-up and slide time: at speed 3 and 500 ms in all it is 1.5, so the aim
  // lies 3.5 ahead.
  const lead = (runSpeed * (attackForwardTime + operantTime)) / 1000
  const [x, , z] = aim() as number[]
  expect([x, z]).toEqual([expect.closeTo(0), expect.closeTo(2 + lead)])
  boss.sp.position.copy(ahead(9))
  // Nine units and the lead exceed the slide's reach; the null result becomes undefined through
  // the optional chain.
  expect(aim()).toBeUndefined()
})
