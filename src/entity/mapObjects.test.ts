/*
 * Plays the things that stand or lie on a map through their states and checks what a player would
 * see of them: doors, pedestals, the portal, souls, props and jewels. Models are loaded from their
 * real files, and time passes only when a test runs it, so lengths of animations can be compared
 * in whole ticks. Each test starts from fresh rules and mostly drives the things by direct calls,
 * setting by hand the states that a running match would set. The last test checks the other end of
 * their lives: a reset of the match must release what they have begun.
 */
import { type Material, Mesh, MeshBasicMaterial, type Object3D, Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { openMap } from '../../tests/maps'
import { RoleMatch, startRules } from '../../tests/roles'
import { ElementType, PropKind } from '../core/names/MatchEnums'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { EscapeDoorInfo, GateInfo, Placement } from '../data/tables/maps'
import { engine } from '../engine/engine'
import { TICK_MS } from '../engine/GameTimer'
import { run } from '../engine/node/startNode'
import { NavMeshMgr } from '../ground/NavMeshMgr'
import { GameMgr } from '../match/GameMgr'
import { makeDoors } from '../match/setup/makeDoors'
import { bodyOf } from './role/looks'
import type { RoleEntity } from './role/RoleEntity'
import { BaseCanConTrolDoorEntity } from './things/BaseCanConTrolDoorEntity'
import { JewelProp } from './things/JewelProp'
import { MachineEffect, MachineEntity } from './things/MachineEntity'
import { MapCheckPoint } from './things/MapCheckPoint'
import { DoorState, TreasureBoxState } from './things/MapObjectState'
import { PropEntity } from './things/PropEntity'
import { TreasureBoxView } from './things/TreasureBoxView'

const ticks = (count: number) => run(count * TICK_MS)
/**
 * The height is fixed at 2 and the rotation is none, so at(3, 4) is expected back as [3, 2, 4].
 */
const at = (x: number, z: number): Placement => ({ position: [x, 2, z], rotation: [0, 0, 0, 1] })
/**
 * Looks at each node's own flag only; a node counts as shown even while its parent is hidden.
 */
const shown = (nodes: readonly Object3D[]) => nodes.filter((node) => node.visible).map(({ name }) => name)

async function makeModel(name: string): Promise<Object3D> {
  const url = `3d/${name}.glb`
  await engine.loader.load([{ url, type: 'prefab' }])
  return Object.assign(engine.prefabs.make(url) as Object3D, { name })
}

/** In how many ticks a wait is over. */
async function ticksOf(wait: Promise<void>): Promise<number> {
  // The flag is set in a later microtask, so even a wait that is over already counts as one tick.
  // A wait that never ends keeps the loop going until the test runner gives up.
  let over = false
  wait.then(() => {
    over = true
  })
  let count = 0
  while (!over) {
    await ticks(1)
    count++
  }
  return count
}

beforeEach(async () => {
  await startRules()
})

test('a door opens, closes and breaks, and the way through it with its leaves', async () => {
  await openMap(101)
  makeDoors()
  const door = GameMgr.instance.canControlDoor[2] as BaseCanConTrolDoorEntity
  const parts = () => shown(door.sp?.children ?? [])
  const { InSide, OutSide } = door.enterPointCfg
  const [from, to] = [new Vector3(...OutSide.position), new Vector3(...InSide.position)]
  // A path must be short as well as found: a detour around the door would succeed too, but be
  // longer than 3 units.
  const leadsThrough = () => {
    const path = NavMeshMgr.instance.findPath(true, from, to)
    return path.success && !path.endsAtDoor && path.distance < 3
  }
  const closed = ['leaf_left', 'leaf_right', 'frame', 'blocker', 'charm']
  expect([parts(), leadsThrough()]).toEqual([closed, false])

  // 1691 ms
  expect(await ticksOf(door.playOpenAni())).toBe(102)
  expect([door.state, leadsThrough()]).toEqual([DoorState.open, true])
  // The leaves stay visible when open; only the blocker and the charm go.
  expect(parts()).toEqual(['leaf_left', 'leaf_right', 'frame'])
  // 48 ms
  expect(await ticksOf(door.playCloseAni())).toBe(3)
  expect([door.state, parts(), leadsThrough()]).toEqual([DoorState.close, closed, false])

  // Breaking takes as long as opening, and afterwards the way stays free, with a wreck in place of
  // the leaves.
  expect(await ticksOf(door.destroyDoor())).toBe(102)
  expect([door.state, parts(), leadsThrough()]).toEqual([DoorState.destroy, ['wreck', 'frame'], true])
  // Even a broken door gets its closed looks back from this call.
  door.initFromSp()
  expect(parts()).toEqual(closed)
})

test('a pedestal shows one effect at a time', async () => {
  const machine = new MachineEntity(ElementType.Wood, at(3, 4))
  // There is no model yet: the call must get by without one.
  machine.setEffectActive(true, MachineEffect.Activated)
  const sp = await makeModel('props_lotuspod02')
  machine.sp = sp
  sp.visible = false
  // The first two children are no effects and are left out.
  const effects = () => [sp.visible, shown(sp.children.slice(2))]
  // The model was hidden before, and this effect leaves it so while its own node is switched on;
  // Activated then brings the model back.
  machine.setEffectActive(true, MachineEffect.Activating, true)
  expect(effects()).toEqual([false, ['slot_activing']])
  machine.setEffectActive(true, MachineEffect.Activated)
  expect(effects()).toEqual([true, ['slot_actived']])
  machine.setEffectActive(true, MachineEffect.End, true)
  expect(effects()).toEqual([true, ['ef_lotuspod_end_02']])
  machine.setEffectActive(false)
  expect(effects()).toEqual([false, []])
  // The two radii are separate values: 0.7 squared would be 0.49, not 6.25.
  expect([machine._index, machine.radius, machine.radiusSqua, machine.checkPos.toArray()]).toEqual([
    1,
    0.7,
    6.25,
    [3, 2, 4],
  ])
})

test('the portal stands where the map has it', () => {
  const { Door } = CfgMgr.instance.getSceneInfoCfgByKey<EscapeDoorInfo>('1_EscapeDoor')
  // Without a model the portal still knows its place and its reach.
  const portal = new MapCheckPoint(Door, null)
  expect([portal.radius, portal.radiusSqua, portal.checkPos.toArray()]).toEqual([2, 4, Door.Range.position])
})

test('a soul is exorcised, or waits on when nobody finishes it; then another waits elsewhere', async () => {
  const box = new TreasureBoxView(0, at(0, 0))
  const sp = await makeModel('props_ghost01')
  box.sp = sp
  box.initFromSp()
  const prop = new PropEntity()
  prop.bindTreasure = box
  expect([sp.visible, box.state, prop.canPick()]).toEqual([false, TreasureBoxState.StandBy, false])

  box.setBoxVisible(true)
  expect(await ticksOf(box.playOpenAni())).toBe(102)
  // Open is not enough for the prop to be taken; that needs Opened, which is set by hand further
  // down.
  expect([sp.visible, box.state, prop.canPick()]).toEqual([true, TreasureBoxState.Open, false])
  box.restoreTreasureAni()
  expect(box.state).toBe(TreasureBoxState.StandBy)

  expect(await ticksOf(box.playEndAni())).toBe(6)
  box.state = TreasureBoxState.Opened
  // Once the soul is Opened, asking for it to be visible no longer shows it.
  sp.visible = false
  box.setBoxVisible(true)
  expect([sp.visible, prop.canPick()]).toEqual([false, true])
  // Whoever takes the prop cuts its tie to the soul, so that nobody can pick it a second time.
  prop.bindOwener({} as RoleEntity)
  expect([prop.canPick(), prop.bindTreasure]).toEqual([false, null])

  // Moving makes the same object wait anew: the state falls back to StandBy, and model and check
  // point both go to the new place.
  box.moveTo(at(7, 8), '12')
  expect([box.state, box.block, sp.position.toArray(), box.checkPos.toArray()]).toEqual([
    TreasureBoxState.StandBy,
    '12',
    [7, 2, 8],
    [7, 2, 8],
  ])
})

test('a soul that is sent home vanishes alone; who waits in its place looks like the others', async () => {
  // Both souls draw with this one material, so fading it directly would make the other soul vanish
  // as well.
  const shared = new MeshBasicMaterial({ transparent: true })
  const souls: TreasureBoxView[] = []
  for (const i of [0, 1]) {
    const soul = new TreasureBoxView(i, at(i, 0))
    soul.sp = await makeModel('props_ghost01')
    soul.sp.children[1]?.add(new Mesh(undefined, shared))
    soul.initFromSp()
    souls.push(soul)
  }
  // Read anew at each call, because a soul may hold another material while it fades.
  const looks = () => souls.map(({ sp }) => bodyOf(sp as Object3D)?.material as Material)
  const opacities = () => looks().map(({ opacity }) => opacity)
  const [faint] = opacities()
  souls[0]?.changeTransparency()
  await run(1100)
  expect(opacities()).toEqual([0, faint])
  souls[0]?.moveTo(at(5, 5), '3')
  await run(600)
  expect(opacities()).toEqual([faint, faint])
  // Identity, not likeness: after the fade the soul must be back on the very material that the
  // other one uses.
  expect(looks()[0]).toBe(looks()[1])
})

test('a dropped jewel rises and floats until it is picked up; its model is used again', async () => {
  const sp = await makeModel('props_103')
  const jewel = Object.assign(new JewelProp(), { sp, cfg: CfgMgr.instance.getElementRelevantCfgByID(103) })
  expect(jewel.elementType).toBe(ElementType.Water)
  jewel.dropAt(new Vector3(1, 2, 3))
  const heights: number[] = []
  // Ten samples, one second apart: heights[1] is taken after two seconds, when the jewel has risen
  // from 2 to above 2.5. From the third on it must keep between 2.5 and 3.
  for (let time = 0; time < 10; time++) {
    await run(1000)
    heights.push(sp.position.y)
  }
  expect(heights[1]).toBeGreaterThan(2.5)
  for (const height of heights.slice(2)) expect(Math.abs(height - 2.75)).toBeLessThanOrEqual(0.25)
  // At least two heights must differ when rounded, or the jewel would be hanging still.
  expect(new Set(heights.map((height) => height.toFixed(2))).size).toBeGreaterThan(1)

  // A hidden jewel stops moving, so its height is the same half a second later.
  jewel.setVisible(false)
  const { y } = sp.position
  await run(500)
  expect([sp.position.y, sp.position.x]).toEqual([y, 1])
  // The jewel lets go of its model, and the pool hands out that same object under its name.
  jewel.recover()
  expect([jewel.sp, engine.pool.tryTake('props_103')]).toEqual([null, sp])
  expect(Object.assign(new PropEntity(), { type: PropKind.Normal }).elementType).toBe(0)
})

test('nothing that a thing on the map has begun outlives the match', async () => {
  const { match } = GameMgr.instance
  // What the match owns before the things begin anything; the reset must come back to exactly this
  // number.
  const held = engine.owners.count(match)
  const gates = CfgMgr.instance.getSceneInfoCfgByKey<Record<string, GateInfo>>('1_GatePoint')
  const box = new TreasureBoxView(0, at(0, 0))
  const door = new BaseCanConTrolDoorEntity(1, gates.broken_01 as GateInfo, await makeModel('1_GatePoint'))
  const jewel = Object.assign(new JewelProp(), { sp: await makeModel('props_101') })
  const log: string[] = []
  box.sp = await makeModel('props_ghost01')
  box.initFromSp()
  box.startFade(3000)
  box.playOpenAni().then(() => log.push('box'))
  door.playOpenAni().then(() => log.push('door'))
  jewel.dropAt(new Vector3())
  // The things were made by hand, so they are entered in the match's lists before it is reset.
  Object.assign(GameMgr.instance, { treasureBoxs: [box], canControlDoor: [door], jewels: [jewel] })
  const { propSystem } = await new RoleMatch().human([0, 0])
  const carried = await makeModel('props_30101')
  propSystem.addPropEntity(
    Object.assign(new PropEntity(), { sp: carried, cfg: CfgMgr.instance.getPropCfgById(30101) }),
  )
  // Without this check the next one would also pass if nothing had ever been registered.
  expect(engine.owners.count(match)).toBeGreaterThan(held)
  GameMgr.instance.resetMatch()
  expect(engine.owners.count(match)).toBe(held)
  expect(engine.pool.tryTake('props_30101')).toBe(carried)
  // Longer than the fade of 3000 ms and the opening of a door or soul, so a wait that had survived
  // the reset would have written to the log.
  await run(4000)
  expect(log).toEqual([])
})
