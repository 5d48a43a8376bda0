/*
 * After the wind-up, strikes the ghosts on stage that are within tiggerDistance of the caster,
 * measured at the moment of the blow and not when the skill began. RepelGhostAction runs the same
 * steps and changes just the flag that decides whether a ghost already flying is struck again.
 */
import { EntityType } from '../../core/names/MatchEnums'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { PlayerData } from '../../data/player/PlayerData'
import type { SkillCfg } from '../../data/tables/combat'
import { ghostsOnStage } from '../inReach'
import { ReleaseSkill } from './ReleaseSkill'

/** A human drives back every ghost around him. */
export class ReleaseSkill301 extends ReleaseSkill {
  /** A ghost that flies already is left alone. */
  protected readonly sparesRepelled: boolean = true

  protected override play({
    attackForwardTime,
    cdTime,
    operantTime,
    skillActionTime,
    tiggerDistance,
  }: SkillCfg) {
    const { skillSystem, sp } = this.entity
    if (!this.isMainRole) skillSystem.setRepelledSkillCd(cdTime)
    this.at(attackForwardTime, () => this.show())
    this.at(attackForwardTime + operantTime, () => {
      for (const ghost of ghostsOnStage()) {
        const isSpared = this.sparesRepelled && ghost.stateSystem.isRepelled
        if (isSpared || ghost.sp.position.distanceTo(sp.position) > tiggerDistance) continue
        this.strike(ghost)
        const isBoss = ghost.roleData.type === EntityType.Boss
        if (isBoss && PlayerData.instance.guideWinTimes === 0) TrackEvent.trackEvent('guideRepel')
      }
    })
    // Counted from the start of the skill, without attackForwardTime added. So skillActionTime has
    // to be longer than attackForwardTime + operantTime for the blow to come before the end.
    this.at(skillActionTime, () => this.finish())
  }
}

/** A bot does not look so closely. */
export class RepelGhostAction extends ReleaseSkill301 {
  protected override readonly sparesRepelled = false
}
