/*
 * Checks skills, hits and buffs by playing short matches on open ground. A test places its roles,
 * calls start() to give them a plain tree, hands out skills through order() or buffs through
 * buff(), and lets time pass with run() before it looks at health, speed, karma or place. The
 * roles share the one match that is made anew before each test, so they must be placed before
 * start(), which only reaches those already there.
 */
import { Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { layGround } from '../../tests/layGround'
import { RoleMatch, startRules } from '../../tests/roles'
import { BTPrioritySelector } from '../ai/framework/BTPrioritySelector'
import { hitBranch, releaseLeaves } from '../ai/framework/skillBranches'
import { WhichBlow } from '../ai/ghost/WhichBlow'
import { EventMgr } from '../core/EventMgr'
import { EventName } from '../core/names/EventName'
import { AttrName, EntityType, GhostStage } from '../core/names/MatchEnums'
import type { Slots } from '../core/names/Slots'
import { engine } from '../engine/engine'
import { TICK_MS } from '../engine/GameTimer'
import { run } from '../engine/node/startNode'
import { forward } from '../engine/scene/transform'
import { makeBuffs } from '../entity/body/Buff'
import { SkillData } from '../entity/body/SkillData'
import { EntityMgr } from '../entity/role/EntityMgr'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { GameMgr } from '../match/GameMgr'

const SIDE = 100
const SKILLS = [301, 4001, 4009, 4013, 4014, 5001, 6001, 8002, 200201, 300201]
/**
 * What the roles react to when struck. All of these are in SKILLS too, so they can also be
 * ordered.
 */
const HITS = [301, 5001, 8002, 200201]
const SMALL_GHOST = 500101

let match: RoleMatch

/** Open ground. Models look along z. */
beforeEach(async () => {
  // The rules come first, then the ground, then the match whose roles stand on it.
  await startRules()
  layGround(
    [
      [-SIDE, -SIDE],
      [SIDE, -SIDE],
      [SIDE, SIDE],
      [-SIDE, SIDE],
    ],
    [
      [0, 2, 1],
      [0, 3, 2],
    ],
  )
  match = new RoleMatch()
  // The player looks on from afar.
  await match.human([0, -60])
})

/** All do what they are ordered to, and react to hits. */
function start(): void {
  for (const { bttree } of GameMgr.instance.allEntitys) {
    // Replaces the role's own tree, so that no chase or patrol disturbs the places a test has set.
    // The hit branch stands before the skills: a blow can break off a skill under way.
    bttree._root = new BTPrioritySelector(null, new WhichBlow(), hitBranch(HITS), ...releaseLeaves(SKILLS))
    bttree.activate()
  }
  match.start()
}

/**
 * Puts a clone of the skill into SelSkill, where the tree finds it. `more` fills further slots in
 * the same call, such as the victim of a drain.
 */
function order(role: RoleEntity, skillId: number, more: Partial<Slots> = {}): void {
  const skill = (SkillData.build(skillId, role) as SkillData).clone()
  role.bttree.database.fill({ SelSkill: skill, ...more })
}

/**
 * The slot is emptied when a skill is over, so this tells whether the role is still busy with its
 * order.
 */
const isOrdered = (role: RoleEntity) => Boolean(role.bttree.database.getDataByName('SelSkill'))

async function king(x: number, z: number): Promise<RoleEntity> {
  return Object.assign(await match.ghost([x, z]), { isPhase: GhostStage.GhostKing })
}

/**
 * The role counts as giver of its own buff unless another is named.
 */
function buff(role: RoleEntity, id: number, origin = role): void {
  role.attrSystem.addBuffs(makeBuffs([id], origin))
}

test('the umbrella costs its karma, and who turns the compass may go on after half a second', async () => {
  const glider = await match.human([0, 0])
  const seeker = await match.human([20, 0])
  glider.gameInfo.goodKarmaNum = seeker.gameInfo.goodKarmaNum = 30
  start()
  order(glider, 4013)
  order(seeker, 4009)
  // 480 ms and then 530 ms: the two looks lie on either side of the half second.
  await run(480)
  expect(isOrdered(seeker)).toBe(true)
  await run(50)
  expect(isOrdered(seeker)).toBe(false)
  // Both began with 30: the umbrella took 5, the compass 10.
  expect([glider, seeker].map(({ gameInfo }) => gameInfo.goodKarmaNum)).toEqual([25, 20])
})

test('a ghost strikes all humans in front of it; who is struck first strikes nobody', async () => {
  // Two stand in front within reach, the third behind the ghost, the fourth about 58 degrees off
  // to the side.
  const humans = [
    await match.human([0, 1.5]),
    await match.human([0.8, 1.5], 100201),
    await match.human([0, -1]),
    await match.human([1.9, 1.2]),
  ]
  const ghost = await king(0, 0)
  start()
  order(ghost, 200201)
  await run(500)
  // The attack of 150 less the defence of the one who is struck, which may differ between the two.
  const blows = humans.slice(0, 2).map(({ attrSystem }) => 150 - attrSystem.getData(AttrName.defensePoint))
  expect(humans.map(({ roleData }) => roleData.MaxHP - roleData.HP)).toEqual([...blows, 0, 0])
  expect(ghost.gameInfo.soakUpNum).toBe(80)

  // The blow falls after 300 ms.
  await run(5000)
  order(ghost, 200201)
  await run(250)
  // Struck after 250 ms, so its own blow never falls: soakUpNum stays at 80, and the order is gone
  // as well.
  ghost.skillSystem.beAttack(SkillData.build(5001, humans[2] as RoleEntity) as SkillData)
  await run(1000)
  expect([ghost.gameInfo.soakUpNum, isOrdered(ghost)]).toEqual([80, false])

  // Out of reach of everybody, so the next strike must miss. The order then holds for 1050 ms and
  // is gone by 1100.
  for (const { sp } of humans) sp.position.x = 50
  await run(1000)
  order(ghost, 200201)
  await run(1050)
  expect(isOrdered(ghost)).toBe(true)
  await run(50)
  expect(isOrdered(ghost), 'a miss frees it').toBe(false)
})

test.each([
  { isPhase: GhostStage.Ghosts, skillId: 200201, room: 1.2 },
  { isPhase: GhostStage.GhostKing, skillId: 300201, room: 1.6 },
])('skill $skillId strikes who runs across its way, and ends $room units before him', async (each) => {
  const human = await match.human([-1, 2])
  const ghost = Object.assign(await match.ghost([0, 0]), { isPhase: each.isPhase })
  ghost.skillSystem.setOtherCdByKey(60_000, ghost.roleData.skinCfg.skillID)
  start()
  order(ghost, each.skillId)
  let least = Number.POSITIVE_INFINITY
  for (let ticks = 0; ticks < 60 && ghost.gameInfo.hitCount === 0; ticks++) {
    // 4 units in 60 ticks, so he crosses from x = -1 to at most x = 3, passing in front of the
    // ghost.
    human.sp.position.x += 4 / 60
    await run(TICK_MS)
    // Taken after each tick, since the nearest moment may come before the hit is counted.
    least = Math.min(least, ghost.sp.position.distanceTo(human.sp.position))
  }
  expect(ghost.gameInfo.hitCount).toBe(1)
  // Leaves 0.2 for the steps of a tick: more than 1.0 for the first skill, more than 1.4 for the
  // second.
  expect(least).toBeGreaterThan(each.room - 0.2)
})

test('a repelled ghost flies the farther the farther away it was, also when all stand still meanwhile', async () => {
  const human = await match.human([0, 0])
  const ghosts = [await king(0, 1), await king(2, 0), await king(0, -4)]
  start()
  order(human, 301)
  await run(700)
  // Read before the halt, to prove that the break falls into the middle of the flight.
  const isFlying = ghosts[0]?.stateSystem.isRepelled
  // A scene interrupts the match.
  EntityMgr.instance.stopUpdate()
  // Far longer than the flight needs. Were this time counted, the ghosts would land short.
  await run(3000)
  EntityMgr.instance.resume()
  await run(1500)
  expect(isFlying).toBe(true)
  // From 1 and 2 units 5 and 10 units far; the third was out of reach.
  for (const [i, distance] of [1 + 5, 2 + 10, 4].entries()) {
    // The human stands at the origin, so the length of the place is the distance from him.
    expect(ghosts[i]?.sp.position.length()).toBeCloseTo(distance)
  }
})

test('a drain takes all health within its time, and whatever ends it, the human walks as before', async () => {
  const human = await match.human([0, 2])
  const ghost = await king(0, 0)
  // forward() points out of the back of a model, hence the negation.
  const facing = () => forward(ghost.sp, new Vector3()).negate()
  const events: string[] = []
  // Listens from before the first drain, so the count at the end covers all drains of this test.
  EventMgr.instance.on(EventName.RoleStruggleSuc, events, () => events.push('free'))
  start()
  const speed = human.getSpeed()
  const drain = async (ms: number) => {
    // Refilled before each drain, so that every one starts from the same health.
    human.attrSystem.setHp(380)
    order(ghost, 6001, { MonsterSoulSucking: human })
    await run(ms)
  }
  await drain(12_900)
  expect(ghost.gameInfo.soakUpNum).toBeGreaterThan(0)
  // Just before the end: 375 of the 380 are gone and he is still held. The 150 ms below take the
  // last 5.
  expect([human.roleData.HP, human.stateSystem.isAbsorb]).toEqual([5, true])
  expect(human.getSpeed()).toBeCloseTo(speed * 0.3)
  // Moved from in front of the ghost to its side, so it has to turn a quarter to face him.
  human.sp.position.set(2, 0, 0)
  await run(150)
  expect(facing().x, 'it stays turned to him').toBeCloseTo(1)
  expect([human.roleData.HP, human.stateSystem.isAbsorb, isOrdered(ghost)]).toEqual([0, false, false])

  const ends: [string, () => void][] = [
    ['the ghost is struck', () => ghost.skillSystem.beAttack(SkillData.build(5001, human) as SkillData)],
    ['the order is taken back', () => ghost.bttree.database.fill({ SelSkill: null })],
    [
      'the ghost has earned its next form',
      () => (Object.assign(ghost, { isPhase: 1 }).gameInfo.soakUpNum = 140),
    ],
  ]
  for (const [name, end] of ends) {
    await drain(2000)
    end()
    await run(40)
    // Speed is compared exactly and the list of buffs must be empty, so nothing of the drain may
    // linger.
    expect([human.getSpeed(), human.stateSystem.isAbsorb, human.attrSystem.buffs], name).toEqual([
      speed,
      false,
      [],
    ])
    await run(2000)
  }

  const player = GameMgr.instance.roleEntity as RoleEntity
  order(ghost, 6001, { MonsterSoulSucking: player })
  // The last case above left 140 here, which would end this drain too.
  ghost.gameInfo.soakUpNum = 0
  await run(1000)
  const { database } = player.bttree
  expect([database.getDataByName('AbsorbOrder')?.entity, player.roleData.strugleTimes]).toEqual([player, 1])
  ghost.bttree.reset()
  // One event in all, although the drains before were ended in several ways.
  expect([events, database.getDataByName('AbsorbOrder')]).toEqual([['free'], null])
})

test('whom a small ghost has struck gets up again before it strikes him the next time', async () => {
  const human = await match.human([0, 1.5])
  const ghost = await match.ghost([0, 0], SMALL_GHOST, EntityType.Monster)
  ghost.lifeTime = -1
  start()
  // No order is given in this test; the ghost has to pick its strike itself.
  ghost.skillSystem.isAutoSelSkill = true
  const blows: number[] = []
  const ups: number[] = []
  let wasHeld = false
  for (let second = 0; second < 25; second += 0.1) {
    // Hatred and health are renewed every 0.1 seconds, so that the ghost keeps its target and the
    // human survives all blows.
    ghost.hatredSystem.audiHatreds.addAudiHatred(human._index, 50)
    human.attrSystem.setHpRatio(1)
    await run(100)
    // Back to 1.5 units before him and looking along z, wherever the blow has moved the two.
    ghost.sp.position.copy(human.sp.position).add(new Vector3(0, 0, -1.5))
    ghost.sp.quaternion.identity()
    const isHeld = human.stateSystem.beAttackMove
    // Notes only the changes: the moment he is first held goes to blows, the moment he is free
    // again to ups.
    if (isHeld !== wasHeld) (isHeld ? blows : ups).push(second)
    wasHeld = isHeld
  }
  // With a single blow the gaps below would not be compared at all.
  expect(blows.length).toBeGreaterThan(1)
  for (const [i, blow] of blows.entries()) {
    // The last blow may have no end within the 25 seconds. Times are samples 0.1 apart, so the
    // limits are a little loose.
    if (ups[i]) expect((ups[i] as number) - blow).toBeLessThan(1.61)
    if (blows[i + 1]) expect((blows[i + 1] as number) - blow).toBeGreaterThan(9.8)
  }
})

test('changes of speed and strength end with their buffs, in whatever order', async () => {
  const human = await match.human([0, 0])
  const ghost = await match.ghost([0, 8])
  start()
  const { attrSystem } = ghost
  const run4 = ghost.getSpeed()
  buff(ghost, 4012001)
  expect(ghost.getSpeed()).toBeCloseTo(run4 * 1.6)
  expect(attrSystem.getData(AttrName.attackPoint)).toBeCloseTo(150 * 1.4)
  buff(ghost, 4003001)
  expect(ghost.getSpeed()).toBe(0)
  // The older buff goes first while the freeze still holds: the factor 0 must outlast the 1.6.
  attrSystem.removeBuffById(4012001)
  expect(ghost.getSpeed()).toBe(0)
  await run(3100)
  expect([ghost.getSpeed(), attrSystem.getData(AttrName.attackPoint)]).toEqual([run4, 150])

  // The burst of the lit wraith loses a little every half second, and ends with that form.
  ghost.isPhase = GhostStage.Wraith
  buff(ghost, 8004001)
  await run(1020)
  // The burst gives 1.8, and 1020 ms hold two half seconds that take 0.03 each, so 1.74 is left.
  expect(ghost.getSpeed()).toBeCloseTo(run4 + 1.8 - 2 * 0.03)
  ghost.isPhase = GhostStage.Ghosts
  // Enough for an update to see that the form is no longer the wraith's, which expires the buff.
  await run(20)
  expect(ghost.getSpeed()).toBe(run4)

  // Two bells hold the same ghost; one of them ends.
  const other = await match.human([0, 12])
  buff(human, 4006001)
  buff(other, 4006001)
  await run(20)
  expect(ghost.getSpeed()).toBe(0)
  human.attrSystem.removeAllBuff()
  // The first bell clears the shared flag as it goes. The second sets it again on its next update.
  await run(40)
  expect(ghost.getSpeed()).toBe(0)
  other.attrSystem.removeAllBuff()
  // No time passes here: exit() itself must free the ghost.
  expect(ghost.getSpeed()).toBe(run4)
})

test('a bullet strikes each ghost in its way once, none that is not there, and ends with its match', async () => {
  const human = await match.human([0, 0])
  // Two in the way, one 4 units aside, and one in line but behind the first two.
  const ghosts = [await king(0, 3), await king(0.5, 4), await king(4, 3), await king(0, 5)]
  // The last one waits to be summoned.
  Object.assign(ghosts[3] as RoleEntity, { canOverlap: false })
  start()
  // Kept from before the end, because the count is asked for this owner after match.end().
  const { match: owner } = GameMgr.instance
  const before = ghosts.map(({ roleData }) => roleData.HP)
  order(human, 4001)
  await run(3100)
  // 24 from each of the two is one strike apiece, though the bullet passes through them over many
  // ticks.
  expect(ghosts.map(({ roleData }, i) => (before[i] as number) - roleData.HP)).toEqual([24, 24, 0, 0])
  expect(engine.owners.count(owner)).toBeGreaterThan(0)
  order(human, 4001)
  await run(500)
  // Half a second into the second shot, so that the match ends with things still registered under
  // it.
  match.end()
  expect(engine.owners.count(owner)).toBe(0)
})

test('life tokens go from who has most to who has least and can take one', async () => {
  const humans = [await match.human([0, 0]), await match.human([1, 0]), await match.human([2, 0])]
  start()
  const tokens = () => humans.map(({ attrSystem }) => attrSystem.nowenlivener())
  for (const [i, count] of [3, 1, 1].entries()) humans[i]?.attrSystem.setEnlivener(count)
  const share = async () => {
    order(humans[2] as RoleEntity, 4014)
    await run(1400)
    return tokens()
  }
  // The first gives one of 3. The other two tie at 1, and it goes to the earlier one, not to the
  // one who used the skill.
  expect(await share()).toEqual([2, 2, 1])
  // A second use changes nothing, although the last one still has fewer than the others.
  expect(await share()).toEqual([2, 2, 1])
})
