import { MathUtils } from 'three'
import type { PatternType } from '../core/names/MatchEnums'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { ModeCfg } from '../data/tables/match'
import { engine } from '../engine/engine'
import type { GameMgr } from './GameMgr'

/** A way to play a match. There is one object of each, and `PatternMgr` says which one runs. */
export abstract class GamePattern {
  abstract readonly type: PatternType
  /** Row of the table `mode`. */
  abstract readonly patternCfgId: number
  gameMgr!: GameMgr

  /** The player turns the camera, and steers his role. */
  isCameraControl = false
  isRockerControl = false
  private isKeySteering = false

  get modeId(): number {
    return this.patternCfgId
  }
  get patternCfg(): Readonly<ModeCfg> {
    return CfgMgr.instance.getModeCfgById(this.patternCfgId)
  }
  get modeCfg(): Readonly<ModeCfg> {
    return this.patternCfg
  }

  init(gameMgr: GameMgr): void {
    this.gameMgr = gameMgr
  }

  /** The mode is chosen: from now on it hears events. */
  enter(): void {}

  /** Another mode is chosen, or this one anew. It may never have been entered. */
  exit(): void {}

  /** Makes the roster of the next match. */
  abstract initRoleMsg(): void

  /** The map stands and the last match is gone: begins the match. */
  abstract startGame(): void

  /** The player leaves the match, or it failed to begin. */
  onBackIndexView(): void {}

  isPattern(type: PatternType): boolean {
    return type === this.type
  }

  getGameMgr(): GameMgr {
    return this.gameMgr
  }

  // ---- The player's controls

  addRockerControl(): void {
    this.isRockerControl = true
    this.gameMgr.gameViewMgr.addRockerControl((degrees, push) => this.onRockerControlMainRole(degrees, push))
    engine.timer.frameLoop(1, this, this.onKeyBoard, [], 'input')
  }

  removeRockerControl(): void {
    this.isRockerControl = false
    this.gameMgr.gameViewMgr.removeRockerControl()
    engine.timer.clear(this, this.onKeyBoard)
  }

  /** A finger that held the joystick when the game was hidden is gone. */
  protected freeRocker(): void {
    this.gameMgr.gameViewMgr.view.rocker.letGo()
  }

  addCameraControl(): void {
    this.isCameraControl = true
    this.gameMgr.mapMgr.cameraScript.addControl()
  }

  removeCameraControl(): void {
    this.isCameraControl = false
    this.gameMgr.mapMgr.cameraScript.removeControl()
  }

  removeCameraTarget(): void {
    this.gameMgr.mapMgr.cameraScript.removeTarget()
  }

  removeAllControl(): void {
    this.removeCameraControl()
    this.removeCameraTarget()
    this.removeRockerControl()
  }

  /** The role walks there as the camera sees it: 0 degrees is toward it, 90 right, 180 away. */
  onRockerControlMainRole(degrees: number, push: number): void {
    const { keyBoardInput, mapMgr } = this.gameMgr
    keyBoardInput.rockerDeg = degrees
    keyBoardInput.rockerPer = push
    keyBoardInput.cameraRtY = mapMgr.cameraScript.facing
  }

  /** Keys steer like the joystick, which keeps working while none is held. Of two opposite ones, W and A count. */
  protected onKeyBoard(): void {
    const { keys } = engine
    const right = keys.isDown('A') ? -1 : Number(keys.isDown('D'))
    const down = keys.isDown('W') ? -1 : Number(keys.isDown('S'))
    const isSteering = right !== 0 || down !== 0
    if (isSteering) {
      const degrees = MathUtils.radToDeg(Math.atan2(right, down))
      this.onRockerControlMainRole(MathUtils.euclideanModulo(degrees, 360), 1)
    } else if (this.isKeySteering) this.onRockerControlMainRole(this.gameMgr.keyBoardInput.rockerDeg, 0)
    this.isKeySteering = isSteering
  }
}
