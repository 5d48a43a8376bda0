import { Vector3 } from 'three'
import { GameMgr } from '../../match/GameMgr'
import type { BaseCanConTrolDoorEntity } from './BaseCanConTrolDoorEntity'

/** Half the width of a doorway, and so far from the middle of its closed door one stands free. */
const DOORWAY = 1
const LEAF = 0.25

const through = new Vector3()
const place = new Vector3()

/** Nobody walks or looks through, and no path leads there. */
export function shutDoorway(door: BaseCanConTrolDoorEntity): void {
  door.changeShowObj(true)
  GameMgr.instance.mapMgr.curMap.setNavPartEnabled(door._index, false)
  clear(door)
}

export function freeDoorway(door: BaseCanConTrolDoorEntity): void {
  door.changeShowObj(false)
  GameMgr.instance.mapMgr.curMap.setNavPartEnabled(door._index, true)
}

/** Whoever stands in it steps back to his side of the door: else it holds him. */
function clear({ checkPos, enterPointCfg }: BaseCanConTrolDoorEntity): void {
  const { InSide, OutSide } = enterPointCfg
  place.set(...OutSide.position)
  through
    .set(...InSide.position)
    .sub(place)
    .setY(0)
    .normalize()
  for (const { sp } of GameMgr.instance.allEntitys) {
    place.subVectors(sp.position, checkPos)
    const depth = place.dot(through)
    if (place.length() > DOORWAY || Math.abs(depth) >= LEAF) continue
    sp.position.addScaledVector(through, (depth < 0 ? -LEAF : LEAF) - depth)
  }
}
