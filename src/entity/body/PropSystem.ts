import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { type ElementType, PropKind } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { EntitySystem } from '../role/EntitySystem'
import type { PropEntity } from '../things/PropEntity'
import type { SkillData } from './SkillData'

const EMPTY = -1

/** What a human carries: jewels and props in one row of slots. */
export class PropSystem extends EntitySystem {
  readonly maxPropNum = 3
  /** More slots, by the skin. */
  skinPropNum = 0
  /** For each slot the item, or null... */
  readonly suitPropEntitys: (PropEntity | null)[] = []
  /** ...and the id of its record, or -1. */
  readonly suitProps: number[] = []
  readonly MagicInstrumentSkillEntitys: PropEntity[] = []

  setSkinPropNum(count: number): void {
    this.skinPropNum = count
  }

  /** All slots empty. */
  initSlots(): void {
    this.suitPropEntitys.length = this.suitProps.length = 0
    for (let i = 0; i < this.maxPropNum + this.skinPropNum; i++) this.addSuitPropNum()
  }

  override destroy(): void {
    for (const slot of this.suitPropEntitys.keys()) this.clearSlot(slot)
  }

  /** One more slot. */
  addSuitPropNum(): void {
    this.suitPropEntitys.push(null)
    this.suitProps.push(EMPTY)
  }

  get totalMaxPropNum(): number {
    return this.suitProps.length
  }

  get emptyNum(): number {
    return this.suitProps.filter((id) => id === EMPTY).length
  }

  /** Jewels that it carries. */
  get jewelNum(): number {
    let count = 0
    for (const item of this.suitPropEntitys) {
      if (item?.type === PropKind.Jewel && this.isJewel(item.cfg.id)) count++
    }
    return count
  }

  hasEmpty(): boolean {
    return this.suitProps.includes(EMPTY)
  }

  /** Into the first empty slot; answers its number, or -1 when all are full. */
  addPropEntity(item: PropEntity): number {
    const slot = this.suitProps.indexOf(EMPTY)
    if (slot < 0) return slot
    this.addPropEntityByIndex(item, slot)
    this.updateHeadIcon()
    return slot
  }

  /** In place of what was there. */
  addPropEntityByIndex(item: PropEntity, slot: number): void {
    this.suitPropEntitys[slot] = item
    this.suitProps[slot] = item.cfg.id
    item._index = slot
  }

  /** Its item goes back to the pool. */
  clearSlot(slot: number): void {
    this.takeOut(slot)?.recover()
  }

  hasElementJewel(element: ElementType): boolean {
    return this.suitPropEntitys.some((item) => item?.elementType === element)
  }

  // Who takes something out owns it

  removeElementJewel(element: ElementType): PropEntity | null {
    return this.removeFirstJewel((item) => item.elementType === element)
  }

  removeJewel(): PropEntity | null {
    return this.removeFirstJewel((item) => item.type === PropKind.Jewel)
  }

  removeProp(): PropEntity | null {
    return this.takeOut(this.find((item) => item.type === PropKind.Normal))
  }

  /** Uses up the prop whose skill was released; the skill is a clone of the prop's. */
  removePropEntityBySkillData(skill: SkillData): PropEntity | null {
    const slot = this.find(
      (item) => item.type === PropKind.Normal && item.skillData?.id === skill.copyOrginId,
    )
    const item = this.suitPropEntitys[slot] ?? null
    this.clearSlot(slot)
    return item
  }

  isJewel(recordId: number): boolean {
    return recordId in CfgMgr.instance.getElementRelevantCfg()
  }

  private removeFirstJewel(fits: (item: PropEntity) => boolean): PropEntity | null {
    const item = this.takeOut(this.find(fits))
    this.updateHeadIcon()
    return item
  }

  private find(fits: (item: PropEntity) => boolean): number {
    return this.suitPropEntitys.findIndex((item) => item && fits(item))
  }

  private takeOut(slot: number): PropEntity | null {
    const item = this.suitPropEntitys[slot]
    if (!item) return null
    this.suitPropEntitys[slot] = null
    this.suitProps[slot] = EMPTY
    return item
  }

  private updateHeadIcon(): void {
    EventMgr.instance.event(EventName.UpdateHeadIcon, this.entity)
  }
}
