import type { TriangleTree } from '../../src/engine/scene/TriangleTree'
import type { Point } from './Floor'
import { GROUND_Y } from './grid'

type Triple = [number, number, number]

/** From where the portal is seen as it opens. It is never turned. */
export const PORTAL_CAMERA: Triple = [0, 2.3, 3.1]
/** Who stands in it, and both sides of its ring. */
const SEEN: Triple[] = [
  [0, 1.4, -1.2],
  [-1.5, 1.4, 0],
  [1.5, 1.4, 0],
]

// What a match puts on the map at random keeps so far from each other.
export const PEDESTAL_TO_ARRIVAL = 3
export const SOUL_TO_PEDESTAL = 1.5

/** Whether no wall hides the portal from its camera when it stands at a place. */
export function isPortalSeen(walls: TriangleTree, { x, z }: Pick<Point, 'x' | 'z'>): boolean {
  const [cx, cy, cz] = PORTAL_CAMERA
  return SEEN.every(([px, py, pz]) => {
    const hit = { distance: 1, nx: 0, ny: 0, nz: 0 }
    return !walls.cast(x + cx, GROUND_Y + cy, z + cz, px - cx, py - cy, pz - cz, hit)
  })
}

/** How far a place is from the square in which the humans arrive. */
export function toArrival({ position: [x, , z], radius }: Arrival, place: Pick<Point, 'x' | 'z'>): number {
  const away = (to: number, at: number) => Math.max(0, Math.abs(to - at) - radius / 2)
  return Math.hypot(away(place.x, x), away(place.z, z))
}

export interface Arrival {
  position: Triple
  /** Twice what it says: the side of that square. */
  radius: number
}

/** Those of the pedestals' places that have others in each of five directions, 25 to 35 units away. */
export function portalPlaces<Place extends Point>(pedestals: readonly Place[]): Place[] {
  return pedestals.filter((centre) => {
    const sectors = new Set<number>()
    for (const { x, y, z } of pedestals) {
      const distance = Math.hypot(x - centre.x, y - centre.y, z - centre.z)
      if (distance < 25 || distance > 35) continue
      const angle = (Math.atan2(z - centre.z, x - centre.x) * 180) / Math.PI
      const fromFirst = ((angle + 360) % 360) - 10
      const inSector = fromFirst % 72
      if (inSector > 0 && inSector <= 52) sectors.add(Math.floor(fromFirst / 72))
    }
    return sectors.size === 5
  })
}
