import { MathUtils, type Object3D, type PerspectiveCamera, Quaternion, Vector3, Vector4 } from 'three'
import { engine } from '../../engine/engine'
import { forward, right, up, worldPosition, worldRotation } from '../../engine/scene/transform'

/* Points between a node's frame, the world and the stage. */

const place = new Vector3()
const axis = new Vector3()
const offset = new Vector3()
const turn = new Quaternion()

/** A point of the world in the frame of a node, without its scale: z is ahead of a model. The node's own place has none. */
export function InverseTransformPoint(transform: Object3D, point: Vector3): Vector3 {
  worldPosition(transform, place)
  return new Vector3(
    ProjectDistance(point, place, right(transform, axis)),
    ProjectDistance(point, place, up(transform, axis)),
    ProjectDistance(point, place, forward(transform, axis).negate()),
  )
}

/** How far a point lies along an axis; not a number at the origin itself. */
export function ProjectDistance(point: Vector3, origin: Vector3, along: Vector3): number {
  offset.subVectors(point, origin)
  return offset.length() * Math.cos(MathUtils.degToRad(VectorAngle(offset, along)))
}

/** A point in the frame of a node, without its scale, as a point of the world. */
export function TransformPoint(transform: Object3D, point: Vector3): Vector3 {
  return point.clone().applyQuaternion(worldRotation(transform, turn)).add(worldPosition(transform, place))
}

/** In degrees; not a number when one of the two has no length. */
export function VectorAngle(u: Vector3, v: Vector3): number {
  const cosine = u.dot(v) / (u.length() * v.length())
  return MathUtils.radToDeg(Math.acos(Math.min(1, Math.max(-1, cosine))))
}

/** Where a point is seen: x and y on the stage, w above 0 in front of the camera. */
export function pointToScreen(point: Vector3, camera: PerspectiveCamera, out = new Vector4()): Vector4 {
  return engine.scenes.project(point, camera, out)
}

export function spriteToScreen(sprite: Object3D, camera: PerspectiveCamera, out = new Vector4()): Vector4 {
  return pointToScreen(worldPosition(sprite, offset), camera, out)
}
