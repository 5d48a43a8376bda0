import { Vector3 } from 'three'
import type { Point } from '../../engine/display/PlacedNode'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { GameMgr } from '../GameMgr'
import { placeOverDoor } from './checks'

/** What a door's buttons may move by in a tick: for a metre of his way, for a degree of his view, and in any case. */
const FOR_METRE = 300
const FOR_DEGREE = 15
const ALWAYS = 1

/**
 * Where a door's buttons hang on the screen. Along walls the camera glides by itself, and for that no button slides
 * from under the player's finger.
 */
export class DoorPlace {
  private door: BaseCanConTrolDoorEntity | null = null
  private readonly place: Point = { x: 0, y: 0 }
  private readonly feet = new Vector3()
  private view = 0

  /** Each tick; null when there is none, or he does not see it before him. */
  follow(door: BaseCanConTrolDoorEntity | null, { sp }: RoleEntity): Readonly<Point> | null {
    const { place } = this
    const { bodyRtY, cameraRtX } = GameMgr.instance.mapMgr.cameraScript
    const view = bodyRtY + cameraRtX
    const asked = FOR_METRE * this.feet.distanceTo(sp.position) + FOR_DEGREE * Math.abs(view - this.view)
    this.feet.copy(sp.position)
    this.view = view

    const isNew = door !== this.door
    const seen = door && placeOverDoor(door)
    if (!seen && (isNew || asked > 0)) this.door = null
    else this.door = door
    if (!this.door) return null
    if (!seen) return place
    const way = Math.hypot(seen.x - place.x, seen.y - place.y)
    const share = isNew ? 1 : Math.min(1, (asked + ALWAYS) / Math.max(way, ALWAYS))
    place.x += (seen.x - place.x) * share
    place.y += (seen.y - place.y) * share
    return place
  }
}
