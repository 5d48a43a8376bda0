import { SelectState } from '../things/MapObjectState'
import type { TreasureBoxView } from '../things/TreasureBoxView'
import type { MState } from './MState'

/** A hidden soul is found: everybody may choose it from now on. */
export function revealSoul(record: MState<TreasureBoxView>): void {
  const { entity: soul } = record
  record.state = SelectState.CanSelect
  soul.enable = true
  soul.isHide = false
  soul.setBoxVisible(true)
}
