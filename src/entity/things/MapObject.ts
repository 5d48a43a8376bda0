import type { Object3D } from 'three'
import { Vec3 } from '../../core/space/Vec3'
import type { Placement } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import type { MState } from '../memory/MState'

/** How long a thing waits after its clip before it goes on. */
export const AFTER_CLIP_MS = 24

/** Something on the map that roles walk to and use. What it starts ends with it, and with the match. */
export abstract class MapObject<Point extends Placement = Placement> {
  /** Its number among its like. */
  abstract readonly _index: number
  /** What may be done with it, and by whom. */
  abstract readonly record: MState<MapObject>
  /** Its model, once it has one. */
  sp: Object3D | null = null
  /** From here it is measured whether a role is near enough to use it. */
  readonly checkPos = new Vec3()

  constructor(
    /** Where it stands, as the map's tables tell it; bots walk there. */
    public enterPointCfg: Point,
    checkPoint: Placement = enterPointCfg,
  ) {
    this.checkPos.set(...checkPoint.position)
    engine.owners.adopt(GameMgr.instance.match, this)
  }

  get _indexInParent(): number {
    return this._index
  }

  getRandomAIEnterPosCfg(): Point {
    return this.enterPointCfg
  }

  /** The match is over. */
  recover(): void {
    engine.owners.clear(this)
    engine.owners.release(this)
    this.sp = null
  }
}
