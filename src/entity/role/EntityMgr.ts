import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import type { RoleEntity } from './RoleEntity'

/** Makes the roles of a match and drives them, in the order of their creation. */
export class EntityMgr {
  static instance: EntityMgr

  /** Never begins again: an id means one role for as long as the game runs. */
  private idCounter = 0
  readonly entitys: RoleEntity[] = []
  /** Those of this tick, while it lasts. */
  private readonly round: RoleEntity[] = []
  /** The roles are being updated. */
  isUpdating = false

  createEntity(type: new (id: number) => RoleEntity): RoleEntity {
    const entity = new type(this.idCounter++)
    this.addEntity(entity)
    return entity
  }

  addEntity(entity: RoleEntity): void {
    this.entitys.push(entity)
  }

  removeEntityAt(place: number): RoleEntity | undefined {
    return this.entitys.splice(place, 1)[0]
  }

  /** The match destroys them. */
  removeAllEntity(): void {
    this.entitys.length = 0
  }

  startUpdate(): void {
    for (const entity of this.entitys) entity.sysMgr.resetCheckTimers()
    this.resume()
  }

  resume(): void {
    engine.owners.adopt(GameMgr.instance.match, this)
    engine.timer.frameLoop(1, this, this._update, [], 'entities')
  }

  stopUpdate(): void {
    engine.timer.clear(this, this._update)
  }

  /** A role that is made meanwhile begins with the next tick; one that is removed is left out. */
  _update(): void {
    const { entitys, round } = this
    for (const entity of entitys) round.push(entity)
    this.isUpdating = true
    for (const entity of round) {
      if (!entitys.includes(entity)) continue
      try {
        entity.update()
      } catch (error) {
        // The others go on.
        engine.host.reportError(error, entity)
      }
    }
    this.isUpdating = false
    round.length = 0
  }
}
