import { GameIconDir } from '../../../core/names/ResDir'
import { Utils } from '../../../core/Utils'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import type { PropEntity } from '../../../entity/things/PropEntity'
import { ELEMENT_ICONS } from './elements'
import { SLOT } from './ItemSlot'

const GAP = 8

const propBoxLayout = {
  type: 'View',
  props: { width: 3 * SLOT + 2 * GAP, height: SLOT, mouseThrough: true, visible: false },
  child: [
    { type: 'View', props: { var: 'slot1', runtime: 'script/component/ItemSlot', visible: false } },
    {
      type: 'View',
      props: { var: 'slot2', runtime: 'script/component/ItemSlot', x: SLOT + GAP, visible: false },
    },
    {
      type: 'View',
      props: { var: 'slot3', runtime: 'script/component/ItemSlot', x: 2 * (SLOT + GAP), visible: false },
    },
  ],
} as const satisfies LayoutRecord

const TAP_GUARD_MS = 500
/** An empty slot is seen for so long, and then fades. */
const EMPTY_MS = 3000
const FADE_MS = 500

/** The jewels and other things that the player's human carries. Slots count from 1. */
export class PropBox extends layout(propBoxLayout) {
  private readonly slots = [this.slot1, this.slot2, this.slot3]
  private clicked: ((slot: number) => void) | null = null

  override onAwake(): void {
    for (const [place, slot] of this.slots.entries()) {
      Utils.addClick(slot, () => this.clicked?.(place), this, false, TAP_GUARD_MS)
    }
  }

  /** So many slots are open, and empty. */
  setGridNum(count: number): void {
    for (const [place, slot] of this.slots.entries()) {
      slot.visible = place < count
      slot.put('')
    }
  }

  setBoxClick(clicked: (slot: number) => void): void {
    this.clicked = clicked
  }

  updateIcon(props: readonly (PropEntity | null)[]): void {
    for (const [place, slot] of this.slots.entries()) slot.put(pictureOf(props[place]))
    this.startEmptyDisappear()
  }

  startEmptyDisappear(): void {
    for (const { floor } of this.slots) {
      engine.tweens.clear(floor)
      floor.alpha = 1
    }
    engine.timer.once(EMPTY_MS, this, this.doEmptyDisappear)
  }

  /** Nothing can be used just now. */
  setAllMaskVisible(locked: boolean): void {
    for (const slot of this.slots) slot.lock(locked)
  }

  private doEmptyDisappear(): void {
    for (const { floor, icon } of this.slots) {
      if (!icon.visible) engine.tweens.to(floor, { alpha: 0 }, FADE_MS)
    }
  }
}

function pictureOf(prop: PropEntity | null | undefined): string {
  if (!prop) return ''
  const element = ELEMENT_ICONS[prop.elementType - 1]
  return element ? GameIconDir + element : CfgMgr.instance.getGoodsIconInGameById(prop.cfg.id)
}
