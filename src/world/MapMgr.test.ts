/*
 * Checks the map manager against real maps and the running engine: building and reusing maps,
 * cameras, pooled effects, the field of view and the sheets over the picture. Every test starts
 * from fresh rules and opens a map before it looks at the scene. Game time moves when a test calls
 * run, so timers and fades are checked by running a little past the moment they are due. Much is
 * compared by identity, to prove that a node was reused and not made anew.
 */
import { Object3D, type PerspectiveCamera, Quaternion, Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { openMap } from '../../tests/maps'
import { RoleMatch, startRules } from '../../tests/roles'
import { EventMgr } from '../core/EventMgr'
import { CollisionGroup } from '../core/names/CollisionGroup'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { PointArea } from '../data/tables/maps'
import { engine } from '../engine/engine'
import { run } from '../engine/node/startNode'
import { forward, setLocalEuler, worldEuler, worldPosition } from '../engine/scene/transform'
import { NavMeshMgr } from '../ground/NavMeshMgr'
import { RayCastMgr } from '../ground/RayCastMgr'
import { GameMgr } from '../match/GameMgr'

const ORIGIN = new Vector3()

beforeEach(async () => {
  await startRules()
})

/** What a ray straight down meets from above a point of the tables. */
function groundAt(key: string): boolean {
  const { position } = CfgMgr.instance.getSceneInfoCfgByKey<PointArea>(key)
  const { ray } = RayCastMgr.instance
  // Starts one unit above the point, so that ground at exactly the point's height is still met.
  // The ray belongs to the shared manager and is changed in place.
  ray.origin.set(...position).setY(position[1] + 1)
  ray.direction.set(0, -1, 0)
  return RayCastMgr.instance.rayCastSync(CollisionGroup.NavMesh, CollisionGroup.NavMesh, 3).succeeded
}

const canWalk = () => NavMeshMgr.instance.lastG.faces.length

test('a map is built once, and each match finds it as it was', async () => {
  const mapMgr = await openMap(101)
  const { curMap: town, camera } = mapMgr
  expect(groundAt('1_RoleBornRange')).toBe(true)
  expect(town.doorsNode?.children.length).toBe(12)
  const closed = canWalk()
  town.setNavPartEnabled(3, true)
  expect(canWalk()).toBeGreaterThan(closed)
  let thoughtAgain = 0
  EventMgr.instance.on('CHANGE_FINDPATH', town, () => thoughtAgain++)
  await run(400)
  expect(thoughtAgain).toBe(1)

  const cameras = [town.portalCamera, town.patternStartCamera, town.endAniCamera2, camera]
  // Goes backwards through the list, so the portal camera comes last and must be the only one left
  // visible.
  for (const next of [...cameras].reverse()) town.changeToCamera(next)
  const isOn = ({ visible }: PerspectiveCamera) => visible
  expect([cameras.filter(isOn).length, town.curCamera]).toEqual([1, town.portalCamera])

  const { scene3d } = town
  const parts = scene3d.children.length
  NavMeshMgr.instance.stopCheck()
  await openMap(101)
  // Door 3 was left open by the first match. The face count is back at its closed value, and the
  // scene is the same object with no part added twice.
  expect([mapMgr.curMap.scene3d, scene3d.children.length, canWalk()]).toEqual([scene3d, parts, closed])
  expect(town.curCamera).toBe(camera)
})

test('the tutorial is played on a map of its own, as often as one likes', async () => {
  const mapMgr = await openMap(101)
  const town = mapMgr.curMap
  // A live reference to the physics list, so its length can be read again after each map is
  // removed.
  const colliders = Reflect.get(engine.physics, 'colliders') as unknown[]
  const ofTown = colliders.length
  // The second round shows that the tutorial map can be built again after its file and colliders
  // were dropped.
  for (let match = 0; match < 2; match++) {
    NavMeshMgr.instance.stopCheck()
    await openMap(100)
    const { curMap } = mapMgr
    expect([curMap.mapId, curMap.doorsNode, curMap.getBossBornEffect()]).toEqual([100, null, null])
    expect([groundAt('0_RoleBornRange'), canWalk() > 0]).toEqual([true, true])
    expect(mapMgr.cameraRoot.parent).toBe(curMap.scene3d)
    const url = CfgMgr.instance.getSceneUrl(100)
    expect(engine.loader.getRes(url)).toBeDefined()
    curMap.removeFromView()
    expect([engine.loader.getRes(url), colliders.length]).toEqual([undefined, ofTown])
  }
  NavMeshMgr.instance.stopCheck()
  await openMap(101)
  expect([mapMgr.curMap, groundAt('1_RoleBornRange')]).toEqual([town, true])
})

test('effects rest in the pool, and none outlives its match', async () => {
  const mapMgr = await openMap(101)
  const name = 'er_1001_attack_hit_01'
  const place = new Vector3(1, 2, 3)
  const first = mapMgr.showEffect(name, place, new Vector3(0, 90, 0)) as Object3D
  expect(first.parent).toBe(mapMgr.curMap.scene3d)
  mapMgr.recoverEffect(first)
  // Giving back twice must not put the node into the pool twice, or two later effects would share
  // it.
  mapMgr.recoverEffect(first)
  expect([engine.pool.count(name), first.parent, first.visible]).toEqual([1, null, false])

  // On something that is turned and large, it still stands where it was asked to stand.
  const bearer = new Object3D()
  mapMgr.curMap.scene3d.add(bearer)
  bearer.position.set(4, 0, 0)
  bearer.scale.setScalar(2)
  setLocalEuler(bearer, 0, 45, 0)
  // The pool is asked before the address is used, so this is the first node again, now due to go
  // back after 500 ms.
  const second = mapMgr.showEffectInRootByName(name, '', place, bearer, 500, new Quaternion()) as Object3D
  expect(second).toBe(first)
  expect(worldPosition(second, new Vector3()).distanceTo(place)).toBeLessThan(1e-9)
  expect(worldEuler(second, new Vector3()).length()).toBeLessThan(1e-9)

  // Given back early and taken again, it keeps nothing of its former life.
  await run(300)
  mapMgr.recoverEffect(second)
  const third = mapMgr.showEffect(name, ORIGIN)
  // Brings the clock to 600 ms since the second showing. Had its 500 ms timer survived the early
  // return, it would now have taken the third one away.
  await run(300)
  expect([third, third?.visible]).toEqual([first, true])

  let isOver = false
  void mapMgr.showEffectForTimeByName('ef_tanling_start', '3d/ef_tanling_start.glb', place, 200)?.then(() => {
    isOver = true
  })
  await run(250)
  expect([isOver, engine.pool.count('ef_tanling_start')]).toEqual([true, 1])
  expect(mapMgr.showEffectForTimeByName('', '', place, 200)).toBeNull()

  const shared = mapMgr.noInstantiateSpNames[0] as string
  const only = mapMgr.showEffect(shared, ORIGIN)
  expect(mapMgr.showEffect(shared, place)).toBe(only)
  GameMgr.instance.resetMatch()
  // Ending the match clears what it adopted. The cloned effect returns to the pool, while the
  // shared original is merely taken out of the scene, hence the counts 1 and 0.
  expect([first.parent, only?.parent, engine.pool.count(name), engine.pool.count(shared)]).toEqual([
    null,
    null,
    1,
    0,
  ])
})

test('what lies before the camera is in view, also a little behind the player', async () => {
  const mapMgr = await openMap(101)
  const player = await new RoleMatch().human([0, 0])
  const { camera, cameraScript } = mapMgr
  cameraScript.followRole(player.sp)
  await run(50)
  const ahead = forward(camera, new Vector3()).setY(0).normalize()
  const seen = (distance: number) => mapMgr.isInVision(ahead.clone().multiplyScalar(distance))
  // The sector starts 5 behind the player and reaches 50 from there. So -3 lies 2 inside it, -8
  // lies 3 behind its tip, and 60 is 65 away from it.
  expect([40, 10, -3, -8, 60].map(seen)).toEqual([true, true, true, false, false])
})

test('sheets over the picture come, stay and go', async () => {
  const { mapMgr } = GameMgr.instance
  // There may be no camera yet, and then the call must simply do nothing.
  mapMgr.playCameraMaskAni(true)
  await openMap(101)
  const look = () => [mapMgr.cameraMask?.visible, mapMgr.cameraMask?.material.opacity]
  mapMgr.playCameraMaskAni(true)
  await run(1100)
  expect(look()).toEqual([true, 0.5])
  mapMgr.playCameraMaskAni(false)
  await run(500)
  // Cuts the one-second fade off halfway. The 600 ms that follow pass its planned end, which must
  // not bring the sheet back.
  mapMgr.setCameraMask(false)
  await run(600)
  expect(look()).toEqual([false, 0])
})
