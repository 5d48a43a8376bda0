import { Euler, MathUtils, Matrix4, type Object3D, Quaternion, type Vector3 } from 'three'

/*
 * Where nodes stand and how they are turned, in degrees and in the order y, x, z. Forward is a node's own
 * -z, for cameras and for everything else. Results are written into the last argument and returned.
 */

type Point = { readonly x: number; readonly y: number; readonly z: number }

const ORDER = 'YXZ'
const euler = new Euler(0, 0, 0, ORDER)
const matrix = new Matrix4()
const turn = new Quaternion()
const asked = new Quaternion()

export function worldPosition<T extends Vector3>(node: Object3D, out: T): T {
  out.copy(node.position)
  for (let parent = node.parent; parent; parent = parent.parent) {
    out.multiply(parent.scale).applyQuaternion(parent.quaternion).add(parent.position)
  }
  return out
}

export function setWorldPosition(node: Object3D, { x, y, z }: Point): void {
  toFrameOf(node.parent, node.position.set(x, y, z))
}

export function worldRotation(node: Object3D, out: Quaternion): Quaternion {
  out.copy(node.quaternion)
  for (let parent = node.parent; parent; parent = parent.parent) out.premultiply(parent.quaternion)
  return out
}

export function setWorldRotation(node: Object3D, rotation: Quaternion): void {
  if (!node.parent) node.quaternion.copy(rotation)
  else node.quaternion.copy(worldRotation(node.parent, turn).invert().multiply(rotation))
}

export function worldEuler<T extends Vector3>(node: Object3D, out: T): T {
  return degrees(euler.setFromQuaternion(worldRotation(node, turn), ORDER), out)
}

export function setWorldEuler(node: Object3D, { x, y, z }: Point): void {
  setWorldRotation(node, rotationOf(x, y, z, asked))
}

/** The angles last written through `setLocalEuler`, also beyond 180 degrees, as long as nobody turned the node otherwise. */
export function localEuler<T extends Vector3>(node: Object3D, out: T): T {
  const { rotation } = node
  return degrees(rotation.order === ORDER ? rotation : euler.setFromQuaternion(node.quaternion, ORDER), out)
}

export function setLocalEuler(node: Object3D, x: number, y: number, z: number): void {
  node.rotation.set(MathUtils.degToRad(x), MathUtils.degToRad(y), MathUtils.degToRad(z), ORDER)
}

/** The rotation by angles in degrees. */
export function rotationOf(x: number, y: number, z: number, out: Quaternion): Quaternion {
  return out.setFromEuler(
    euler.set(MathUtils.degToRad(x), MathUtils.degToRad(y), MathUtils.degToRad(z), ORDER),
  )
}

export function forward<T extends Vector3>(node: Object3D, out: T): T {
  return axis(node, out, 0, 0, -1)
}

export function up<T extends Vector3>(node: Object3D, out: T): T {
  return axis(node, out, 0, 1, 0)
}

export function right<T extends Vector3>(node: Object3D, out: T): T {
  return axis(node, out, 1, 0, 0)
}

/** The rotation whose forward points from `eye` to `target`. */
export function lookRotation(eye: Vector3, target: Vector3, upward: Vector3, out: Quaternion): Quaternion {
  return out.setFromRotationMatrix(matrix.lookAt(eye, target, upward))
}

/** Turns a point of the world into one in the frame of `node`, in place. */
function toFrameOf(node: Object3D | null, out: Vector3): Vector3 {
  if (!node) return out
  toFrameOf(node.parent, out).sub(node.position)
  return out.applyQuaternion(turn.copy(node.quaternion).invert()).divide(node.scale)
}

function axis<T extends Vector3>(node: Object3D, out: T, x: number, y: number, z: number): T {
  out.set(x, y, z)
  return out.applyQuaternion(worldRotation(node, turn))
}

function degrees<T extends Vector3>({ x, y, z }: Euler, out: T): T {
  out.set(MathUtils.radToDeg(x), MathUtils.radToDeg(y), MathUtils.radToDeg(z))
  return out
}
