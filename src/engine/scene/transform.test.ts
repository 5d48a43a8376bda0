/*
 * Checks the transform helpers against three.js' own matrices and against directions worked out by
 * hand. Nodes are placed and turned through the helpers, then read back both through them and
 * through `matrixWorld`, so an error made alike in writing and reading would still show. Angles
 * are in degrees, except where three.js' `Euler` is used directly.
 */
import { Euler, Object3D, PerspectiveCamera, Quaternion, Vector3 } from 'three'
import { expect, test } from 'vitest'
import {
  forward,
  localEuler,
  lookRotation,
  right,
  setLocalEuler,
  setWorldEuler,
  setWorldPosition,
  setWorldRotation,
  up,
  worldEuler,
  worldPosition,
  worldRotation,
} from './transform'

/**
 * Compares each part with a tolerance, as sines and square roots do not come out exact.
 */
const near = (x: number, y: number, z: number) => [x, y, z].map((part) => expect.closeTo(part))

/**
 * Two turned ancestors, one of them scaled. The scale is the same along all axes: an uneven one
 * would skew the world matrix, and no plain rotation could then be read from it.
 */
function child(): Object3D {
  const grandparent = new Object3D()
  grandparent.position.set(5, 0, -2)
  grandparent.rotation.set(0.3, 1, 0)
  const parent = new Object3D()
  parent.position.set(1, 2, 3)
  parent.rotation.set(0, -2, 0.4)
  parent.scale.setScalar(2)
  const node = new Object3D()
  grandparent.add(parent)
  parent.add(node)
  return node
}

test('a node stands and turns in the world as it is told, whatever it hangs under', () => {
  const node = child()
  setWorldPosition(node, { x: 1, y: 2, z: 3 })
  setWorldEuler(node, { x: 10, y: 120, z: -30 })
  node.updateWorldMatrix(true, false)
  expect(new Vector3().setFromMatrixPosition(node.matrixWorld).toArray()).toEqual(near(1, 2, 3))
  expect(worldPosition(node, new Vector3()).toArray()).toEqual(near(1, 2, 3))
  expect(worldEuler(node, new Vector3()).toArray()).toEqual(near(10, 120, -30))

  const turn = new Quaternion().setFromEuler(new Euler(1, 2, 3))
  setWorldRotation(node, turn)
  expect(worldRotation(node, new Quaternion()).angleTo(turn)).toBeCloseTo(0)
  expect(node.getWorldQuaternion(new Quaternion()).angleTo(turn)).toBeCloseTo(0)
})

// three.js' own `lookAt` points a camera's -z at the target but any other object's +z. These
// helpers must treat both alike, hence the loop over one of each.
test('cameras and models mean the same by forward, and by looking at something', () => {
  const eye = new Vector3(1, 2, 3)
  const target = new Vector3(4, 2, -1)
  for (const node of [new Object3D(), new PerspectiveCamera()]) {
    expect(forward(node, new Vector3()).toArray()).toEqual(near(0, 0, -1))
    setLocalEuler(node, 0, 90, 0)
    expect(forward(node, new Vector3()).toArray()).toEqual(near(-1, 0, 0))
    expect(right(node, new Vector3()).toArray()).toEqual(near(0, 0, -1))
    expect(up(node, new Vector3()).toArray()).toEqual(near(0, 1, 0))
    lookRotation(eye, target, new Vector3(0, 1, 0), node.quaternion)
    // The target is (3, 0, -4) away, a distance of 5, which gives (0.6, 0, -0.8).
    expect(forward(node, new Vector3()).toArray()).toEqual(near(0.6, 0, -0.8))
  }
})

test('written angles are read back unwrapped, until the node is turned otherwise', () => {
  const node = new Object3D()
  const read = () => localEuler(node, new Vector3()).toArray()
  setLocalEuler(node, 95, -540, 10)
  // A quaternion could not give these back: it knows neither whole turns nor an `x` beyond 90
  // degrees in this order. They come from `node.rotation`, where they were written.
  expect(read()).toEqual(near(95, -540, 10))
  // Writing the quaternion makes three.js work out `rotation` anew, so the remembered angles are
  // gone.
  node.quaternion.setFromAxisAngle(new Vector3(0, 1, 0), Math.PI / 2)
  expect(read()).toEqual(near(0, 90, 0))

  // The turn about the upright axis comes last: a camera that looks down still turns level.
  setLocalEuler(node, -30, 90, 0)
  expect(forward(node, new Vector3()).toArray()).toEqual(near(-Math.cos(Math.PI / 6), -0.5, 0))
  // Reading leaves the rotation alone, to the bit.
  const other = new Object3D()
  // This node still has three.js' default order. Changing the order on its `rotation` would write
  // the quaternion again with rounding, so the angles have to be worked out elsewhere.
  other.quaternion.set(0.1, 0.2, 0.3, 0.9273618495495703)
  const before = other.quaternion.toArray()
  localEuler(other, new Vector3())
  expect(other.quaternion.toArray()).toEqual(before)
})
