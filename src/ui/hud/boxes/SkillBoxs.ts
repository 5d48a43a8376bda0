import { GameIconDir } from '../../../core/names/ResDir'
import { engine } from '../../../engine/engine'
import type { SkillData } from '../../../entity/body/SkillData'
import { SlotRow } from './SlotRow'

/** The magic instruments that the player's human brings along. */
export class SkillBoxs extends SlotRow {
  private skills: readonly SkillData[] = []
  /** Game time from which each can be used again. */
  private readonly readyAt = [0, 0, 0]

  setNum(count: number): void {
    for (const [place, slot] of this.slots.entries()) slot.visible = place < count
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
}
