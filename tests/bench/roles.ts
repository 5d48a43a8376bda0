/*
 * Measures how long one engine step takes while 9 and then 36 roles walk in tight circles. The two
 * navigation meshes go into one scene, which the ray caster gets before the first match. Each
 * round fills a match of its own, has walk called by the timer while steps are measured, and ends
 * the match before the next begins.
 */
import { Scene } from 'three'
import { EntityType } from '../../src/core/names/MatchEnums'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import type { PatrolInfo } from '../../src/data/tables/maps'
import { TICK_MS } from '../../src/engine/GameTimer'
import { run } from '../../src/engine/node/startNode'
import { EntityMgr } from '../../src/entity/role/EntityMgr'
import { RayCastMgr } from '../../src/ground/RayCastMgr'
import { GameMgr } from '../../src/match/GameMgr'
import { RoleMatch, startRules } from '../roles'
import { measure } from './measure'

const SMALL_GHOST = 500101

const runtime = await startRules()
const scene = new Scene()
for (const name of ['1_NavMesh', '1_NavMeshWall']) {
  const url = `3d/${name}.glb`
  await runtime.loader.load([{ url, type: 'prefab' }])
  const part = runtime.prefabs.make(url)
  if (part) scene.add(part)
}
RayCastMgr.instance.setSimulation(scene)

// All walk in circles around one place of the town, so near that each perceives the others.
const info = CfgMgr.instance.getSceneInfoCfgByKey<PatrolInfo>('1_PatrolPointSmall')
const [x, y, z] = info.PathPoint[0]?.position ?? [0, 0, 0]
let steps = 0
function walk(): void {
  steps++
  for (const [i, { sp, stateSystem }] of EntityMgr.instance.entitys.entries()) {
    // Role 7 stands at angle steps / 107 + 7 on a radius of 4. The divisors differ, so the roles
    // drift past one another, and the radii run from 2 to 12 and repeat after six roles.
    const angle = steps / (100 + i) + i
    const radius = 2 + (i % 6) * 2
    sp.position.set(x + Math.cos(angle) * radius, y, z + Math.sin(angle) * radius)
    sp.rotation.y = -angle
    stateSystem.isMove = true
  }
}

for (const times of [1, 4]) {
  const match = new RoleMatch()
  for (let i = 0; i < 5 * times; i++) await match.human([i, 0])
  for (let i = 0; i < times; i++) await match.ghost([i, 0])
  for (let i = 0; i < 3 * times; i++) await match.ghost([i, 0], SMALL_GHOST, EntityType.Monster)
  const { monsterCampEntitys, playerCampEntitys } = GameMgr.instance
  for (const human of playerCampEntitys) human.memorySystem.startCheckTarget(monsterCampEntitys)
  match.start()
  runtime.timer.frameLoop(1, GameMgr.instance.match, walk)
  await measure(`tick of ${9 * times} roles with all their systems`, () => runtime.step(), {
    between: () => run(TICK_MS),
  })
  match.end()
}
