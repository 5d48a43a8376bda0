/*
 * Checks paths, single steps, doors and the request queue of `NavMeshMgr` on two grounds: the
 * town's mesh, with random places and every door in turn, and a few small rooms whose numbers can
 * be worked out by hand. Both blocks share `engine` and `nav`. The town is loaded once for its
 * tests, so these have to leave its doors closed, whereas the rooms are built anew before each
 * test. Queued requests are answered only while `run` lets ticks pass; `findPath` and `walk`
 * answer at once.
 */
import { Object3D, Vector3 } from 'three'
import { beforeAll, beforeEach, describe, expect, test } from 'vitest'
import scenes from '../../content/tables/scenesInfo.json'
import { CollisionGroup } from '../core/names/CollisionGroup'
import { Vec3 } from '../core/space/Vec3'
import { DOORS } from '../data/tables/CfgMgr'
import { Chance } from '../engine/Chance'
import { TICK_MS } from '../engine/GameTimer'
import { type NodeRuntime, run, startNode } from '../engine/node/startNode'
import type { NavMeshFile } from './NavGeometry'
import { NavMeshMgr } from './NavMeshMgr'
import { NavPath } from './NavPath'
import { RayCastMgr } from './RayCastMgr'

const ZONE = 'town'
const FILE = 'cfg/navMesh/1_NavMesh'

const doorFile = (door: number) => `${FILE}_${String(door).padStart(2, '0')}.json`
const doorNumbers = Array.from({ length: DOORS }, (_, i) => i + 1)

let engine: NodeRuntime
let nav: NavMeshMgr

function load(): void {
  // Doors come first: loading the ground as map 101 looks up their passages and takes them out. A
  // door unknown by then would leave its passage behind as open ground.
  for (const door of doorNumbers) nav.loadDoorMeshJson(doorFile(door), door)
  nav.loadNavMeshJson(ZONE, `${FILE}.json`, 101)
}

describe('in the town', () => {
  beforeAll(async () => {
    engine = startNode()
    const models = ['1_NavMeshWall', '1_GatePoint', 'town']
    await engine.loader.load([
      ...models.map((name) => ({ url: `3d/${name}.glb`, type: 'prefab' as const })),
      ...[`${FILE}.json`, ...doorNumbers.map(doorFile)].map((url) => ({ url, type: 'json' as const })),
    ])
    for (const name of ['1_NavMeshWall', 'town']) engine.prefabs.make(`3d/${name}.glb`)
    nav = new NavMeshMgr()
    load()
  })

  /** Any place on the ground. */
  function somewhere(chance: Chance): Vector3 {
    // `lastG` lacks the passages of closed doors, so no place is picked in a doorway.
    const { faces, vertices } = nav.lastG
    const { a, b, c } = faces[Math.floor(chance.next() * faces.length)] as (typeof faces)[number]
    // Two sorted cuts between 0 and 1 give three weights that add up to 1, and so a point within
    // the triangle: cuts at 0.2 and 0.7 make weights of 0.2, 0.5 and 0.3.
    const [one, two] = [chance.next(), chance.next()].sort((x, y) => x - y) as [number, number]
    return new Vector3()
      .addScaledVector(vertices[a] as Vector3, one)
      .addScaledVector(vertices[b] as Vector3, two - one)
      .addScaledVector(vertices[c] as Vector3, 1 - two)
  }

  test('between any two places leads a path that no wall and no closed door crosses', () => {
    // The fixed seed gives the same 500 pairs on each run, so that a failure can be repeated.
    const chance = new Chance(5)
    const rays = new RayCastMgr()
    const knee = (point: Vector3) => point.clone().setY(point.y + 0.4)
    for (let i = 0; i < 500; i++) {
      const [start, target] = [somewhere(chance), somewhere(chance)]
      const path = nav.findPath(true, start, target)
      expect([path.success, path.endsAtDoor]).toEqual([true, false])
      // Not compared exactly, because `findPath` drops a last point that lies within 0.01 of an
      // earlier one.
      expect(path.pathPoints.at(-1)?.distanceTo(target)).toBeLessThan(0.01)
      for (let k = 1; k < path.pathPointNum; k++) {
        const [from, to] = [path.pathPoints[k - 1] as Vector3, path.pathPoints[k] as Vector3]
        const wall = rays.rayCastFromTo(
          knee(from),
          knee(to),
          CollisionGroup.AllWall,
          RayCastMgr.wallMask(from.y),
        )
        expect(wall.succeeded, `from ${from.toArray()} to ${to.toArray()}`).toBe(false)
      }
      path.recover()
    }
  })

  test('a path leads through an open door, the long way round a closed one, up to the second storey', () => {
    const upstairs = nav.lastG.vertices.find(({ y }) => y > 5) as Vector3
    for (const door of doorNumbers) {
      const { OutSide, InSide } =
        scenes['1_GatePoint'][`broken_${String(door).padStart(2, '0')}` as 'broken_01']
      const outside = new Vector3().fromArray(OutSide.position)
      const inside = new Vector3().fromArray(InSide.position)
      const apart = outside.distanceTo(inside)
      const way = (passesDoors = false) =>
        nav.findPath(true, outside, inside, undefined, passesDoors).distance
      // The two places face each other across the door, so a way much longer than the straight
      // line proves a detour, and one at most 5% longer proves the passage was used.
      expect(way()).toBeGreaterThan(5 * apart)
      // Ghosts do not mind.
      expect(way(true)).toBeLessThan(1.05 * apart)
      nav.addNavMeshJson(ZONE, door)
      const faces = nav.lastG.faces.length
      // Opening a door that is open already must not put its triangles into the ground twice.
      nav.addNavMeshJson(ZONE, door)
      expect(nav.lastG.faces.length).toBe(faces)
      expect(way()).toBeLessThan(1.05 * apart)
      // Closed again before the next door's turn, whose detour could otherwise be cut short
      // through this one.
      nav.removeNavMeshJson(ZONE, door)
      expect(way()).toBeGreaterThan(5 * apart)
      expect(nav.findPath(true, outside, upstairs).pathPoints.at(-1)?.y).toBeGreaterThan(5)
    }
  })
})

