import {
  Box3,
  BufferAttribute,
  BufferGeometry,
  type Camera,
  type Frustum,
  InterleavedBuffer,
  InterleavedBufferAttribute,
  Mesh,
  type Scene,
  Sphere,
  type TypedArray,
  type WebGLRenderer,
} from 'three'

/** From here on a tile is drawn with fewer triangles. Between both distances it stays as it is. */
const COARSE_FROM = 15
const FINE_TO = 13.5

/** What lies on one tile: some of the mesh's triangles, and behind them fewer ones in their place, for who is far. */
interface Piece {
  readonly box: Box3
  readonly start: number
  readonly near: number
  readonly far: number
  isCoarse: boolean
}

/**
 * Everything of a town that has the same material. The renderer sets it up once and draws one tile after the other:
 * with a mesh for each tile, that took most of its time.
 */
export class TownPart extends Mesh {
  private readonly pieces: Piece[] = []
  private readonly chosen: Piece[] = []
  private chooser: Camera | null = null

  /** Of meshes that hold a tile each, and its number in their name. */
  constructor(tiles: readonly Mesh[]) {
    const [first] = tiles as [Mesh]
    super(new BufferGeometry(), first.material)
    this.position.copy(first.position)
    this.scale.copy(first.scale)
    this.updateMatrix()
    this.matrixAutoUpdate = false
    this.frustumCulled = false

    const { geometry } = this
    // To measure all corners would take long.
    geometry.boundingSphere = new Sphere()
    geometry.boundingBox = new Box3()
    // The renderer draws nothing by itself.
    geometry.setDrawRange(0, 0)
    for (const name in first.geometry.attributes) {
      const attributes = tiles.map((tile) => tile.geometry.getAttribute(name))
      geometry.setAttribute(name, joined(attributes))
    }
    const sizes = tiles.map((tile) => tile.geometry.index?.count ?? 0)
    const indices = new Uint32Array(sizes.reduce((sum, size) => sum + size, 0))
    let start = 0
    let corners = 0
    tiles.forEach(({ name, geometry: tile }, i) => {
      const size = sizes[i] as number
      for (let at = 0; at < size; at++) indices[start + at] = (tile.index?.getX(at) as number) + corners
      const { near = size } = tile.userData as { near?: number }
      if (!tile.boundingBox) tile.computeBoundingBox()
      const box = (tile.boundingBox as Box3).clone()
      geometry.boundingBox?.union(box)
      box.applyMatrix4(this.matrix)
      this.pieces[Number(name.split('_')[1])] = { box, start, near, far: size - near, isCoarse: false }
      start += size
      corners += tile.getAttribute('position').count
    })
    geometry.setIndex(new BufferAttribute(indices, 1))
  }

  /** From now on this camera sees nothing but these tiles, drawn in this order. Any other one sees all. */
  choose(chooser: Camera, view: Frustum, tiles: readonly { number: number; away: number }[]): void {
    this.chooser = chooser
    this.chosen.length = 0
    for (const { number, away } of tiles) {
      const piece = this.pieces[number]
      if (!piece || !view.intersectsBox(piece.box)) continue
      piece.isCoarse = piece.far > 0 && away > (piece.isCoarse ? FINE_TO : COARSE_FROM)
      this.chosen.push(piece)
    }
  }

  override onAfterRender(renderer: WebGLRenderer, _scene: Scene, camera: Camera): void {
    const gl = renderer.getContext()
    const isChooser = camera === this.chooser
    for (const piece of isChooser ? this.chosen : this.pieces) {
      if (!piece) continue
      const isCoarse = isChooser && piece.isCoarse
      const start = isCoarse ? piece.start + piece.near : piece.start
      const count = isCoarse ? piece.far : piece.near
      gl.drawElements(gl.TRIANGLES, count, gl.UNSIGNED_INT, start * Uint32Array.BYTES_PER_ELEMENT)
    }
  }
}

type Attribute = BufferAttribute | InterleavedBufferAttribute

/** One attribute in place of several, with the same gaps between corners. */
function joined(attributes: readonly Attribute[]): Attribute {
  const arrays = attributes.map((each) =>
    each instanceof InterleavedBufferAttribute ? each.data.array : each.array,
  )
  const [first] = attributes as [Attribute]
  const [kind] = arrays as [TypedArray]
  const all = new (kind.constructor as new (length: number) => TypedArray)(
    arrays.reduce((sum, { length }) => sum + length, 0),
  )
  let at = 0
  for (const array of arrays) {
    all.set(array, at)
    at += array.length
  }
  const { itemSize, normalized } = first
  if (!(first instanceof InterleavedBufferAttribute)) return new BufferAttribute(all, itemSize, normalized)
  const buffer = new InterleavedBuffer(all, first.data.stride)
  return new InterleavedBufferAttribute(buffer, itemSize, first.offset, normalized)
}
