import { Object3D } from 'three'
import { beforeEach, expect, test, vi } from 'vitest'
import { RoleMatch, startRules } from '../../../tests/roles'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { PatrolInfo, Placement } from '../../data/tables/maps'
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
  const gameMgr = GameMgr.instance
  gameMgr.propBoxTotal = places.length
  gameMgr.treasureMStates = places.map((x, i) => {
    const { record } = new TreasureBoxView(i, at(x, 0))
    record.state = SelectState.CanSelect
    return record
  })
  for (const { memorySystem } of humans) {
    memorySystem.setPlayerEntitys(gameMgr.playerCampEntitys).initTreasureMstate(gameMgr.treasureMStates)
    memorySystem.selfTreasureMState = gameMgr.treasureMStates.map((record) => record.clone())
  }
  return gameMgr.treasureMStates
}

function putMachines(humans: RoleEntity[], ...places: number[]): MState<MachineEntity>[] {
  const records = places.map((x, i) => {
    const machine = new MachineEntity(i + 1, at(x, 0))
    machine.sp = new Object3D()
    machine.record.state = SelectState.CanSelect
    return machine.record
  })
  GameMgr.instance.machineMStates = records
  for (const { memorySystem } of humans) memorySystem.initMachineMState(records)
  return records
}

/** Points of a patrol, of which none leads to another. */
function way(...places: [number, number][]): PatrolInfo {
  return { BornPoint: [], PathPoint: places.map(([x, z]) => ({ position: [x, 0, z], nextPoint: [] })) }
}

test('bots spread over the boxes, and one at a time works at each', async () => {
  const player = await match.human([50, 50])
  const left = await match.human([0, 1])
  const right = await match.human([10, 1])
  const boss = await match.ghost([5, 5])
  const boxes = layBoxes([left, right], 1, 5, 9)
  const indexOf = (role: RoleEntity) => role.memorySystem.selectTargetTreasure()?._index
  expect([indexOf(left), indexOf(right)]).toEqual([0, 2])
  // Not the same one twice in a row.
  expect([indexOf(left), indexOf(right)]).toEqual([1, 1])
  expect(boxes.map(({ lockArr }) => lockArr.length)).toEqual([1, 2, 1])

  const box = boxes[1] as MState<TreasureBoxView>
  const takes = (role: RoleEntity) => box.addControls(claimantOf(role))
  expect([left, right, left].map(takes)).toEqual([true, false, false])
  box.removeControls(claimantOf(left))
  // The boss is not taken for the player, though each is the first of its camp.
  expect([boss, player].map(takes)).toEqual([true, false])
  expect([boss, player].map((role) => box.isControl(claimantOf(role)))).toEqual([true, false])
  expect(box.clone()).toMatchObject({ actControls: [], lockArr: box.lockArr })
  expect(indexOf(left)).toBe(0)
})

test('a bot learns what is the matter with its box when it stands before it', async () => {
  await match.human([50, 50])
  const bot = await match.human([0, 0])
  const rival = await match.human([10, 10])
  const [box] = layBoxes([bot, rival], 2) as [MState<TreasureBoxView>]
  const { memorySystem, sp } = bot
  const believes = () => memorySystem.selfTreasureMState[0]?.state
  const target = memorySystem.selectTargetTreasure()
  bot.bttree.database.setData('TargetTreasure', target)
  match.start()

  rival.memorySystem.selectTargetTreasure()
  await ticks(1)
  expect(believes()).toBe(SelectState.CanSelect)
  rival.sp.position.set(2, 0, 0.5)
  await ticks(1)
  expect(believes()).toBe(SelectState.SomeOneControl)

  box.state = SelectState.NonSelect
  sp.position.x = 2 - 1.8
  await ticks(1)
  expect(believes()).toBe(SelectState.SomeOneControl)
  sp.position.x = 2 - 1.7
  await ticks(1)
  expect([believes(), memorySystem.judgeTreasure(box.entity)]).toEqual([SelectState.NonSelect, false])
  expect(memorySystem.selectTargetTreasure()).toBeNull()
})

test('a bot goes to a pedestal that it knows, else to one that it has never seen, and gives up a lit one', async () => {
  await match.human([50, 50])
  const bot = await match.human([0, 0])
  const machines = putMachines([bot], 5, 12, 40, 60, 80)
  const { memorySystem, bttree } = bot
  match.start()
  await ticks(1)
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
  const target = memorySystem.selectTargetMachine() as MachineEntity
  expect(target._index).toBe(1)
  bttree.database.setData('TargetMahine', target)
  bttree.database.setData('ArriveAtTargetMachine', true)
  await ticks(1)
  expect(machines[1]?.lockArr).toEqual([claimantOf(bot)])

  target.state = MachineState.triggered
  await ticks(1)
  expect(bttree.database.getDataByName('TargetMahine')).toBeNull()
  expect(bttree.database.getDataByName('ArriveAtTargetMachine')).toBe(false)
  expect(machines[1]?.lockArr).toEqual([])
  expect(memorySystem.hasSelectableMachine()).toBe(false)
  expect(memorySystem.selectTargetMachine()?._index).toBeGreaterThan(1)
  memorySystem.selfMachineMState = machines.map((record) => record.clone())
  for (const { entity } of machines) entity.state = MachineState.triggered
  expect(memorySystem.selectTargetMachine()).toBeNull()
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
  expect([known(), memorySystem.isbeOcclusion]).toEqual([small._index, [false, true, true]])

  boss.sp.position.z = 5
  await ticks(21)
  expect(known()).toBe(boss._index)
  const wall = new Object3D()
  engine.physics.add(wall, { group: CollisionGroup.SolidGroup, box: [0, 2, 2, 20, 4, 0.2] })
  await ticks(21)
  const memoryMs = CfgMgr.instance.getGlobalCfg().disappearTimeTofinishChase.value * 500
  await run(memoryMs - 400)
  expect(known()).toBe(boss._index)
  await run(500)
  expect(known()).toBeUndefined()

  wall.visible = false
  for (const ghost of [boss, small, puppet]) ghost.sp.position.y = 2.6
  await run(1000)
  expect(known()).toBeUndefined()
})

