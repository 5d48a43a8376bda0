/** Side of the squares of the town that are shown or hidden as one, and how many lie side by side. */
export const TILE = 14
export const TILES = 9
/** Side of the squares in which every camera sees the same tiles, and how many lie side by side. */
export const STAND = 5
export const STANDS = 26
/** A camera higher than this stands on the upper storey; above the second it flies and sees all that is near. */
const UPPER = 6
const FLYING = 10.5
/** The table of what is seen comes as points: bits of their whole coordinates, tile by tile. */
export const BITS = 16
export const POINTS_A_STAND = Math.ceil((TILES * TILES) / (3 * BITS))

/** The tile of a place, counted from the corner of the town. */
export const tileAt = (x: number, z: number): number => Math.floor(z / TILE) * TILES + Math.floor(x / TILE)

/** The row of the table for a camera, or -1 when it stands nowhere. */
export function standAt(x: number, y: number, z: number): number {
  const [column, row] = [Math.floor(x / STAND), Math.floor(z / STAND)]
  if (y > FLYING || column < 0 || row < 0 || column >= STANDS || row >= STANDS) return -1
  return ((y > UPPER ? 1 : 0) * STANDS + row) * STANDS + column
}
