/*
 * Whole behaviour trees are played through in a small town, one deed of a ghost at a time. Each
 * test places roles and things, often writes an order straight into the database of a tree, and
 * then lets game time run. What counts is the outcome: states, karma, health and the name of the
 * action that is running. Tests with several cases open a new town for each, so nothing carries
 * over.
 */
import { MathUtils, Object3D, Vector3 } from 'three'
import { expect, test } from 'vitest'
import { whatRuns } from '../../../tests/match/WalkCheck'
import { Town } from '../../../tests/town'
import { SkillId } from '../../core/names/Ids'
import { GhostStage } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import { TICK_MS } from '../../engine/GameTimer'
import { run, runUntil } from '../../engine/node/startNode'
import { makeBuffs } from '../../entity/body/Buff'
import { SkillData } from '../../entity/body/SkillData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity as Door } from '../../entity/things/BaseCanConTrolDoorEntity'
import { DoorState, MachineState, SelectState, TreasureBoxState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../../match/GameMgr'
import { makeDoors } from '../../match/setup/makeDoors'
import { botBossTree } from '../trees/botBossTree'
import { playerGhostTree } from '../trees/playerGhostTree'

const { Ghosts } = GhostStage

async function open() {
  const town = await Town.open()
  // Each call makes a new vector, so callers may shift the result with setZ, add or x += without
  // moving the place itself.
  const at = (point: number) => new Vector3(...town.place(point).position)
  return { town, at }
}

test('ten karma take a human over in five seconds, unless somebody helps him up or shoots before', async () => {
  const help = (human: RoleEntity) => human.attrSystem.countHp(100)
  const shoot = (human: RoleEntity, boss: RoleEntity) => boss.attrSystem.addBuffs(makeBuffs([4001001], human))
  // The price is 10 whoever wins: 20 karma become 10, and 10 become 0, even when the human is
  // saved. Only the row without a rescue ends in a takeover.
  for (const [karma, save] of [
    [10, help],
    [20, shoot],
    [10, null],
  ] as const) {
    const { town, at } = await open()
    await town.humanAt(at(20))
    const human = await town.actor(at(5))
    const boss = await town.boss(at(5).setZ(at(5).z - 6), Ghosts)
    boss.gameInfo.soakUpNum = karma
    human.attrSystem.setHp(0)
    boss.bttree.database.setData('ChangeRole', human)
    town.start()
    await runUntil(() => boss.stateSystem.isPossess, 5000)
    expect(boss.gameInfo.soakUpNum).toBe(karma - 10)
    // The rescue comes 4900 ms after the start has been seen, just before the five seconds are up;
    // the next run goes past them.
    await run(4900)
    expect(human.stateSystem.isPuppet).toBe(false)
    save?.(human, boss)
    await run(100 + 2 * TICK_MS)
    // Both flags must agree: puppet and dead without a rescue, neither with one.
    expect([human.stateSystem.isPuppet, human.stateSystem.isDead]).toEqual(Array(2).fill(save === null))
    await run(100)
    expect([boss.stateSystem.isPossess, boss.bttree.database.getDataByName('ChangeRole')]).toEqual([
      false,
      null,
    ])
    town.end()
  }
})

test('a jewel that the boss takes can be set again', async () => {
  const { town, at } = await open()
  const pedestals = [1, 2, 3].map((element) => town.pedestal(element, at(element * 3)))
  await town.humanAt(at(40))
  const human = await town.actor(at(5))
  const boss = await town.boss(at(4), Ghosts)
  for (const { entity } of pedestals) entity.state = MachineState.triggered
  // The bot chooses among the jewels it remembers, not those on the map. Three lit ones are just
  // enough for WhichJewelToTake to consider a theft.
  boss.memorySystem.selfMachineMState = pedestals.map((record) => record.clone())
  boss.attrSystem.braveIndex = 100
  town.start()
  const dark = () => pedestals.filter(({ entity }) => entity.state === MachineState.StandBy)
  // It cannot pay yet, and goes on from there.
  await runUntil(() => boss.bttree.database.getDataByName('ArriveAtTargetMachine') === true, 60_000)
  await run(6000)
  // Six seconds at the pedestal without karma exceed the five a removal takes, and yet no jewel is
  // gone and the boss patrols.
  expect([whatRuns(boss), dark()]).toEqual(['MonsterPatrolAction', []])
  boss.gameInfo.soakUpNum = 60
  await runUntil(() => dark().length > 0, 60_000)
  // Of 60 karma 10 are left, so the jewel cost 50, and it was taken once.
  expect([boss.gameInfo.soakUpNum, boss.gameInfo.removeinstallnum]).toEqual([10, 1])
  // With the boss paused and its hatred wiped, the human can get to the dark pedestal and light it
  // again.
  boss.setPause(true)
  boss.hatredSystem.resetAllHatredValue()
  await runUntil(() => dark().length === 0, 90_000)
  expect(human.gameInfo.inlayJewelNum).toBe(1)
})

test('a soul that the boss leaves to a human waits for him', async () => {
  const { town, at } = await open()
  const soul = town.soul(at(5))
  GameMgr.instance.fakerTreasureMStates = [soul]
  await town.humanAt(at(40))
  const human = await town.actor(at(4))
  // The human knows of the soul from the start, but stays paused until the boss has given it up.
  human.memorySystem.selfTreasureMState = [soul.clone()]
  const boss = await town.stalker(at(5).add(new Vector3(3, 0, 0)))
  human.setPause(true)
  boss.attrSystem.setHp(50)
  town.start()
  await runUntil(() => soul.entity.state === TreasureBoxState.Open, 5000)
  await run(2000)
  // Copy returns the position itself, so the subtraction moves the human to 3 beside the soul.
  // That is within the 5 at which a boss yields to a rival with the same target.
  human.sp.position.copy(at(5)).x -= 3
  human.bttree.database.setData('TargetTreasure', soul.entity)
  await run(2 * TICK_MS)
  // The soul is closed again and the health is still 50: a devouring broken off gives nothing.
  expect([soul.entity.state, boss.roleData.HP]).toEqual([TreasureBoxState.StandBy, 50])
  boss.setPause(true)
  human.setPause(false)
  // Now the roles are swapped, and the soul must still be usable for the human.
  await runUntil(() => soul.state === SelectState.NonSelect, 10_000)
  expect(human.gameInfo.openTreasureNum).toBe(1)
})

test("the player's ghost breaks a closed door, and is free at once when somebody has opened it", async () => {
  const { town } = await open()
  makeDoors()
  const [closed, opened] = GameMgr.instance.canControlDoor as [Door, Door]
  void opened.playOpenAni()
  const ghost = await town.boss(
    new Vector3(...closed.enterPointCfg.OutSide.position),
    Ghosts,
    playerGhostTree,
  )
  ghost.gameInfo.soakUpNum = 5
  ghost.bttree.database.setData('TargetcanConDoor', closed)
  const input = GameMgr.instance.keyBoardInput
  // The stick is fully pushed from the beginning, so breaking the door has to take precedence over
  // walking.
  Object.assign(input, { rockerDeg: 90, rockerPer: 1 })
  town.start()
  await run(200)
  expect([whatRuns(ghost), closed.state, ghost.gameInfo.soakUpNum]).toEqual([
    'BreakDoorAction',
    DoorState.destroy,
    4,
  ])
  // It walks on, through the doorway.
  ghost.sp.position.set(...closed.enterPointCfg.OutSide.position)
  // A flat unit vector from the door towards its inner side; the dot product below then measures
  // how far the ghost has got through.
  const way = new Vector3(...closed.enterPointCfg.InSide.position).sub(closed.checkPos).setY(0).normalize()
  // The angle counts from the z axis: a way along z gives 0 degrees, one along x gives 90.
  Object.assign(input, { rockerDeg: MathUtils.radToDeg(Math.atan2(way.x, way.z)), cameraRtY: 0 })
  await run(2000)
  expect(whatRuns(ghost)).toBe('JoystickMoveAction')
  expect(ghost.sp.position.clone().sub(closed.checkPos).dot(way)).toBeGreaterThan(1)
  // This door is open already, so the order must vanish within two ticks, with the door unchanged
  // and the karma still 4.
  ghost.bttree.database.setData('TargetcanConDoor', opened)
  await run(2 * TICK_MS)
  expect([whatRuns(ghost), opened.state, ghost.gameInfo.soakUpNum]).toEqual([
    'JoystickMoveAction',
    DoorState.open,
    4,
  ])
})

test('a boss that cannot have what it wants goes on with something else', async () => {
  // A spot that no path in the town leads to.
  const nowhere = new Vector3(500, 0, 500)
  const cases: Record<string, (boss: RoleEntity, human: RoleEntity, town: Town) => void> = {
    'a skill without a class': (boss) =>
      boss.bttree.database.setData('SelSkill', SkillData.build(50101, boss)),
    'nobody reaches whom it would possess': (boss, human) => {
      // There is karma enough for a takeover, so that only the missing path stands in the way.
      boss.gameInfo.soakUpNum = 10
      human.attrSystem.setHp(0)
      human.sp.position.copy(nowhere)
      boss.bttree.database.setData('ChangeRole', human)
    },
    'nobody reaches the jewel': (boss, _human, town) => {
      const jewel = town.pedestal(1, nowhere)
      jewel.entity.state = MachineState.triggered
      // The 60 cover the price of a jewel, which leaves the distance as the only obstacle.
      boss.gameInfo.soakUpNum = 60
      boss.bttree.database.setData('RemoveJewel', jewel)
    },
  }
  for (const [name, spoil] of Object.entries(cases)) {
    const { town, at } = await open()
    const human = await town.humanAt(at(30))
    const boss = await town.boss(at(5), Ghosts)
    spoil(boss, human, town)
    town.start()
    await run(10_000)
    // Patrolling alone would not do: the boss must also have come more than 5 away from where it
    // began.
    expect([whatRuns(boss), boss.sp.position.distanceTo(at(5)) > 5], name).toEqual([
      'MonsterPatrolAction',
      true,
    ])
    town.end()
  }
})

async function visibleWraith({ town, at }: Awaited<ReturnType<typeof open>>) {
  const points = [10, 11, 12].map((point) => ({ data: town.place(point) }))
  const boss = await town.boss(at(9), GhostStage.Wraith, () => botBossTree(points))
  // It has nothing to hide behind.
  boss.skillSystem.setOtherCdByKey(600_000, SkillId.Ambush)
  // Visibility is set again in every frame, so whatever hides the wraith does not last.
  engine.timer.frameLoop(1, boss, () => {
    boss.sp.visible = true
  })
  return { boss, points }
}

test('a visible wraith wanders from soul to soul, and elsewhere when souls wait at all its points', async () => {
  const place = await open()
  const { boss, points } = await visibleWraith(place)
  place.town.start()
  await run(1000)
  expect(whatRuns(boss)).toBe('MoveToFakerPosAction')
  // A soul now waits at each point the tree was given, which leaves the wraith only the patrol.
  for (const { data } of points) place.town.soul(new Vector3(...data.position))
  await runUntil(() => whatRuns(boss) === 'MonsterPatrolAction', 60_000)
})

test('a wraith that is nearly beaten devours a soul before the eyes of humans', async () => {
  const place = await open()
  const soul = place.town.soul(place.at(5))
  GameMgr.instance.fakerTreasureMStates = [soul]
  const { boss } = await visibleWraith(place)
  boss.attrSystem.setHp(99)
  place.town.start()
  await runUntil(() => soul.state === SelectState.NonSelect, 60_000)
  // Devouring the soul restores 50: 99 become 149.
  expect(boss.roleData.HP).toBe(149)
})

test('the boss summons a small ghost face to face, pays once, and cannot do it without karma', async () => {
  const { town, at } = await open()
  await town.humanAt(at(30))
  const boss = await town.boss(at(5), Ghosts)
  const ghost = await town.smallGhost(at(20))
  // Until it is called, the small ghost is out of play: unseen, paused and not in anyone's way.
  Object.assign(ghost, { canOverlap: false, isPause: true })
  ghost.sp.visible = false
  boss.bttree.database.setData('CallEntity', ghost)
  town.start()
  await run(1000)
  // The order is there, but without karma the boss patrols instead.
  expect(whatRuns(boss)).toBe('MonsterPatrolAction')
  boss.gameInfo.soakUpNum = 1
  await run(800)
  // Struck in the middle of it.
  boss.bttree.reset()
  await run(1000)
  // After the reset the call is under way again, and the small ghost is already visible while
  // still paused.
  expect([whatRuns(boss), ghost.sp.visible, ghost.isPause]).toEqual(['CallAction', true, true])
  expect(boss.sp.position.distanceTo(ghost.sp.position)).toBeLessThan(1.1)
  await run(5000)
  // One karma was all it had, and the interrupted call still ends with one payment and one
  // summons; only now does the small ghost move freely.
  expect([boss.gameInfo.soakUpNum, boss.gameInfo.callNum, ghost.isPause]).toEqual([0, 1, false])
})

test('a human who has gone too far before the drain begins is not drained', async () => {
  // The two distances lie on either side of the reach of the drain. At 3.3 the order for the skill
  // must be dropped as well, not left waiting.
  for (const [distance, isDrained] of [
    [2.8, true],
    [3.3, false],
  ] as const) {
    const { town, at } = await open()
    const human = await town.humanAt(at(5))
    const boss = await town.boss(at(5).add(new Vector3(0, 0, -distance)), Ghosts)
    const { database } = boss.bttree
    database.setData('MonsterSoulSucking', human)
    database.setData('SoulkSkill', boss.skillSystem.getOtherSkillByKey(6002) ?? null)
    human.stateSystem.isMove = true
    town.start()
    await run(300)
    expect([human.stateSystem.isAbsorb, database.getDataByName('SoulkSkill') !== null]).toEqual([
      isDrained,
      isDrained,
    ])
    town.end()
  }
})

test('a small ghost looks into the place where the player hides', async () => {
  const { town, at } = await open()
  const human = await town.humanAt(at(5))
  const ghost = await town.smallGhost(at(5).add(new Vector3(0, 0, -4)))
  const lookPoint = new Object3D()
  // The look point lies 1 to the side of the human, and the ghost must end within 0.5 of it, so
  // walking up to the human himself would fail.
  lookPoint.position.copy(at(5)).x += 1
  human.stateSystem.isMove = true
  town.start()
  await run(200)
  human.stateSystem.isHide = true
  // The point for a boss is the human's own node, which a small ghost must not use. With isSafe
  // true it would not come at all.
  human.bttree.database.setData('TargetHidePoint', { lookPoint, bossLookPoint: human.sp, isSafe: false })
  await runUntil(() => ghost.curAniName === 'look', 5000)
  expect(ghost.sp.position.distanceTo(lookPoint.position)).toBeLessThan(0.5)
})
