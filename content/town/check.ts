/*
 * Reads the finished files of the town and tests them against what a match needs; the result is a
 * list of faults in words, empty if none was found. `checkTown` loads the files first and stops
 * there if one fails, since the later steps use them unchecked. It then builds a Floor from the
 * whole ground, compares the gates' meshes with it, and hands ground, tables and walls to the
 * helpers. They all add to the same `faults` array instead of throwing, so one run can report
 * several faults.
 */
import { readJson } from '../../scripts/content/files'
import type { PrefabTable, TriangleData } from '../../src/engine/scene/PrefabTable'
import { TriangleTree } from '../../src/engine/scene/TriangleTree'
import { Floor, type Point } from './Floor'
import { MIDDLE } from './grid'
import { GATES, navMeshName } from './navMesh'
import {
  type Arrival,
  isPortalSeen,
  PEDESTAL_TO_ARRIVAL,
  portalPlaces,
  SOUL_TO_PEDESTAL,
  toArrival,
} from './portal'

type Triple = [number, number, number]

/**
 * Both lists are flat: `vertices` holds x, y, z in turn, `faces` a fixed run of numbers for each
 * triangle.
 */
interface MeshFile {
  vertices: number[]
  faces: number[]
}

/**
 * Of each run only places 1 to 3 are read here, the numbers of the corners. Triangle 2 starts at
 * 22 and has its corners at 23, 24 and 25.
 */
const NUMBERS_A_FACE = 11
/** Corners of a gate's passage and of the whole ground that lie closer are one. */
const SAME = 0.01
/** So many places for the portal leave each match a town of its own. */
const CENTRES = 60

/** On even ground a ghost begins its walk at one of so many first points. */
const PATROL_BEGINNINGS = 10

const point = ([x, y, z]: Triple): Point => ({ x, y, z })
const apart = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y, a.z - b.z)

/** Whether the map's files keep what the rules of a match rely on. */
export function checkTown(): string[] {
  const faults: string[] = []
  // If the callback does not run, the result is undefined in spite of its type. Nothing that was
  // read may be used before `faults` has been looked at below.
  const read = <T>(path: string): T => {
    let found: T | undefined
    readJson(path, faults, (value) => {
      found = value as T
    })
    return found as T
  }
  // Mesh 0 is the whole ground, and each further one the passage of one gate.
  const meshes = Array.from({ length: GATES + 1 }, (_, gate) =>
    read<MeshFile>(`public/res/cfg/navMesh/${navMeshName(gate)}.json`),
  )
  // biome-ignore lint/suspicious/noExplicitAny: the groups of points have many forms, all checked below
  const scenes = read<Record<string, any>>('content/tables/scenesInfo.json')
  const boxes = read<Record<string, { position: Triple }[][]>>('content/tables/boxInfo_101.json')
  const guideBoxes = read<typeof boxes>('content/tables/boxInfo_100.json')
  const areas = read<Record<string, { groupNum: number }>>('content/tables/boxCreate.json')
  const prefabs = read<PrefabTable>('content/prefabs/town.json')
  if (faults.length > 0) return faults

  // Replaces corner numbers by points, for each mesh with its own vertices: corner 4 reads places
  // 12, 13 and 14.
  const triangles = meshes.map(({ vertices, faces }) =>
    Array.from({ length: faces.length / NUMBERS_A_FACE }, (_, i) =>
      faces.slice(i * NUMBERS_A_FACE + 1, i * NUMBERS_A_FACE + 4).map((corner) => ({
        x: vertices[corner * 3] as number,
        y: vertices[corner * 3 + 1] as number,
        z: vertices[corner * 3 + 2] as number,
      })),
    ),
  )
  const whole = triangles[0] as Point[][]
  const { vertices, faces } = meshes[0] as MeshFile
  // Floor finds neighbours by shared corner numbers, so it gets the numbers of the mesh and not
  // the points. Its triangles keep the order of `whole`, which is why an index found there can
  // serve as a face below.
  const floor = new Floor(
    Array.from({ length: vertices.length / 3 }, (_, i) => point(vertices.slice(i * 3, i * 3 + 3) as Triple)),
    whole.map((_, i) => faces.slice(i * NUMBERS_A_FACE + 1, i * NUMBERS_A_FACE + 4) as Triple),
  )

  const passages = new Set<number>()
  for (let gate = 1; gate <= GATES; gate++) {
    for (const triangle of triangles[gate] as Point[][]) {
      // Meshes number their corners separately, so triangles are matched by position. The corners
      // have to come in the same order; a triangle that starts from another corner does not match.
      const same = whole.findIndex((other) =>
        other.every((corner, i) => apart(corner, triangle[i] as Point) <= SAME),
      )
      if (same < 0) faults.push(`${navMeshName(gate)}: a triangle is not in ${navMeshName(0)}`)
      // A triangle that was not found adds -1, which closes nothing, as faces count from 0.
      passages.add(same)
    }
  }
  // The ground must hang together both with the passages and without them, or some part of it
  // could be reached only through a gate.
  for (const [state, pieces] of [
    ['open', floor.pieces()],
    ['closed', floor.pieces((face) => passages.has(face))],
  ] as const) {
    // Pieces count from 0 and closed triangles keep -1, so the highest number plus one is the
    // count. If everything were closed, it would be 0 and be reported too.
    const count = Math.max(...pieces) + 1
    if (count !== 1) faults.push(`with all gates ${state} the ground falls into ${count} pieces`)
  }

  // The box tables are added under their own names, so that the path in a message tells which
  // table is meant.
  checkStanding(floor, { ...scenes, boxInfo_100: guideBoxes, boxInfo_101: boxes }, faults)
  checkBoxes(boxes, areas, faults)
  checkWays(scenes, faults)

  const wall = prefabs['1_NavMeshWall']?.root.kids?.[0]?.collider?.mesh
  if (wall) {
    checkWalls(floor, wall, faults)
    checkPedestals(scenes, boxes, wall, faults)
  } else faults.push('town.json: 1_NavMeshWall has no walls')
  return faults
}

