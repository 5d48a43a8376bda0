import { BTAction } from './BTAction'

/** An action that shows more when it is the player's own role that acts. */
export class MainRoleAction extends BTAction {
  get isMainRole(): boolean {
    return this.entity.isMainRole
  }
}
