/*
 * Keeps the escape portal's model, state and reach; bots walk to the door's own placement, but
 * nearness is measured from its `Range`.
 */
import type { Object3D } from 'three'
import type { EscapeDoorInfo } from '../../data/tables/maps'
import { MState } from '../memory/MState'
import { MapObject } from './MapObject'
import { CheckPointState, MStateType } from './MapObjectState'

/** The portal through which humans escape. */
export class MapCheckPoint extends MapObject<EscapeDoorInfo['Door']> {
  readonly _index = 0
  /**
   * Reads `_index`, so it must be initialised after it.
   */
  readonly record = new MState<MapCheckPoint>(this, MStateType.Portal, this._index)
  state = CheckPointState.Close
  readonly radius: number
  /** Squared distance from which it can be used. */
  readonly radiusSqua: number

  constructor(
    door: EscapeDoorInfo['Door'],
    override sp: Object3D | null,
  ) {
    // The base sets `sp` to null, and the model passed in replaces that once this call returns.
    super(door, door.Range)
    this.radius = door.Range.radius
    this.radiusSqua = this.radius ** 2
  }
}