/** Every place that a table names can be stood on. */
function checkStanding(floor: Floor, value: unknown, faults: string[], path = ''): void {
  // Walks through objects and arrays alike, whatever their form, and tests each `position` on the
  // way. Indices become part of the path, as in `1_GatePoint.1.Range`.
  if (typeof value !== 'object' || value === null) return
  const { position } = value as { position?: Triple }
  // `faceAt` takes the height last. Ground less than 1.8 above or below the place counts.
  if (position && floor.faceAt(position[0], position[2], position[1]) < 0) {
    faults.push(`${path}: ${position.join(', ')} is off the ground`)
  }
  for (const [name, inner] of Object.entries(value)) {
    if (name !== 'position') checkStanding(floor, inner, faults, path ? `${path}.${name}` : name)
  }
}

/** Whatever a match draws, nothing stands in anything else, and the portal is seen. */
function checkPedestals(
  // biome-ignore lint/suspicious/noExplicitAny: see above
  scenes: Record<string, any>,
  boxes: Record<string, { position: Triple }[][]>,
  wall: TriangleData,
  faults: string[],
): void {
  const arrival: Arrival = scenes['1_RoleBornRange']
  const pedestals = Object.values<{ position: Triple }>(scenes['1_StatuePoint']).map(({ position }) =>
    point(position),
  )
  // The nesting is area, group, spot; two levels are flattened to get all spots in one list.
  const souls = Object.values(boxes)
    .flat(2)
    .map(({ position }) => point(position))
  for (const place of pedestals) {
    const { x, z } = place
    if (toArrival(arrival, place) < PEDESTAL_TO_ARRIVAL) {
      faults.push(`1_StatuePoint: the humans arrive at ${x}, ${z}`)
    }
    if (souls.some((soul) => apart(soul, place) < SOUL_TO_PEDESTAL)) {
      faults.push(`1_StatuePoint: a lone soul waits at ${x}, ${z}`)
    }
  }
  // Worked out from all pedestals together, so moving one pedestal can change both the number of
  // places and whether a wall hides one.
  const centres = portalPlaces(pedestals)
  for (const place of centres) {
    if (isPortalSeen(TriangleTree.of(wall), place)) continue
    faults.push(`1_StatuePoint: a wall hides the portal at ${place.x}, ${place.z}`)
  }
  if (centres.length < CENTRES)
    faults.push(`1_StatuePoint: a portal finds its pedestals in ${centres.length} places only`)
}

function checkBoxes(
  boxes: Record<string, { position: Triple }[][]>,
  areas: Record<string, { groupNum?: number }>,
  faults: string[],
): void {
  const all = Object.values(boxes)
    .flat(2)
    .map((spot) => point(spot.position))
  for (const [area, row] of Object.entries(areas)) {
    // An area without a number of its own takes that of the row `default`, which is itself no
    // area.
    const groupNum = row.groupNum ?? areas.default?.groupNum
    if (area !== 'default' && boxes[area]?.length !== groupNum) {
      faults.push(
        `boxInfo_101: area ${area} has ${boxes[area]?.length ?? 0} groups, boxCreate says ${groupNum}`,
      )
    }
  }
  // Looking only at later spots reports each close pair once. In the second test at least 61 spots
  // must be far away; with 41 of them held, 20 are still free.
  all.forEach((spot, i) => {
    if (all.some((other, k) => k > i && apart(spot, other) < 0.5)) {
      faults.push(`boxInfo_101: two spots at ${spot.x}, ${spot.z}`)
    }
    // A lone soul that was taken comes back far away, though up to 41 of the spots are held by others.
    if (all.filter((other) => apart(spot, other) > 30).length <= 60) {
      faults.push(`boxInfo_101: few spots are far from ${spot.x}, ${spot.z}`)
    }
  })
}

