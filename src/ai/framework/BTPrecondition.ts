import type { BTDataName } from '../../core/names/BTDataName'
import type { Slots } from '../../core/names/Slots'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BTDatabase, SlotId } from './BTDatabase'
import { BTLogic, BTStatus, NullCheckType, NumCheckType } from './BTEnums'
import { BTNode } from './BTNode'

/** A condition: the guard of a node, or a leaf of its own. */
export abstract class BTPrecondition extends BTNode {
  constructor() {
    super(null)
  }

  abstract check(): boolean

  override tick(): BTStatus {
    return this.check() ? BTStatus.Success : BTStatus.Fail
  }
}

/** A condition on one slot of the blackboard. */
export abstract class BTDataPrecondition<Name extends BTDataName = BTDataName> extends BTPrecondition {
  protected _dataIdToCheck: SlotId<Name> = -1

  constructor(protected readonly _dataToCheck: Name) {
    super()
  }

  override activate(database: BTDatabase): void {
    super.activate(database)
    this._dataIdToCheck = database.getDataId(this._dataToCheck)
  }

  protected get data(): Slots[Name] {
    return this.database.getDataById(this._dataIdToCheck)
  }
}

/** The slot holds this value. */
export class BTValuePrecondition<Name extends BTDataName> extends BTDataPrecondition<Name> {
  constructor(
    dataToCheck: Name,
    protected readonly value: Slots[Name] | null,
  ) {
    super(dataToCheck)
  }

  override check(): boolean {
    // biome-ignore lint/suspicious/noDoubleEquals: a missing value is null, and a flag may be 0 or 1
    return this.data == this.value
  }
}

/** The slot's number is below, above or equal to another one. */
export class BTNumberPrecondition extends BTDataPrecondition {
  constructor(
    dataToCheck: BTDataName,
    protected readonly value: number,
    protected readonly numCheckType: NumCheckType,
  ) {
    super(dataToCheck)
  }

  override check(): boolean {
    const number = Number(this.data)
    if (this.numCheckType === NumCheckType.LessThan) return number < this.value
    if (this.numCheckType === NumCheckType.GreaterThan) return number > this.value
    return number === this.value
  }
}

/** The slot holds something, or nothing. */
export class BTNullPrecondition extends BTDataPrecondition {
  constructor(
    dataToCheck: BTDataName,
    protected readonly nullCheckType: NullCheckType,
  ) {
    super(dataToCheck)
  }

  override check(): boolean {
    const isNull = this.data === null || this.data === undefined
    return isNull === (this.nullCheckType === NullCheckType.IsNull)
  }
}

/** All of several conditions hold, or any of them. */
export class BTPreconditionGroup extends BTPrecondition {
  protected readonly preconditions: readonly BTPrecondition[]

  constructor(
    protected readonly _param: BTLogic,
    ...preconditions: BTPrecondition[]
  ) {
    super()
    this.preconditions = preconditions
  }

  override activate(database: BTDatabase): void {
    super.activate(database)
    for (const condition of this.preconditions) condition.activate(database)
  }

  override check(): boolean {
    const isAll = this._param === BTLogic.And
    for (const condition of this.preconditions) if (condition.check() !== isAll) return !isAll
    return isAll
  }
}

/** A condition on the role that owns the tree. */
export class BTEntityPrecondition extends BTPrecondition {
  protected entity!: RoleEntity

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.entity = database.getDataByName('SelfEntity')
  }

  override check(): boolean {
    return false
  }
}

// The trees call the same conditions checks where they stand for an order.
export {
  BTDataPrecondition as BTDataCheck,
  BTNullPrecondition as BTNullCheck,
  BTNumberPrecondition as BTNumberCheck,
  BTPrecondition as BTCheck,
  BTPreconditionGroup as BTCheckGroup,
  BTValuePrecondition as BTValueCheck,
}
