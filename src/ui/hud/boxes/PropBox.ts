import { GameIconDir } from '../../../core/names/ResDir'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { PropEntity } from '../../../entity/things/PropEntity'
import { ELEMENT_ICONS } from './elements'
import { SlotRow } from './SlotRow'

/** An empty slot beside what he carries is seen for so long, and then fades. */
const EMPTY_MS = 3000
const FADE_MS = 500

/** The jewels and other things that the player's human carries. */
export class PropBox extends SlotRow {
  /** So many slots are open, and empty. */
  setGridNum(count: number): void {
    for (const [place, slot] of this.slots.entries()) {
      slot.visible = place < count
      slot.put('')
    }
  }

  updateIcon(props: readonly (PropEntity | null)[]): void {
    for (const [place, slot] of this.slots.entries()) slot.put(pictureOf(props[place]))
    this.startEmptyDisappear()
  }

  startEmptyDisappear(): void {
    const isFilled = this.slots.some(({ icon }) => icon.visible)
    for (const { floor } of this.slots) {
      engine.tweens.clear(floor)
      floor.alpha = Number(isFilled)
    }
    engine.timer.once(EMPTY_MS, this, this.doEmptyDisappear)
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
