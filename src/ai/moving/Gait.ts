/*
 * Chooses the clips in which a role stands and walks, and plays the walk at a rate that fits its
 * speed. The upright pair is settled once from the role's type, while sneaking and exploring are
 * read from its state at each call. A change of posture therefore shows only when stand() or
 * walk() is called again.
 */
import type { ClipRecord } from '../../core/names/AnimCfg'
import { GhostClip, GhostKingClip, RoleClip } from '../../core/names/ClipNames'
import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { RoleEntity } from '../../entity/role/RoleEntity'

interface Pair {
  readonly stand: ClipRecord
  readonly walk: ClipRecord
}

const pair = (stand: string, walk: string): Pair => ({
  stand: CfgMgr.instance.getActionCfgById(stand),
  walk: CfgMgr.instance.getActionCfgById(walk),
})

/** The clips in which a role stands and walks. */
export class Gait {
  private readonly upright: Pair
  private readonly sneaking = pair(RoleClip.idlesneak_1, RoleClip.sneak_1)
  private readonly exploring = pair(RoleClip.spiritexplor_stand_1, RoleClip.spiritexplor_run_1)

  constructor(private readonly role: RoleEntity) {
    const { type } = role.roleData
    if (type === EntityType.Player) this.upright = pair(RoleClip.idlestand_1, RoleClip.run_1)
    else if (type === EntityType.Puppet) {
      this.upright = pair(GhostClip.ghostidlestand_1, GhostClip.ghostshamble_1)
    } else this.upright = pair(GhostKingClip.idlestand_2, GhostKingClip.walk_2)
  }

  stand(): void {
    this.role.playAni(this.clips.stand, true)
  }

  /** At a speed in units a second; who is frozen or held in place stands. */
  walk(speed: number): void {
    if (speed <= 0) {
      this.stand()
      return
    }
    const { role } = this
    // Puppets share the boss's reckoning; whether the role sneaks enters the rate for the Player
    // type alone.
    const rate =
      role.roleData.type === EntityType.Player
        ? role.getRoleActAnimatorSpeed(speed, role.stateSystem.isSneak)
        : role.getBossActAnimatorSpeed(speed)
    role.playAni(this.clips.walk, true, 0, false, false, rate)
  }

  private get clips(): Pair {
    const { isExploring, isSneak } = this.role.stateSystem
    // Sneaking goes before exploring when both flags are set, and either replaces the upright pair
    // whatever the type.
    return isSneak ? this.sneaking : isExploring ? this.exploring : this.upright
  }
}
