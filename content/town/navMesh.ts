import type { Ground } from './ground'
import type { Level } from './level'

/** A triangle with a material, texture coordinates and normals; the game reads its corners only. */
const TRIANGLE = 42
export const GATES = 12

export const navMeshName = (gate: number): string =>
  gate ? `1_NavMesh_${String(gate).padStart(2, '0')}` : '1_NavMesh'

/** The files of the walkable ground: 0 is all of it, 1 to 12 the ground under each gate. */
export function navMeshFile(level: Level, gate: number): object {
  const faces = level.ground.faces.filter((face) => gate === 0 || face.gate === gate)
  const used = [...new Set(faces.flatMap((face) => face.corners))]
  const place = new Map(used.map((vertex, i) => [vertex, i]))
  const vertices = used.flatMap((vertex) => {
    const { x, y, z } = level.floor.vertices[vertex] as Ground['vertices'][number]
    return [x, y, z].map((value) => Math.round(value * 1e4) / 1e4)
  })
  return {
    metadata: {
      formatVersion: 3.1,
      sourceFile: `${navMeshName(gate)}`,
      generatedBy: 'content/town',
      vertices: used.length,
      faces: faces.length,
      normals: 1,
      colors: 0,
      uvs: 1,
      materials: 1,
    },
    scale: 1,
    materials: [{ DbgColor: 15658734, DbgIndex: 0, DbgName: 'ground' }],
    vertices,
    morphTargets: [],
    morphColors: [],
    normals: [0, 1, 0],
    colors: [],
    uvs: [[0, 0]],
    faces: faces.flatMap(({ corners }) => [
      TRIANGLE,
      ...corners.map((corner) => place.get(corner) as number),
      0,
      ...[0, 0, 0],
      ...[0, 0, 0],
    ]),
  }
}
