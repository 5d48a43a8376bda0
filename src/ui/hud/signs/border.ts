import { type Object3D, type PerspectiveCamera, Vector3, Vector4 } from 'three'
import { Util3D } from '../../../core/space/Util3D'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import type { Point } from '../../../engine/display/PlacedNode'
import { forward } from '../../../engine/scene/transform'

/** Signs keep so far from the edges. */
export const INSET = 50

const ahead = new Vector3()
const point = new Vector3()
const seen = new Vector4()

/** How far to the right of where the camera looks `to` lies from `from`, in radians: a half turn is behind. */
export function angleTo(to: Object3D, from: Object3D, camera: PerspectiveCamera): number {
  forward(camera, ahead)
  const x = to.position.x - from.position.x
  const z = to.position.z - from.position.z
  return Math.atan2(ahead.x * z - ahead.z * x, ahead.x * x + ahead.z * z)
}

/** Where a sign for a direction lies on the border of a node. `reach` is how far it may go from the middle. */
export function placeOnBorder(angle: number, reach: number, { width, height }: DisplayNode): Point {
  return within(width / 2 + Math.sin(angle) * reach, height / 2 - Math.cos(angle) * reach, width, height)
}

/** Where a point above a role is seen in a node; false behind the camera. */
export function placeOf(
  { position }: Object3D,
  height: number,
  camera: PerspectiveCamera,
  node: DisplayNode,
  out: Point,
): boolean {
  point.copy(position).y += height
  Util3D.pointToScreen(point, camera, seen)
  node.globalToLocal(seen, out)
  return seen.w > 0
}

/** The same on the node's border where it lies beyond; null behind the camera. */
export function placeAbove(
  role: Object3D,
  height: number,
  camera: PerspectiveCamera,
  node: DisplayNode,
): Point | null {
  const place = { x: 0, y: 0 }
  if (!placeOf(role, height, camera, node, place)) return null
  return within(place.x, place.y, node.width, node.height)
}

const within = (x: number, y: number, width: number, height: number): Point => ({
  x: Math.min(Math.max(x, INSET), width - INSET),
  y: Math.min(Math.max(y, INSET), height - INSET),
})
