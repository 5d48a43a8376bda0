import type { Slots } from '../../core/names/Slots'

/** Number of a slot in one tree. */
export type SlotId<Name extends keyof Slots = keyof Slots> = number & { readonly of?: Name }

/**
 * The blackboard of one tree: what its nodes, the HUD and the mode tell each other. Slots are numbered as
 * they come into use, so the same name has other ids in other trees; nodes look their ids up when the tree
 * is activated.
 */
export class BTDatabase {
  private readonly ids = new Map<keyof Slots, number>()
  readonly _data: unknown[] = []

  /** The slot's id; a new slot holds null. */
  getDataId<Name extends keyof Slots>(name: Name): SlotId<Name> {
    const known = this.ids.get(name)
    if (known !== undefined) return known
    const id = this._data.push(null) - 1
    this.ids.set(name, id)
    return id
  }

  /** Names of the slots, by their ids. */
  get _dataNames(): readonly (keyof Slots)[] {
    return [...this.ids.keys()]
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

  /** Null for a name that the tree never used. */
  getDataByName<Name extends keyof Slots>(name: Name): Slots[Name] {
    const id = this.ids.get(name)
    return (id === undefined ? null : this._data[id]) as Slots[Name]
  }

  getDataById<Name extends keyof Slots>(id: SlotId<Name>): Slots[Name] {
    return this._data[id] as Slots[Name]
  }
}
