import { Vector3 } from 'three'
import { GhostStage } from '../../core/names/MatchEnums'
import { forward } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { Slide } from '../Slide'
import { ReleaseSkill } from './ReleaseSkill'

/** So far apart two figures have room, and a king and a human. */
const ROOM = 1.2
const KING_ROOM = 1.6

const ahead = new Vector3()

/** A skill with which its role leaps forward, right up to its victim. */
export abstract class LungeSkill extends ReleaseSkill {
  protected victim: RoleEntity | null = null
  private readonly slide = new Slide()

  /** From now on, as the skill's row says. */
  protected lunge(): void {
    const cfg = this.skill.skillCfg
    this.slide.start(
      { speed: cfg.slideSpeed, gain: cfg.slideDeceleration, seconds: cfg.slideSpeedResetTime },
      { speed: cfg.slideResetSpeed, gain: cfg.slideResetDeceleration, seconds: cfg.resetSlidieKeepTime },
    )
  }

  protected override update(): void {
    const { entity, victim } = this
    const isThere = victim !== null && isBefore(entity, victim)
    this.slide.update(entity, forward(entity.sp, ahead).negate(), isThere)
  }

  protected override end(): void {
    this.slide.start()
    this.victim = null
  }
}

function isBefore(role: RoleEntity, victim: RoleEntity): boolean {
  const isKing = role.isPhase === GhostStage.GhostKing || victim.isPhase === GhostStage.GhostKing
  return role.sp.position.distanceTo(victim.sp.position) <= (isKing ? KING_ROOM : ROOM)
}
