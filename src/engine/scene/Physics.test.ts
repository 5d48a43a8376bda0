/*
 * Checks ray casts against mesh and box colliders, by comparison with a plain search and by worked
 * distances. `solid` hangs a node with a collider into a scene, and the tests then move, scale,
 * hide or detach nodes before they cast again. One `hit` is shared by all casts, so its values
 * must be read before the next one.
 */
import { Group, Object3D, Ray, Scene, Triangle, Vector3 } from 'three'
import { expect, test } from 'vitest'
import { Chance } from '../Chance'
import { Physics, RayHit } from './Physics'
import type { ColliderData, TriangleData } from './PrefabTable'

/**
 * Groups are single bits, so that they can be joined with `|` and tested with `&`.
 */
const WALL = 1
const FLOOR = 2
/**
 * Ten units long on purpose: reach is measured in world units, whatever the length of the
 * direction.
 */
const DOWN = new Vector3(0, -10, 0)

const hit = new RayHit()

/** A level square of `size` cells a side, one unit each, around the origin. */
function floor(size: number): TriangleData {
  const positions: number[] = []
  const indices: number[] = []
  for (let z = 0; z <= size; z++)
    for (let x = 0; x <= size; x++) positions.push(x - size / 2, 0, z - size / 2)
  for (let z = 0; z < size; z++) {
    for (let x = 0; x < size; x++) {
      const corner = z * (size + 1) + x
      // Both triangles share the diagonal from `corner` to `corner + size + 2`. With 40 cells a
      // row has 41 corners, so the first cell gives 0, 1, 42 and 0, 42, 41.
      indices.push(corner, corner + 1, corner + size + 2, corner, corner + size + 2, corner + size + 1)
    }
  }
  return { positions, indices }
}

function solid(physics: Physics, data: ColliderData, parent: Object3D = new Scene()): Object3D {
  const node = new Object3D()
  parent.add(node)
  physics.add(node, data)
  return node
}

test('a ray finds the same triangle as a search through all of them, however their node stands', () => {
  const chance = new Chance(5)
  const random = (size: number) => new Vector3(...[0, 0, 0].map(() => (chance.next() - 0.5) * size))
  const corners = Array.from({ length: 600 }, () => {
    const place = random(20)
    return [0, 1, 2].map(() => random(7).add(place))
  }).flat()
  const physics = new Physics()
  const node = solid(physics, {
    group: WALL,
    mesh: { positions: corners.flatMap((corner) => corner.toArray()), indices: corners.map((_, i) => i) },
  })
  // Turned parents and uneven scale make the cast convert distances and normals properly; a node
  // left at the origin would hide mistakes there.
  node.parent?.position.set(3, -1, 4)
  node.parent?.rotation.set(1, 2, 3)
  node.position.set(1, 2, 3)
  node.rotation.set(0.3, 0.2, 0.1)
  node.scale.set(1, 2, 0.5)
  // Needed for the `matrixWorld` read below; the colliders work out their own frames from
  // position, rotation and scale.
  node.updateWorldMatrix(true, false)
  const placed = corners.map((corner) => corner.clone().applyMatrix4(node.matrixWorld))

  let hits = 0
  for (let i = 0; i < 400; i++) {
    const origin = random(30)
    const direction = random(1)
    const length = 4 + 20 * chance.next()
    const ray = new Ray(origin, direction.clone().normalize())
    let nearest = length
    const normal = new Vector3()
    for (let at = 0; at < placed.length; at += 3) {
      const [a, b, c] = placed.slice(at, at + 3) as [Vector3, Vector3, Vector3]
      // `false` lets the reference search meet triangles from behind too, as the cast does.
      const met = ray.intersectTriangle(a, b, c, false, new Vector3())
      if (!met || met.distanceTo(origin) > nearest) continue
      nearest = met.distanceTo(origin)
      Triangle.getNormal(a, b, c, normal)
    }
    const found = physics.rayCast(origin, direction, length, -1, WALL, hit)
    expect(found).toBe(nearest < length)
    if (!found) continue
    hits++
    expect(hit.distance).toBeCloseTo(nearest, 4)
    expect(hit.point.distanceTo(origin)).toBeCloseTo(nearest, 4)
    // The sign depends on the winding of the triangle, so only the line of the normal is compared;
    // the next check covers its side.
    expect(Math.abs(hit.normal.dot(normal))).toBeCloseTo(1)
    expect(hit.normal.dot(direction)).toBeLessThanOrEqual(0)
  }
  // Misses skip the checks above, so enough hits are needed for them to mean anything.
  expect(hits).toBeGreaterThan(100)
})

