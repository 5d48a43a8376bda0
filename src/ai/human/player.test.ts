/*
 * Plays the player's human through scenes of a match: going down, crawling, walking to souls and
 * pedestals, picking up, being held by a buff, and the tutorial. Each test opens its own town, and
 * the first actor in it is the player, who follows keyBoardInput. Orders are written straight into
 * the slots of his behaviour tree, or go through sendTo. Then the test lets time pass and looks at
 * slots, flags, positions and claims.
 */
import { Vector3 } from 'three'
import { expect, test, vi } from 'vitest'
import { silentHud } from '../../../tests/maps'
import { TestBuff } from '../../../tests/TestBuff'
import { Town } from '../../../tests/town'
import { EventMgr } from '../../core/EventMgr'
import { PatternType, PropKind } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { run, runUntil } from '../../engine/node/startNode'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { JewelProp } from '../../entity/things/JewelProp'
import { PropEntity } from '../../entity/things/PropEntity'
import { GameMgr } from '../../match/GameMgr'
import { KeyMgr } from '../../match/keys/KeyMgr'
import { sendTo } from '../../match/setup/tapOrders'
import { guideHumanTree } from '../trees/guideHumanTree'

const slotOf = (role: RoleEntity, slot: Parameters<typeof role.bttree.database.getDataByName>[0]) =>
  role.bttree.database.getDataByName(slot)

/** An item in his hands, brought along without a body or picked up with one. */
function give(role: RoleEntity, type: PropKind, id: number): PropEntity {
  // Jewels and other props have their settings in different tables, so the kind decides where the
  // id is looked up.
  const cfg =
    type === PropKind.Jewel
      ? CfgMgr.instance.getElementRelevantCfgByID(id)
      : CfgMgr.instance.getPropCfgById(id)
  const sp = GameMgr.instance.mapMgr.getPropModel(id)
  const item = Object.assign(type === PropKind.Jewel ? new JewelProp() : new PropEntity(), { type, cfg })
  // Only a jewel gets the model as its body here; another prop is carried without one.
  if (type === PropKind.Jewel) item.sp = sp
  item.bindOwener(role)
  role.propSystem.addPropEntity(item)
  return item
}

test('who goes down loses what he carries, once; a bot keeps its props', async () => {
  const town = await Town.open()
  const place = new Vector3(...town.place(6).position)
  const humans = [await town.actor(place), await town.actor(place.clone().add(new Vector3(0, 0, 5)))]
  const match = GameMgr.instance
  match.addTempProp(30101, 2)
  match.hasJewNum = 2
  for (const human of humans) {
    give(human, PropKind.Jewel, 101)
    give(human, PropKind.Jewel, 102)
    give(human, PropKind.Normal, 30101)
  }
  const fallen = vi.fn()
  EventMgr.instance.on('RoleFallDown', town, fallen)
  town.start()
  // Both go down in the same way, so that the differences checked below come from being player or
  // bot.
  for (const human of humans) human.attrSystem.setHp(0)
  await run(200)
  // The tree is cut, and goes on.
  for (const human of humans) human.bttree.reset()
  await run(200)
  const [player, bot] = humans as [RoleEntity, RoleEntity]
  // One event for each human, although the reset made both trees start over while they were down.
  expect(fallen).toHaveBeenCalledTimes(2)
  expect(humans.map(({ propSystem }) => propSystem.jewelNum)).toEqual([0, 0])
  // The player's three places are all empty, while the bot still has its prop in one of them. The
  // match's stock of that prop also falls by just one, from 2 to 1.
  expect([player, bot].map(({ propSystem }) => propSystem.emptyNum)).toEqual([3, 2])
  expect([match.jewels.length, match.hasJewNum, match.getTempProp(30101)]).toEqual([5, 4, 1])
  for (const { owener, tempPos, sp } of match.jewels) {
    // Distance over the ground to the closer of the two humans; height is left out.
    const nearest = Math.min(
      ...humans.map((human) => Math.hypot(human.sp.position.x - tempPos.x, human.sp.position.z - tempPos.z)),
    )
    expect([owener, sp?.visible, nearest < 0.75]).toEqual([null, true, true])
  }
})

test('a player who is drained to a puppet on his way to a soul leaves it to others', async () => {
  const town = await Town.open()
  const player = await town.actor(new Vector3(...town.place(6).position))
  // Five units off, so that he is still walking when the claim is checked after 100 ms.
  const soul = town.soul(player.sp.position.clone().add(new Vector3(5, 0, 0)))
  town.start()
  sendTo(player, 'TargetTreasure', soul)
  await run(100)
  expect(soul.hasControls()).toBe(true)
  // He never lay on the ground.
  player.stateSystem.isPuppet = true
  await run(100)
  // He counts as dead without his health having reached zero, and the soul keeps neither his
  // control nor his lock.
  expect([player.stateSystem.isDead, soul.hasControls(), soul.lockArr]).toEqual([true, false, []])
})

