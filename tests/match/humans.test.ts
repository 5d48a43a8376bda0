/*
 * Checks how human bots and a human player behave while the ghosts are held or led by the test.
 * The first test advances tick by tick and measures how long each human stands still or waits, and
 * looks at the end for locks that nobody has released. The others place the roles directly, let
 * time pass and read states, karma and visibility. The seeds given to playMatch belong to the
 * courses that the first two tests expect.
 */
import type { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { MoveToSteerPointAction } from '../../src/ai/human/MoveToSteerPointAction'
import { TICK_MS } from '../../src/engine/GameTimer'
import { revealSoul } from '../../src/entity/memory/revealSoul'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { MachineState } from '../../src/entity/things/MapObjectState'
import { GameMgr } from '../../src/match/GameMgr'
import { type Match, playMatch } from './playMatch'
import { isInScene, whatRuns } from './WalkCheck'

/** Nobody meets them, and nobody is harmed. */
function holdGhosts(): void {
  for (const ghost of GameMgr.instance.monsterCampEntitys) {
    ghost.setPause(true)
    // Sets both to false. The first test repeats this before every tick, which also catches a
    // ghost that joins later.
    ghost.sp.visible = ghost.canOverlap = false
  }
}

/**
 * Who does one of these things may stand still as long as it takes.
 */
const isAtWork = ({ stateSystem }: RoleEntity) =>
  stateSystem.isExorcising || stateSystem.isLightMachine || stateSystem.isControlDoors || stateSystem.hasLeft

test('left to themselves, bots find souls, light all pedestals and escape, and nobody stands about', async () => {
  const match = await playMatch({ seed: 1, isPlayed: false })
  const { canControlDoorMStates, machines, machineMStates, treasureMStates } = GameMgr.instance
  const stood = new Map<RoleEntity, { from: Vector3; ms: number }>()
  let longest = 0
  /** For how long each has stood and waited for his key spirit. */
  const waited = new Map<RoleEntity, number>()
  let longestWait = 0
  while (!GameMgr.instance.firstOut) {
    holdGhosts()
    await match.wait(TICK_MS)
    for (const human of match.humans) {
      const { position } = human.sp
      // The first tick starts a stand with a copy of the position, since the live one moves along
      // with him.
      const stand = stood.get(human) ?? { from: position.clone(), ms: 0 }
      stood.set(human, stand)
      stand.ms += TICK_MS
      // Measured from where the stand began, not from the last tick, so trembling on the spot does
      // not count as walking.
      if (isAtWork(human) || position.distanceTo(stand.from) > 0.5) {
        stand.from.copy(position)
        stand.ms = 0
      }
      longest = Math.max(longest, stand.ms)
      // While a scene runs, the wait is neither counted on nor set back to 0.
      if (isInScene()) continue
      const isWaiting = whatRuns(human) === MoveToSteerPointAction.name && !human.stateSystem.isMove
      // One tick with movement or with another action ends the wait, and it counts from 0 again.
      waited.set(human, isWaiting ? (waited.get(human) ?? 0) + TICK_MS : 0)
      longestWait = Math.max(longestWait, waited.get(human) as number)
    }
  }
  await match.until(() => match.isOver)
  expect(machines.every(({ state }) => state === MachineState.triggered)).toBe(true)
  expect(match.humans.filter(({ stateSystem }) => stateSystem.isClear)).toHaveLength(1)
  // Scenes interrupt them for up to ten seconds.
  expect(longest).toBeLessThan(20_000)
  expect(longestWait).toBeLessThan(1000)
  const records = [...treasureMStates, ...machineMStates, ...canControlDoorMStates]
  // Whatever is left in either list would keep a soul, a pedestal or a door taken after its user
  // has gone. Comparing with [] prints such a record.
  expect(records.filter(({ lockArr, actControls }) => lockArr.length + actControls.length > 0)).toEqual([])
})

test('who taps at a soul and pushes the stick at once sends it home first, and walks on', async () => {
  const match = await playMatch({ seed: 2 })
  holdGhosts()
  const [soul] = GameMgr.instance.treasureMStates as [(typeof GameMgr.instance.treasureMStates)[0]]
  const { player } = match
  revealSoul(soul)
  // A copy, because the check position is somewhere else once the soul has been sent home.
  const place = soul.entity.checkPos.clone()
  player.sp.position.copy(place).z += 1
  await match.wait(500)
  await match.tap('check_btn')
  match.steer(180)
  await match.wait(2900)
  // At 2900 ms the work still runs although the stick is pushed. At 3100 ms it is paid with 10 and
  // its bar is gone.
  expect([player.gameInfo.goodKarmaNum, match.find('propBoxPro') !== null]).toEqual([0, true])
  await match.wait(200)
  expect([player.gameInfo.goodKarmaNum, match.find('propBoxPro') !== null]).toEqual([10, false])
  expect(soul.entity.checkPos.distanceTo(place)).toBeGreaterThan(5)
  const { x, z } = player.sp.position
  await match.wait(1000)
  expect(Math.hypot(player.sp.position.x - x, player.sp.position.z - z)).toBeGreaterThan(1)
})

test('a bot repels the wraith that it sees before it, and strikes it; once nobody sees it, it is hidden again some seconds later', async () => {
  const match = await playMatch()
  const { boss, bots } = match as Match & { boss: RoleEntity }
  const [bot] = bots as [RoleEntity]
  bot.gameInfo.goodKarmaNum = 50
  boss.stateSystem.isbeLight = true
  const meet = () => {
    // The direction is written into the ghost's own position, stretched and moved to the bot. A
    // bot at (3, 0, 4) that faces +z gets the ghost at (3, 0, 6.5).
    bot.sp.getWorldDirection(boss.sp.position).multiplyScalar(2.5).add(bot.sp.position)
  }
  const { HP } = boss.roleData
  let isRepelled = false
  await match.until(() => {
    meet()
    // Once true it stays true, because the repelling may be over when the blow takes health.
    isRepelled ||= boss.stateSystem.isRepelled
    return isRepelled && boss.roleData.HP < HP
  }, 30_000)

  boss.setPause(true)
  boss.stateSystem.isbeLight = false
  boss.sp.position.copy(GameMgr.instance.portalPos as Vector3)
  await match.wait(2000)
  // Still seen after two seconds, hidden within five more.
  expect(boss.sp.visible).toBe(true)
  await match.until(() => !boss.sp.visible, 5000)
})
