import { type BufferGeometry, Mesh, type Object3D, Vector3 } from 'three'
import { ConvexGeometry } from 'three/addons/geometries/ConvexGeometry.js'
import { engine } from '../../engine/engine'
import {
  type Component,
  type ComponentClass,
  componentOf,
  findComponent,
  removeComponent,
} from '../../engine/scene/components'
import { Collider } from '../../engine/scene/Physics'
import type { TriangleData } from '../../engine/scene/PrefabTable'
import { addScript, type Script, type ScriptClass } from '../../engine/scene/Script'
import { CollisionGroup } from '../names/CollisionGroup'

/* Nodes and what hangs on them, through whole trees. */

export { removeComponent }

const WORLD_VERTEX_SIGN = 'worldVertex'

/** The node below of that name: a direct child, else the first in the children's trees. */
export function getChildByName(node: Object3D, name: string): Object3D | null {
  const own = node.children.find((child) => child.name === name)
  if (own) return own
  for (const child of node.children) {
    const found = getChildByName(child, name)
    if (found) return found
  }
  return null
}

/** The first collider, animator or script of that class at the node or below. */
export function getComponet<T extends Component>(node: Object3D, type: ComponentClass<T>): T | null {
  return findComponent(node, type)
}

export function addComponentOnce(node: Object3D, type: ScriptClass<Script>): void {
  if (!componentOf(node, type)) addScript(node, type)
}

/** Sets the groups of the topmost colliders; those below one keep theirs. */
export function setColliderMsg(node: Object3D, canCollideWith: number, group: number): void {
  const collider = componentOf(node, Collider)
  if (!collider) {
    for (const child of node.children) setColliderMsg(child, canCollideWith, group)
    return
  }
  collider.canCollideWith = canCollideWith
  collider.group = group
}

export function isChild(node: Object3D, id: number): boolean {
  return node.id === id || node.children.some((child) => isChild(child, id))
}

export function addBoxCollider(node: Object3D): void {
  engine.physics.add(node, { group: CollisionGroup.Default, box: [0, 0, 0, 0.85, 0.8, 0.6] })
}

/** Gives every mesh a collider in the shape of its hull. */
export function addMeshColliders(node: Object3D): void {
  if (!(node instanceof Mesh)) {
    for (const child of node.children) addMeshColliders(child)
  } else if (!componentOf(node, Collider)) {
    const hull = new ConvexGeometry(verticesOf(node.geometry))
    engine.physics.add(node, { group: CollisionGroup.Default, mesh: trianglesOf(hull) })
  }
}

export function setRecieveShadow(node: Object3D, on: boolean): void {
  node.traverse((each) => {
    if (each instanceof Mesh) each.receiveShadow = on
  })
}

export function setCastShadow(node: Object3D, on: boolean): void {
  node.traverse((each) => {
    if (each instanceof Mesh) each.castShadow = on
  })
}

/** The corners of all triangles in the world; the vectors come from the pool. */
export function getWorldVertices(mesh: Mesh): Vector3[] {
  mesh.updateWorldMatrix(true, false)
  const { positions, indices } = trianglesOf(mesh.geometry)
  return Array.from(indices, (corner) =>
    engine.pool
      .take(WORLD_VERTEX_SIGN, () => new Vector3())
      .fromArray(positions as number[], corner * 3)
      .applyMatrix4(mesh.matrixWorld),
  )
}

let cachedMesh = -1
let cachedNormals: Vector3[] = []

/** The normals at the corners of all triangles, kept for the mesh that was asked for last. */
export function getMeshVertexCache(mesh: Mesh): readonly Vector3[] {
  if (mesh.id === cachedMesh) return cachedNormals
  const { normal } = mesh.geometry.attributes
  const { indices } = trianglesOf(mesh.geometry)
  cachedMesh = mesh.id
  cachedNormals = normal ? Array.from(indices, (at) => new Vector3().fromBufferAttribute(normal, at)) : []
  return cachedNormals
}

function verticesOf(geometry: BufferGeometry): Vector3[] {
  const { position } = geometry.attributes
  if (!position) return []
  return Array.from({ length: position.count }, (_, i) => new Vector3().fromBufferAttribute(position, i))
}

/** The triangles of a mesh as plain numbers, however it keeps them. */
export function trianglesOf(geometry: BufferGeometry): TriangleData {
  const vertices = verticesOf(geometry)
  return {
    positions: vertices.flatMap((vertex) => vertex.toArray()),
    indices: geometry.index?.array ?? vertices.map((_, i) => i),
  }
}
