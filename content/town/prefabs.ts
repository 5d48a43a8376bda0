import { CollisionGroup } from '../../src/core/names/CollisionGroup'
import { Res3DDir } from '../../src/core/names/ResDir'
import type {
  ColliderData,
  NodeData,
  PrefabData,
  PrefabTable,
  TriangleData,
} from '../../src/engine/scene/PrefabTable'
import { CELL, cellAt, forEachCell, GROUND_Y, isStreet, SIDES, STEP, toWorld } from './grid'
import { GATEHOUSE_DEPTH, OPENING_WIDTH, sidePoint } from './ground'
import type { Level } from './level'
import { GATES, navMeshName } from './navMesh'
import { isInGuideQuarter } from './plan'
import { ARRIVAL_VIEWS, type GatePoint } from './points'
import { PORTAL_CAMERA } from './portal'
import { buildWalls, hallRoofs, houseFronts } from './walls'

const { CameraWall1, NavMesh, SolidGroup, DoorGroup } = CollisionGroup

const rounded = (values: number[]) => values.map((value) => Math.round(value * 1000) / 1000)

const surface = (group: number, { positions, indices }: TriangleData): ColliderData => ({
  group,
  mesh: { positions: rounded([...(positions as number[])]), indices },
})

/** A prefab of nodes alone: there is nothing to see. */
const nodes = (name: string, kids: NodeData[], root: Partial<NodeData> = {}): PrefabData => ({
  file: false,
  root: { name, ...root, kids },
})

/** Around the x axis, then the y axis, in degrees. */
function turned(pitch: number, yaw: number): [number, number, number, number] {
  const [x, y] = [pitch, yaw].map((degrees) => (degrees * Math.PI) / 360) as [number, number]
  const [sx, cx, sy, cy] = [Math.sin(x), Math.cos(x), Math.sin(y), Math.cos(y)]
  return rounded([sx * cy, cx * sy, -sx * sy, cx * cy]) as [number, number, number, number]
}

function camera(name: string, at: [number, number, number], pitch: number, yaw: number, fov = 60): NodeData {
  return { name, p: at, r: turned(pitch, yaw), off: true, camera: { fov, near: 0.1, far: 60 } }
}

function groundOf({ ground, floor }: Level, gate: number): TriangleData {
  const faces = ground.faces.filter((face) => gate === 0 || face.gate === gate)
  const used = [...new Set(faces.flatMap((face) => face.corners))]
  const place = new Map(used.map((vertex, i) => [vertex, i]))
  return {
    positions: used.flatMap((vertex) => {
      const { x, y, z } = floor.vertices[vertex] as { x: number; y: number; z: number }
      return [x, y, z]
    }),
    indices: faces.flatMap((face) => face.corners.map((corner) => place.get(corner) as number)),
  }
}

const LEAF_HEIGHT = 2.55
/**
 * A gate's roof hangs low, and a camera under its eaves would see little else: from so high on nothing passes between
 * them. Rays for a camera pass a little lower than the camera itself.
 */
const UNDER_EAVES = LEAF_HEIGHT - 0.15
const ROOF_HEIGHT = 0.8
const EAVES = 0.55

/** A gate in its own frame: the street lies toward +z. The game finds the children by their number. */
function gate(): PrefabData {
  const half = OPENING_WIDTH / 2
  return {
    file: true,
    clips: { door_stand: 24, opening: 1667 },
    once: ['opening'],
    root: {
      name: '1_GatePoint',
      kids: [
        { name: 'leaf_left', p: [-half, 0, 0] },
        { name: 'leaf_right', p: [half, 0, 0] },
        { name: 'wreck', off: true },
        {
          name: 'frame',
          collider: {
            group: SolidGroup | DoorGroup,
            box: [0, UNDER_EAVES + ROOF_HEIGHT / 2, 0, CELL, ROOF_HEIGHT, GATEHOUSE_DEPTH + 2 * EAVES],
          },
        },
        {
          name: 'blocker',
          collider: {
            group: SolidGroup | DoorGroup,
            box: [0, LEAF_HEIGHT / 2, 0, OPENING_WIDTH, LEAF_HEIGHT, 0.24],
          },
        },
        { name: 'charm' },
      ],
    },
  }
}

