/*
 * Measures path finding and ray casts in the town twice, with the meshes as loaded and with four
 * times the triangles, which shows how the cost grows with their number. The cut has to reach
 * both: the ray caster gets it through the prefab table, from which the scene is built, and the
 * path finder through a replaced getRes. So the order in measureTown counts: load, cut, build,
 * then measure.
 */
import { Object3D, type Vector3 } from 'three'
import { CollisionGroup } from '../../src/core/names/CollisionGroup'
import { Chance } from '../../src/engine/Chance'
import { startNode } from '../../src/engine/node/startNode'
import type { NodeData, PrefabData, TriangleData } from '../../src/engine/scene/PrefabTable'
import { type NavMeshFile, readNavMesh } from '../../src/ground/NavGeometry'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import { RayCastMgr } from '../../src/ground/RayCastMgr'
import { measure } from './measure'

// The town as it is, and with each triangle of its ground and walls cut into four.

const GROUND = 'cfg/navMesh/1_NavMesh.json'
const SOLIDS = ['1_NavMesh', '1_NavMeshWall', '1_GatePoint', 'town']
/** Faces of a mesh file that have nothing but corners. */
const PLAIN = 0
const WITHOUT_DOORS = 100

function cut({ positions, indices }: TriangleData): TriangleData {
  const all = Array.from(positions)
  const middles = new Map<string, number>()
  // Two triangles at one edge may name its corners in opposite order, so the key puts the smaller
  // index first. Both then get the same new vertex; with one each, their pieces would no longer
  // share an edge and the mesh would fall apart.
  const middleOf = (a: number, b: number): number => {
    const key = a < b ? `${a},${b}` : `${b},${a}`
    let middle = middles.get(key)
    if (middle === undefined) {
      middle = all.length / 3
      for (let i = 0; i < 3; i++) all.push(((all[a * 3 + i] as number) + (all[b * 3 + i] as number)) / 2)
      middles.set(key, middle)
    }
    return middle
  }
  const faces: number[] = []
  for (let i = 0; i < indices.length; i += 3) {
    const [a, b, c] = [indices[i], indices[i + 1], indices[i + 2]] as [number, number, number]
    const [ab, bc, ca] = [middleOf(a, b), middleOf(b, c), middleOf(c, a)]
    // For a lone triangle 0, 1, 2 the middles are 3, 4 and 5, and the faces 0 3 5, 3 1 4, 5 4 2
    // and 3 4 5. All four keep the winding of the old face, so none turns its back.
    faces.push(a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca)
  }
  return { positions: all, indices: faces }
}

/** Cuts the meshes of a node and of all below it. */
function cutNode(node: NodeData): NodeData {
  const { collider, kids } = node
  return {
    ...node,
    kids: kids?.map(cutNode),
    collider: collider?.mesh ? { ...collider, mesh: cut(collider.mesh) } : collider,
  }
}

async function measureTown(isCut: boolean): Promise<void> {
  const { loader, physics, prefabs } = startNode()
  await loader.load([
    { url: GROUND, type: 'json' },
    ...SOLIDS.map((name) => ({ url: `3d/${name}.glb`, type: 'prefab' as const })),
  ])
  if (isCut) {
    const table = SOLIDS.map((name) => [name, prefabs.data(name) as PrefabData] as const)
    prefabs.setTable(
      Object.fromEntries(table.map(([name, data]) => [name, { ...data, root: cutNode(data.root) }])),
    )
  }
  physics.scene = new Object3D().add(...SOLIDS.flatMap((name) => prefabs.make(`3d/${name}.glb`) ?? []))

  const nav = new NavMeshMgr()
  const { vertices, faces } = readNavMesh(loader.getRes<NavMeshFile>(GROUND) as NavMeshFile)
  const ground = cut({
    positions: vertices.flatMap((vertex) => vertex.toArray()),
    indices: faces.flatMap(({ a, b, c }) => [a, b, c]),
  })
  // From here on every address yields the cut ground, so the real file has to be read before this.
  if (isCut) loader.getRes = <T>() => meshFile(ground) as T
  nav.loadNavMeshJson('town', GROUND, WITHOUT_DOORS)
  const size = `among ${nav.lastG.faces.length} triangles`

  // From the western edge to the eastern one.
  const places = [...nav.lastG.vertices].sort((a, b) => a.x - b.x)
  const chance = new Chance(3)
  const pairs = Array.from({ length: 500 }, () => {
    // Starts come from the 50 westernmost vertices, ends from the 50 easternmost, at(-1) to
    // at(-50).
    const place = Math.floor(chance.next() * 50)
    return [places[place], places.at(-1 - Math.floor(chance.next() * 50))] as [Vector3, Vector3]
  })
  let next = 0
  const across = () => {
    const [from, to] = pairs[next++ % pairs.length] as [Vector3, Vector3]
    nav.findPath(true, from, to).recover()
  }
  await measure(`path across the town ${size}`, across)

  const rays = new RayCastMgr()
  const { AllWall, NavMesh } = CollisionGroup
  const origins = Array.from({ length: 1000 }, () => {
    const place = places[Math.floor(chance.next() * places.length)] as Vector3
    return place.clone().setY(place.y + 1)
  })
  const cast = () => {
    rays.ray.origin.copy(origins[next++ % origins.length] as Vector3)
    const angle = next * 2.4
    // Odd counts cast straight down, even ones level. As the number of origins is even, an origin
    // keeps its kind of ray on every pass.
    if (next % 2) rays.ray.direction.set(0, -1, 0)
    else rays.ray.direction.set(Math.sin(angle), 0, Math.cos(angle))
    rays.rayCastSync(AllWall | NavMesh, RayCastMgr.wallMask(rays.ray.origin.y) | NavMesh, 3)
  }
  await measure(`ray of 3 units ${size}`, cast, { calls: 100 })
}

function meshFile({ positions, indices }: TriangleData): NavMeshFile {
  // Corners 5, 7, 9 become 0, 5, 7, 9: the kind of face goes before each three.
  const faces = Array.from(indices).flatMap((corner, i) => (i % 3 === 0 ? [PLAIN, corner] : [corner]))
  return { vertices: Array.from(positions), faces }
}

await measureTown(false)
await measureTown(true)
