/*
 * A square slot that is either empty or holds a picture, and can be locked. Whether the icon is
 * visible is the slot's record of being filled, and `lock` reads it, so `put` sets it first. The
 * countdown in `cool` runs apart: neither method touches it.
 */
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import { Countdown, countdownParts } from '../Countdown'

/** Width and height. */
export const SLOT = 92
const MIDDLE = { x: SLOT / 2, y: SLOT / 2 } as const

const itemSlotLayout = {
  type: 'View',
  props: { width: SLOT, height: SLOT },
  child: [
    { type: 'Image', props: { var: 'floor', skin: 'gameiii/game_skill_bad_floor.png' } },
    {
      type: 'Image',
      props: { var: 'icon', ...MIDDLE, width: 80, height: 80, anchorX: 0.5, anchorY: 0.5, visible: false },
    },
    ...countdownParts(SLOT, 24, 38),
    {
      type: 'Box',
      props: { var: 'mask', width: SLOT, height: SLOT, visible: false },
      child: [{ type: 'Image', props: { right: 2, bottom: 2, skin: 'gameiii/game_slot_lock.png' } }],
    },
  ],
} as const satisfies LayoutRecord

/** A place for something that the player carries. */
export class ItemSlot extends layout(itemSlotLayout) {
  readonly cool = new Countdown(this.skillMask, this.time_txt)

  /** Empty without a picture. */
  put(skin: string): void {
    this.icon.skin = skin
    this.icon.visible = skin !== ''
    // New contents start unlocked, so a lock that should last must be set again after each `put`.
    this.lock(false)
  }

  /** What it holds cannot be used just now. */
  lock(locked: boolean): void {
    this.mask.visible = locked && this.icon.visible
    // An empty slot takes no taps, even when unlocked.
    this.mouseEnabled = this.icon.visible && !locked ? undefined : false
  }
}
