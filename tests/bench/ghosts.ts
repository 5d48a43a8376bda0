/*
 * Times the engine's tick during a lasting hunt, and counts beside it how long the queue for paths
 * grows and how many ghosts chase. The look between two ticks keeps the hunt alive and does the
 * counting, so neither is part of the measured time.
 */
import { Vector3 } from 'three'
import { BTPrioritySelector } from '../../src/ai/framework/BTPrioritySelector'
import { ChaseAction } from '../../src/ai/ghost/ChaseAction'
import { MonsterPatrolAction } from '../../src/ai/ghost/PatrolAction'
import { EntityType, GhostStage } from '../../src/core/names/MatchEnums'
import { engine } from '../../src/engine/engine'
import { TICK_MS } from '../../src/engine/GameTimer'
import { run } from '../../src/engine/node/startNode'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import { leafOf } from '../match/WalkCheck'
import { Town } from '../town'
import { measure } from './measure'

// The boss, three small ghosts and four puppets hunt four humans, who run through the town and never fall.

const town = await Town.open()
const at = (x: number) => new Vector3(...town.place(5).position).add(new Vector3(x, 0, 0))
const humans = await Promise.all([0, 1, 2, 3].map((x) => town.humanAt(at(x))))
for (const { bttree } of humans) {
  // Replaces the whole tree of each human by mere patrolling, so that no other behaviour gets into
  // the figures.
  bttree._root = new BTPrioritySelector(null, new MonsterPatrolAction())
  bttree.activate()
}
const ghosts = [await town.boss(at(5), GhostStage.Ghosts)]
for (let i = 0; i < 7; i++) {
  ghosts.push(await town.smallGhost(at(-1 - i), undefined, i < 3 ? EntityType.Monster : EntityType.Puppet))
}
town.start()

let longestQueue = 0
let chasing = 0
let ticks = 0
function look(): Promise<void> {
  ticks++
  longestQueue = Math.max(longestQueue, Reflect.get(NavMeshMgr.instance, '_order').length)
  for (const ghost of ghosts) if (leafOf(ghost) instanceof ChaseAction) chasing++
  for (const { attrSystem, _index } of humans) {
    // Health is filled up and hatred fed anew before each tick, so that the humans last and the
    // ghosts keep their targets.
    attrSystem.setHp(400)
    for (const { hatredSystem } of ghosts) hatredSystem.audiHatreds.addAudiHatred(_index, 1)
  }
  return run(TICK_MS)
}
await measure('tick of eight ghosts that hunt four humans', () => engine.step(), { between: look })
const name = 'requests for paths that waited at once, and ghosts that chased'
// The looks of the warm-up count as well: 2,000 rounds make 2,500 looks, and 10,000 chases among
// them would print as 4.
console.log(JSON.stringify({ name, most: longestQueue, chasing: Number((chasing / ticks).toFixed(1)) }))
