/*
 * Plays the tutorial's ghost twice against a human 0.7 units before it, once undisturbed and once
 * driven back, and compares the notices sent and the slot lockTarget.
 */
import { Vector3 } from 'three'
import { expect, test } from 'vitest'
import { Town } from '../../../tests/town'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { run } from '../../engine/node/startNode'
import type { SkillData } from '../../entity/body/SkillData'
import { guideGhostTree } from '../trees/guideGhostTree'

test("the tutorial's ghost catches who stands before it, unless he drives it back within a second", async () => {
  for (const hitAt of [null, 500]) {
    const town = await Town.open()
    const place = new Vector3(...town.place(5).position)
    const human = await town.humanAt(place)
    const ghost = await town.boss(place.clone().setZ(place.z - 0.7), undefined, guideGhostTree)
    let caught = 0
    EventMgr.instance.on(EventName.GuideGhostNotice, ghost, () => void caught++)
    human.stateSystem.isMove = true
    town.start()
    await run(500)
    if (hitAt) ghost.skillSystem.beAttack((human.skillSystem.repelledSkillData as SkillData).clone())
    // Brings the time to 1200 ms, past the 1000 ms after which the notice is sent. Undisturbed,
    // the ghost still holds its human then; driven back, it has let go without a notice.
    await run(700)
    expect([caught, ghost.bttree.database.getDataByName('lockTarget')]).toEqual(
      hitAt ? [0, null] : [1, human],
    )
    town.end()
  }
})
