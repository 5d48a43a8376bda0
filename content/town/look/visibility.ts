import { TriangleTree } from '../../../src/engine/scene/TriangleTree'
import {
  BITS,
  POINTS_A_STAND,
  STAND,
  STANDS,
  standAt,
  TILES,
  tileAt,
} from '../../../src/world/looks/townTiles'
import type { Floor } from '../Floor'
import type { Flat } from '../grid'
import type { Lit } from './bakeScene'
import type { Part } from './glb'

// Farther away the mist is all one sees.
const FAR = 45
const RAYS = 900

/**
 * Which tiles can be seen from where. A town is full of walls: most of what lies before a camera is hidden
 * behind the next house and need not be drawn.
 */
export function seenTiles(lit: Lit, floor: Floor, origin: readonly [number, number, number]): Part {
  const walls: number[] = []
  const airy: number[] = []
  lit.looks.forEach((look, face) => {
    const list = look.thin || look.material === 'water' || look.material === 'leaves' ? airy : walls
    list.push(face * 3, face * 3 + 1, face * 3 + 2)
  })
  const trees = [walls, airy].map((indices) => TriangleTree.of({ positions: lit.places, indices }))
  const ways = Array.from({ length: RAYS }, (_, i) => {
    const around = i * 2.399963
    const up = -0.75 + (1.25 * (i + 0.5)) / RAYS
    const flat = Math.sqrt(1 - up * up)
    return [Math.cos(around) * flat, up, Math.sin(around) * flat] as const
  })
  const hit = { distance: 0, nx: 0, ny: 0, nz: 0 }

  const seen = Array.from({ length: 2 * STANDS * STANDS }, () => new Set<number>())
  const look = (from: readonly [number, number, number], tiles: Set<number>) => {
    const [x, y, z] = from
    tiles.add(tileAt(x - origin[0], z - origin[2]))
    for (const [dx, dy, dz] of ways) {
      let far = FAR
      for (const tree of trees as [TriangleTree, TriangleTree]) {
        hit.distance = far
        if (!tree.cast(x, y, z, dx, dy, dz, hit)) continue
        // What lies behind a leaf may be seen, what lies behind a wall may not.
        if (tree === trees[0]) far = hit.distance
        const at = hit.distance + 0.01
        tiles.add(tileAt(x + dx * at - origin[0], z + dz * at - origin[2]))
      }
    }
  }
  const STEP = STAND / 3
  for (let i = 0; i < STANDS * 3; i++) {
    for (let k = 0; k < STANDS * 3; k++) {
      const [x, z] = [origin[0] + (i + 0.5) * STEP, origin[2] + (k + 0.5) * STEP]
      const stand = Math.floor(k / 3) * STANDS + Math.floor(i / 3)
      for (const [storey, level] of [
        [2, 0],
        [5.6, 1],
      ] as const) {
        const y = floor.heightAt(x, z, storey)
        if (y === undefined) continue
        for (const up of [1, 2.1, 3.2])
          look([x, y + up, z], seen[level * STANDS * STANDS + stand] as Set<number>)
      }
    }
  }

  // A camera also swings out over walls and water beside the ground: neighbours share what they see.
  const places = new Uint16Array(seen.length * POINTS_A_STAND * 3)
  seen.forEach((_, stand) => {
    const level = Math.floor(stand / (STANDS * STANDS))
    const [column, row] = [stand % STANDS, Math.floor(stand / STANDS) % STANDS]
    const all = new Set<number>()
    for (let i = Math.max(0, column - 1); i <= Math.min(STANDS - 1, column + 1); i++) {
      for (let k = Math.max(0, row - 1); k <= Math.min(STANDS - 1, row + 1); k++) {
        for (const tile of seen[(level * STANDS + k) * STANDS + i] as Set<number>) all.add(tile)
      }
    }
    for (const tile of all) {
      const at = stand * POINTS_A_STAND * 3 + Math.floor(tile / BITS)
      places[at] = (places[at] as number) | (1 << (tile % BITS))
    }
  })
  const corners = places.length / 3
  return {
    name: 'seen',
    material: 'seen',
    places,
    colours: new Uint8Array(corners * 4),
    indices: new Uint32Array(),
    points: true,
  }
}

/** All tiles that are seen from some places on the ground. */
export function tilesSeenFrom(
  places: readonly Flat[],
  seen: Part,
  origin: readonly [number, number, number],
): Set<number> {
  const tiles = new Set<number>()
  for (const { x, z } of places) {
    const stand = standAt(x - origin[0], 0, z - origin[2])
    for (let tile = 0; tile < TILES * TILES; tile++) {
      const bits = seen.places[stand * POINTS_A_STAND * 3 + Math.floor(tile / BITS)] as number
      if (bits & (1 << (tile % BITS))) tiles.add(tile)
    }
  }
  return tiles
}
