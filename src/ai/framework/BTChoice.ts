import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BTDatabase } from './BTDatabase'
import { BTNode } from './BTNode'

/**
 * A step at which the role makes up its mind: guards only look, a choice writes what they look for. It stands in a
 * selector before the branches that it is for, takes its turn when nothing above it runs, and holds nobody up: the
 * branches are asked in the same tick.
 */
export abstract class BTChoice extends BTNode {
  protected entity!: RoleEntity

  protected abstract choose(): void

  /** Whatever runs behind it ends: the role has changed its mind. */
  protected interrupt(): void {
    this.parentNode?.clear()
  }

  override activate(database: BTDatabase): void {
    this.entity = database.getDataByName('SelfEntity')
    super.activate(database)
  }

  protected override doEvaluate(): boolean {
    this.choose()
    return false
  }
}
