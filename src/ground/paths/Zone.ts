import { Triangle, Vector3 } from 'three'
import type { NavFace } from '../NavGeometry'
import { type FaceIds, triarea2 } from './Channel'

/** A triangle that can be walked on. */
export interface ZoneNode {
  /** Its place in its group, and the group's number; -1 behind a closed door's sill. */
  id: number
  group: number
  readonly centroid: Vector3
  readonly vertexIds: FaceIds
  /** Number of the door in whose passage it lies. */
  readonly door: number | undefined
  /** The triangles beyond its edges... */
  readonly neighbours: ZoneNode[]
  /** ...and the two ends of each of these edges, the left one first for who walks there. */
  readonly portals: (readonly [left: number, right: number])[]
  /** For each corner, the triangle beyond the edge that lies across from it; null where the ground ends. */
  readonly across: [ZoneNode | null, ZoneNode | null, ZoneNode | null]
}

/** Side of the squares by which triangles are found. */
const TILE = 8
/** A point is on a triangle when it lies no higher above it or deeper below. */
const STOREY_HALF = 1.8
/** Nobody goes farther out of his way for a margin than this many times its width. */
const MOST_DETOUR = 1.5
/** Points on an edge belong to both its triangles, whatever rounding makes of them. */
const EDGE = 0.001

const tile = (value: number) => Math.floor(value / TILE)
const tileKey = (x: number, z: number) => x * 65536 + z
const triangle = new Triangle()
const near = new Vector3()
const shares = { b: 0, c: 0 }

/** Triangles joined over their common edges. Connected ground is one group. */
export class Zone {
  /** For each vertex, the other ends of the edges at it where the ground ends. */
  private readonly walls: number[][]
  groups: ZoneNode[][] = []
  private readonly nodes: readonly ZoneNode[]
  private readonly closedDoors = new Set<number>()
  private readonly tiles = new Map<number, ZoneNode[]>()

  constructor(
    readonly vertices: readonly Vector3[],
    faces: readonly NavFace[],
  ) {
    this.walls = vertices.map(() => [])
    this.nodes = faces.map(({ a, b, c, index }): ZoneNode => {
      const centroid = new Vector3().add(this.at(a)).add(this.at(b)).add(this.at(c)).divideScalar(3)
      return {
        id: -1,
        group: -1,
        centroid,
        vertexIds: [a, b, c],
        door: index,
        neighbours: [],
        portals: [],
        across: [null, null, null],
      }
    })
    this.join()
    this.gather()
    for (const node of this.nodes) this.spread(node)
  }

  /** While doors are closed, nobody walks through their passages. */
  setDoors(doors: readonly number[], open: boolean): void {
    for (const door of doors) {
      if (open) this.closedDoors.delete(door)
      else this.closedDoors.add(door)
    }
    this.gather()
  }

  /** The triangle on which a point lies, seen from above, on its storey; of several the one with the nearest centre. */
  nodeAt(point: Vector3): ZoneNode | null {
    let found: ZoneNode | null = null
    let nearest = Number.POSITIVE_INFINITY
    for (const node of this.tiles.get(tileKey(tile(point.x), tile(point.z))) ?? []) {
      const squared = node.centroid.distanceToSquared(point)
      if (node.group < 0 || squared >= nearest || !this.isOn(node, point)) continue
      found = node
      nearest = squared
    }
    return found
  }

  /** Moves a point onto the nearest triangle, unless it lies on one. */
  moveOnto(point: Vector3): void {
    if (this.nodeAt(point)) return
    let nearest = Number.POSITIVE_INFINITY
    const { x, y, z } = point
    for (const group of this.groups) {
      for (const { vertexIds } of group) {
        triangle.setFromPointsAndIndices(this.vertices as Vector3[], ...vertexIds)
        triangle.closestPointToPoint(near.set(x, y, z), near)
        const squared = (near.x - x) ** 2 + (near.y - y) ** 2 + (near.z - z) ** 2
        if (squared >= nearest) continue
        nearest = squared
        point.copy(near)
      }
    }
  }

