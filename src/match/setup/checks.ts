import type { Vector3 } from 'three'
import type { RoleEntity } from '../../entity/role/RoleEntity'

/** What the player can do with things around his role: each kind has its button. */
export interface Check<Thing> {
  things(): readonly Thing[]
  place(thing: Thing): Vector3
  /** Distance squared. */
  reach(thing: Thing): number
  /** Difference of height from which on it lies on another storey. */
  storey?: number
  isFree(thing: Thing): boolean
  /** Whatever is near, he cannot: he is busy, or another button has its place. */
  isRuledOut?(): boolean
  /** Told in each tick: the first thing that fits, or none. */
  show(thing: Thing | null): void
}

/** The first thing that fits. */
export function findNear<Thing>(check: Check<Thing>, { sp: { position } }: RoleEntity): Thing | null {
  if (check.isRuledOut?.()) return null
  for (const thing of check.things()) {
    const place = check.place(thing)
    if (place.distanceToSquared(position) > check.reach(thing)) continue
    if (check.storey && Math.abs(place.y - position.y) >= check.storey) continue
    if (check.isFree(thing)) return thing
  }
  return null
}
