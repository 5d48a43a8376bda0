import { type Object3D, Ray, Vector3 } from 'three'
import { CollisionGroup } from '../../src/core/names/CollisionGroup'
import { componentOf, isActive } from '../../src/engine/scene/components'
import { Collider } from '../../src/engine/scene/Physics'

interface Face {
  readonly a: Vector3
  readonly b: Vector3
  readonly c: Vector3
  /** It is there while this node is active. */
  readonly node: Object3D
  readonly isDoor: boolean
}

/** Side of the squares by which faces are found. */
const TILE = 2
/** Positions in the tables are rounded to this. */
const ROUNDING = 0.001
/** So much of a corner may be brushed. */
const BRUSH = 0.01

const BOX_SIDES = [
  [0, 1, 3, 2],
  [4, 5, 7, 6],
  [0, 1, 5, 4],
  [2, 3, 7, 6],
  [0, 2, 6, 4],
  [1, 3, 7, 5],
] as const

/**
 * Tells where a map can be walked on and what blocks, face by face, without any of the game's own searches and
 * rays: it is what they are measured by.
 */
export class Survey {
  private readonly ground = new Map<string, Face[]>()
  private readonly walls = new Map<string, Face[]>()

  constructor(scene: Object3D) {
    scene.updateMatrixWorld(true)
    scene.traverse((node) => {
      const collider = componentOf(node, Collider)
      if (!collider) return
      const { NavMesh, SolidGroup } = CollisionGroup
      // Some are there for cameras alone.
      if (!(collider.group & (NavMesh | SolidGroup))) return
      const tiles = collider.group & NavMesh ? this.ground : this.walls
      for (const face of facesOf(node, collider)) enter(tiles, face)
    })
  }

  /** A face lies under the feet, no more than `depth` below them. */
  hasGround({ x, y, z }: Vector3, depth: number): boolean {
    return (this.ground.get(tileOf(x, z)) ?? []).some(({ a, b, c }) => {
      const whole = (b.x - a.x) * (c.z - a.z) - (b.z - a.z) * (c.x - a.x)
      const atB = ((x - a.x) * (c.z - a.z) - (z - a.z) * (c.x - a.x)) / whole
      const atC = ((b.x - a.x) * (z - a.z) - (b.z - a.z) * (x - a.x)) / whole
      const height = a.y + atB * (b.y - a.y) + atC * (c.y - a.y)
      const longest = Math.max(a.distanceTo(b), b.distanceTo(c), c.distanceTo(a))
      const room = (ROUNDING * longest) / Math.abs(whole)
      const isOver = atB >= -room && atC >= -room && atB + atC <= 1 + room
      return isOver && y >= height - ROUNDING * 10 && y <= height + depth
    })
  }

  /**
   * Something that is there now lies between two points that are near each other; a door is none for who passes it.
   * Who only brushes the tip of a corner would get by a little to one side, and is not blocked.
   */
  isBlocked(from: Vector3, to: Vector3, passesDoors = false): boolean {
    const aside = new Vector3(from.z - to.z, 0, to.x - from.x).setLength(BRUSH)
    return [0, 1, -1].every((side) =>
      this.isCrossed(from, to, aside.clone().multiplyScalar(side), passesDoors),
    )
  }

  private isCrossed(from: Vector3, to: Vector3, aside: Vector3, passesDoors: boolean): boolean {
    const length = from.distanceTo(to)
    if (length === 0) return false
    const start = from.clone().add(aside)
    const ray = new Ray(start, to.clone().sub(from).divideScalar(length))
    const hit = new Vector3()
    const tiles = new Set([tileOf(from.x, from.z), tileOf(to.x, to.z)])
    return [...tiles].some((tile) =>
      (this.walls.get(tile) ?? []).some(
        ({ a, b, c, node, isDoor }) =>
          !(isDoor && passesDoors) &&
          ray.intersectTriangle(a, b, c, false, hit) !== null &&
          hit.distanceTo(start) <= length &&
          isActive(node),
      ),
    )
  }
}

const tileOf = (x: number, z: number) => `${Math.floor(x / TILE)} ${Math.floor(z / TILE)}`

function facesOf(node: Object3D, { data: { box, mesh }, group }: Collider): Face[] {
  const corners: Vector3[] = []
  const indices: number[] = []
  if (mesh) {
    indices.push(...Array.from(mesh.indices))
    for (let i = 0; i < mesh.positions.length; i += 3)
      corners.push(new Vector3().fromArray(mesh.positions, i))
  }
  if (box) {
    const [x, y, z, width, height, depth] = box
    for (const side of BOX_SIDES) indices.push(side[0], side[1], side[2], side[0], side[2], side[3])
    for (let i = 0; i < 8; i++) {
      const away = [i & 1 ? width : -width, i & 2 ? height : -height, i & 4 ? depth : -depth] as const
      corners.push(new Vector3(x + away[0] / 2, y + away[1] / 2, z + away[2] / 2))
    }
  }
  for (const corner of corners) corner.applyMatrix4(node.matrixWorld)
  const at = (i: number) => corners[indices[i] as number] as Vector3
  return Array.from({ length: indices.length / 3 }, (_, i) => ({
    a: at(3 * i),
    b: at(3 * i + 1),
    c: at(3 * i + 2),
    node,
    isDoor: (group & CollisionGroup.DoorGroup) !== 0,
  }))
}

function enter(tiles: Map<string, Face[]>, face: Face): void {
  const xs = [face.a.x, face.b.x, face.c.x]
  const zs = [face.a.z, face.b.z, face.c.z]
  const first = (values: number[]) => Math.floor((Math.min(...values) - ROUNDING) / TILE)
  const last = (values: number[]) => Math.floor((Math.max(...values) + ROUNDING) / TILE)
  for (let x = first(xs); x <= last(xs); x++) {
    for (let z = first(zs); z <= last(zs); z++) {
      const key = `${x} ${z}`
      const faces = tiles.get(key)
      if (faces) faces.push(face)
      else tiles.set(key, [face])
    }
  }
}
