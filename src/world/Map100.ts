import { MapId } from '../core/names/MatchEnums'
import { Res3DDir } from '../core/names/ResDir'
import { CfgMgr } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import { componentOf } from '../engine/scene/components'
import { Collider } from '../engine/scene/Physics'
import { setLocalEuler } from '../engine/scene/transform'
import { BaseMap, nodeOf } from './BaseMap'
import { makeBarrier } from './looks/makeBarrier'

/** The quarter at the landing place, in which the first match is played. */
export class Map100 extends BaseMap {
  readonly mapId = 100
  readonly mapType = MapId.MAP_100

  protected override init(): void {
    super.init()
    // The beam is seen over the roofs: on its other sides the quarter ends.
    setLocalEuler(this.ef_pattern_start, 0, -90, 0)
    const barrier = nodeOf(this.town, 'ef_xinshou_line')
    const wall = componentOf(barrier, Collider)?.data.mesh
    if (wall) barrier.add(makeBarrier(wall, () => engine.prefabs.make(`${Res3DDir}ef_xinshou_line.glb`)))
  }

  /** Few play it twice: what it needs is freed, and loaded again for another match. */
  override removeFromView(): void {
    super.removeFromView()
    if (!this.isInit) return
    engine.loader.clearRes(CfgMgr.instance.getSceneUrl(this.mapId))
    this.dismantle()
  }
}
