import { Vector3 } from 'three'

/** Corners nearer than this are one. */
const WELDS_A_UNIT = 10_000

export const CORNERS = ['a', 'b', 'c'] as const

export interface NavFace {
  /** Corners, as places among the vertices. */
  a: number
  b: number
  c: number
  /** Number of the door in whose passage the face lies. */
  index?: number
}

/** Triangles that can be walked on. */
export class NavGeometry {
  readonly isGeometry = true

  constructor(
    public vertices: Vector3[] = [],
    public faces: NavFace[] = [],
  ) {}

  cornerOf(face: NavFace, corner: (typeof CORNERS)[number]): Vector3 {
    return this.vertices[face[corner]] as Vector3
  }

  /** Makes corners at the same place one, drops faces that are none then, and answers how many corners went. */
  mergeVertices(): number {
    const known = new Map<string, number>()
    const kept: Vector3[] = []
    const places = this.vertices.map((vertex) => {
      const key = [vertex.x, vertex.y, vertex.z].map((value) => Math.round(value * WELDS_A_UNIT)).join('_')
      let place = known.get(key)
      if (place === undefined) {
        place = kept.push(vertex) - 1
        known.set(key, place)
      }
      return place
    })
    for (const face of this.faces) for (const corner of CORNERS) face[corner] = places[face[corner]] as number
    this.faces = this.faces.filter(({ a, b, c }) => a !== b && b !== c && c !== a)
    const removed = this.vertices.length - kept.length
    this.vertices = kept
    return removed
  }
}

/** A file of the mesh format in which the ground is shipped, as far as the game reads it. */
export interface NavMeshFile {
  vertices: readonly number[]
  /** For each face a type code and what its bits announce. */
  faces: readonly number[]
  uvs?: readonly (readonly number[])[]
}

export function isBitSet(value: number, bit: number): boolean {
  return (value & (1 << bit)) !== 0
}

/** Reads a mesh file. `index` marks the faces of a door's passage. */
export function readNavMesh({ vertices, faces, uvs = [] }: NavMeshFile, index?: number): NavGeometry {
  const geometry = new NavGeometry()
  for (let i = 0; i + 2 < vertices.length; i += 3)
    geometry.vertices.push(new Vector3().fromArray(vertices, i))
  const layers = uvs.filter((layer) => layer.length > 0).length
  for (let at = 0; at < faces.length; ) {
    const type = faces[at++] as number
    const corners = isBitSet(type, 0) ? 4 : 3
    const [a, b, c, d] = faces.slice(at, at + corners) as [number, number, number, number?]
    geometry.faces.push({ a, b, c, index })
    if (d !== undefined) geometry.faces.push({ a, b: c, c: d, index })
    // Material, texture coordinates, normals and colours are of no use here.
    at += corners
    if (isBitSet(type, 1)) at++
    if (isBitSet(type, 3)) at += corners * layers
    if (isBitSet(type, 4)) at++
    if (isBitSet(type, 5)) at += corners
    if (isBitSet(type, 6)) at++
    if (isBitSet(type, 7)) at += corners
  }
  return geometry
}
