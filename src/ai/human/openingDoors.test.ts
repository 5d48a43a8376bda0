/*
 * Plays out in the simulated town how bots and the player claim closed doors, open or close them,
 * and let the claim go. A new town with its doors and one actor at place 6 is made before each
 * test; that first actor is the player, and the actors that the tests add are bots. Each test sets
 * its scene, starts the town, and lets time pass with run or runUntil before it looks at door
 * states, claims and positions.
 */
import { MathUtils, Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { Town } from '../../../tests/town'
import { TICK_MS } from '../../engine/GameTimer'
import { run, runUntil } from '../../engine/node/startNode'
import { take } from '../../entity/memory/claims'
import type { MState } from '../../entity/memory/MState'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { DoorState } from '../../entity/things/MapObjectState'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { GameMgr } from '../../match/GameMgr'
import { makeDoors } from '../../match/setup/makeDoors'

let town: Town
let doors: readonly BaseCanConTrolDoorEntity[]

beforeEach(async () => {
  town = await Town.open()
  makeDoors()
  doors = GameMgr.instance.canControlDoor
  await town.actor(new Vector3(...town.place(6).position))
})

/** All others stand open. */
function closeOnly(...closed: number[]): void {
  // The doors named here are left as they are, not closed: one that was opened before stays open.
  for (const door of doors) if (!closed.includes(door._index)) void door.playOpenAni()
}

test('bots open closed doors from the side to which they have the shorter way', async () => {
  let walked = 0
  for (const door of doors) {
    const { InSide, OutSide } = door.enterPointCfg
    closeOnly(door._index)
    for (const { position } of [InSide, OutSide]) {
      // Some steps away from the door, on the same side.
      const start = new Vector3(...position)
      // The level offset from door to enter point, three times over: with an enter point 1 unit
      // from the door, the bot starts up to 4 units away.
      const away = start.clone().sub(door.checkPos).setY(0).multiplyScalar(3)
      NavMeshMgr.instance.walk(start, away)
      const bot = await town.actor(start)
      town.start()
      await runUntil(() => door.state === DoorState.open, 4000)
      // The longest way of all rounds counts. A bot that went round to the far side would end well
      // away from its start.
      walked = Math.max(walked, bot.sp.position.distanceTo(start))
      void door.playCloseAni()
      // The bot of this round is paused and put away, and gets one tick before the claim is
      // cleared, so that the next bot finds the door free.
      bot.setPause(true)
      bot.sp.position.set(0, 0, 0)
      await run(TICK_MS)
      door.selectEntity = null
    }
  }
  expect(walked).toBeLessThan(5)
})

test('a door that somebody else opens first, or to which there is no way, is left to others', async () => {
  const [door, other] = doors as [BaseCanConTrolDoorEntity, BaseCanConTrolDoorEntity]
  closeOnly(1, 2)
  const place = new Vector3(...door.enterPointCfg.OutSide.position)
  NavMeshMgr.instance.walk(place, place.clone().sub(door.checkPos).setY(0).multiplyScalar(4))
  const bot = await town.actor(place)
  town.start()
  await run(300)
  expect([door.selectEntity === bot, other.isbeSelect]).toEqual([true, false])
  // The door opens while the bot is still on its way, so isGone ends the walk and isplayDoor,
  // which is set on arrival, stays false.
  void door.playOpenAni()
  await run(3 * TICK_MS)
  expect([door.isbeSelect, bot.stateSystem.isplayDoor]).toEqual([false, false])

  // Nobody gets to this one any more.
  door.enterPointCfg = {
    ...door.enterPointCfg,
    InSide: { position: [0, 0, 0], rotation: [0, 0, 0, 1] },
    OutSide: { position: [0, 0, 0], rotation: [0, 0, 0, 1] },
  }
  void door.playCloseAni()
  await run(500)
  expect([door.isbeSelect, bot.bttree.database.getDataByName('tonearDoor') === door]).toEqual([false, false])
})

test('a bot goes back to the door that it opened last when somebody closes it', async () => {
  const [door] = doors as [BaseCanConTrolDoorEntity]
  closeOnly(1)
  const bot = await town.actor(new Vector3(...door.enterPointCfg.OutSide.position))
  town.start()
  await runUntil(() => door.state === DoorState.open, 3000)
  // Longer than HELD_MS, so the bot is done with the door before it is moved.
  await run(2000)
  bot.sp.position.set(...town.place(10).position)
  expect(bot.sp.position.distanceTo(door.checkPos)).toBeGreaterThan(20)
  void door.playCloseAni()
  // Over 20 units away it does not just come by the door again, so it gets a minute to walk back.
  await runUntil(() => door.state === DoorState.open, 60_000)
})

test('who stands in a doorway when its door closes walks on, on his side of it', async () => {
  const { keyBoardInput, playerCampEntitys } = GameMgr.instance
  const { sp } = playerCampEntitys[0] as NonNullable<typeof GameMgr.instance.roleEntity>
  town.start()
  for (const door of doors) {
    for (const side of ['InSide', 'OutSide'] as const) {
      // A level vector of length 1 from the door to this side, used to place him, to steer him and
      // to measure his way.
      const way = new Vector3(...door.enterPointCfg[side].position).sub(door.checkPos).setY(0).normalize()
      void door.playOpenAni()
      sp.position.copy(door.checkPos).addScaledVector(way, 0.05)
      void door.playCloseAni()
      // Zero degrees points along +z: a way of (1, 0, 0) gives 90.
      const rockerDeg = MathUtils.radToDeg(Math.atan2(way.x, way.z))
      Object.assign(keyBoardInput, { rockerPer: 1, rockerDeg, cameraRtY: 0 })
      await run(1000)
      // Measured along his own side, from 0.05 at the start; coming out on the other side would
      // make it negative.
      expect(sp.position.clone().sub(door.checkPos).dot(way)).toBeGreaterThan(1)
    }
  }
})

test('a door that the player orders on the run waits for him, until he is two units away', async () => {
  const { keyBoardInput, canControlDoorMStates } = GameMgr.instance
  const record = canControlDoorMStates[0] as MState<BaseCanConTrolDoorEntity>
  const door = record.entity
  const player = GameMgr.instance.playerCampEntitys[0] as NonNullable<typeof GameMgr.instance.roleEntity>
  player.sp.position.set(...door.enterPointCfg.OutSide.position)
  closeOnly(1)
  town.start()
  // An order is both the claim on the record and the door in his slot.
  const order = () => {
    take(player, record)
    player.bttree.database.setData('TargetcanConDoor', door)
  }
  Object.assign(keyBoardInput, { rockerPer: 1, rockerDeg: 90, cameraRtY: 0 })
  order()
  await run(100)
  keyBoardInput.rockerPer = 0
  await runUntil(() => door.state === DoorState.open, 1000)
  await run(2000)

  // It opens and closes.
  player.sp.position.set(...door.enterPointCfg.OutSide.position)
  // The same order now closes the door, because toggled goes by the state that it finds.
  order()
  await run(200)
  expect(door.state).toBe(DoorState.close)
  await run(2000)

  player.sp.position.set(...door.enterPointCfg.OutSide.position)
  keyBoardInput.rockerPer = 1
  order()
  // He is still running when he gets far from the door, so the order lapses: the door stays
  // closed, with no lock or control left on its record.
  player.sp.position.set(...town.place(10).position)
  await run(2 * TICK_MS)
  keyBoardInput.rockerPer = 0
  await run(1000)
  expect([door.state, record.lockArr, record.actControls]).toEqual([DoorState.close, [], []])
})
