import { Vector3, Vector4 } from 'three'
import { Util3D } from '../../core/space/Util3D'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { GameMgr } from '../GameMgr'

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

/** From these differences of height on, they lie on another storey. */
export const PEDESTAL_STOREY = 3
export const DOOR_STOREY = 2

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

/** A door's buttons hang so high over it, and no farther than this from the screen's middle. */
const DOOR_HEIGHT = 1.5
const ASIDE = 367

const place = new Vector3()
const point = new Vector4()

/** Where a door's buttons hang on the screen; null when he does not see the door before him. */
export function placeOverDoor({ sp }: BaseCanConTrolDoorEntity): Vector4 | null {
  if (!sp) return null
  place.copy(sp.position).setY(sp.position.y + DOOR_HEIGHT)
  const { x, w } = Util3D.pointToScreen(place, GameMgr.instance.mapMgr.camera, point)
  return w > 0 && Math.abs(x - engine.stage.width / 2) <= ASIDE ? point : null
}
