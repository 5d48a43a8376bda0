/*
 * Runs the key spirits against real rules, a real map and simulated time, with a player and a bot
 * who both start at the same place in a street. Each test lays out souls or pedestals, releases
 * the spirits, and then reads their positions or the calls that the silent HUD has noted.
 * Distances are measured along the street, so they can be compared with the numbers given to
 * along.
 */
import { type Object3D, Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { openMap, silentHud } from '../../../tests/maps'
import { RoleMatch, startRules } from '../../../tests/roles'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { PlayerData } from '../../data/player/PlayerData'
import type { Triple } from '../../data/tables/columns'
import type { Placement } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { TICK_MS } from '../../engine/GameTimer'
import { run, runUntil } from '../../engine/node/startNode'
import { claimantOf, type MState } from '../../entity/memory/MState'
import { revealSoul } from '../../entity/memory/revealSoul'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { MachineEntity } from '../../entity/things/MachineEntity'
import { MachineState, SelectState } from '../../entity/things/MapObjectState'
import { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { GameMgr } from '../GameMgr'
import { KeyMgr } from './KeyMgr'

/** A place in a street of the town, so many units from the humans. */
const along = (away: number): Triple => [-105 - away, 2, 36]

let calls: string[]
let player: RoleEntity
let bot: RoleEntity
let keys: KeyMgr

beforeEach(async () => {
  await startRules()
  // The HUD writes into this very array, so it must exist before silentHud gets it. Tests empty it
  // in place; a new array would no longer receive anything.
  calls = []
  GameMgr.instance.gameViewMgr = silentHud(calls)
  const { curMap } = await openMap(101)
  const match = new RoleMatch()
  player = await match.human([0, 0])
  bot = await match.human([0, 0], 100201)
  for (const { sp } of [player, bot]) {
    curMap.scene3d.add(sp)
    sp.position.set(...along(0))
  }
  NavMeshMgr.instance.startOrderLoop()
  keys = KeyMgr.instance
})

const placed = (position: Triple): Placement => ({ position, rotation: [0, 0, 0, 1] })

/**
 * Both humans' memories are set up from the same list as the match, so an index means the same
 * soul everywhere.
 */
function hideSouls(...places: Triple[]): MState<TreasureBoxView>[] {
  const souls = places.map((place, i) => new TreasureBoxView(i, placed(place)).record)
  GameMgr.instance.treasureMStates = souls
  for (const { memorySystem } of [player, bot]) memorySystem.initTreasureMstate(souls)
  return souls
}

function putPedestals(...places: Triple[]): MachineEntity[] {
  const pedestals = places.map((place, i) => new MachineEntity(i + 1, placed(place)))
  // A pedestal still undetected is no goal for a bot's spirit.
  for (const { record } of pedestals) record.state = SelectState.CanSelect
  GameMgr.instance.machineMStates = pedestals.map(({ record }) => record)
  return pedestals
}

/**
 * Init makes the spirits, and setChcek sets them going. Souls and pedestals should be laid out
 * before.
 */
function release(): void {
  keys.Init([player, bot], GameMgr.instance.mapMgr)
  keys.setChcek(true)
}

const spiritOf = (human: RoleEntity) => keys.getModel(human._index) as Object3D
const away = (human: RoleEntity) => spiritOf(human).position.distanceTo(human.sp.position)
const farFrom = (human: RoleEntity, [x, y, z]: Triple) =>
  spiritOf(human).position.distanceTo(new Vector3(x, y, z))

test("a bot's spirit hovers, leads him while he is near, and turns back for him", async () => {
  hideSouls(along(40))
  keys.Init([player, bot], GameMgr.instance.mapMgr)
  // Cloned, because the position itself changes as the spirit moves.
  const begin = spiritOf(bot).position.clone()
  await run(1000)
  expect(spiritOf(bot).position).toEqual(begin)

  keys.setChcek(true)
  // Just before two seconds it still hovers in place; one second later it must be more than 3
  // away.
  await run(1900)
  expect(spiritOf(bot).position.distanceTo(begin)).toBeLessThan(0.1)
  await run(1000)
  expect(away(bot)).toBeGreaterThan(3)
  // The soul is 40 away, so the spirit outruns the bot, who stands still. From 12 on it stops, and
  // then comes back to him.
  await runUntil(() => away(bot) >= 12, 5000)
  const turn = spiritOf(bot).position.clone()
  await run(1000)
  expect(spiritOf(bot).position).toEqual(turn)
  await runUntil(() => away(bot) < 0.8, 6000)

  // Now only 10 from the soul, he is near enough for the spirit to go all the way.
  bot.sp.position.set(...along(30))
  await runUntil(() => farFrom(bot, along(40)) < 0.1, 20_000)
})

test('a ripple grows with karma, rests, and finds the souls within it', async () => {
  const [near, far] = hideSouls(along(5.5), along(9)) as [MState<TreasureBoxView>, MState<TreasureBoxView>]
  bot.gameInfo.goodKarmaNum = 20
  // The dead player is the counter-check: his ripple stays at 0 and he finds nothing.
  player.stateSystem.isDead = true
  release()
  // It stays beside him.
  bot.sp.position.set(...along(0))
  const radii: number[] = []
  // The 480 ticks cover two cycles of 240. Putting the spirit back beside the bot each tick keeps
  // the ripple's centre fixed.
  for (let tick = 0; tick < 480; tick++) {
    await run(TICK_MS)
    keys.setModelPos(bot._index, bot.sp.position)
    radii.push(keys.getDistanceBetray(bot._index) as number)
  }
  expect(radii[0]).toBeCloseTo(2.1, 1)
  // The widest radius is about 2 + 3.95 = 5.95, which takes in the soul at 5.5 but not the one at
  // 9. Of the 120 ticks at 0, each cycle has 60.
  expect((radii[179] as number) - 2).toBeCloseTo(0.987 * 4, 2)
  expect(radii.filter((radius) => radius === 0)).toHaveLength(120)
  expect(radii.slice(240)).toEqual(radii.slice(0, 240))
  expect([near.state, far.state]).toEqual([SelectState.CanSelect, SelectState.NotDetected])
  expect(bot.memorySystem.selfTreasureMState.map((record) => record !== null)).toEqual([true, false])
  expect([player.memorySystem.selfTreasureMState[0], keys.getDistanceBetray(player._index)]).toEqual([
    null,
    0,
  ])
})

test('the player hears of each soul once, however long he stays with it, also when a bot had found it', async () => {
  PlayerData.instance.guideWinTimes = 3
  // Splicing empties the list, so each count covers only what was said since the last one.
  const told = () => calls.splice(0).filter((call) => call === 'setTipsLimitTime').length
  const [first, next] = hideSouls(along(0.5), along(30)) as [MState<TreasureBoxView>, MState<TreasureBoxView>]
  release()
  await run(9000)
  expect([first.state, told()]).toEqual([SelectState.CanSelect, 1])
  // The soul is already revealed when he gets there, yet he must still be told of it once.
  revealSoul(next)
  player.sp.position.set(...along(30))
  // The spirit is put beside him, so that the time is not spent on its flight.
  keys.setModelPos(player._index, player.sp.position)
  await run(9000)
  expect(told()).toBe(1)
})

test("the player's spirit goes to the pedestal that he taps, and after a second tap on to souls", async () => {
  const [soul] = hideSouls(along(-2)) as [MState<TreasureBoxView>]
  const [pedestal] = putPedestals(along(6)) as [MachineEntity]
  const tap = () => EventMgr.instance.event(EventName.SteerToMachine, 0)
  const isAt = (place: Triple) => () => farFrom(player, place) < 0.1
  release()
  await run(3000)
  // Untapped, it stays with him, though a soul is only 2 away.
  expect(away(player)).toBeLessThan(1)
  tap()
  await runUntil(isAt(along(6)), 5000)
  tap()
  await runUntil(isAt(along(-2)), 9000)

  // Sent from afar, it comes for him first.
  player.sp.position.set(...along(16))
  // He is at 16 and the spirit at -2, so it first has to come to him. The pedestal at 6 is then 10
  // from him, within its range.
  tap()
  await runUntil(() => away(player) < 1.1, 9000)
  await runUntil(isAt(along(6)), 9000)
  player.sp.position.set(...along(0))
  // Lit meanwhile, and the only soul is free: it comes back to him.
  pedestal.state = MachineState.triggered
  soul.state = SelectState.NonSelect
  await runUntil(() => away(player) < 0.9, 8000)
  // With neither a pedestal to light nor a soul to free, a tap must not send it off.
  tap()
  await run(3000)
  expect(away(player)).toBeLessThan(0.9)

  // It is not there for who lies on the ground, and nobody tells him that it leads.
  pedestal.state = MachineState.StandBy
  player.attrSystem.setHp(0)
  // The fall needs some ticks to take effect. The list is cleared only after them, so that it
  // shows what the tap alone causes.
  await run(100)
  calls.length = 0
  tap()
  expect(calls).toEqual([])
})

test('in the automatic mode it leads, waits for him, and sees him to the soul', async () => {
  // He plays his first match.
  Object.assign(PlayerData.instance, { guideWinTimes: 3, isplayHideFirst: false })
  // Counts from the start of the test, and does not tell showing the hint from hiding it.
  const hints = () => calls.filter((call) => call === 'SetFirstHintsVisible').length
  hideSouls(along(30))
  release()
  EventMgr.instance.event(EventName.SteerModeChange, 1)
  await runUntil(() => away(player) >= 12, 9000)
  // It waits at about 12. The hint comes between three and six seconds of waiting, and the next
  // call follows once he has caught up.
  await run(3000)
  expect(away(player)).toBeCloseTo(12, 0)
  expect(hints()).toBe(0)
  await run(3000)
  expect(hints()).toBe(1)
  player.sp.position.set(...along(20))
  await run(100)
  expect(hints()).toBe(2)
  await runUntil(() => farFrom(player, along(30)) < 0.1, 9000)
  // He has not freed it yet.
  await run(3000)
  expect(farFrom(player, along(30))).toBeLessThan(0.1)

  // Called from afar, it needs a while: he is told to wait, not to call it again.
  calls.length = 0
  player.sp.position.set(...along(0))
  EventMgr.instance.event(EventName.SteerModeChange, 2)
  // He is 30 from the spirit, too far for it to arrive in this time.
  await run(5500)
  expect([hints(), calls.includes('setTipsLimitTime')]).toEqual([0, true])
})

test('who sends it again and again from afar does not hold it there', async () => {
  hideSouls(along(14))
  release()
  EventMgr.instance.event(EventName.SteerModeChange, 3)
  await runUntil(() => away(player) >= 12, 9000)
  player.sp.position.set(...along(30))
  // The spirit begins about 18 from him. If each tap started its return anew, it would hardly
  // move; within these 1.5 seconds it must get below 16.
  for (let taps = 0; taps < 3; taps++) {
    EventMgr.instance.event(EventName.SteerModeChange, 3)
    await run(500)
  }
  expect(away(player)).toBeLessThan(16)
})

test('they end with the match, and a bot lets a pedestal go at which another works', async () => {
  const pedestals = putPedestals(along(6), along(16))
  release()
  await runUntil(() => farFrom(bot, along(6)) < 0.1, 6000)
  // The player's claim makes the first pedestal taken for the bot. He stands at 0, so a spirit 10
  // or more away has left 6 for the pedestal at 16.
  GameMgr.instance.machineMStates[0]?.addControls(claimantOf(player))
  await runUntil(() => away(bot) >= 10, 6000)
  expect(pedestals).toHaveLength(2)

  GameMgr.instance.resetMatch()
  expect([keys.getModel(0), keys.getDistanceBetray(1), engine.owners.count(keys)]).toEqual([null, null, 0])
  // Everything is gone already, and clearing once more must not throw.
  keys.clearKeys()
})
