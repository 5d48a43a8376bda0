/*
 * Builds small grounds by hand and checks the ways found over them. Most are fans of triangles
 * around one corner, where a wedge without ground forces the way to bend; another sets separate
 * triangles beside and above each other to test grouping. What the finder remembers of its last
 * path is read after each search, and finally handed to the mesh manager together with the path.
 */
import { Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { GlobalSetting, resetSettings } from '../../core/GlobalSetting'
import { startNode } from '../../engine/node/startNode'
import { NavGeometry } from '../NavGeometry'
import { NavMeshMgr } from '../NavMeshMgr'
import { PathFinder } from './PathFinder'

// One test changes a global setting, which must not reach the next.
beforeEach(() => {
  resetSettings()
  startNode()
})

/** Triangles around a corner of a wall, at 0, 0: from its one side over the places of `ring` to the other. */
function aroundCorner(ring: [x: number, z: number][]): { finder: PathFinder; ground: NavGeometry } {
  // The corner is vertex 0 and shared by all triangles; n places in `ring` make n - 1 of them.
  const vertices = [[0, 0] as const, ...ring].map(([x, z]) => new Vector3(x, 0, z))
  const ground = new NavGeometry(
    vertices,
    ring.slice(1).map((_, i) => ({ a: 0, b: i + 1, c: i + 2 })),
  )
  const finder = new PathFinder()
  finder.setZoneData('zone', PathFinder.createZone(ground))
  return { finder, ground }
}

const THREE: [number, number][] = [
  [-4, -2],
  [-4, 4],
  [4, 4],
  [4, -2],
]
/**
 * Both lie just inside the outer triangles. The straight line between them leaves the ground where
 * x is between -2.4 and 2.4.
 */
const start = new Vector3(-3, 0, -1.2)
const target = new Vector3(3, 0, -1.2)
const flat = (points: readonly Vector3[] | null) => points?.map(({ x, z }) => [x, z])

test('the shortest way bends at the corners of the ground; with a margin, around them', () => {
  const { finder } = aroundCorner(THREE)
  expect(finder.getnearFace()).toBeNull()
  expect(flat(finder.findPath(start, target, 'zone', 0))).toEqual([
    [0, 0],
    [3, -1.2],
  ])
  expect(flat(finder.isPoint)).toEqual([[0, 0]])
  // Two edges are crossed at the corner, each recorded with its far end and the triangle that is
  // left there.
  expect(finder.getnearFace()?.map(([other, , faceIds]) => [other.x, faceIds])).toEqual([
    [-4, [0, 1, 2]],
    [4, [0, 2, 3]],
  ])
  // Toward -4, 4 the nearer wall has a sine of about 0.95, so the portal starts 0.3 / 0.95 = 0.316
  // from the corner. The bound leaves a little for rounding.
  const walk = finder.findWalk(start, target, 'zone', 0, 0.3) as Vector3[]
  for (const point of walk) expect(point.length()).toBeGreaterThan(0.299)

  // Through all edges, and within one triangle.
  for (const [from, to] of [
    [new Vector3(-3, 0, 2), new Vector3(3, 0, 2)],
    [start, new Vector3(-3, 0, 0)],
  ] as const) {
    expect(flat(finder.findPath(from, to, 'zone', 0))).toEqual(flat([to]))
    expect(finder.getnearFace()).toEqual([])
  }
})

test('a point belongs to the triangle that holds it on its storey, else to the nearest', () => {
  // One large triangle beside the centre of a small one that nothing joins, and a floor above.
  const places = [
    [0, 0, 0],
    [20, 0, 0],
    [0, 0, 20],
    [1, 0, -1],
    [2, 0, -1],
    [1, 0, -2],
    [0, 4, 0],
    [20, 4, 0],
    [0, 4, 20],
  ]
  const finder = new PathFinder()
  const faces = [0, 3, 6].map((a) => ({ a, b: a + 1, c: a + 2 }))
  finder.setZoneData(
    'zone',
    PathFinder.createZone(
      new NavGeometry(
        places.map((place) => new Vector3().fromArray(place)),
        faces,
      ),
    ),
  )
  const groupOf = (x: number, y: number, z: number, check = true) =>
    finder.getGroup('zone', new Vector3(x, y, z), check)
  // Without the check the small triangle wins, its centre being about 1.5 away and the large one's
  // over 8. At height 3.8 only the upper floor is within 1.8.
  expect([groupOf(1, 0, 0.1), groupOf(1, 0, 0.1, false), groupOf(1, 3.8, 0.1)]).toEqual([0, 1, 2])
  // On no triangle the nearest centre decides, but at z = -80 even that is farther than 50.
  expect([groupOf(1, 0, -0.5), groupOf(0, 0, -80), finder.getGroup('none', start)]).toEqual([1, null, null])
})

test('corners of a path are taken off the corners of the ground', () => {
  const nav = new NavMeshMgr()
  const repaired = (ring: [number, number][]) => {
    const { finder, ground } = aroundCorner(ring)
    nav.lastG = ground
    // The search has to come first, as `getnearFace` reads what it left behind.
    const points = finder.findPath(start, target, 'zone', 0) ?? []
    // The last point is the target, which is of no interest here.
    return flat(nav.checkWhereBian(points, finder.getnearFace() ?? []))?.slice(0, -1)
  }
  const two: [number, number][] = [
    [-4, -2],
    [0, 4],
    [4, -2],
  ]
  const five: [number, number][] = [
    [-4, -2],
    [-4, 2],
    [-2, 4],
    [2, 4],
    [4, 2],
    [4, -2],
  ]
  // The new points lie a quarter of the way along crossed edges: 0, 4 gives 0, 1. With two crossed
  // edges both get one, with four only the first.
  expect([THREE, two, five].map(repaired)).toEqual([
    [
      [-1, 1],
      [1, 1],
    ],
    [[0, 1]],
    [[-1, 0.5]],
  ])
  GlobalSetting.erdai = true
  expect(repaired(THREE)).toEqual([[-1, 1]])
})
