import type { Object3D, Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { MapMgr } from '../../world/MapMgr'
import { GameMgr } from '../GameMgr'
import { mayAct } from '../mayAct'
import { BotSpirit } from './BotSpirit'
import type { KeySpirit } from './KeySpirit'
import { PlayerSpirit } from './PlayerSpirit'

/**
 * The key spirits of a match, one for each human, known by his `_index`. They lead bots and player to souls and
 * pedestals, and find with their ripples what is hidden.
 */
export class KeyMgr {
  static instance: KeyMgr

  private spirits: KeySpirit[] = []
  /** The player's. None when he plays the ghost. */
  private playerSpirit: PlayerSpirit | null = null
  private isCheck = false

  /** They come out, and stay where they are until `setChcek`. */
  Init(humans: readonly RoleEntity[], mapMgr: MapMgr): void {
    this.clearKeys()
    this.isCheck = false
    this.spirits = humans.map((human) => {
      if (!human.isMainRole) return new BotSpirit(human, mapMgr)
      this.playerSpirit = new PlayerSpirit(human, mapMgr)
      return this.playerSpirit
    })
    engine.owners.adopt(GameMgr.instance.match, this)
    engine.owners.onClear(this, () => this.clearKeys())
    engine.timer.frameLoop(1, this, this.update, [], 'world')
    const events = EventMgr.instance
    events.on(EventName.CHANGE_FINDPATH, this, this.renewWays)
    if (!this.playerSpirit) return
    events.on(EventName.SteerToMachine, this, this.changetarget)
    events.on(EventName.SteerModeChange, this, this.SteerModeChange)
  }

  setChcek(on: boolean): void {
    this.isCheck = on
  }

  private update(): void {
    if (this.isCheck) for (const spirit of this.spirits) spirit.update(mayAct(spirit.human))
  }

  private renewWays(): void {
    for (const spirit of this.spirits) spirit.renewWay()
  }

  /** Takes them away. */
  clearKeys(): void {
    for (const spirit of this.spirits) spirit.remove()
    if (this.playerSpirit) GameMgr.instance.gameViewMgr.hideKeyTip()
    this.spirits = []
    this.playerSpirit = null
    EventMgr.instance.offAllCaller(this)
    engine.owners.clear(this)
  }

  // ---- The player's

  /** 1: it leads by itself, 2: it follows him, 3: it leads from where it is. */
  SteerModeChange(mode: number): void {
    this.playerSpirit?.setMode(mode)
  }

  /** The player picks the pedestal to which it leads him, or drops it. */
  changetarget(machineIndex: number): void {
    this.playerSpirit?.pick(machineIndex)
  }

  /** Another soul waits in that place: it is looked for anew. */
  clearTargetTreasure(_roleIndex: number, treasureIndex: number): void {
    this.playerSpirit?.forget(GameMgr.instance.treasureMStates[treasureIndex])
  }

  // ---- Of any human; null when he has none

  getModel(index: number): Object3D | null {
    return this.spirits[index]?.model ?? null
  }

  /** He has nothing to do but to follow it. */
  setOut(index: number): void {
    this.spirits[index]?.setOut()
  }

  /** How far its ripple reaches now. */
  getDistanceBetray(index: number): number | null {
    return this.spirits[index]?.ripple.radius ?? null
  }

  setModelPos(index: number, position: Vector3): void {
    this.getModel(index)?.position.copy(position)
  }
}
