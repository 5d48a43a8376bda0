/** Where a ray met a shape, in the shape's own frame. */
export interface SurfaceHit {
  /** In lengths of the ray's direction. Before a cast, the furthest that counts. */
  distance: number
  /** Across the surface, of any length, to either side. */
  nx: number
  ny: number
  nz: number
}

export interface Shape {
  /** Lowest and highest corner: x, y, z, x, y, z. */
  readonly bounds: ArrayLike<number>
  /** The nearest surface within `hit.distance`, from either side; its place is written into `hit`. */
  cast(ox: number, oy: number, oz: number, dx: number, dy: number, dz: number, hit: SurfaceHit): boolean
}