/**
 * Two rooms of 4 by 2 units with a door of 2 by 2 between them, and a third that nothing joins. Each file tells
 * its faces in another way.
 */
const ROOMS: Record<string, NavMeshFile> = {
  'cfg/rooms.json': {
    vertices: [0, 4, 5, 6, 10, 20, 22].flatMap((x) => [x, 0, 0, x, 0, 2]),
    uvs: [[], [0, 0]],
    faces: [
      // Two quads with a material, then triangles with texture coordinates and normals.
      ...[3, 0, 1, 3, 2, 7],
      ...[3, 6, 7, 9, 8, 7],
      ...[2, 4].flatMap((at) => [
        42,
        at,
        at + 1,
        at + 3,
        0,
        0,
        0,
        0,
        0,
        0,
        0,
        42,
        at,
        at + 3,
        at + 2,
        0,
        0,
        0,
        0,
        0,
        0,
        0,
      ]),
      ...[0, 10, 11, 13, 0, 10, 13, 12],
    ],
  },
  'cfg/door.json': {
    vertices: [4, 5, 6].flatMap((x) => [x, 0, 0, x, 0, 2]),
    faces: [0, 0, 1, 3, 0, 0, 3, 2, 0, 2, 3, 5, 0, 2, 5, 4],
  },
}

