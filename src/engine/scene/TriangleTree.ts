import { BufferAttribute, BufferGeometry } from 'three'
import { MeshBVH } from 'three-mesh-bvh'
import type { TriangleData } from './PrefabTable'
import type { Shape, SurfaceHit } from './Shape'

/** Triangles are this share larger than they are, so that no ray slips through a seam. */
const SEAM = 1e-6
/** A ray that runs along a triangle does not meet it. */
const PARALLEL = 1e-12

const trees = new WeakMap<TriangleData, TriangleTree>()

/**
 * Triangles in a tree of boxes. three-mesh-bvh divides them; the tree is then laid out flat in the order
 * in which it is walked, each node with the place to go on from when its box is missed. So a ray is one
 * loop over numbers and allocates nothing.
 */
export class TriangleTree implements Shape {
  readonly bounds: Float32Array
  /** Lowest and highest corner of each node. */
  private readonly boxes: Float32Array
  private readonly next: Int32Array
  /** The triangles of a leaf; none in a node with children. */
  private readonly start: Int32Array
  private readonly end: Int32Array
  /** Nine numbers a triangle, leaf by leaf. */
  private readonly corners: Float32Array

  /** Copies of one prefab share the tree of their triangles. */
  static of(data: TriangleData): TriangleTree {
    let tree = trees.get(data)
    if (!tree) {
      tree = new TriangleTree(data)
      trees.set(data, tree)
    }
    return tree
  }

  private constructor({ positions, indices }: TriangleData) {
    const geometry = new BufferGeometry()
    geometry.setAttribute('position', new BufferAttribute(Float32Array.from(positions), 3))
    geometry.setIndex(new BufferAttribute(Uint32Array.from(indices), 1))

    const boxes: number[] = []
    const next: number[] = []
    const start: number[] = []
    const end: number[] = []
    const open: number[] = []
    new MeshBVH(geometry, { targetLeafSize: 4 }).traverse((depth, isLeaf, box, first, count) => {
      const node = next.length
      while (open.length > depth) next[open.pop() as number] = node
      open.push(node)
      boxes.push(...box)
      next.push(0)
      start.push(isLeaf ? first : 0)
      end.push(isLeaf ? first + count : 0)
    })
    for (const node of open) next[node] = next.length
    this.boxes = Float32Array.from(boxes)
    this.bounds = this.boxes.slice(0, 6)
    this.next = Int32Array.from(next)
    this.start = Int32Array.from(start)
    this.end = Int32Array.from(end)

    // The division has put the indices in the order of its leaves.
    const order = geometry.index?.array as Uint32Array
    const points = geometry.attributes.position?.array as Float32Array
    this.corners = new Float32Array(order.length * 3)
    order.forEach((corner, i) => {
      this.corners.set(points.subarray(corner * 3, corner * 3 + 3), i * 3)
    })
  }

  cast(ox: number, oy: number, oz: number, dx: number, dy: number, dz: number, hit: SurfaceHit): boolean {
    const { boxes, next, start, end } = this
    // Adding 0 turns -0 into 0, whose reciprocal picks the sides as for any direction that does not fall.
    const ix = 1 / (dx + 0)
    const iy = 1 / (dy + 0)
    const iz = 1 / (dz + 0)
    const nearX = ix < 0 ? 3 : 0
    const nearY = iy < 0 ? 4 : 1
    const nearZ = iz < 0 ? 5 : 2
    let found = false
    for (let node = 0; node < next.length; ) {
      const at = node * 6
      let near = 0
      let far = hit.distance
      // A ray that lies in a side gives "not a number" there: the comparison fails and the box stays met.
      let side = ((boxes[at + nearX] as number) - ox) * ix
      if (side > near) near = side
      side = ((boxes[at + 3 - nearX] as number) - ox) * ix
      if (side < far) far = side
      side = ((boxes[at + nearY] as number) - oy) * iy
      if (side > near) near = side
      side = ((boxes[at + 5 - nearY] as number) - oy) * iy
      if (side < far) far = side
      side = ((boxes[at + nearZ] as number) - oz) * iz
      if (side > near) near = side
      side = ((boxes[at + 7 - nearZ] as number) - oz) * iz
      if (side < far) far = side
      if (near > far) {
        node = next[node] as number
        continue
      }
      const last = end[node] as number
      for (let triangle = start[node] as number; triangle < last; triangle++) {
        if (this.meet(triangle, ox, oy, oz, dx, dy, dz, hit)) found = true
      }
      node++
    }
    return found
  }

  private meet(
    triangle: number,
    ox: number,
    oy: number,
    oz: number,
    dx: number,
    dy: number,
    dz: number,
    hit: SurfaceHit,
  ): boolean {
    const { corners } = this
    const at = triangle * 9
    const ax = corners[at] as number
    const ay = corners[at + 1] as number
    const az = corners[at + 2] as number
    const ux = (corners[at + 3] as number) - ax
    const uy = (corners[at + 4] as number) - ay
    const uz = (corners[at + 5] as number) - az
    const vx = (corners[at + 6] as number) - ax
    const vy = (corners[at + 7] as number) - ay
    const vz = (corners[at + 8] as number) - az
    const px = dy * vz - dz * vy
    const py = dz * vx - dx * vz
    const pz = dx * vy - dy * vx
    const volume = ux * px + uy * py + uz * pz
    if (volume > -PARALLEL && volume < PARALLEL) return false
    const sx = ox - ax
    const sy = oy - ay
    const sz = oz - az
    const u = (sx * px + sy * py + sz * pz) / volume
    if (u < -SEAM || u > 1 + SEAM) return false
    const qx = sy * uz - sz * uy
    const qy = sz * ux - sx * uz
    const qz = sx * uy - sy * ux
    const v = (dx * qx + dy * qy + dz * qz) / volume
    if (v < -SEAM || u + v > 1 + SEAM) return false
    const distance = (vx * qx + vy * qy + vz * qz) / volume
    if (distance < 0 || distance > hit.distance) return false
    hit.distance = distance
    hit.nx = uy * vz - uz * vy
    hit.ny = uz * vx - ux * vz
    hit.nz = ux * vy - uy * vx
    return true
  }
}
