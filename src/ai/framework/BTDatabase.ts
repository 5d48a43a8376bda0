/**
 * The blackboard of one tree: what its nodes, the HUD and the mode tell each other. Slots are numbered as
 * they come into use, so the same name has other ids in other trees; nodes look their ids up when the tree
 * is activated.
 */
export class BTDatabase {
  readonly _dataNames: string[] = []
  readonly _data: unknown[] = []

  /** The slot's id; a new slot holds null. */
  getDataId(name: string): number {
    const id = this._dataNames.indexOf(name)
    if (id >= 0) return id
    this._data.push(null)
    return this._dataNames.push(name) - 1
  }

  /** Answers the slot's id. */
  setData(name: string, value: unknown): number {
    const id = this.getDataId(name)
    this._data[id] = value
    return id
  }

  setDataById(id: number, value: unknown): void {
    this._data[id] = value
  }

  /** Undefined for a name that the tree never used. */
  getDataByName<Value = unknown>(name: string): Value {
    return this._data[this._dataNames.indexOf(name)] as Value
  }

  getDataById<Value = unknown>(id: number): Value {
    return this._data[id] as Value
  }
}
