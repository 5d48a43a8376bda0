/*
 * Plays the clip that fits how a role stands or walks. The constructor picks the clips once, by
 * the role's type, into a table keyed by pace; `stand` and `walk` then read it through `clipsOf`
 * and hand the clip to the role. A walk without speed turns into standing.
 */
import type { ClipRecord } from '../../core/names/AnimCfg'
import { GhostClip, GhostKingClip, RoleClip } from '../../core/names/ClipNames'
import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { Pace } from '../../entity/role/RoleSpeed'

interface Pair {
  readonly stand: ClipRecord
  readonly walk: ClipRecord
}

const pair = (stand: string, walk: string): Pair => ({
  stand: CfgMgr.instance.getActionCfgById(stand),
  walk: CfgMgr.instance.getActionCfgById(walk),
})

/** The clips in which a role stands and walks. */
export class MoveClips {
  /**
   * Filled only for the paces of the role's type: `run` is missing for a player and is the sole
   * one for the others, so callers must pass a pace that fits.
   */
  private readonly clips: Partial<Record<Pace, Pair>>

  constructor(private readonly role: RoleEntity) {
    const { type } = role.roleData
    if (type === EntityType.Player) {
      this.clips = {
        walk: pair(RoleClip.idlestand_1, RoleClip.run_1),
        sneak: pair(RoleClip.idlesneak_1, RoleClip.sneak_1),
        explore: pair(RoleClip.spiritexplor_stand_1, RoleClip.spiritexplor_run_1),
        crawl: pair(RoleClip.idlefall_1, RoleClip.crawl_1),
      }
    } else if (type === EntityType.Puppet) {
      this.clips = { run: pair(GhostClip.ghostidlestand_1, GhostClip.ghostshamble_1) }
    } else this.clips = { run: pair(GhostKingClip.idlestand_2, GhostKingClip.walk_2) }
  }

  stand(): void {
    this.role.playAni(this.clipsOf(this.role.pace).stand, true)
  }

  /** At a speed in units a second; who is frozen or held in place stands. */
  walk(speed: number, pace = this.role.pace): void {
    if (speed <= 0) {
      this.stand()
      return
    }
    const { role } = this
    // A player's rate depends on speed and pace, the others' on speed alone.
    const rate =
      role.roleData.type === EntityType.Player
        ? role.clipRate(speed, pace)
        : role.getBossActAnimatorSpeed(speed)
    role.playAni(this.clipsOf(pace).walk, true, 0, false, false, rate)
  }

  private clipsOf(pace: Pace): Pair {
    return this.clips[pace] as Pair
  }
}
