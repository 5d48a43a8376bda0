import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import type { WorldSystem } from './WorldSystem'

/** Runs the world systems of the match, in the order in which they were added. */
export class WorldSystemMgr {
  static instance: WorldSystemMgr

  /** Never emptied, only replaced: an update that is under way sees that it is over. */
  private _sys: WorldSystem[] = []

  addSystem(system: WorldSystem): void {
    this._sys.push(system)
  }

  clearAllSystem(): void {
    const systems = this._sys
    this._sys = []
    for (const system of systems) system.clear()
  }

  startUpdate(): void {
    engine.owners.adopt(GameMgr.instance.match, this)
    engine.timer.frameLoop(1, this, this._update, [], 'world')
  }

  stopUpdate(clearToo = false): void {
    if (clearToo) this.clearAllSystem()
    engine.timer.clear(this, this._update)
  }

  _update(): void {
    const systems = this._sys
    for (const system of systems) {
      if (systems !== this._sys) return
      system.update()
    }
  }
}
