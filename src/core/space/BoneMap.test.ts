/*
 * Checks on small hand-built node trees how bones are gathered and found by name, and how a pose
 * passes from one model to another. Both tests get their trees from one builder, so two copies
 * share the same bone names.
 */
import { Object3D, Vector3 } from 'three'
import { expect, test } from 'vitest'
import { BoneMap } from './BoneMap'

function model(): BoneMap {
  const node = (name: string, ...children: Object3D[]) => {
    const made = new Object3D()
    made.name = name
    for (const child of children) made.add(child)
    return made
  }
  // Two bones are called twin. The one under leg is read last, so it replaces the other in the
  // lookup, while both stay in the list of names.
  const top = node('hip', node('arm', node('twin')), node('leg', node('twin')))
  const map = new BoneMap()
  map.initSp(node('model', node('skeleton', top, node('eye')), node('body')))
  return map
}

test('bones are found by name, and what is none stands for the model', () => {
  const map = model()
  expect(map.Bkeys).toEqual(['hip', 'arm', 'twin', 'leg', 'twin'])
  expect(map.getBoneByName('twin').parent?.name).toBe('leg')
  expect([map.getBoneByName('eye'), map.getBoneByName('body')]).toEqual([map.sp, map.sp])
  map.sp.position.set(1, 0, 0)
  map.getBoneByName('arm').position.set(0, 2, 0)
  expect(map.readBonePosByName('arm', new Vector3()).toArray()).toEqual([1, 2, 0])
  expect(map.readBonePosByName('wing', new Vector3()).toArray()).toEqual([1, 0, 0])
})

test('a copy of a model takes over where it stands and how', () => {
  const [live, copy] = [model(), model()]
  // The copy has no parent, so the world place 5 + 1 = 6 becomes its own position.
  const carrier = new Object3D()
  carrier.position.set(5, 0, 0)
  carrier.add(live.sp)
  live.sp.position.set(1, 0, 0)
  live.sp.scale.setScalar(2)
  live.getBoneByName('arm').rotation.set(0.1, 0.2, 0.3)
  live.getBoneByName('twin').position.set(0, 3, 0)
  live.cloneTo(copy)
  // Later moves of the one do not reach the other.
  live.getBoneByName('twin').position.y = 9
  expect(copy.sp.position.toArray()).toEqual([6, 0, 0])
  expect(copy.sp.scale.x).toBe(2)
  // The angle comes back out of a quaternion, hence only close to 0.2.
  expect(copy.getBoneByName('arm').rotation.y).toBeCloseTo(0.2)
  expect(copy.getBoneByName('twin').position.y).toBe(3)
})
