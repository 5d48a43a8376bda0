import { type BufferGeometry, type Camera, Frustum, Matrix4, type Object3D, Vector3 } from 'three'
import { Cutaway } from './Cutaway'
import type { TownPart } from './TownPart'
import { BITS, POINTS_A_STAND, standAt, TILE, TILES, tileAt } from './townTiles'

/** A gate reaches so far to each side. */
const GATE_REACH = 1.5
/** A render layer that no camera draws. Rays still hit what is on it. */
const HIDDEN_LAYER = 30

const projection = new Matrix4()
const view = new Frustum()
const place = new Vector3()

/** Shows only what can be seen from where a camera stands, or from the head that it sees through a wall, and as much of it as can be told apart from there. */
export class Sight {
  private readonly tiles = Array.from({ length: TILES * TILES }, (_, number) => ({ number, away: 0 }))
  private shown = this.tiles
  private stand = -2

  constructor(
    private readonly table: BufferGeometry,
    private readonly corner: Vector3,
    private readonly parts: readonly TownPart[],
    private readonly gates: readonly Object3D[],
    /** From above the mist hides what is farther. */
    private readonly reach: number,
  ) {}

  update(camera: Camera): void {
    const cutaway = Cutaway.of(camera)
    if (cutaway?.isOpen) place.copy(cutaway.head)
    else place.setFromMatrixPosition(camera.matrixWorld)
    const { x, y, z } = place.sub(this.corner)
    const stand = this.standOf(x, y + this.corner.y, z)
    if (stand !== this.stand || stand < 0) {
      this.stand = stand
      this.shown = this.tiles.filter(({ number }) => this.isShown(x, z, number))
      for (const gate of this.gates) this.showGate(gate, x, z)
    }
    // What is near hides what is far.
    for (const tile of this.shown) tile.away = awayFrom(x, z, tile.number)
    this.shown.sort((a, b) => a.away - b.away)
    view.setFromProjectionMatrix(
      projection.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse),
    )
    for (const part of this.parts) part.choose(camera, view, this.shown)
  }

  private showGate(gate: Object3D, x: number, z: number): void {
    const at = new Vector3().setFromMatrixPosition(gate.matrixWorld).sub(this.corner)
    const isSeen = [-GATE_REACH, GATE_REACH].some((dx) =>
      [-GATE_REACH, GATE_REACH].some((dz) => this.isShown(x, z, tileAt(at.x + dx, at.z + dz))),
    )
    gate.traverse((part) => part.layers.set(isSeen ? 0 : HIDDEN_LAYER))
  }

  private isShown(x: number, z: number, tile: number): boolean {
    return this.stand < 0 ? this.isNear(x, z, tile) : this.isSeen(this.stand, tile)
  }

  /** Whoever looks steeply down from the ground has his camera as high as an upper storey that may not be there. */
  private standOf(x: number, y: number, z: number): number {
    for (const height of [y, 0]) {
      const stand = standAt(x, height, z)
      if (stand < 0 || this.tiles.some(({ number }) => this.isSeen(stand, number))) return stand
    }
    return -1
  }

  private isNear(x: number, z: number, tile: number): boolean {
    const [column, row] = [tile % TILES, Math.floor(tile / TILES)]
    return Math.hypot((column + 0.5) * TILE - x, (row + 0.5) * TILE - z) < this.reach
  }

  private isSeen(stand: number, tile: number): boolean {
    const at = stand * POINTS_A_STAND * 3 + Math.floor(tile / BITS)
    const bits = this.table.getAttribute('position').getComponent(Math.floor(at / 3), at % 3)
    return (bits & (1 << (tile % BITS))) !== 0
  }
}

/** From a place to the nearest edge of a tile. */
function awayFrom(x: number, z: number, tile: number): number {
  const beyond = (at: number, number: number) => Math.max(0, number * TILE - at, at - (number + 1) * TILE)
  return Math.hypot(beyond(x, tile % TILES), beyond(z, Math.floor(tile / TILES)))
}
