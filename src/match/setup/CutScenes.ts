import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'

/** Who gives the player's controls and takes them. */
export interface Interrupted {
  holdControls(): void
  returnControls(): void
}

/**
 * Scenes that interrupt a match, one after the other. Meanwhile all roles stand still; then those go on that a
 * scene has put to sleep, and nobody else. Clearing it breaks off what plays.
 */
export class CutScenes {
  private readonly waiting: (() => Promise<void>)[] = []

  constructor(private readonly mode: Interrupted) {
    engine.owners.adopt(GameMgr.instance.match, this)
  }

  /** An error ends the scene, and the match goes on. */
  play(steps: () => Promise<void>): void {
    if (this.waiting.push(steps) === 1) engine.timer.sequence(this, () => this.playAll())
  }

  private async playAll(): Promise<void> {
    this.mode.holdControls()
    const sleepers = putToSleep()
    for (let steps = this.waiting[0]; steps; steps = this.waiting[0]) {
      try {
        await steps()
      } catch (error) {
        engine.host.reportError(error, this)
      }
      this.waiting.shift()
    }
    for (const role of sleepers) {
      role.resetAniName()
      role.setPause(false)
    }
    this.mode.returnControls()
  }
}

/** Answers who was awake. */
export function putToSleep(): RoleEntity[] {
  const awake = GameMgr.instance.allEntitys.filter(({ isPause }) => !isPause)
  for (const role of awake) role.setPause(true)
  return awake
}