  /** How far one must go from a vertex toward another one to be `margin` away from where the ground ends. */
  room(from: number, toward: number, margin: number): number {
    const walls = this.walls[from] as number[]
    if (walls.length === 0) return 0
    const at = this.at(from)
    const x = this.at(toward).x - at.x
    const z = this.at(toward).z - at.z
    let sine = 1
    for (const wall of walls) {
      const wallX = this.at(wall).x - at.x
      const wallZ = this.at(wall).z - at.z
      // Whoever goes away from a wall has its end behind him.
      if (wallX * x + wallZ * z <= 0) continue
      const size = Math.sqrt((wallX * wallX + wallZ * wallZ) * (x * x + z * z))
      sine = Math.min(sine, Math.abs(wallX * z - wallZ * x) / size)
    }
    return margin * Math.min(MOST_DETOUR, 1 / sine)
  }

  /** Height of a triangle's plane at a place. */
  heightAt(node: ZoneNode, x: number, z: number): number {
    const [a, b, c] = node.vertexIds
    this.place(node, x, z)
    return this.at(a).y * (1 - shares.b - shares.c) + this.at(b).y * shares.b + this.at(c).y * shares.c
  }

  private isOn(node: ZoneNode, { x, y, z }: Vector3): boolean {
    const { b, c } = this.place(node, x, z)
    if (!(b >= -EDGE && c >= -EDGE && b + c <= 1 + EDGE)) return false
    return Math.abs(this.heightAt(node, x, z) - y) < STOREY_HALF
  }

  /** How near a place seen from above is to a triangle's second and third corner; 1 is there. */
  private place({ vertexIds: [one, two, three] }: ZoneNode, x: number, z: number): typeof shares {
    const a = this.at(one)
    const b = this.at(two)
    const c = this.at(three)
    const whole = (b.x - a.x) * (c.z - a.z) - (b.z - a.z) * (c.x - a.x)
    shares.b = ((x - a.x) * (c.z - a.z) - (z - a.z) * (c.x - a.x)) / whole
    shares.c = ((b.x - a.x) * (z - a.z) - (b.z - a.z) * (x - a.x)) / whole
    return shares
  }

  private at(vertex: number): Vector3 {
    return this.vertices[vertex] as Vector3
  }

  /** Makes triangles with a common edge neighbours. */
  private join(): void {
    /** Edges of which only one triangle was met so far. */
    const single = new Map<number, ZoneNode>()
    for (const node of this.nodes) {
      const [a, b, c] = node.vertexIds
      for (let side = 0; side < 3; side++) {
        const from = side === 0 ? a : side === 1 ? b : c
        const to = side === 0 ? b : side === 1 ? c : a
        const key = Math.min(from, to) * this.vertices.length + Math.max(from, to)
        const other = single.get(key)
        if (other) {
          single.delete(key)
          this.link(node, other, from, to)
          this.link(other, node, from, to)
        } else single.set(key, node)
      }
    }
    for (const key of single.keys()) {
      const from = Math.floor(key / this.vertices.length)
      const to = key % this.vertices.length
      this.walls[from]?.push(to)
      this.walls[to]?.push(from)
    }
  }

  private link(node: ZoneNode, next: ZoneNode, from: number, to: number): void {
    const isLeft = triarea2(node.centroid, this.at(from), this.at(to)) > 0
    node.across[node.vertexIds.findIndex((corner) => corner !== from && corner !== to)] = next
    node.neighbours.push(next)
    node.portals.push(isLeft ? [from, to] : [to, from])
  }

  private gather(): void {
    const { closedDoors, nodes } = this
    const isClosed = ({ door }: ZoneNode) => door !== undefined && closedDoors.has(door)
    this.groups = []
    for (const node of nodes) node.id = node.group = -1
    for (const first of nodes) {
      if (first.group >= 0 || isClosed(first)) continue
      const group: ZoneNode[] = []
      const take = (node: ZoneNode) => {
        node.group = this.groups.length
        node.id = group.push(node) - 1
      }
      take(first)
      for (const node of group) {
        for (const next of node.neighbours) {
          if (next.group < 0 && !isClosed(next)) take(next)
        }
      }
      this.groups.push(group)
    }
  }

  private spread(node: ZoneNode): void {
    const [a, b, c] = node.vertexIds.map((corner) => this.at(corner)) as [Vector3, Vector3, Vector3]
    const lastX = tile(Math.max(a.x, b.x, c.x))
    const lastZ = tile(Math.max(a.z, b.z, c.z))
    for (let x = tile(Math.min(a.x, b.x, c.x)); x <= lastX; x++) {
      for (let z = tile(Math.min(a.z, b.z, c.z)); z <= lastZ; z++) {
        const key = tileKey(x, z)
        const nodes = this.tiles.get(key)
        if (nodes) nodes.push(node)
        else this.tiles.set(key, [node])
      }
    }
  }
}
