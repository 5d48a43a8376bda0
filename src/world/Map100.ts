import { MapId } from '../core/MatchEnums'
import { CfgMgr } from '../data/CfgMgr'
import { engine } from '../engine/engine'
import { BaseMap } from './BaseMap'

/** The quarter at the landing place, in which the first match is played. */
export class Map100 extends BaseMap {
  readonly mapId = 100
  readonly mapType = MapId.MAP_100

  /** Few play it twice: what it needs is freed, and loaded again for another match. */
  override removeFromView(): void {
    super.removeFromView()
    if (!this.isInit) return
    engine.loader.clearRes(CfgMgr.instance.getSceneUrl(this.mapId))
    this.dismantle()
  }
}
