import { GameIconDir } from '../../../core/names/ResDir'
import { UIMgr } from '../../../core/screen/UIMgr'
import { Utils } from '../../../core/Utils'
import { engine } from '../../../engine/engine'
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import type { SkillData } from '../../../entity/body/SkillData'
import { SLOT } from './ItemSlot'

const GAP = 8

const skillBoxsLayout = {
  type: 'View',
  props: { width: 3 * SLOT + 2 * GAP, height: SLOT, visible: false },
  child: [
    { type: 'View', props: { var: 'slot1', runtime: 'script/component/ItemSlot' } },
    { type: 'View', props: { var: 'slot2', runtime: 'script/component/ItemSlot', x: SLOT + GAP } },
    { type: 'View', props: { var: 'slot3', runtime: 'script/component/ItemSlot', x: 2 * (SLOT + GAP) } },
  ],
} as const satisfies LayoutRecord

const TAP_GUARD_MS = 500

/** The magic instruments that the player's human brings along. */
export class SkillBoxs extends layout(skillBoxsLayout) {
  private readonly slots = [this.slot1, this.slot2, this.slot3]
  private skills: readonly SkillData[] = []
  /** Game time from which each can be used again. */
  private readonly readyAt = [0, 0, 0]
  private clicked: ((slot: number) => void) | null = null

  override onAwake(): void {
    for (const [place, slot] of this.slots.entries()) {
      Utils.addClick(slot, this.onPropClick, this, false, TAP_GUARD_MS, [place])
    }
  }

  setNum(count: number): void {
    for (const [place, slot] of this.slots.entries()) slot.visible = place < count
  }

  setBoxClick(clicked: (slot: number) => void): void {
    this.clicked = clicked
  }

  updateSkillIcon(skills: readonly SkillData[]): void {
    this.skills = skills
    for (const [place, slot] of this.slots.entries()) {
      const icon = skills[place]?.skillCfg.skillIcon
      slot.put(icon ? GameIconDir + icon : '')
    }
    if (!this.isFilled) this.visible = false
  }

  get isFilled(): boolean {
    return this.skills.length > 0
  }

  /** One was used: for `shared` ms none can be, and that one, from 1, for `total` ms. */
  startAllSkillCd(total: number, slot: number, shared: number): void {
    const { slots, readyAt, skills } = this
    if (!skills[slot - 1]) return
    readyAt[slot - 1] = engine.timer.now + total
    for (const [place, { cool }] of slots.entries()) {
      if (!skills[place]) continue
      cool.start(shared, () => {
        const rest = (readyAt[place] as number) - engine.timer.now
        if (rest > 0) cool.start(rest)
      })
    }
  }

  /** Covers a slot, from 1, for so long. */
  playMaskAni(slot: number, ms = 1000): void {
    this.slots[slot - 1]?.cool.start(ms)
  }

  setAllMaskVisible(locked: boolean): void {
    for (const slot of this.slots) slot.lock(locked)
  }

  private onPropClick(place: number): void {
    if (this.slots[place]?.cool.isRunning) UIMgr.showTips('法器尚未恢复')
    else this.clicked?.(place)
  }
}