/** Walls of light across the ways out of the quarter in which the first match is played. */
function guideBarrier(): TriangleData {
  const wall = { positions: [] as number[], indices: [] as number[] }
  forEachCell((cell, column, row) => {
    if (!isInGuideQuarter(column, row) || !isStreet(cell)) return
    for (const side of SIDES) {
      const [dx, dz] = STEP[side]
      if (isInGuideQuarter(column + dx, row + dz) || !isStreet(cellAt(column + dx, row + dz))) continue
      const middle = sidePoint(column, row, side)
      const first = wall.positions.length / 3
      for (const way of [-CELL / 2, CELL / 2]) {
        const { x, z } = toWorld(middle.x + dz * way, middle.z + dx * way)
        wall.positions.push(x, GROUND_Y - 0.5, z, x, GROUND_Y + 4, z)
      }
      wall.indices.push(first, first + 2, first + 1, first + 1, first + 2, first + 3)
    }
  })
  return wall
}

/** Everything that rules need to know of the two maps. */
export function townPrefabs(level: Level, gates: Record<string, GatePoint>): PrefabTable {
  const { walls, gaps } = buildWalls(level)
  const doors = Object.entries(gates).map(
    ([name, { position, rotation }]): NodeData => ({
      name,
      p: position,
      r: rotation,
      prefab: `${Res3DDir}1_GatePoint.glb`,
    }),
  )
  const ground = Object.fromEntries(
    Array.from({ length: GATES + 1 }, (_, i): [string, PrefabData] => [
      navMeshName(i),
      nodes(navMeshName(i), [{ name: 'ground', collider: surface(NavMesh, groundOf(level, i)) }]),
    ]),
  )
  const { position, rotation } = ARRIVAL_VIEWS[101].entrance
  const main = camera('Main Camera', position, rotation[0], rotation[1])
  return {
    town: { ...nodes('town', [main, { name: 'gates', kids: [{ name: 'doors', kids: doors }] }]), file: true },
    guide: {
      ...nodes('guide', [main, { name: 'ef_xinshou_line', collider: surface(SolidGroup, guideBarrier()) }]),
      file: true,
    },
    ...ground,
    '1_NavMeshWall': nodes('1_NavMeshWall', [
      { name: '1_NavMeshWall', collider: surface(SolidGroup, walls) },
      { name: 'gaps', collider: surface(CameraWall1, gaps) },
      { name: 'fronts', collider: surface(CameraWall1, houseFronts()) },
      { name: 'roofs', collider: surface(CameraWall1, hallRoofs()) },
    ]),
    '1_GatePoint': gate(),
    '0_StatuePoint': nodes('0_StatuePoint', []),
    '1_StatuePoint': nodes('1_StatuePoint', []),

    // The portal and the beam keep their height when they are put onto the drawn centre.
    ef_pattern_end: {
      ...nodes(
        'ef_pattern_end',
        [{ name: 'stand', p: [0, 0, -1.2] }, camera('camera', PORTAL_CAMERA, -14, 0, 65)],
        { p: [0, GROUND_Y, 0] },
      ),
      file: true,
    },
    ef_pattern_start: nodes('ef_pattern_start', [camera('camera', [-13, 17, 21], -32, -32, 55)], {
      p: [0, GROUND_Y, 0],
    }),
    r_2000_born_ef: nodes(
      'r_2000_born_ef',
      [{ name: 'r_2000' }, camera('Main Camera', [0, 1.9, 4.6], -4, 0, 50)],
      {
        p: [0, GROUND_Y, 0],
      },
    ),
    // Who has played waits in a row at the landing after the match, looking north, each below his name on the
    // result's screen.
    settlement_interface_slot: nodes(
      'settlement_interface_slot',
      [
        ...[3.88, 1.99, 0.3, -1.1, -2.69].map(
          (x, i): NodeData => ({ name: `slot_${i + 1}`, p: [x, 0, Math.abs(x) * 0.25], r: turned(0, 180) }),
        ),
        camera('camera', [0, 1.7, -7], -3, 180, 45),
      ],
      { p: [-105.6, GROUND_Y, 38] },
    ),
  }
}
