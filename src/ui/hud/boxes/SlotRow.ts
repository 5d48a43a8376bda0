/*
 * Lays three slots in a row and passes their taps to a single handler. The row and its slots start
 * hidden; showing and filling them is left to subclasses.
 */
import { Utils } from '../../../core/Utils'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { SLOT } from './ItemSlot'

/**
 * Leaves a gap of 8: slots start at 0, 100 and 200, and the row is 292 wide.
 */
const PITCH = SLOT + 8
const TAP_GUARD_MS = 500

const slot = <const Name extends string>(name: Name, place: number) =>
  ({
    type: 'View',
    props: { var: name, runtime: 'script/component/ItemSlot', x: place * PITCH, visible: false },
  }) as const

const slotRowLayout = {
  type: 'View',
  props: { width: 2 * PITCH + SLOT, height: SLOT, mouseThrough: true, visible: false },
  child: [slot('slot1', 0), slot('slot2', 1), slot('slot3', 2)],
} as const satisfies LayoutRecord

/** Room for three things that the player's human carries. */
export abstract class SlotRow extends layout(slotRowLayout) {
  protected readonly slots = [this.slot1, this.slot2, this.slot3]
  private clicked: ((slot: number) => void) | null = null

  override onAwake(): void {
    for (const [place, slot] of this.slots.entries()) {
      // The handler is looked up at the tap, so `setBoxClick` may come later or replace an earlier
      // one. Without one, the tap does nothing.
      Utils.addClick(slot, () => this.clicked?.(place), this, false, TAP_GUARD_MS)
    }
  }

  /** Hears which one is tapped, from 0. */
  setBoxClick(clicked: (slot: number) => void): void {
    this.clicked = clicked
  }

  /** Nothing can be used just now. */
  setAllMaskVisible(locked: boolean): void {
    for (const slot of this.slots) slot.lock(locked)
  }
}
