/*
 * Checks how bots choose souls and pedestals and what they remember of them and of ghosts. The
 * true records are shared by all roles, while each bot holds its own copies, which may be out of
 * date; most tests change one side and look at the other. Some call the choosing functions
 * directly, others start the match and let ticks pass so that the memory looks around by itself.
 * Distances are chosen close to a limit, so the numbers in the positions matter.
 */
import { Object3D } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { hasSelectableMachine, isLeftToOthers, selectTargetMachine } from '../../ai/human/whichPedestal'
import { judgeTreasure, selectTargetTreasure } from '../../ai/human/whichSoul'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Placement } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { TICK_MS } from '../../engine/GameTimer'
import { run } from '../../engine/node/startNode'
import { GameMgr } from '../../match/GameMgr'
import type { RoleEntity } from '../role/RoleEntity'
import { MachineEntity } from '../things/MachineEntity'
import { MachineState, SelectState } from '../things/MapObjectState'
import { TreasureBoxView } from '../things/TreasureBoxView'
import { claimantOf, type MState } from './MState'

const ticks = (count: number) => run(count * TICK_MS)
const at = (x: number, z: number): Placement => ({ position: [x, 0, z], rotation: [0, 0, 0, 1] })

let match: RoleMatch
beforeEach(async () => {
  await startRules()
  match = new RoleMatch()
})

/** Boxes along x that everybody has found. */
function layBoxes(humans: RoleEntity[], ...places: number[]): MState<TreasureBoxView>[] {
  // The state is set before the records are cloned, since a clone takes over the state of that
  // moment.
  const gameMgr = GameMgr.instance
  gameMgr.propBoxTotal = places.length
  gameMgr.treasureMStates = places.map((x, i) => {
    const { record } = new TreasureBoxView(i, at(x, 0))
    record.state = SelectState.CanSelect
    return record
  })
  for (const { memorySystem } of humans) {
    memorySystem.setPlayerEntitys(gameMgr.playerCampEntitys).initTreasureMstate(gameMgr.treasureMStates)
    // Must follow initTreasureMstate, which sets all copies to null, as for souls not found yet.
    memorySystem.selfTreasureMState = gameMgr.treasureMStates.map((record) => record.clone())
  }
  return gameMgr.treasureMStates
}

function putMachines(humans: RoleEntity[], ...places: number[]): MState<MachineEntity>[] {
  const records = places.map((x, i) => {
    // Pedestals are numbered from 1 here, but their _index counts from 0: the second is made with
    // 2 and has _index 1.
    const machine = new MachineEntity(i + 1, at(x, 0))
    machine.sp = new Object3D()
    machine.record.state = SelectState.CanSelect
    return machine.record
  })
  GameMgr.instance.machineMStates = records
  // Unlike the boxes, these stay unknown: the copies are null until a bot finds them or a test
  // fills them in.
  for (const { memorySystem } of humans) memorySystem.initMachineMState(records)
  return records
}

test('bots spread over the boxes, and one at a time works at each', async () => {
  const player = await match.human([50, 50])
  const left = await match.human([0, 1])
  const right = await match.human([10, 1])
  const boss = await match.ghost([5, 5])
  const boxes = layBoxes([left, right], 1, 5, 9)
  const indexOf = (role: RoleEntity) => selectTargetTreasure(role)?._index
  // Left stands at 0 and right at 10, so the boxes at 1 and 9 are nearest to them.
  expect([indexOf(left), indexOf(right)]).toEqual([0, 2])
  // Not the same one twice in a row.
  expect([indexOf(left), indexOf(right)]).toEqual([1, 1])
  // A new choice does not give back the old claim: the outer boxes keep one claimant each, and the
  // middle one has both.
  expect(boxes.map(({ lockArr }) => lockArr.length)).toEqual([1, 2, 1])

  const box = boxes[1] as MState<TreasureBoxView>
  const takes = (role: RoleEntity) => box.addControls(claimantOf(role))
  // The second try of left fails too: addControls refuses everybody while the box is held, even
  // its holder.
  expect([left, right, left].map(takes)).toEqual([true, false, false])
  box.removeControls(claimantOf(left))
  // The boss is not taken for the player, though each is the first of its camp.
  expect([boss, player].map(takes)).toEqual([true, false])
  expect([boss, player].map((role) => box.isControl(claimantOf(role)))).toEqual([true, false])
  expect(box.clone()).toMatchObject({ actControls: [], lockArr: box.lockArr })
  // Only the latest choice is passed over, so left may return to the box it chose first.
  expect(indexOf(left)).toBe(0)
})

test('a bot learns what is the matter with its box when it stands before it', async () => {
  await match.human([50, 50])
  const bot = await match.human([0, 0])
  const rival = await match.human([10, 10])
  const [box] = layBoxes([bot, rival], 2) as [MState<TreasureBoxView>]
  const { memorySystem, sp } = bot
  const believes = () => memorySystem.selfTreasureMState[0]?.state
  const target = selectTargetTreasure(bot)
  bot.bttree.database.setData('TargetTreasure', target)
  match.start()

  // A claim from afar does not change what the bot believes; the rival standing half a unit from
  // the box does.
  selectTargetTreasure(rival)
  await ticks(1)
  expect(believes()).toBe(SelectState.CanSelect)
  rival.sp.position.set(2, 0, 0.5)
  await ticks(1)
  expect(believes()).toBe(SelectState.SomeOneControl)

  // The truth changes here, but the bot's copy does not: at 1.8 units it keeps its old belief, and
  // at 1.7 it learns the new state.
  box.state = SelectState.NonSelect
  sp.position.x = 2 - 1.8
  await ticks(1)
  expect(believes()).toBe(SelectState.SomeOneControl)
  sp.position.x = 2 - 1.7
  await ticks(1)
  expect([believes(), judgeTreasure(bot, box.entity)]).toEqual([SelectState.NonSelect, false])
  expect(selectTargetTreasure(bot)).toBeNull()
})

