import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { BTDatabase } from './BTDatabase'
import { BTActionStatus, BTStatus } from './BTEnums'
import { BTNode } from './BTNode'

/** A leaf that does something: `enter` once, `execute` every frame, `exit` once when it is over or ended. */
export class BTAction extends BTNode {
  protected _status = BTActionStatus.Ready
  protected entity!: RoleEntity

  enter(): void {}

  execute(): BTStatus {
    return BTStatus.Running
  }

  /** Timers, waits and tweens of the action have ended already. What shall outlast it belongs to the match. */
  exit(): void {}

  override activate(database: BTDatabase): void {
    const role = database.getDataByName('SelfEntity')
    if (!this.active && role) engine.owners.adopt(role, this)
    this.entity = role
    super.activate(database)
  }

  override tick(): BTStatus {
    if (this._status === BTActionStatus.Ready) {
      this._status = BTActionStatus.Running
      this.enter()
    }
    // `enter` may have ended it already.
    if (!this.isRunning()) return BTStatus.Success
    const result = this.execute()
    if (result !== BTStatus.Running) this.clear()
    return result
  }

  override clear(): void {
    if (!this.isRunning()) return
    this._status = BTActionStatus.Ready
    if (this.entity) engine.owners.clear(this)
    this.exit()
  }

  override addChild(): void {}

  override removeChild(): void {}

  private isRunning(): boolean {
    return this._status === BTActionStatus.Running
  }
}
