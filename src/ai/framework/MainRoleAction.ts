import { BTDataName } from '../../core/names/BTDataName'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTAction } from './BTAction'
import type { BTDatabase } from './BTDatabase'

/** An action that shows more when it is the player's own role that acts. */
export class MainRoleAction extends BTAction {
  protected mainRole: RoleEntity | null = null

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.mainRole = database.getDataByName(BTDataName.MainRoleEntity)
  }

  get isMainRole(): boolean {
    return this.entity.id === this.mainRole?.id
  }
}
