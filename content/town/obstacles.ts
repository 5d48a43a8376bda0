import type { Obstacle } from './ground'

/** What stands in streets and courts and is walked around. */
export function standingThings(): Obstacle[] {
  return []
}