// biome-ignore lint/suspicious/noExplicitAny: see above
function checkWays(scenes: Record<string, any>, faults: string[]): void {
  for (const [name, gate] of Object.entries<Record<string, { position: Triple; radius: number }>>(
    scenes['1_GatePoint'],
  )) {
    const { Range, OutSide, InSide } = gate
    // A gate that lacks its range or a side counts as out of reach. With a radius of 9, a side has
    // to be less than 3 units away.
    for (const side of [OutSide, InSide]) {
      // The game compares the square of the way with the radius.
      if (!Range || !side || apart(point(Range.position), point(side.position)) ** 2 >= Range.radius) {
        faults.push(`1_GatePoint.${name}: who stands beside the gate is out of its reach`)
      }
    }
  }
  for (const key of ['1_PatrolPointBoss', '1_PatrolPointSmall']) {
    const points: { position: Triple; nextPoint: number[] }[] = scenes[key].PathPoint
    if (points.length < 3) faults.push(`${key}: who flees needs at least 3 points`)
    // Each point becomes a pair of yes and no, west or east and north or south of the middle, so
    // four different pairs mean that all quarters occur.
    const quarters = new Set(
      points.slice(0, PATROL_BEGINNINGS).map(({ position: [x, , z] }) => `${x < MIDDLE.x} ${z < MIDDLE.z}`),
    )
    if (quarters.size < 4) faults.push(`${key}: ghosts never begin their walk in a quarter of the town`)
    // `nextPoint` counts from 1, while the list counts from 0: a 1 there means `points[0]`.
    const reached = new Set(points.flatMap(({ nextPoint }) => nextPoint))
    points.forEach(({ nextPoint }, i) => {
      if (!reached.has(i + 1)) faults.push(`${key}: no point leads to point ${i + 1}`)
      // Every number must lead to a point that exists: with 12 points, [2, 13] is a fault, as
      // there is no `points[12]`.
      if (nextPoint.length < 2 || nextPoint.some((next) => !points[next - 1])) {
        faults.push(`${key}: point ${i + 1} leads on to fewer than two others`)
      }
    })
  }
}

/** Between neighbouring triangles of the ground stands nothing, 0.4 above the feet. */
function checkWalls(floor: Floor, wall: TriangleData, faults: string[]): void {
  const tree = TriangleTree.of(wall)
  const RAISED = 0.4
  const middles = floor.faces.map((corners) => {
    const [a, b, c] = corners.map((corner) => floor.vertices[corner] as Point) as [Point, Point, Point]
    return { x: (a.x + b.x + c.x) / 3, y: (a.y + b.y + c.y) / 3 + RAISED, z: (a.z + b.z + c.z) / 3 }
  })
  floor.faces.forEach((corners, face) => {
    floor.neighbours[face]?.forEach((next, i) => {
      // Skips sides without a neighbour, which have -1, and pairs that were already tested from
      // the triangle with the lower number.
      if (next < face) return
      // Side i runs from corner i to the next, in the order in which Floor lists neighbours; the
      // remainder leads side 2 back to corner 0.
      const [a, b] = [corners[i], corners[(i + 1) % 3]].map((corner) => floor.vertices[corner as number]) as [
        Point,
        Point,
      ]
      const gap = { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 + RAISED, z: (a.z + b.z) / 2 }
      // The way is tested in two halves, from each middle to the shared side, because the straight
      // line between the middles may leave both triangles.
      for (const from of [middles[face], middles[next]] as [Point, Point]) {
        // The direction given to `cast` is the whole way to the shared side, so a distance of 1
        // ends there and walls beyond it do not count.
        const hit = { distance: 1, nx: 0, ny: 0, nz: 0 }
        if (tree.cast(from.x, from.y, from.z, gap.x - from.x, gap.y - from.y, gap.z - from.z, hit)) {
          faults.push(`town.json: a wall stands in the way at ${gap.x.toFixed(1)}, ${gap.z.toFixed(1)}`)
        }
      }
    })
  })
}