test('no ray slips through the seams of a floor, from above or from below', () => {
  const physics = new Physics()
  const node = solid(physics, { group: FLOOR, mesh: floor(40) })
  const slipped: string[] = []
  for (const angle of [0, 0.7]) {
    node.rotation.y = angle
    node.updateWorldMatrix(true, false)
    // Corners lie on whole numbers and cell centres on the diagonals, so steps of 0.5 put every
    // ray on a seam or a corner. Stopping at 19 keeps clear of the rim at 20.
    for (let x = -19; x <= 19; x += 0.5) {
      for (let z = -19; z <= 19; z += 0.5) {
        const point = new Vector3(x, 0, z).applyMatrix4(node.matrixWorld)
        for (const side of [1, -1]) {
          // Starts one unit off the floor and reaches half a unit past it. `setY` changes `point`
          // itself, but x and z stay right for the second side.
          const met = physics.rayCast(point.setY(side), new Vector3(0, -side, 0), 1.5, -1, FLOOR, hit)
          if (!met || Math.abs(hit.normal.y - side) > 1e-6) slipped.push(`${x} ${z} ${side}`)
        }
      }
    }
  }
  expect(slipped).toEqual([])
})

test('a collider is where its node is, and only while that is active and in the scene asked for', () => {
  const physics = new Physics()
  const scene = new Scene()
  const group = new Group()
  scene.add(group)
  const door = solid(physics, { group: WALL, box: [0, 1, 0, 2, 2, 0.2] }, group)
  const meets = (x: number) => physics.rayCast(new Vector3(x, 1, 5), new Vector3(0, 0, -1), 9, -1, WALL, hit)
  const places = () => [0, 10, 20, 30].filter(meets)

  expect(places()).toEqual([0])
  // No matrix is updated here: the cast has to notice the move by itself.
  door.position.x = 10
  expect(places()).toEqual([10])
  group.position.x = 10
  expect(places()).toEqual([20])
  const moved = new Group()
  moved.position.x = 20
  scene.add(moved)
  moved.add(door)
  // The door keeps its own 10 and gains 20 from its new parent.
  expect(places()).toEqual([30])

  scene.visible = false
  expect(places()).toEqual([])
  scene.visible = true
  physics.scene = scene
  expect(places()).toEqual([30])
  // Nothing is hidden now, but the topmost node is `moved` and no longer the scene asked for.
  moved.removeFromParent()
  expect(places()).toEqual([])
  // Hung back first, so that the empty result below can only come from the removal.
  scene.add(moved)
  physics.remove(door)
  expect(places()).toEqual([])
})

test('a ray and a collider meet when each is in the other’s groups', () => {
  const physics = new Physics()
  const node = solid(physics, { group: WALL | 8, box: [0, 0, 0, 1, 1, 1] })
  // Replaces the collider that `solid` added, to get hold of the new one.
  const collider = physics.add(node, { group: WALL | 8, box: [0, 0, 0, 1, 1, 1] })
  collider.canCollideWith = 4
  const cases: [group: number, mask: number, met: boolean][] = [
    [4, WALL, true],
    [-1, 8, true],
    [4, FLOOR, false],
    [WALL, WALL, false],
  ]
  // With group 1 and mask 1 the mask fits, but 1 & 4 is 0, so the last case misses.
  for (const [group, mask, met] of cases) {
    expect(physics.rayCast(new Vector3(0, 5, 0), DOWN, 9, group, mask, hit), `${group} ${mask}`).toBe(met)
  }
})

test('boxes are met on the side where a ray comes in, from within where it goes out', () => {
  const physics = new Physics()
  const node = solid(physics, { group: WALL, box: [0, 1, 0, 2, 2, 4] })
  // In the world the box now spans x -2 to 2, y 0 to 4 and z -4 to 4; from y 9 down to its top is
  // 5.
  node.scale.setScalar(2)
  const cases: [
    string,
    from: number[],
    direction: number[],
    length: number,
    distance: number,
    normal: number[],
  ][] = [
    ['from above', [0, 9, 0], [0, -10, 0], 9, 5, [0, 1, 0]],
    ['just within reach', [0, 9, 0], [0, -10, 0], 5, 5, [0, 1, 0]],
    ['out of reach', [0, 9, 0], [0, -10, 0], 4.99, -1, []],
    ['from the side', [5, 1, 0], [-1, 0, 0], 9, 3, [1, 0, 0]],
    ['from within', [0, 1, 0], [0, 0, 3], 9, 4, [0, 0, -1]],
    ['along its top', [-5, 4, 0], [1, 0, 0], 9, 3, [-1, 0, 0]],
    ['past it', [0, 9, 4.1], [0, -1, 0], 9, -1, []],
    ['away from it', [0, 9, 0], [0, 1, 0], 9, -1, []],
    ['without a direction', [0, 9, 0], [0, 0, 0], 9, -1, []],
  ]
  for (const [name, from, direction, length, distance, normal] of cases) {
    const met = physics.rayCast(new Vector3(...from), new Vector3(...direction), length, -1, WALL, hit)
    // A distance of -1 stands for a miss.
    expect(met, name).toBe(distance >= 0)
    if (!met) continue
    expect(hit.distance, name).toBeCloseTo(distance)
    // `closeTo` also accepts the -0 that turning a normal round leaves behind.
    expect(hit.normal.toArray(), name).toEqual(normal.map((part) => expect.closeTo(part)))
  }
})
