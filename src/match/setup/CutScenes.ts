import { GhostClip, GhostKingClip, RoleClip } from '../../core/names/ClipNames'
import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { WorldSystemMgr } from '../../entity/crowd/WorldSystemMgr'
import { EntityMgr } from '../../entity/role/EntityMgr'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'

/** Who gives the player his controls and takes them. */
export interface Interrupted {
  holdControls(): void
  returnControls(): void
}

/**
 * Scenes that interrupt a match, one after the other. Meanwhile all roles stand still, and afterwards each goes on
 * as it was. Clearing it breaks off what plays: the steps wait through it.
 */
export class CutScenes {
  private readonly waiting: (() => Promise<void>)[] = []

  constructor(private readonly mode: Interrupted) {
    engine.owners.adopt(GameMgr.instance.match, this)
  }

  get isPlaying(): boolean {
    return this.waiting.length > 0
  }

  /** An error ends the scene, and the match goes on. Settles when it does. */
  play(steps: () => Promise<void>): Promise<void> {
    return new Promise((resolve) => {
      const isFirst = this.waiting.push(() => steps().finally(resolve)) === 1
      if (isFirst) engine.timer.sequence(this, () => this.playAll())
    })
  }

  private async playAll(): Promise<void> {
    this.mode.holdControls()
    EntityMgr.instance.stopUpdate()
    WorldSystemMgr.instance.stopUpdate()
    const { allEntitys, gameViewMgr: hud } = GameMgr.instance
    for (const role of allEntitys) rest(role)
    hud.showSurroundings(false)
    for (let steps = this.waiting[0]; steps; steps = this.waiting[0]) {
      try {
        await steps()
      } catch (error) {
        engine.host.reportError(error, this)
      }
      this.waiting.shift()
    }
    hud.showSurroundings(true)
    EntityMgr.instance.resume()
    WorldSystemMgr.instance.startUpdate()
    this.mode.returnControls()
  }
}

/** Nobody runs on the spot. */
function rest(role: RoleEntity): void {
  const { roleData, stateSystem } = role
  if (!stateSystem.isMove) return
  let clip: string = stateSystem.isFall ? RoleClip.idlefall_1 : RoleClip.idlestand_1
  if (roleData.type === EntityType.Puppet) clip = GhostClip.ghostidlestand_1
  else if (roleData.type !== EntityType.Player) clip = GhostKingClip.idlestand_2
  role.playAni(CfgMgr.instance.getActionCfgById(clip), true)
}
