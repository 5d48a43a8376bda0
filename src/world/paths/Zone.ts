import { Triangle, Vector3 } from 'three'
import type { NavGeometry } from '../NavGeometry'
import { type FaceIds, triarea2 } from './Channel'

/** A triangle that can be walked on. */
export interface ZoneNode {
  /** Its place in its group, and the group's number. */
  id: number
  group: number
  readonly centroid: Vector3
  readonly vertexIds: FaceIds
  /** Number of the door in whose passage it lies. */
  readonly door: number | undefined
  /** Ids of the triangles beyond its edges... */
  readonly neighbours: number[]
  /** ...and the two ends of each of these edges, the left one first for who walks there. */
  readonly portals: (readonly [left: number, right: number])[]
}

interface Edge {
  readonly from: number
  readonly to: number
  readonly nodes: ZoneNode[]
}

/** Side of the squares by which triangles are found. */
const TILE = 4
/** A point is on a triangle when it lies no higher above it or deeper below. */
const STOREY_HALF = 1.8
/** Points on an edge belong to both its triangles, whatever rounding makes of them. */
const EDGE = 0.001

const tile = (value: number) => Math.floor(value / TILE)
const tileKey = (x: number, z: number) => x * 65536 + z
const triangle = new Triangle()
const near = new Vector3()

/** Triangles joined over their common edges. Connected ground is one group. */
export class Zone {
  readonly vertices: readonly Vector3[]
  /** For each vertex, whether the ground ends there. */
  readonly isBorder: boolean[]
  readonly groups: ZoneNode[][] = []
  private readonly tiles = new Map<number, ZoneNode[]>()

  constructor(geometry: NavGeometry) {
    geometry.mergeVertices()
    this.vertices = geometry.vertices
    this.isBorder = new Array(this.vertices.length).fill(false)
    this.join(geometry)
  }

  /** The triangle on which a point lies, seen from above, on its storey; of several the one with the nearest centre. */
  nodeAt(point: Vector3): ZoneNode | null {
    let found: ZoneNode | null = null
    let nearest = Number.POSITIVE_INFINITY
    for (const node of this.tiles.get(tileKey(tile(point.x), tile(point.z))) ?? []) {
      const squared = node.centroid.distanceToSquared(point)
      if (squared >= nearest || !this.isOn(node, point)) continue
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

  private isOn({ vertexIds: [one, two, three] }: ZoneNode, { x, y, z }: Vector3): boolean {
    const a = this.vertices[one] as Vector3
    const b = this.vertices[two] as Vector3
    const c = this.vertices[three] as Vector3
    const whole = (b.x - a.x) * (c.z - a.z) - (b.z - a.z) * (c.x - a.x)
    const atB = ((x - a.x) * (c.z - a.z) - (z - a.z) * (c.x - a.x)) / whole
    const atC = ((b.x - a.x) * (z - a.z) - (b.z - a.z) * (x - a.x)) / whole
    if (!(atB >= -EDGE && atC >= -EDGE && atB + atC <= 1 + EDGE)) return false
    return Math.abs(a.y + atB * (b.y - a.y) + atC * (c.y - a.y) - y) < STOREY_HALF
  }

  private join({ faces }: NavGeometry): void {
    const { vertices } = this
    const edges = new Map<number, Edge>()
    const edgeOf = (one: number, other: number): Edge => {
      const from = Math.min(one, other)
      const to = Math.max(one, other)
      const key = from * vertices.length + to
      let edge = edges.get(key)
      if (!edge) {
        edge = { from, to, nodes: [] }
        edges.set(key, edge)
      }
      return edge
    }
    const edgesOf = new Map<ZoneNode, Edge[]>()
    for (const { a, b, c, index } of faces) {
      const corners = [a, b, c].map((corner) => vertices[corner] as Vector3)
      const centroid = new Vector3()
      for (const corner of corners) centroid.add(corner)
      centroid.divideScalar(3)
      const node = {
        id: -1,
        group: -1,
        centroid,
        vertexIds: [a, b, c],
        door: index,
        neighbours: [],
        portals: [],
      } as ZoneNode
      const own = [edgeOf(a, b), edgeOf(b, c), edgeOf(c, a)]
      for (const edge of own) edge.nodes.push(node)
      edgesOf.set(node, own)
      this.spread(node, corners)
    }
    for (const { from, to, nodes } of edges.values()) {
      if (nodes.length === 1) this.isBorder[from] = this.isBorder[to] = true
    }
    for (const first of edgesOf.keys()) {
      if (first.id >= 0) continue
      const group: ZoneNode[] = []
      const take = (node: ZoneNode) => {
        node.group = this.groups.length
        node.id = group.push(node) - 1
      }
      take(first)
      for (const node of group) {
        for (const { from, to, nodes } of edgesOf.get(node) as Edge[]) {
          const isLeft = triarea2(node.centroid, vertices[from] as Vector3, vertices[to] as Vector3) > 0
          for (const next of nodes) {
            if (next === node) continue
            if (next.id < 0) take(next)
            node.neighbours.push(next.id)
            node.portals.push(isLeft ? [from, to] : [to, from])
          }
        }
      }
      this.groups.push(group)
    }
  }

  private spread(node: ZoneNode, corners: readonly Vector3[]): void {
    const xs = corners.map((corner) => corner.x)
    const zs = corners.map((corner) => corner.z)
    for (let x = tile(Math.min(...xs)); x <= tile(Math.max(...xs)); x++) {
      for (let z = tile(Math.min(...zs)); z <= tile(Math.max(...zs)); z++) {
        const key = tileKey(x, z)
        const nodes = this.tiles.get(key)
        if (nodes) nodes.push(node)
        else this.tiles.set(key, [node])
      }
    }
  }
}