describe('between two rooms', () => {
  const at = (x: number, z = 1) => new Vector3(x, 0, z)
  const pointsOf = (path: NavPath) => path.pathPoints.map(({ x }) => Number(x.toFixed(2)))

  beforeEach(() => {
    engine = startNode()
    // Replaces the loader's lookup, so the rooms need no files. This must happen before the loads
    // below, which read through it.
    engine.loader.getRes = <T>(url: string) => ROOMS[url] as T
    nav = new NavMeshMgr()
    nav.loadDoorMeshJson('cfg/door.json', 3)
    nav.loadNavMeshJson(ZONE, 'cfg/rooms.json', 101)
  })

  test('who is cut off by a closed door is led to it and told so', () => {
    const ask = (from: number, to: number, passesDoors?: boolean) => {
      const path = nav.findPath(true, at(from), at(to), undefined, passesDoors)
      return [pointsOf(path), path.endsAtDoor, path.targetVec.x]
    }
    // The path ends at x = 4, the middle of the edge between room and passage, while `targetVec`
    // keeps the 9 that was asked for.
    expect(ask(1, 9)).toEqual([[1, 4], true, 9])
    expect(ask(9, 1)).toEqual([[9, 6], true, 1])
    expect(ask(1, 9, true)).toEqual([[1, 9], false, 9])
    const walk = (passesDoors?: boolean) => {
      const place = at(3)
      // Here `at(4, 0)` is a step of 4 along x and not a place. From 3 it would end at 7, but the
      // closed door stops it at 4.
      nav.walk(place, at(4, 0), passesDoors)
      return place.x
    }
    expect([walk(), walk(true)]).toEqual([4, 7])
    // The door has closed on somebody, who leaves on the side on which he stands.
    expect(ask(4.3, 1)).toEqual([[4.3, 4, 1], false, 1])
    expect(ask(5.8, 9)).toEqual([[5.8, 6, 9], false, 9])
    // From 4.3 the nearest ground is the edge at 4, so he counts as standing in the first room and
    // is held at the door, although he is in its passage already.
    expect(ask(4.3, 9)).toEqual([[4.3, 4], true, 9])
    nav.addNavMeshJson(ZONE, 3)
    expect(ask(1, 9)).toEqual([[1, 9], false, 9])
  })

  test('a target beside the ground is moved onto it, unless only the walker may move', async () => {
    nav.startOrderLoop()
    const walker = new Object3D()
    walker.position.set(1, 0, 1)
    const moved = nav.findPointPathASync(at(1), at(2, 5))
    const kept = nav.findDynamicStartPathASync(walker, at(2, 5))
    // Ticks have to pass before the promises are awaited: nothing else answers the queue, and the
    // test would hang.
    await run(3 * TICK_MS)
    expect((await moved).targetVec).toEqual(at(2, 2))
    const path = (await kept) as NavPath
    // The path itself still ends at the ground's edge, z = 2; only `targetVec` stays where it was
    // asked for.
    expect([path.targetVec.z, path.pathPoints.map(({ z }) => z)]).toEqual([5, [1, 2]])
    // The ground nearest to x = 100 is the third room, which ends at x = 22 and is joined to
    // nothing.
    expect(nav.findPath(false, at(1), at(100)).success).toBe(false)
  })

  test('requests are answered one each tick, the oldest first, from where the walker is by then', async () => {
    const walker = new Object3D()
    const other = new Object3D()
    walker.position.set(1, 0, 1)
    other.position.set(3, 0, 1)
    // He looks away from the walker: the way leads ahead of him, but not through the wall before which he stands.
    other.rotation.y = Math.PI / 2
    const answers: [tick: number, path: unknown][] = []
    const note = (path: NavPath | null) => answers.push([engine.timer.tick, path && pointsOf(path)])
    nav.startOrderLoop()
    void nav.findPointPathASync(at(1), at(2)).then(note)
    void nav.findDynamicStartPathASync(walker, at(3)).then(note)
    void nav.findDynamicPathASync(walker, other).then(note)
    void nav.findDynamicPathASync(walker, null).then(note)
    // Moved after the requests were made. The first copied its origin and still starts at 1; those
    // that hold the walker itself start at 2.
    walker.position.x = 2
    await run(5 * TICK_MS)
    // A request that comes to nothing uses up its tick too: the one without a target is answered
    // with null on the fourth.
    expect(answers).toEqual([
      [1, [1, 2]],
      [2, [2, 3]],
      [3, [2, 4]],
      [4, null],
    ])
    // One unit ahead of him would now be 4.5, inside the closed passage, so the point ahead stops
    // at 4 again.
    other.position.x = 3.5
    void nav.findDynamicPathASync(walker, other).then(note)
    await run(TICK_MS)
    // Taking this answer off leaves four in the list, the number that must still be there after
    // the queue is dropped.
    expect(answers.pop()?.[1]).toEqual([2, 4])

    // The match ends: what waits is dropped, and the next one may bring another ground.
    void nav.findPointPathASync(at(1), at(2)).then(note)
    nav.loadNavMeshJson(ZONE, 'cfg/door.json', 100)
    // The load was ignored because a ground is there already: the rooms' ten triangles less the
    // four of the passage make 6.
    expect(nav.lastG.faces.length).toBe(6)
    nav.stopCheck()
    await run(5 * TICK_MS)
    expect(answers.length).toBe(4)
    // As map 100 the ground keeps its door passages, so the door's own mesh can be walked from 4
    // to 6.
    nav.loadNavMeshJson(ZONE, 'cfg/door.json', 100)
    expect(nav.findPath(true, at(4), at(6)).distance).toBe(2)
  })

  test('single faces are taken out and put back, also in the passage of an open door', () => {
    nav.addNavMeshJson(ZONE, 3)
    const walk = () => {
      const place = at(3)
      nav.walk(place, at(4, 0))
      return place.x
    }
    // The first two of the passage's four triangles fill it from x = 4 to 5, so without them the
    // ground ends at 4.
    const sill = nav.lastG.faces.filter(({ index }) => index === 3).slice(0, 2)
    // Each removal rebuilds the zones, and a door counts as open while one of its triangles is
    // left in `lastG`. The half from 5 to 6 thus keeps door 3 open.
    for (const face of sill) nav.removeWhoNavByFace(face)
    expect([nav.removeArr, walk()]).toEqual([sill, 4])
    for (const face of sill) nav.addWhoNavByFace(face)
    expect([nav.removeArr, walk()]).toEqual([[], 7])
  })

  test('a path is walked point by point, and keeps nothing when it is given back', () => {
    const path = nav.findPath(true, at(1), at(3))
    path.appendPoint(Vec3.create().set(3, 0, 2))
    // The `next` fields describe the segment after the current one: here the appended step of 1
    // along z, behind the first segment of 2.
    expect([path.distance, path.nextPathLength, path.nextDirection?.z]).toEqual([3, 1, 1])
    path.nextPoint()
    expect([path.hasNextPoint(), path.curPathTargetPoint?.z, path.distance]).toEqual([true, 2, 3])
    path.nextPoint()
    expect([path.hasNextPoint(), path.curPathTargetPoint]).toEqual([false, undefined])
    path.recover()
    const next = NavPath.create()
    // The pool hands out the object just given back, so values left over by `recover` would show
    // up in the next path.
    expect(next).toBe(path)
    expect([next.success, next.pathPointNum, next.distance, next.targetVec.x]).toEqual([false, 0, 0, 0])
  })
})
