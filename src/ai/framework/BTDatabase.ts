import type { Slots } from '../../core/names/Slots'

/** Number of a slot in one tree. */
export type SlotId<Name extends keyof Slots = keyof Slots> = number & { readonly of?: Name }

/**
 * The blackboard of one tree: what its nodes, the HUD and the mode tell each other. Slots are numbered as
 * they come into use, so the same name has other ids in other trees; nodes look their ids up when the tree
 * is activated.
 */
export class BTDatabase {
  readonly _dataNames: (keyof Slots)[] = []
  readonly _data: unknown[] = []

  /** The slot's id; a new slot holds null. */
  getDataId<Name extends keyof Slots>(name: Name): SlotId<Name> {
    const id = this._dataNames.indexOf(name)
    if (id >= 0) return id
    this._data.push(null)
    return this._dataNames.push(name) - 1
  }

  /** Answers the slot's id. */
  setData<Name extends keyof Slots>(name: Name, value: Slots[Name]): SlotId<Name> {
    const id = this.getDataId(name)
    this._data[id] = value
    return id
  }

  /** Sets several slots at once. */
  fill(values: Partial<Slots>): void {
    for (const [name, value] of Object.entries(values)) this.setData(name as keyof Slots, value)
  }

  setDataById<Name extends keyof Slots>(id: SlotId<Name>, value: Slots[Name]): void {
    this._data[id] = value
  }

  /** Undefined for a name that the tree never used. */
  getDataByName<Name extends keyof Slots>(name: Name): Slots[Name] {
    return this._data[this._dataNames.indexOf(name)] as Slots[Name]
  }

  getDataById<Name extends keyof Slots>(id: SlotId<Name>): Slots[Name] {
    return this._data[id] as Slots[Name]
  }
}