test('a ghost that has stood still for half a minute frightens no bot, until it stirs', async () => {
  await match.human([50, 50])
  const { memorySystem } = await match.human([0, 0])
  const boss = await match.ghost([0, 5])
  memorySystem.startCheckTarget(GameMgr.instance.monsterCampEntitys)
  match.start()
  const known = () => memorySystem.selfEnemyTargets?._index
  await run(29_000)
  expect(known()).toBe(boss._index)
  await run(4000)
  expect(known()).toBeUndefined()
  boss.sp.position.x = 0.1
  await ticks(2)
  expect(known()).toBe(boss._index)
})

test('a bot that hears a call for help runs there, knows the ghost, and turns back when all is over', async () => {
  const player = await match.human([50, 50])
  const helper = await match.human([0, 0])
  const other = await match.human([3, 0])
  const caller = await match.human([20, 0])
  const boss = await match.ghost([20, 1])
  const { rescueEntitys, playerCampEntitys } = GameMgr.instance
  for (const { memorySystem } of playerCampEntitys) {
    memorySystem.setPlayerEntitys(playerCampEntitys).setRescueEntitys(rescueEntitys)
  }
  const helped = ({ bttree }: RoleEntity) => bttree.database.getDataByName('TreatTarget')?._index ?? null
  match.start()
  caller.memorySystem.onBeAttacked(boss)
  expect(rescueEntitys).toHaveLength(0)
  caller.memorySystem.updateEnemyTargets(boss)
  for (let hit = 0; hit < 2; hit++) caller.memorySystem.onBeAttacked(boss)
  expect(rescueEntitys).toHaveLength(1)

  Object.assign(helper.attrSystem, { aloofIndex: -1 })
  Object.assign(other.attrSystem, { aloofIndex: 100 })
  await ticks(2)
  expect([player, helper, other, caller].map(helped)).toEqual([null, caller._index, null, null])
  expect(helper.memorySystem.selfEnemyTargets?._index).toBe(boss._index)
  // The player is helping him up.
  for (const { bttree } of [player, other]) bttree.database.setData('TreatTarget', caller)
  helper.memorySystem.clearTargetTreat()
  expect([player, helper, other].map(helped)).toEqual([caller._index, null, null])
  expect(rescueEntitys).toHaveLength(0)

  // Who helps nobody any more interrupts nobody.
  const interrupted = vi.spyOn(other.bttree, 'reset')
  helper.memorySystem.clearTargetTreat()
  expect(interrupted).not.toHaveBeenCalled()
})

test('humans flee away from the ghost, and never to the last two places again', async () => {
  await match.human([50, 50])
  const bot = await match.human([0, 0])
  const boss = await match.ghost([0, 5])
  const { memorySystem, bttree } = bot
  bttree.database.setData('EscapePathCfg', way([0.1, -3], [0.1, -6], [0.1, -9], [0.1, 4]))
  expect(memorySystem.getEscapePoint()).toBeNull()
  memorySystem.updateEnemyTargets(boss)
  const flights = Array.from({ length: 5 }, () => memorySystem.getEscapePoint()?.z)
  expect(flights).toEqual([-3, -6, -9, -3, -6])
  expect(memorySystem.getFarUseSkillPoint()?.z).toBe(4)
})

test('the boss steers by the ways of humans', async () => {
  await match.human([0, 20])
  const human = await match.human([0, 10])
  const boss = await match.ghost([0, 0])
  const { memorySystem } = boss
  human.bttree.database.setData('PatrolPathCfg', way([0, 9], [8, 9], [8, -1], [1, -9]))
  expect(memorySystem.bestFarPoint(human)?.z).toBe(-9)

  boss.bttree.database.setData('PatrolPathCfg', way([0, 3], [0, -4], [0, -12], [0, 14]))
  expect(memorySystem.getNearFarPoint(5)?.z).toBe(-12)
  boss.bttree.database.setData('SneakAttAckRole', human)
  expect(memorySystem.getNearFarPoint(3)?.z).toBe(-4)
  expect(memorySystem.getNearFarPoint(13)?.z).toBe(14)
  expect(memorySystem.getNearFarPoint(99)?.z).toBe(3)
})