test('a downed player crawls where the thumb points, and lies still for who drains or treats him', async () => {
  const town = await Town.open()
  const player = await town.actor(new Vector3(...town.place(6).position))
  const { keyBoardInput } = GameMgr.instance
  town.start()
  player.attrSystem.setHp(0)
  Object.assign(keyBoardInput, { rockerPer: 1, rockerDeg: 0, cameraRtY: 0 })
  // Gives the straight distance that he covers in one second, with the thumb pushed all the while.
  const crawl = async () => {
    const before = player.sp.position.clone()
    await run(1000)
    return before.distanceTo(player.sp.position)
  }
  await run(300)
  // About 0.28 units in a second; two digits allow less than 0.005 either way.
  expect([await crawl(), player.curAniName]).toEqual([expect.closeTo(0.28, 2), 'crawl'])
  player.stateSystem.isBeTreat = true
  expect([await crawl(), player.curAniName]).toEqual([0, 'idlefall'])
  player.stateSystem.isBeTreat = false
  player.stateSystem.isAbsorb = true
  expect(await crawl()).toBe(0)
  player.stateSystem.isAbsorb = false
  player.attrSystem.setHp(100)
  // The thumb was never let go, so once he has health again he is up and running within half a
  // second.
  await run(500)
  expect(player.curAniName).toBe('run')
})

test('the player steps up to a pedestal over the ground, and never behind a wall', async () => {
  const town = await Town.open()
  const place = new Vector3(...town.place(6).position)
  const player = await town.actor(place)
  const near = town.pedestal(1, place.clone().add(new Vector3(0, 0, 3)))
  const far = town.pedestal(2, place.clone().add(new Vector3(0, 0, 6)))
  town.start()
  player.bttree.database.setData('TargetMahine', far.entity)
  await run(500)
  // The order for the far pedestal is dropped before he makes a single step: the distance is
  // exactly 0.
  expect([slotOf(player, 'TargetMahine'), player.sp.position.distanceTo(place)]).toEqual([null, 0])
  player.bttree.database.setData('TargetMahine', near.entity)
  await runUntil(() => player.stateSystem.isLightMachine, 3000)
})

test('the player cannot do anything while the buff that hides his controls lasts', async () => {
  const town = await Town.open()
  const calls: string[] = []
  GameMgr.instance.gameViewMgr = silentHud(calls)
  const player = await town.actor(new Vector3(...town.place(6).position))
  town.start()
  // A copy with its own id, so the table's entry stays as it is and the buff can be removed by
  // that id later.
  const cfg = { ...CfgMgr.instance.getBuffCfgById(30105), id: 31801 }
  const buff = Object.assign(new TestBuff(), { cfg })
  // The list is set directly.
  player.attrSystem.buffs = [buff]
  GameMgr.instance.keyBoardInput.rockerPer = 1
  const before = player.sp.position.clone()
  await run(500)
  expect([calls.includes('showRocker'), player.sp.position.distanceTo(before)]).toEqual([true, 0])
  player.attrSystem.removeBuffById(31801)
  await run(500)
  // The thumb is still pushed from before, so removing the buff is enough to make him run.
  expect(player.sp.position.distanceTo(before)).toBeGreaterThan(1)
})

test('a player who stoops for something may run on before he stands again', async () => {
  const town = await Town.open()
  const player = await town.actor(new Vector3(...town.place(6).position))
  const jewel = give(player, PropKind.Jewel, 101)
  town.start()
  const { keyBoardInput } = GameMgr.instance
  // Whether the thumb is pushed, and the time in ms by which the slot must be empty again.
  for (const [push, ms] of [
    [0, 1200],
    [1, 1500],
  ] as const) {
    // Both rounds use the same jewel, and the first one has hidden it.
    jewel.setVisible(true)
    keyBoardInput.rockerPer = 0
    player.bttree.database.setData('PickProp', jewel)
    await run(700)
    expect(jewel.sp?.visible).toBe(true)
    keyBoardInput.rockerPer = push
    await run(200)
    // Between 700 and 900 ms the jewel vanishes from the ground, but the slot still holds it: he
    // is not done with stooping, even if the thumb is pushed by then.
    expect([jewel.sp?.visible, slotOf(player, 'PickProp') === jewel]).toEqual([false, true])
    // 900 ms have passed already. For 1200 that leaves 300, for 1500 it leaves 600, with 50 to
    // spare each time.
    await run(ms - 900 + 50)
    expect(slotOf(player, 'PickProp')).toBeNull()
  }
})

test('in the tutorial a soul fills the first element, and the key spirits come when they are called', async () => {
  const town = await Town.open(PatternType.Guide)
  const match = GameMgr.instance
  match.changePattern(PatternType.Guide)
  // Only the first element has room left, so what the soul gives must show there.
  match.jewelProgress = [0, 100, 100, 100, 100]
  const player = await town.actor(new Vector3(...town.place(6).position))
  // The tutorial's tree takes the place of the usual one, and is activated before the town starts.
  player.bttree._root = guideHumanTree(player)
  player.bttree.activate()
  const soul = town.soul(player.sp.position.clone().add(new Vector3(1, 0, 0)))
  town.start()
  // With the arrival set along with the soul he need not walk, and the time below goes to his work
  // there.
  player.bttree.database.fill({ TargetTreasure: soul.entity, ArriveAtTargetTreasure: true })
  await run(5100)
  expect(match.jewelProgress[0]).toBe(100)

  player.stateSystem.isCallFlider = true
  await run(100)
  // The tree is cut soon after the call, before any spirit is there. The call must outlast that:
  // the first spirit still comes, and the flag is cleared.
  player.bttree.reset()
  expect(KeyMgr.instance.getModel(0)).toBeNull()
  await run(4000)
  expect(KeyMgr.instance.getModel(0)).not.toBeNull()
  expect(player.stateSystem.isCallFlider).toBe(false)
})
