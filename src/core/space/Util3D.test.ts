/*
 * Checks the geometry helpers of a match through the one namespace that gathers them. The tests
 * for faces share one right-angled triangle and compare results worked out by hand; those for
 * nodes share a small tree in which some names occur twice. Frames, projection, components,
 * collider groups and debug lines are tried on real three.js objects, and drawn lines are read
 * back from the vertex buffer. The engine is started before each test.
 */
import { BoxGeometry, Color, Mesh, Object3D, PerspectiveCamera, Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { startNode } from '../../engine/node/startNode'
import { componentOf } from '../../engine/scene/components'
import { LineSprite } from '../../engine/scene/LineSprite'
import { Collider } from '../../engine/scene/Physics'
import { Script } from '../../engine/scene/Script'
import { setLocalEuler } from '../../engine/scene/transform'
import { CollisionGroup } from '../names/CollisionGroup'
import { Util3D } from './Util3D'

beforeEach(() => {
  startNode()
})

/**
 * Height comes last and defaults to 0: at(4, -2, 1) is x 4, y 1, z -2.
 */
const at = (x: number, z: number, y = 0) => new Vector3(x, y, z)
const near = (vector: Vector3) => vector.toArray().map((part) => expect.closeTo(part))

// A face with a right angle, higher at each corner.
const A = at(0, 0, 1)
const B = at(10, 0, 2)
const C = at(0, 10, 3)
/**
 * The corners A, B and C as x and z in turn, without their heights.
 */
const FACE = [0, 0, 10, 0, 0, 10] as const

test('a point on a face or a little beside it counts as on it', () => {
  const cases: [string, x: number, z: number, roughly: boolean, strictly: boolean][] = [
    ['inside', 2, 3, true, true],
    ['on an edge', 5, 0, true, true],
    ['at a corner', 10, 0, true, true],
    ['a hair outside', 5, -0.0005, true, true],
    ['a little outside', 5, -0.05, true, false],
    ['well outside', 5, -1, false, false],
    ['far away', 500, 300, false, false],
  ]
  for (const [name, x, z, roughly, strictly] of cases) {
    expect(Util3D.isInTriangel(...FACE, x, z), name).toBe(roughly)
    expect(Util3D.isInTriangel1(...FACE, x, z), name).toBe(strictly)
    // Only the row at z = -0.0005 parts these two: the strict test still forgives a hair, this one
    // forgives nothing, though the edge itself counts as inside.
    expect(Util3D.inTriangle(x, z, ...FACE), name).toBe(strictly && z >= 0)
  }
  // Any point near a tiny face lies on it.
  expect(Util3D.isInTriangel(0, 0, 0.5, 0, 0, 0.5, 0.9, 0.9)).toBe(true)
})

test('a point off the mesh goes to the nearest place on a face’s border', () => {
  // Where a perpendicular meets a slanting edge or the one along x, the result keeps the height of
  // the point: (8, 8) goes to (5, 5) at height 3. The edge along z gives its middle instead, with
  // the mean height of its ends, (1 + 3) / 2 = 2. Even a point inside is moved to the border.
  const cases: [string, p: Vector3, expected: Vector3][] = [
    ['beside the edge along x', at(4, -2, 1), at(4, 0, 1)],
    ['beside the slanting edge', at(8, 8, 3), at(5, 5, 3)],
    ['beside the edge along z: its middle', at(-2, 3, 1), at(0, 5, 2)],
    ['beyond a corner', at(15, -3, 2), B],
    ['inside', at(4, 1, 1), at(4, 0, 1)],
  ]
  for (const [name, p, expected] of cases) {
    const found = Util3D.isBestNearToPoint(A, B, C, p)
    expect(found.toArray(), name).toEqual(near(expected))
    // Compared by identity: the result may equal a corner but must not be that very vector, or
    // changing it would move the mesh.
    expect([A, B, C], name).not.toContain(found)
  }
})

test('a door lies over the faces that its circle touches', () => {
  // The first answer is about corners: one inside the circle is enough, and a distance equal to
  // the radius is too far. The second is about edges, and needs the foot of the perpendicular to
  // fall between the ends. Around (-1, -1) with radius 2, corner A is about 1.41 away, but both
  // near edges end before their foot.
  const touches = (p: Vector3, radius: number) => [
    Util3D.isAllPointInCircle(A, B, C, p, radius),
    Util3D.judgeCircleAndTriangle(A, B, C, p, radius),
  ]
  expect(touches(at(5, -1, 1), 2)).toEqual([false, true])
  expect(touches(at(5, -1, 1), 0.9)).toEqual([false, false])
  expect(touches(at(-1, -1, 1), 2)).toEqual([true, false])
  expect(touches(at(-1, 0, 1), 1)).toEqual([false, false])
  expect(touches(A, 1)).toEqual([true, false])
})

test('tools for triangles', () => {
  const p = at(2, 2, 7)
  const normal = new Vector3()
  Util3D.planeNormal(at(0, 0), at(0, 2), at(2, 0), normal)
  // The normal is not brought to length 1: its 4 is twice the area of the triangle.
  expect(normal.toArray()).toEqual([0, 4, 0])
  expect(Util3D.pointToPlaneDistance(at(0, 0), at(0, 2), at(2, 0), p)).toBe(7)
  // The point (9, 9) lies outside the triangle but in its plane, which is all that counts here.
  expect([Util3D.isCoplanar(at(0, 0), at(0, 2), at(2, 0), at(9, 9)), Util3D.isCoplanar(A, B, C, p)]).toEqual([
    1, 0,
  ])
  expect(Util3D.pointInTriangle3D(at(0, 0), at(0, 9), at(9, 0), at(2, 2))).toBe(true)
  expect(Util3D.pointInTriangle3D(at(0, 0), at(0, 9), at(9, 0), at(5, 5))).toBe(false)
  expect([Util3D.isTriangle(A, B, C), Util3D.isTriangle(at(0, 0), at(1, 1), at(3, 3))]).toEqual([true, false])
  // The point is at height 0 and the edge above height 1, so 1.1 suffices only if the distance is
  // taken level.
  expect(Util3D.isNearTriangleEdge(A, B, C, at(5, -1), 1.1)).toBe(true)
  expect(Util3D.isNearTriangleEdge(A, B, C, at(3, 3), 1)).toBe(false)
  const square = [
    [0, 0],
    [4, 0],
    [4, 4],
    [0, 4],
  ] as const
  expect(Util3D.getPolygonCentroid(square).toArray()).toEqual([2, 2])
  // Who holds a point is not asked again, whatever the next point is.
  expect(Util3D.isPointInTriangleModel(A, B, C, at(99, 99))).toBe(false)
  expect(Util3D.isPointInTriangleModel(A, B, C, at(1, 1))).toBe(true)
  // The corners come in another order, and the remembered answer must still hold.
  expect(Util3D.isPointInTriangleModel(C, A, B, at(99, 99))).toBe(true)
})

test('a bullet measures what it meets in its own frame, z ahead and without scale', () => {
  const bullet = new Object3D()
  bullet.position.set(10, 1, 0)
  bullet.scale.setScalar(3)
  setLocalEuler(bullet, 0, 90, 0)
  // Turned by 90 degrees, a model looks along +x.
  const ahead = at(12, 0, 1)
  // The target is 2 ahead along the bullet's turned z axis. If the scale of 3 had a part in it,
  // the result would be 2 / 3.
  expect(Util3D.InverseTransformPoint(bullet, ahead).toArray()).toEqual(near(new Vector3(0, 0, 2)))
  expect(Util3D.TransformPoint(bullet, new Vector3(0, 0, 2)).toArray()).toEqual(near(ahead))
  // A point at the bullet's own place has no direction, and the result is NaN, which a caller has
  // to reckon with.
  expect(Util3D.InverseTransformPoint(bullet, bullet.position).x).toBeNaN()
  expect(Util3D.VectorAngle(at(1, 0), at(-3, 0))).toBe(180)
})

test('a model’s place on the stage is that of its point', () => {
  const camera = new PerspectiveCamera(60, 1, 0.1, 50)
  const sprite = new Object3D()
  sprite.position.set(0, 0, -5)
  const { x, y, w } = Util3D.spriteToScreen(sprite, camera)
  const { width, height } = startNode().stage
  expect([x, y, w]).toEqual([width / 2, height / 2, 5].map((part) => expect.closeTo(part)))
  // The camera looks along -z, so z = 5 is behind it; the sign of w tells this.
  expect(Util3D.pointToScreen(at(0, 5), camera).w).toBeLessThan(0)
})

function tree(): Object3D {
  const node = (name: string, ...children: Object3D[]) => {
    const made = new Object3D()
    made.name = name
    for (const child of children) made.add(child)
    return made
  }
  // The x under deep comes first although the one under b is less deep, because the whole tree of
  // a is searched before b. The inner c shows that a child wins over its own descendants.
  return node('top', node('a', node('deep', node('x'))), node('b', node('x')), node('c', node('c')))
}

test('nodes are found below, a child before what is deeper, an earlier tree before a later one', () => {
  const top = tree()
  expect(Util3D.getChildByName(top, 'x')?.parent?.name).toBe('deep')
  expect(Util3D.getChildByName(top, 'c')?.parent).toBe(top)
  expect([Util3D.getChildByName(top, 'top'), Util3D.getChildByName(top, 'y')]).toEqual([null, null])
  expect(Util3D.isChild(top, Util3D.getChildByName(top, 'x')?.id as number)).toBe(true)
  expect(Util3D.isChild(top.children[1] as Object3D, top.id)).toBe(false)
})

class Spinner extends Script {}

test('components are given once, found below and taken away; collider groups stop at the topmost collider', () => {
  const top = tree()
  const [a, b] = top.children as [Object3D, Object3D]
  const deep = a.children[0] as Object3D
  Util3D.addComponentOnce(b, Spinner)
  const spinner = Util3D.getComponet(top, Spinner)
  Util3D.addComponentOnce(b, Spinner)
  expect(spinner?.owner).toBe(b)
  // A single removal leaves nothing to find, which proves that the second adding above made no
  // second component.
  Util3D.removeComponent(b, Spinner)
  expect(Util3D.getComponet(top, Spinner)).toBeNull()

  const mesh = new Mesh(new BoxGeometry())
  b.add(mesh)
  Util3D.addBoxCollider(a)
  Util3D.addBoxCollider(deep)
  Util3D.addMeshColliders(top)
  Util3D.setColliderMsg(top, CollisionGroup.AllFilter, CollisionGroup.SolidGroup)
  const groups = [a, deep, mesh].map((node) => componentOf(node, Collider)?.group)
  // The collider of deep lies below that of a and keeps its default group; the mesh has no
  // collider above it and is reached.
  expect(groups).toEqual([CollisionGroup.SolidGroup, CollisionGroup.Default, CollisionGroup.SolidGroup])
  Util3D.setCastShadow(top, true)
  expect([mesh.castShadow, mesh.receiveShadow]).toEqual([true, false])
})

test('debug lines show what they should, and nothing without a line sprite', () => {
  const red = new Color('red')
  // Each line takes two vertices in the buffer, so line n has its ends at 2n and 2n + 1.
  const ends = (lines: LineSprite) =>
    Array.from({ length: lines.lineCount * 2 }, (_, i) =>
      new Vector3().fromBufferAttribute(lines.geometry.getAttribute('position'), i),
    )
  const lines = new LineSprite(100)
  // A sector of 60 degrees for a role that looks along +z: all of it lies ahead of the model.
  const reported = new Vector3(0, 0, -1)
  Util3D.drawPie(lines, reported, 5, 30, red)
  expect(reported.z).toBe(1)
  // One line for the direction, two for the sides, and six chords of 10 degrees from -30 to 30.
  expect(lines.lineCount).toBe(9)
  expect(ends(lines).every(({ z }) => z >= 0)).toBe(true)
  expect(Math.max(...ends(lines).map(({ z }) => z))).toBeCloseTo(5)

  Util3D.removeLiness(lines)
  const model = new Object3D()
  model.position.set(0, 10, 0)
  model.add(new Mesh(new BoxGeometry(2, 2, 2)))
  Util3D.linearModel(model, lines, red)
  // A box has 12 triangles, and each draws its three edges, shared ones included.
  expect(lines.lineCount).toBe(36)
  expect(Math.min(...ends(lines).map(({ y }) => y))).toBe(9)
  // What does not fit is left out.
  for (let i = 0; i < 3; i++) Util3D.drawCircle(lines, 1, 32, red)
  // The box and three circles would come to 36 + 3 * 32 = 132 lines.
  expect(lines.lineCount).toBe(100)
  expect(() => Util3D.drawCircle(null)).not.toThrow()
})
