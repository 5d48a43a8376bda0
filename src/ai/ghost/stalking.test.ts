/*
 * Tests the wraith's sneak attack in a running town, judged by the health that the humans lose.
 * The tests differ in what the human does: he looks away, keeps facing the wraith, or walks on.
 * Frame loops move or turn him while the wraith acts by itself.
 */
import { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { Town } from '../../../tests/town'
import { SkillId } from '../../core/names/Ids'
import { AttrName } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { run, runUntil } from '../../engine/node/startNode'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NavMeshMgr } from '../../ground/NavMeshMgr'

/** A wraith behind a human who walks on the spot, so that it hears him. */
async function meet() {
  // The wraith starts 4.5 units behind the first human, and the other stands 30 units aside, out
  // of the way until the first is done with.
  const town = await Town.open()
  const place = new Vector3(...town.place(5).position)
  const human = await town.humanAt(place)
  const other = await town.humanAt(place.clone().setX(place.x + 30))
  const wraith = await town.stalker(place.clone().setZ(place.z - 4.5))
  human.stateSystem.isMove = other.stateSystem.isMove = true
  return { town, human, other, wraith }
}

/** Down the longest street, at a walk. */
const STEP = new Vector3(0, 0, 4 / TICKS_A_SECOND)

const lost = ({ roleData }: RoleEntity) => roleData.MaxHP - roleData.HP

test('a hidden wraith leaps at who looks away, and stalks the next when he leaves', async () => {
  const { town, human, other, wraith } = await meet()
  town.start()
  await runUntil(() => lost(human) > 0, 5000)
  // One leap and no more: one and a half times what 75 leaves after his defence. A defence of 15
  // would give 1.5 * 60 = 90.
  expect(lost(human)).toBe(1.5 * (75 - human.attrSystem.getData(AttrName.defensePoint)))
  const struckAt = engine.timer.now
  await runUntil(() => wraith.curAniName !== 'beici', 3000)
  expect(engine.timer.now - struckAt).toBeGreaterThan(1000)

  // Until the skill is ready again SneakAttackCondition fails, so the second human is brought near
  // only then.
  await runUntil(() => wraith.skillSystem.canPlayOtherSkillByKey(SkillId.SneakAttack), 10_000)
  // Before the wraith, as far as the ground goes, with his back to it.
  NavMeshMgr.instance.walk(other.sp.position.copy(wraith.sp.position), new Vector3(0, 0, 3))
  await runUntil(() => lost(other) > 0, 30_000)
})

test('who keeps looking at the wraith is not struck', async () => {
  const { town, human, wraith } = await meet()
  town.start()
  let nearest = Number.POSITIVE_INFINITY
  engine.timer.frameLoop(1, human, () => {
    // Turned anew in every frame, so the wraith finds no moment with his back to it, wherever it
    // goes.
    human.stateSystem.AiPickPropRotationEuler(wraith.sp.position)
    nearest = Math.min(nearest, human.sp.position.distanceTo(wraith.sp.position))
  })
  await run(40_000)
  expect([lost(human), nearest < 5]).toEqual([0, true])
})

test('who walks on does not get away from it', async () => {
  const town = await Town.open()
  const place = new Vector3(...town.place(6).position)
  const human = await town.humanAt(place.clone().setZ(place.z + 6))
  const wraith = await town.stalker(place)
  // Hatred is planted by hand, so the wraith knows of him from the first tick.
  wraith.hatredSystem.audiHatreds.addAudiHatred(human._index, 50)
  human.stateSystem.isMove = true
  town.start()
  // A second's worth of steps makes 4 units, so in the 7 seconds allowed he gets up to 28 units
  // further.
  engine.timer.frameLoop(1, human, () => NavMeshMgr.instance.walk(human.sp.position, STEP))
  await runUntil(() => lost(human) > 0, 7000)
})
