/** A point of the world. */
export interface Point {
  x: number
  y: number
  z: number
}

interface Edge {
  a: Point
  b: Point
}

const TILE = 5
/** Heights nearer than this belong to the same storey. */
const STOREY = 1.8

/** Triangles that can be walked on, and what one asks of them to place things. */
export class Floor {
  /** The triangles' number in the list that they came in, by tile. */
  private readonly faceTiles = new Map<string, number[]>()
  private readonly edgeTiles = new Map<string, Edge[]>()
  /** For each triangle, the neighbours over its three sides, or -1. */
  readonly neighbours: number[][]
  /** Sides without a neighbour. */
  readonly border: (Edge & { face: number })[] = []

  constructor(
    readonly vertices: readonly Point[],
    readonly faces: readonly (readonly [number, number, number])[],
  ) {
    const sides = new Map<string, number[]>()
    const key = (a: number, b: number) => (a < b ? `${a},${b}` : `${b},${a}`)
    faces.forEach(([a, b, c], face) => {
      for (const side of [key(a, b), key(b, c), key(c, a)]) {
        const list = sides.get(side)
        if (list) list.push(face)
        else sides.set(side, [face])
      }
      this.spread(this.faceTiles, [a, b, c].map(this.vertex), face)
    })
    this.neighbours = faces.map(([a, b, c], face) =>
      [key(a, b), key(b, c), key(c, a)].map((side) => sides.get(side)?.find((other) => other !== face) ?? -1),
    )
    faces.forEach((corners, face) => {
      corners.forEach((corner, i) => {
        if (this.neighbours[face]?.[i] !== -1) return
        const edge = { a: this.vertex(corner), b: this.vertex(corners[(i + 1) % 3] as number), face }
        this.border.push(edge)
        this.spread(this.edgeTiles, [edge.a, edge.b], edge)
      })
    })
  }

  private readonly vertex = (index: number): Point => this.vertices[index] as Point

  private spread<Item>(tiles: Map<string, Item[]>, points: Point[], item: Item): void {
    const tile = (value: number) => Math.floor(value / TILE)
    const xs = points.map((p) => p.x)
    const zs = points.map((p) => p.z)
    for (let i = tile(Math.min(...xs)); i <= tile(Math.max(...xs)); i++) {
      for (let j = tile(Math.min(...zs)); j <= tile(Math.max(...zs)); j++) {
        const list = tiles.get(`${i},${j}`)
        if (list) list.push(item)
        else tiles.set(`${i},${j}`, [item])
      }
    }
  }

  /** The triangle under or over a point within its storey, or -1. */
  faceAt(x: number, z: number, y: number): number {
    for (const face of this.faceTiles.get(`${Math.floor(x / TILE)},${Math.floor(z / TILE)}`) ?? []) {
      const height = this.heightIn(face, x, z)
      if (height !== undefined && Math.abs(height - y) < STOREY) return face
    }
    return -1
  }

  heightAt(x: number, z: number, y: number): number | undefined {
    const face = this.faceAt(x, z, y)
    return face < 0 ? undefined : this.heightIn(face, x, z)
  }

  private heightIn(face: number, x: number, z: number): number | undefined {
    const [a, b, c] = (this.faces[face] as [number, number, number]).map(this.vertex) as [Point, Point, Point]
    const size = (b.x - a.x) * (c.z - a.z) - (c.x - a.x) * (b.z - a.z)
    const u = ((x - a.x) * (c.z - a.z) - (c.x - a.x) * (z - a.z)) / size
    const v = ((b.x - a.x) * (z - a.z) - (x - a.x) * (b.z - a.z)) / size
    if (u < -1e-6 || v < -1e-6 || u + v > 1 + 1e-6) return undefined
    return a.y + u * (b.y - a.y) + v * (c.y - a.y)
  }

  /** Edges of the storey within `reach`, which is at most a tile. */
  private *edgesNear({ x, y, z }: Point): Generator<Edge> {
    const [i, j] = [Math.floor(x / TILE), Math.floor(z / TILE)]
    for (let di = -1; di <= 1; di++) {
      for (let dj = -1; dj <= 1; dj++) {
        for (const edge of this.edgeTiles.get(`${i + di},${j + dj}`) ?? []) {
          if (Math.min(Math.abs(edge.a.y - y), Math.abs(edge.b.y - y)) < STOREY) yield edge
        }
      }
    }
  }

  /** The nearest point of a wall or an edge, at most five units away. */
  nearestEdge(point: Point): { distance: number; x: number; z: number } {
    let nearest = { distance: TILE, x: point.x, z: point.z }
    for (const { a, b } of this.edgesNear(point)) {
      const [dx, dz] = [b.x - a.x, b.z - a.z]
      const share = ((point.x - a.x) * dx + (point.z - a.z) * dz) / (dx * dx + dz * dz)
      const t = Math.min(1, Math.max(0, share))
      const [x, z] = [a.x + t * dx, a.z + t * dz]
      const distance = Math.hypot(point.x - x, point.z - z)
      if (distance < nearest.distance) nearest = { distance, x, z }
    }
    return nearest
  }

  /** Number of the connected piece that each triangle belongs to; `isClosed` triangles belong to none. */
  pieces(isClosed: (face: number) => boolean = () => false): number[] {
    const piece: number[] = this.faces.map(() => -1)
    let count = 0
    for (let start = 0; start < piece.length; start++) {
      if (piece[start] !== -1 || isClosed(start)) continue
      const open = [start]
      piece[start] = count
      for (let face = open.pop(); face !== undefined; face = open.pop()) {
        for (const next of this.neighbours[face] as number[]) {
          if (next < 0 || piece[next] !== -1 || isClosed(next)) continue
          piece[next] = count
          open.push(next)
        }
      }
      count++
    }
    return piece
  }
}
