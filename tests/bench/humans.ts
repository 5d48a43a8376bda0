/*
 * Times a tick for 4 and then for 16 bots in a town of their own, which is ended before the next
 * one opens. A soul that reappears is moved elsewhere and entered in the memories again, so the
 * search does not run dry.
 */
import { Vector3 } from 'three'
import { EventMgr } from '../../src/core/EventMgr'
import { engine } from '../../src/engine/engine'
import { TICK_MS } from '../../src/engine/GameTimer'
import { type NodeRuntime, run } from '../../src/engine/node/startNode'
import { SelectState } from '../../src/entity/things/MapObjectState'
import { GameMgr } from '../../src/match/GameMgr'
import { makeDoors } from '../../src/match/setup/makeDoors'
import { PLACES, Town } from '../town'
import { measure } from './measure'

// Bots with their whole trees look for souls all over the town, and open doors on their way.
for (const count of [4, 16]) {
  const town = await Town.open()
  const { treasureMStates, playerCampEntitys } = GameMgr.instance
  makeDoors()
  await town.humanAt(new Vector3(...town.place(0).position))
  for (let i = 0; i < PLACES.length; i += 2) town.soul(new Vector3(...town.place(i).position))
  for (let i = 0; i < count; i++) await town.actor(new Vector3(...town.place(i).position))
  for (const { memorySystem } of playerCampEntitys) {
    // Each bot gets its own copies, so that what one of them notes does not change the shared
    // records or another's memory.
    memorySystem.selfTreasureMState = treasureMStates.map((record) => record.clone())
  }
  let next = 1
  EventMgr.instance.on('LoneSoulReappear', town, (index) => {
    const record = treasureMStates[index] as (typeof treasureMStates)[number]
    // Goes seven places on and wraps at the end of the list: from 1 to 8, then 15.
    next = (next + 7) % PLACES.length
    record.entity.moveTo(town.place(next), '')
    // Set before the records are cloned below, as the copies would otherwise remember the old
    // state.
    record.state = SelectState.CanSelect
    for (const { memorySystem } of playerCampEntitys) memorySystem.selfTreasureMState[index] = record.clone()
  })
  town.start()
  await run(1000)
  await measure(`tick of ${count} humans with whole trees`, () => (engine as NodeRuntime).step(), {
    rounds: 20_000,
    between: () => run(TICK_MS),
  })
  town.end()
}
