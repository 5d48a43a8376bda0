/*
 * Checks what happens to a role's state over time: the soul meter, the sign of being hated,
 * turning, a summoned ghost's end and the flags derived from others. Each test gets fresh rules
 * and a new match, and sets flags and orders by hand where nodes would do it in play. Most updates
 * happen on a tick, so a change often shows only after ticks or run, whereas the derived flags
 * answer at once. Tests that depend on ticks start the match first.
 */
import { Object3D, Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { EntityType } from '../../core/names/MatchEnums'
import type { Slots } from '../../core/names/Slots'
import { engine } from '../../engine/engine'
import { TICK_MS } from '../../engine/GameTimer'
import { run } from '../../engine/node/startNode'
import { worldEuler } from '../../engine/scene/transform'
import type { MachineEntity } from '../things/MachineEntity'
import { makeBuffs } from './Buff'
import { RoleFallRecord } from './RoleFallRecord'
import type { SkillData } from './SkillData'

/** A buff that holds who has it where he is. */
const FREEZE = 4003001

/**
 * Counts in whole ticks, for checks where a single one decides.
 */
const ticks = (count: number) => run(count * TICK_MS)

let match: RoleMatch
beforeEach(async () => {
  await startRules()
  match = new RoleMatch()
})

test('a drained human without life tokens is a puppet after 7.2 s, taps and a rescuer put it off', async () => {
  const human = await match.human([0, 0])
  const { stateSystem: state, attrSystem, bttree } = human
  const events: string[] = []
  for (const name of [EventName.RoleBecomePuppet, EventName.RoleStruggleSuc]) {
    EventMgr.instance.on(name, events, () => events.push(name))
  }
  // Counts the drain as well, but leaves the meter alone: it keeps what the last tick without a
  // drain gave it, which is 500 for the first.
  const drain = () => {
    state.isAbsorb = true
    human.roleData.strugleTimes++
  }
  match.start()
  await ticks(1)
  expect(state.getPercentAnti()).toBe(0.5)

  drain()
  // 25 taps of 20 each use up the 500. No tick runs in between, so nothing is added meanwhile, and
  // the event comes only with the last tap.
  for (let tap = 0; tap < 25; tap++) state.reduceProgressPuppetWithStruggle()
  expect([state.toPuppetEnergy, events.splice(0)]).toEqual([0, [EventName.RoleStruggleSuc]])
  state.isAbsorb = false
  await ticks(1)
  // One drain is on record, so the meter rests at (1 - 0.5 ** 2) * 1000 = 750.
  expect(state.toPuppetEnergy).toBe(750)

  const effect = Object.assign(new Object3D(), { name: 'drain' })
  // The effect counts as shown until it is handed back to the pool under its name.
  const isShown = () => engine.pool.count('drain') === 0
  const order = Object.assign(RoleFallRecord.create(), { entity: human, effect })
  bttree.database.setData('AbsorbOrder', order)
  human.roleData.strugleTimes = 0
  // This tick, with the count at 0 and no drain, puts the meter back to 500, from where the 7.2 s
  // are reckoned.
  await ticks(1)
  drain()
  // With a life token left, a full meter would not make a puppet.
  attrSystem.setEnlivener(0)
  // 72 * 6 = 432 ticks are the 7.2 s. One tick before that he must still be human, with the effect
  // in place.
  await ticks(72 * 6 - 1)
  expect([state.isPuppet, isShown()]).toEqual([false, true])
  await ticks(1)
  expect([state.isPuppet, isShown(), events]).toEqual([true, false, []])
  expect(bttree.database.getDataByName('AbsorbOrder')).toBeNull()
})

test('a rescuer or a life token keeps a drained human from becoming a puppet', async () => {
  const { stateSystem: state } = await match.human([0, 0])
  match.start()
  await ticks(1)
  state.isAbsorb = state.isBeTreat = true
  await run(5000)
  state.reduceProgressPuppetWithStruggle()
  // Neither the five seconds nor the tap has moved the meter from its 500.
  expect(state.toPuppetEnergy).toBe(500)
  state.isBeTreat = false
  await run(8000)
  // Eight seconds are more than the 7.2 that fill the meter, so only the life tokens he still has
  // keep him human.
  expect([state.isPuppet, state.getPercentAnti()]).toEqual([false, 0])
})

test('a human shows that it is hated for ten seconds after the last hatred, each time anew', async () => {
  const human = await match.human([0, -8])
  const { hatredSystem, sp } = await match.ghost([0, 0])
  const hate = (value: number) => {
    hatredSystem.damageHatreds.hatredValues[0] = value
  }
  match.start()
  for (let time = 0; time < 2; time++) {
    hate(5)
    await ticks(2)
    hate(0)
    await run(9900)
    expect(human.stateSystem.haveRedFlags).toBe(true)
    // The first round ends with the sign still up, so the second shows that new hatred starts the
    // ten seconds again.
    if (time === 0) continue
    await run(100 + TICK_MS)
    expect(human.stateSystem.haveRedFlags).toBe(false)
  }
  // A ghost that nobody sees is not known to hate.
  sp.visible = false
  hate(5)
  await ticks(2)
  expect(human.stateSystem.haveRedFlags).toBe(false)
})

test('a turn begins at the role’s own speed and closes a third of the rest at its end', async () => {
  const human = await match.human([3, 2])
  const { stateSystem: state, sp } = human
  // A copy of the config, so that the speed changes for this human alone.
  human.roleData.cfg = { ...human.roleData.cfg, veerSpeed: 960 }
  const yaw = () => worldEuler(sp, new Vector3()).y
  const toTheLeft = new Vector3(9, 5, 2)
  state.AiRotationEuler(toTheLeft)
  // 960 degrees a second make 16 in a sixtieth of a second. The goal is 90, straight along x, and
  // the difference in height plays no part.
  expect(yaw()).toBeCloseTo(16)
  for (let tick = 1; tick < 20; tick++) state.AiRotationEuler(toTheLeft)
  expect(yaw()).toBeGreaterThan(89)
  expect(yaw()).toBeLessThan(90)

  // Neither its own place nor a point right behind or above leaves the role without a rotation.
  for (const [x, y, z] of [
    [3, 0, 2],
    [3, 4, 2],
    [-3, 0, 2],
  ] as const) {
    // Each point starts a new turn, with no time left over from the one before.
    state.moveRotationTime = 0
    state.AiRotationEuler(new Vector3(x, y, z))
    expect(yaw()).not.toBeNaN()
  }
  state.AiPickPropRotationEuler(new Vector3(3, -1, 0))
  // The point lies straight towards negative z. 180 and -180 are the same direction, hence the
  // absolute value.
  expect(Math.abs(yaw())).toBeCloseTo(180)

  match.start()
  await ticks(1)
  // A broken rotation must not last: the next tick brings back the yaw from before.
  sp.quaternion.set(Number.NaN, 0, 0, 1)
  await ticks(1)
  expect(Math.abs(yaw())).toBeCloseTo(180)
})

test('a summoned ghost leaves when its time is over, and forgets whom it hated and what was done to it', async () => {
  const human = await match.human([0, 3])
  const ghost = await match.ghost([0, 0], 500101, EntityType.Monster)
  ghost.lifeTime = 20
  match.start()
  await run(20_000)
  expect([ghost.isPause, ghost.hatredSystem.target?._index]).toEqual([false, 0])
  // The hit and the buff come just before the time is over, so both are still at work when the
  // ghost leaves.
  ghost.skillSystem.beAttack((human.skillSystem.repelledSkillData as SkillData).clone())
  ghost.attrSystem.addBuffs(makeBuffs([FREEZE], human))
  await ticks(2)
  expect([ghost.isPause, ghost.sp.visible, ghost.canOverlap]).toEqual([true, false, false])
  expect([ghost.hatredSystem.target, ghost.hatredSystem.getTotalHatredByIndex(0)]).toEqual([null, 0])
  ghost.setPause(false)
  await ticks(1)
  expect(ghost.skillSystem.lastBeAttkSkill?.skillCfg.id).toBeUndefined()
  // A speed above 0 shows that the buff which held it has gone.
  expect(ghost.getSpeed()).toBeGreaterThan(0)
})

test('only an order that is there keeps a role busy', async () => {
  const roles = [await match.human([0, 0]), await match.ghost([5, 5])]
  for (const { stateSystem: state, bttree } of roles) {
    // Writes the slots and returns busy first, then whether a skill would be broken off. What is
    // written stays, so each order is taken back with null before the next check.
    const tell = (order: Partial<Slots>) => {
      bttree.database.fill(order)
      return [state.isBusy(), state.canBreakSkillBehavior()]
    }
    expect(tell({ TargetTreasure: null })).toEqual([false, false])
    expect(tell({ ArriveAtTargetTreasure: false })).toEqual([false, false])
    // A chosen skill keeps the role busy but does not end a skill, while a pedestal as a target
    // does both.
    expect(tell({ SelSkill: {} as SkillData })).toEqual([true, false])
    expect(tell({ SelSkill: null })).toEqual([false, false])
    expect(tell({ TargetMahine: {} as MachineEntity })).toEqual([true, true])
    tell({ TargetMahine: null })
    state.isLightMachine = true
    expect([state.isBusy(), state.isControlMachine]).toEqual([true, true])
  }
})

test('down, drained and out are three things', async () => {
  const { stateSystem: state, attrSystem } = await match.human([0, 0])
  const seen = () => [state.isFall, state.isDowned, state.isDead, state.canBeAttack()]
  expect(seen()).toEqual([false, false, false, true])
  state.isAbsorb = true
  expect(seen()).toEqual([false, true, false, false])
  state.isAbsorb = false
  attrSystem.setHp(0)
  expect(seen()).toEqual([true, false, false, false])
  state.isDead = true
  // Health is still 0, but being down requires being in the match, so isFall turns false with
  // isDead.
  expect(seen()).toEqual([false, false, true, false])
})