test('a bot goes to a pedestal that it knows, else to one that it has never seen, and gives up a lit one', async () => {
  await match.human([50, 50])
  const bot = await match.human([0, 0])
  const machines = putMachines([bot], 5, 12, 40, 60, 80)
  const { memorySystem, bttree } = bot
  match.start()
  await ticks(1)
  // One tick is enough to find the pedestals at 5 and 12; those at 40 and beyond stay unknown.
  expect(memorySystem.selfMachineMState.map((copy) => copy !== null)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ])
  ;(machines[0] as MState<MachineEntity>).addControls(
    claimantOf(GameMgr.instance.playerCampEntitys[0] as RoleEntity),
  )
  // The nearest pedestal is held by another human, which leaves the one at 12.
  const target = selectTargetMachine(bot) as MachineEntity
  expect(target._index).toBe(1)
  bttree.database.setData('TargetMahine', target)
  bttree.database.setData('ArriveAtTargetMachine', true)
  await ticks(1)
  // Exactly one entry: addLockArr does not enter a claimant twice.
  expect(machines[1]?.lockArr).toEqual([claimantOf(bot)])

  target.state = MachineState.triggered
  await ticks(1)
  // A lit pedestal is given up completely: target, arrival and claim go together, or the claim
  // would keep counting against other bots.
  expect(bttree.database.getDataByName('TargetMahine')).toBeNull()
  expect(bttree.database.getDataByName('ArriveAtTargetMachine')).toBe(false)
  expect(machines[1]?.lockArr).toEqual([])
  // Of the two known pedestals one is held and one is lit, so none can be selected; the choice
  // then falls on one not seen yet.
  expect(hasSelectableMachine(bot)).toBe(false)
  expect(selectTargetMachine(bot)?._index).toBeGreaterThan(1)
  // Now all are known and all are lit, so there is nothing left to guess at either.
  memorySystem.selfMachineMState = machines.map((record) => record.clone())
  for (const { entity } of machines) entity.state = MachineState.triggered
  expect(selectTargetMachine(bot)).toBeNull()
})

test('a pedestal is left to who set out for it, until somebody is nearer by more than five units', async () => {
  await match.human([50, 50])
  const first = await match.human([10, 0])
  const second = await match.human([12, 0])
  const [pedestal] = putMachines([first, second], 0) as [MState<MachineEntity>]
  for (const { memorySystem } of [first, second]) {
    memorySystem.setPlayerEntitys(GameMgr.instance.playerCampEntitys)
    memorySystem.selfMachineMState = [pedestal.clone()]
  }
  // Choosing also claims, which is what makes the pedestal count as taken for the second bot.
  expect(selectTargetMachine(first)).toBe(pedestal.entity)
  // The first bot is 10 away. At 6 the second is nearer by 4, which is too little; at 4 it is
  // nearer by 6, which is more than five.
  for (const [distance, isNearer] of [
    [12, false],
    [6, false],
    [4, true],
  ] as const) {
    second.sp.position.x = distance
    expect(hasSelectableMachine(second), `${distance} away`).toBe(isNearer)
  }
  // Being nearer is not enough: the first bot yields only once the second has claimed the pedestal
  // as well.
  expect(isLeftToOthers(pedestal, first)).toBe(false)
  selectTargetMachine(second)
  expect([first, second].map((human) => isLeftToOthers(pedestal, human))).toEqual([true, false])
  // Who is held cannot go there.
  second.stateSystem.isAbsorb = true
  expect(isLeftToOthers(pedestal, first)).toBe(false)
})

test('a bot remembers the ghost that it saw for a while, and the boss rather than a small one', async () => {
  await match.human([50, 50])
  const bot = await match.human([0, 0])
  const boss = await match.ghost([0, -4])
  const small = await match.ghost([0, 6], 500101, EntityType.Monster)
  const puppet = await match.ghost([1, 3], 500101, EntityType.Puppet)
  const { memorySystem } = bot
  const known = () => memorySystem.selfEnemyTargets?._index
  memorySystem.startCheckTarget(GameMgr.instance.monsterCampEntitys)
  match.start()
  await ticks(21)
  // The puppet is nearer, about 3.2 units against 6, yet the small ghost is remembered. The flags
  // follow the order in which the ghosts were made and are true for the two in front, false for
  // the boss behind.
  expect([known(), memorySystem.isbeOcclusion]).toEqual([small._index, [false, true, true]])

  boss.sp.position.z = 5
  await ticks(21)
  expect(known()).toBe(boss._index)
  const wall = new Object3D()
  // The wall at z = 2 stands between the bot at 0 and the ghosts at 3, 5 and 6.
  engine.physics.add(wall, { group: CollisionGroup.SolidGroup, box: [0, 2, 2, 20, 4, 0.2] })
  await ticks(21)
  // In milliseconds, half as many seconds as the table's number: 4 would give 2000. The checks
  // fall 400 ms before and 100 ms after that time, counted from the end of the 21 ticks above.
  const memoryMs = CfgMgr.instance.getGlobalCfg().disappearTimeTofinishChase.value * 500
  await run(memoryMs - 400)
  expect(known()).toBe(boss._index)
  await run(500)
  expect(known()).toBeUndefined()

  wall.visible = false
  // With the wall hidden, standing 2.6 higher is enough to keep the ghosts from being noticed.
  for (const ghost of [boss, small, puppet]) ghost.sp.position.y = 2.6
  await run(1000)
  expect(known()).toBeUndefined()
})
