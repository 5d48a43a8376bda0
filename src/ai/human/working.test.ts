/*
 * Plays four kinds of timed work in a small town and checks when they pay and what they leave
 * behind. A Case builds a Work, whose closures let the same two tests read a soul, a pedestal, a
 * fallen team-mate or a door alike. begin() sets the scene, order() gives the player his task, and
 * untilWork() waits for the first sign of work, from which the times are counted. A separate test
 * follows one bot from a lost soul to the next.
 */
import { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { Town } from '../../../tests/town'
import { TICK_MS } from '../../engine/GameTimer'
import { run, runUntil } from '../../engine/node/startNode'
import { setTarget, take } from '../../entity/memory/claims'
import type { MState } from '../../entity/memory/MState'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { DoorState, MachineState, SelectState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../../match/GameMgr'
import { makeDoors } from '../../match/setup/makeDoors'

/** A human with something to do. */
interface Work {
  human: RoleEntity
  record: MState
  /** What the thing is like. */
  state(): unknown
  /** What the human has had of it. */
  gain(): number
  /** Somebody else changes the thing. */
  disturb(): void
}

interface Case {
  slot: 'TargetTreasure' | 'TargetMahine' | 'TargetcanConDoor' | 'TreatTarget'
  /**
   * How long the work takes from its first sign, in milliseconds; the checks lie close to either
   * side of its end.
   */
  ms: number
  /** Puts the thing so far from the human. */
  prepare(town: Town, place: Vector3, away: number): Promise<Work>
  /** The human must stand there already. */
  isBeside?: boolean
}

/** The first human is the player. */
async function cast(town: Town, place: Vector3, isBot: boolean): Promise<RoleEntity> {
  // Somebody two units off takes the player's place first, so the actor that follows is a bot.
  if (isBot) await town.humanAt(place.clone().add(new Vector3(0, 0, 2)))
  return town.actor(place)
}

const soul = (isBot: boolean): Case => ({
  slot: 'TargetTreasure',
  ms: 3000,
  async prepare(town, place, away) {
    const human = await cast(town, place, isBot)
    const record = town.soul(place.clone().add(new Vector3(away, 0, 0)))
    // A bot chooses by its own copies of the records; without this one the soul would not count as
    // open to it.
    if (isBot) human.memorySystem.selfTreasureMState[0] = record.clone()
    return {
      human,
      record,
      state: () => [record.entity.state, record.state],
      gain: () => human.gameInfo.goodKarmaNum,
      disturb: () => record.entity.moveTo(town.place(30), ''),
    }
  },
})

const pedestal = (isBot: boolean): Case => ({
  slot: 'TargetMahine',
  ms: 10_100,
  async prepare(town, place, away) {
    const human = await cast(town, place, isBot)
    const record = town.pedestal(1, place.clone().add(new Vector3(away, 0, 0)))
    if (isBot) human.memorySystem.selfMachineMState[0] = record.clone()
    return {
      human,
      record,
      state: () => record.entity.state,
      gain: () => human.gameInfo.inlayJewelNum,
      disturb: () => {
        record.entity.state = MachineState.triggered
      },
    }
  },
})

const treatment: Case = {
  slot: 'TreatTarget',
  ms: 4800,
  isBeside: true,
  // The distance is not asked for: the ally is put one unit away, within reach from the start.
  async prepare(town, place) {
    const human = await town.actor(place)
    const ally = await town.humanAt(place.clone().add(new Vector3(1, 0, 0)))
    ally.attrSystem.setHp(0)
    // The human was made first and has index 0, so this is the ally's record.
    return {
      human,
      record: GameMgr.instance.roleMStates[1] as MState,
      state: () => [ally.stateSystem.isFall, ally.stateSystem.isBeTreat],
      gain: () => human.gameInfo.helpOtherNum,
      disturb: () => {
        ally.stateSystem.isPuppet = true
      },
    }
  },
}

const door: Case = {
  slot: 'TargetcanConDoor',
  ms: 100,
  isBeside: true,
  async prepare(town) {
    makeDoors()
    const record = GameMgr.instance.canControlDoorMStates[0] as MState<BaseCanConTrolDoorEntity>
    // The human starts at the door's own outer entry point, so the given place and distance play
    // no part.
    const human = await town.actor(new Vector3(...record.entity.enterPointCfg.OutSide.position))
    return {
      human,
      record,
      state: () => record.entity.state,
      // Turns from 0 to 1 once this human is the last who worked the door.
      gain: () => Number(record.entity.lastConEntity === human),
      disturb: () => {
        record.entity.state = DoorState.destroy
      },
    }
  },
}

const CASES: Record<string, Case> = {
  'the player sends a soul home': soul(false),
  'a bot sends a soul home': soul(true),
  'the player lights a pedestal': pedestal(false),
  'a bot lights a pedestal': pedestal(true),
  'the player treats a team-mate': treatment,
  'the player opens a door': door,
}

async function begin({ prepare }: Case, away: number): Promise<Work> {
  const town = await Town.open()
  GameMgr.instance.jewelProgress = [0, 0, 0, 0, 0]
  const work = await prepare(town, new Vector3(...town.place(5).position), away)
  town.start()
  return work
}

/** As the HUD does it: the thing is claimed first. Bots order themselves. */
function order({ human, record }: Work, { slot }: Case): void {
  if (!human.isMainRole) return
  take(human, record)
  human.bttree.database.setData(slot, record.entity as never)
}

async function untilWork({ human: { stateSystem }, record, state }: Work): Promise<void> {
  // Some states are fresh arrays at each call, which are never identical, so their text is
  // compared.
  const before = JSON.stringify(state())
  await runUntil(
    () => JSON.stringify(state()) !== before || stateSystem.isLightMachine || stateSystem.isControlDoors,
    5000,
  )
  expect(record.actControls).toHaveLength(1)
}

test.each(Object.entries(CASES))(
  '%s: it pays at its end, and who is broken off begins anew',
  async (_, each) => {
    const work = await begin(each, 0.5)
    const { human, record, state, gain } = work
    const before = state()
    order(work, each)
    await untilWork(work)
    // A soul is broken off at 2900 of its 3000 ms; the door, with 100 ms in all, as soon as work
    // has begun.
    await run(each.ms - 100)
    human.attrSystem.setHp(0)
    await run(2 * TICK_MS)
    expect([state(), gain(), record.lockArr, record.actControls]).toEqual([before, 0, [], []])

    human.attrSystem.setHp(100)
    order(work, each)
    await untilWork(work)
    // Had the first attempt been kept, a soul would pay after 100 ms more. Nothing may come until
    // one tick before the full 3000.
    await run(each.ms - TICK_MS)
    expect(gain()).toBe(0)
    // Two ticks reach from one before the end to one past it, so the pay must fall in between.
    await run(2 * TICK_MS)
    expect(gain()).toBeGreaterThan(0)
    expect([record.lockArr, record.actControls]).toEqual([[], []])
  },
)

test.each(Object.entries(CASES))('%s: nothing comes of it when the thing changes', async (_, each) => {
  // Souls and pedestals are also changed while the human is on his way, half a second after he is
  // sent from four units off. The others begin beside their thing and have no way to disturb.
  for (const isAtWork of each.isBeside ? [true] : [true, false]) {
    const work = await begin(each, isAtWork ? 0.5 : 4)
    const { human, record, gain, disturb } = work
    order(work, each)
    await (isAtWork ? untilWork(work) : run(500))
    disturb()
    await run(3 * TICK_MS)
    const { isControlDoors, isExorcising, isLightMachine } = human.stateSystem
    expect([record.lockArr, record.actControls, gain()]).toEqual([[], [], 0])
    expect([isControlDoors, isExorcising, isLightMachine]).toEqual([false, false, false])
    // Another full length of work shows that nothing begun earlier pays late.
    await run(each.ms)
    expect(gain()).toBe(0)
  }
})

test('a bot that came too late to one soul walks up to the next', async () => {
  const town = await Town.open()
  const place = new Vector3(...town.place(5).position)
  const bot = await cast(town, place, true)
  const know = (record: MState) => {
    bot.memorySystem.selfTreasureMState[record._index] = record.clone() as never
  }
  const lost = town.soul(place.clone().add(new Vector3(3, 0, 0)))
  know(lost)
  town.start()
  await runUntil(() => bot.bttree.database.getDataByName('ArriveAtTargetTreasure'), 5000)
  // Somebody else sends it home, and another one waits elsewhere.
  lost.state = SelectState.NonSelect
  setTarget(bot, 'TargetTreasure', null)
  const next = town.soul(place.clone().add(new Vector3(-4, 0, 0)))
  know(next)
  await runUntil(() => next.hasControls(), 10_000)
  // The two souls lie seven units apart. A bot that still took itself for arrived could begin from
  // beside the first one, and this distance would show it.
  expect(next.entity.checkPos.distanceTo(bot.sp.position)).toBeLessThan(1.6)
})
