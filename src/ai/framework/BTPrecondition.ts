import { BTDataName } from '../../core/BTDataName'
import type { RoleEntity } from '../../entity/RoleEntity'
import type { BTDatabase } from './BTDatabase'
import { BTStatus } from './BTEnums'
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
export abstract class BTDataPrecondition extends BTPrecondition {
  protected _dataIdToCheck = -1

  constructor(protected readonly _dataToCheck: string) {
    super()
  }

  override activate(database: BTDatabase): void {
    super.activate(database)
    this._dataIdToCheck = database.getDataId(this._dataToCheck)
  }
}

/** The slot holds this value. */
export class BTValuePrecondition extends BTDataPrecondition {
  constructor(
    dataToCheck: string,
    protected readonly value: unknown,
  ) {
    super(dataToCheck)
  }

  override check(): boolean {
    // biome-ignore lint/suspicious/noDoubleEquals: a missing value is null, and a flag may be 0 or 1
    return this.database.getDataById(this._dataIdToCheck) == this.value
  }
}

/** A condition on the role that owns the tree. */
export class BTEntityPrecondition extends BTPrecondition {
  protected entity!: RoleEntity

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.entity = database.getDataByName(BTDataName.SelfEntity)
  }

  override check(): boolean {
    return false
  }
}

// The trees call the same conditions checks where they stand for an order.
export { BTDataPrecondition as BTDataCheck, BTPrecondition as BTCheck, BTValuePrecondition as BTValueCheck }
