import { GhostStage } from '../../core/names/MatchEnums'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { ghostsOnStage } from '../inReach'
import { SkillObject } from './SkillObject'

/** The mirror shows what has a body; the wraith has none. */
const MIRROR = 4008

/** Lies where it was laid until a ghost comes too near. */
export class Trap extends SkillObject {
  protected override go(): boolean {
    const { cfg, hit, place } = this
    const isMirror = hit.skillCfg.id === MIRROR
    const victim = ghostsOnStage().find(
      ({ isPhase, sp, stateSystem }) =>
        !stateSystem.isDead &&
        !(isMirror && isPhase === GhostStage.Wraith) &&
        sp.position.distanceTo(place) < cfg.bulletFanRadius,
    )
    if (!victim) return true
    TrackEvent.trackEvent(isMirror ? 'mirrorSprung' : 'all60')
    victim.skillSystem.beAttack(hit.clone())
    return false
  }
}
