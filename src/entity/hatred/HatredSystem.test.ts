/*
 * Plays short matches and checks how noise, sight, hiding and buffs move a ghost's hatred and
 * choose its target. Each test calls `startRules`, puts roles into a new `RoleMatch`, starts it
 * and lets time run before it reads the lists. Humans get their index in the order in which they
 * are added, and the first is the player's. An unturned ghost looks along +z, so one at the origin
 * can hear a human at negative z but not see him. Expected amounts are rates per second times
 * ticks / 60.
 */
import { Object3D } from 'three'
import { expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { TestBuff } from '../../../tests/TestBuff'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { EntityType, PatternType } from '../../core/names/MatchEnums'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { TICK_MS } from '../../engine/GameTimer'
import { run } from '../../engine/node/startNode'
import type { RoleEntity } from '../role/RoleEntity'

const ticks = (count: number) => run(count * TICK_MS)

/** A wall along x, as high as a house. */
function buildWall(x: number, z: number, width: number): Object3D {
  const wall = new Object3D()
  wall.position.set(x, 0, z)
  // The box is centred 2 above the ground and 4 high, so it stands on the floor; it is 0.2 thick.
  engine.physics.add(wall, { group: CollisionGroup.SolidGroup, box: [0, 2, 0, width, 4, 0.2] })
  return wall
}

function giveBuff(role: RoleEntity, id: number): void {
  const buff = new TestBuff()
  buff.cfg = CfgMgr.instance.getBuffCfgById(id)
  buff.originEntity = buff.targetEntity = role
  role.attrSystem.addBuff(buff)
}

test('a ghost hears who walks near it, and nobody who sneaks', async () => {
  await startRules()
  const match = new RoleMatch()
  const human = await match.human([0, -7])
  const { hatredSystem } = await match.ghost([0, 0])
  const heard = () => hatredSystem.getAudiHatredValue(0)
  match.start()
  // The flag alone makes the noise; the human stays where he is put.
  human.stateSystem.isMove = true
  // A head start, since values stop at 0 and a loss could not be measured from there. At 7 units
  // the rate is 10 - 2 × 7 = -4 a second, so 30 ticks leave 8.
  hatredSystem.audiHatreds.addAudiHatred(0, 10)
  await ticks(30)
  expect(heard()).toBeCloseTo(10 - (30 * 4) / 60, 1)
  expect(human.stateSystem.behear.size).toBe(1)

  human.sp.position.z = -3
  await ticks(60)
  expect(heard()).toBeCloseTo(8 + 4, 1)
  // 12 + 48 would be 60, but hatred by ear stops at its maximum of 50.
  await ticks(720)
  expect(heard()).toBe(50)

  human.stateSystem.isSneak = true
  await ticks(100)
  expect(heard()).toBeCloseTo(50 - 3, 1)
  human.stateSystem.isSneak = false
  // Still well within the radius, but 2.6 is over the storey height of 2.5. The remaining 47 fade
  // at 1.8 a second, which takes about 1570 ticks.
  human.sp.position.y = 2.6
  await ticks(1700)
  expect(heard()).toBe(0)
  expect(human.stateSystem.behear.size).toBe(0)
})

test('who steps behind a wall is hated less and less, and the ghost turns to the next', async () => {
  await startRules()
  const match = new RoleMatch()
  const left = await match.human([2, 6])
  const right = await match.human([-2, 7])
  const behind = await match.human([0, -6])
  const boss = await match.ghost([0, 0])
  match.start()
  await run(2000)
  const {
    hatredSystem,
    hatredSystem: { visionHatreds },
  } = boss
  // Both are in view, but the left one is nearer, about 6.3 units against 7.3.
  expect(hatredSystem.target?._index).toBe(left._index)
  expect(visionHatreds.targetInSight).toEqual([true, true, false])
  expect(left.stateSystem.beseen.has(boss.id)).toBe(true)
  expect(hatredSystem.totalHatreds[2]).toBe(0)

  // The line from the boss to the left human crosses z = 3 at x = 1, the middle of this wall. The
  // line to the right one crosses at about -0.86, clear of its edge at 0.25.
  const wall = buildWall(1, 3, 1.5)
  const before = hatredSystem.totalHatreds[0] as number
  await run(500)
  expect(hatredSystem.totalHatreds[0]).toBeLessThan(before - 10)
  expect(hatredSystem.target?._index).toBe(right._index)
  expect(left.stateSystem.beseen.size).toBe(0)
  // The wall was a door, and it opens.
  wall.visible = false
  await ticks(3)
  expect(visionHatreds.targetInSight).toEqual([true, true, false])

  // On a tie the earlier one.
  for (const human of [left, right, behind]) human.attrSystem.setHp(0)
  await ticks(1)
  expect(hatredSystem.target).toBeNull()
  // Set by hand, because a tie is hard to reach by play; `getMaxHaredEntity` takes a later human
  // only if he is hated more.
  hatredSystem.totalHatreds = [0, 7, 7]
  expect(hatredSystem.getMaxHaredEntity()?._index).toBe(right._index)
})

test('who turns his face to the wall that he stands against is seen in front of it only', async () => {
  await startRules()
  const match = new RoleMatch()
  const human = await match.human([0, 6])
  const { visionHatreds } = (await match.ghost([0, 0])).hatredSystem
  const behind = await match.ghost([0, 12])
  behind.sp.rotation.y = Math.PI
  // The near face is at 6.102 - 0.1 = 6.002, just past the human's place at 6. Whatever of him
  // reaches further forward when he faces it is inside the wall.
  buildWall(0, 6.102, 8)
  match.start()
  for (const yaw of [0, Math.PI]) {
    human.sp.rotation.y = yaw
    await run(500)
    expect([visionHatreds.targetInSight[0], behind.hatredSystem.visionHatreds.targetInSight[0]]).toEqual([
      true,
      false,
    ])
  }
})

test('a human before a ghost is hated as much far from the player as beside him', async () => {
  const hatredAfter = async (seconds: number, playerAt: number) => {
    await startRules()
    const match = new RoleMatch()
    await match.human([playerAt, 0])
    const bot = await match.human([0, -4])
    const { hatredSystem } = await match.ghost([0, 0])
    match.start()
    await run(1000)
    // Behind the ghost for the first second, then in its view, then behind again, so that both the
    // rise and the fade are compared.
    bot.sp.position.z = 4
    await run(seconds * 1000)
    bot.sp.position.z = -4
    const most = hatredSystem.totalHatreds[1] as number
    await run(1000)
    return [most, hatredSystem.totalHatreds[1]]
  }
  const beside = await hatredAfter(3, 5)
  expect(beside[0]).toBeGreaterThan(25)
  // Exact equality: the player's distance may not change a single step of the bot's hatred.
  expect(await hatredAfter(3, 60)).toEqual(beside)
})

test('hatred of who hides fades, and ends with those who are down or gone', async () => {
  await startRules()
  const match = new RoleMatch()
  const player = await match.human([0, 4])
  const bot = await match.human([1, 4])
  const { hatredSystem } = await match.ghost([0, 0])
  match.start()
  await run(3000)
  const [mostOfPlayer, mostOfBot] = hatredSystem.totalHatreds as [number, number]
  expect(mostOfBot).toBeGreaterThan(10)
  player.stateSystem.isHide = bot.stateSystem.isHide = true
  await ticks(1)
  // The fade starts from the full value on the tick when hiding begins, so the player's total has
  // not moved yet, while the bot's is already 0.
  expect(hatredSystem.totalHatreds).toEqual([mostOfPlayer, 0])
  await ticks(150)
  // Half is gone after 150 ticks and the rest after 150 more: the tables set a fade of 300 ticks,
  // not the field's initial 180.
  expect(hatredSystem.totalHatreds[0]).toBe(Math.floor(mostOfPlayer / 2))
  await ticks(150)
  expect(hatredSystem.totalHatreds[0]).toBe(0)

  player.stateSystem.isHide = bot.stateSystem.isHide = false
  await run(1000)
  expect(hatredSystem.target?._index).toBe(player._index)
  giveBuff(player, 30202)
  await ticks(1)
  // The buff puts the player below the bot within one tick, without the slow fade that hiding
  // gives him.
  expect(hatredSystem.target?._index).toBe(bot._index)
  bot.stateSystem.isClear = true
  await ticks(1)
  expect(hatredSystem.target).toBeNull()
})

test('incense dulls a ghost’s senses, a streak of wins sharpens them', async () => {
  const gainAt = async (distance: number, streak: number, incense: boolean) => {
    await startRules()
    // Set before the ghost is made, because `AudioHatred` works out its radius once, in `init`.
    PlayerData.instance.winOrLoseStreak = streak
    const match = new RoleMatch(PatternType.HiderIII)
    const human = await match.human([0, -distance])
    const { hatredSystem } = await match.ghost([0, 0])
    if (incense) giveBuff(human, 30105)
    human.stateSystem.isMove = true
    match.start()
    hatredSystem.audiHatreds.addAudiHatred(0, 10)
    await ticks(60)
    return hatredSystem.getAudiHatredValue(0) - 10
  }
  expect(await gainAt(1, 0, false)).toBeCloseTo(8, 1)
  // Reach 6, gain 3: half a unit less for each unit.
  expect(await gainAt(1, 0, true)).toBeCloseTo(2.5, 1)
  // At 7 units the human is outside the shortened reach of 6, so the loss is that of silence, 1.8
  // a second.
  expect(await gainAt(7, 0, true)).toBeCloseTo(-1.8, 1)
  // Beyond 10 units nothing is heard, with four wins up to 13.
  expect(await gainAt(11, 0, false)).toBeCloseTo(-1.8, 1)
  // The reach of 13 takes in 11 units, where the rate is 10 - 2 × 11 = -12 a second. Only the 10
  // given at the start can be lost.
  expect(await gainAt(11, 4, false)).toBeCloseTo(-10, 1)
})

test('what a puppet hears, every ghost knows', async () => {
  await startRules()
  const match = new RoleMatch()
  const human = await match.human([0, -3])
  const boss = await match.ghost([0, 12])
  const puppet = await match.ghost([0, 0], 500101, EntityType.Puppet)
  human.stateSystem.isMove = true
  match.start()
  // The puppet stands 3 units from the human, so the boss hears him too, but by its own distance
  // of 15: 10 - 2 × 15 = -20 a second, which leaves about 30. Silence would leave 48.2.
  boss.hatredSystem.audiHatreds.addAudiHatred(0, 50)
  await ticks(60)
  // From 15 units away it only confuses: more is lost than by silence.
  expect(boss.hatredSystem.getAudiHatredValue(0)).toBeLessThan(50 - 19)
  expect(puppet.hatredSystem.getAudiHatredValue(0)).toBeCloseTo(4, 1)
})
