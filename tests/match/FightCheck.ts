import { MoveToEscapePointAction, PickEscapePointAction } from '../../src/ai/human/fleeing'
import { BeHitAction } from '../../src/combat/hits/BeHitAction'
import { BossAttackSkill } from '../../src/combat/releases/BossAttackSkill'
import { ReleaseSkill } from '../../src/combat/releases/ReleaseSkill'
import { SneakAttackSkill } from '../../src/combat/releases/SneakAttackSkill'
import { engine } from '../../src/engine/engine'
import { TICKS_A_SECOND } from '../../src/engine/GameTimer'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { GameMgr } from '../../src/match/GameMgr'
import { leafOf } from './WalkCheck'

/** Who flees again so soon had forgotten the ghost and met it anew. */
const ANEW_TICKS = 3 * TICKS_A_SECOND

/** Counts how often humans flee and ghosts strike, and how often in vain. */
export class FightCheck {
  readonly counts = { flights: 0, flightsAnew: 0, blows: 0, blowsAtNobody: 0 }
  /** Who flees, and the last tick in which each human did. */
  private readonly fleeing = new Set<RoleEntity>()
  private readonly fledAt = new Map<RoleEntity, number>()
  /** Blows that are being struck, and whether they have hit somebody. */
  private readonly striking = new Map<RoleEntity, boolean>()

  /** After each tick. */
  look(): void {
    for (const role of GameMgr.instance.allEntitys) {
      const leaf = leafOf(role)
      if (leaf instanceof PickEscapePointAction || leaf instanceof MoveToEscapePointAction) this.flee(role)
      // Who is struck on his flight, or strikes, goes on with it.
      else if (leaf && !(leaf instanceof BeHitAction || leaf instanceof ReleaseSkill))
        this.fleeing.delete(role)
      if (leaf instanceof BossAttackSkill || leaf instanceof SneakAttackSkill) this.strike(role)
      else this.endBlow(role)
    }
  }

  private flee(human: RoleEntity): void {
    const { tick } = engine.timer
    const since = tick - (this.fledAt.get(human) ?? Number.NEGATIVE_INFINITY)
    this.fledAt.set(human, tick)
    if (this.fleeing.has(human)) return
    this.fleeing.add(human)
    this.counts.flights++
    if (since <= ANEW_TICKS) this.counts.flightsAnew++
  }

  private strike(ghost: RoleEntity): void {
    const hasHit = GameMgr.instance.playerCampEntitys.some(({ skillSystem }) =>
      skillSystem.beAttkSkills.some(({ originEntity }) => originEntity === ghost),
    )
    this.striking.set(ghost, hasHit || this.striking.get(ghost) === true)
  }

  private endBlow(ghost: RoleEntity): void {
    const hasHit = this.striking.get(ghost)
    if (hasHit === undefined) return
    this.striking.delete(ghost)
    this.counts.blows++
    if (!hasHit) this.counts.blowsAtNobody++
  }
}
