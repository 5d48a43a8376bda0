import { Quaternion } from 'three'
import { Vec3 } from '../../core/space/Vec3'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { PointArea } from '../../data/tables/maps'
import { GameMgr } from '../GameMgr'

/** Nobody arrives closer to another. */
const APART = 0.7
/** In an area that is too small, some will touch. */
const MOST_DRAWS = 1000

/** Draws where the humans of the roster arrive. The player stands in the middle. */
export function drawBornPoints(): void {
  const match = GameMgr.instance
  const key = CfgMgr.instance.getSceneAiRolePlaceKey(match.mapId)
  const { position, rotation, radius } = CfgMgr.instance.getSceneInfoCfgByKey<PointArea>(key)
  const points: Vec3[] = []
  match.playerBornPos = points
  for (const { isMe } of match.playerDatas) {
    const point = Vec3.create()
    point.set(...position)
    if (isMe) {
      match.roleBornPos = point
      match.roleBornRt = new Quaternion(...rotation)
    } else {
      const [x, , z] = position
      const isTaken = () => points.some((other) => other.distanceTo(point) <= APART)
      for (let draws = 0; draws === 0 || (isTaken() && draws < MOST_DRAWS); draws++) {
        point.x = Utils.RandomDecimalNum(x - radius / 2, x + radius / 2)
        point.z = Utils.RandomDecimalNum(z - radius / 2, z + radius / 2)
      }
    }
    points.push(point)
  }
}
