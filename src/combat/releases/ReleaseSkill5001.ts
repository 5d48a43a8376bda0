/*
 * Aims, leaps and strikes at three moments of one clip. The aiming step may set victim, by which
 * the inherited update() tells when the slide has come close enough; the leap follows with or
 * without one. The blow measures reach and angle afresh against the boss, so a good aim does not
 * ensure a hit.
 */
import { GlobalSetting } from '../../core/GlobalSetting'
import { PatternType } from '../../core/names/MatchEnums'
import { TrackEvent } from '../../data/channel/TrackEvent'
import type { SkillCfg } from '../../data/tables/combat'
import { GameMgr } from '../../match/GameMgr'
import { isAhead } from '../inReach'
import { LungeSkill } from './LungeSkill'

/** When he leaps after his clip has begun, and when he is free again. */
const LEAP_MS = 100
const END_MS = 1700

/** A human strikes the boss with his good karma, and nobody else. */
export class ReleaseSkill5001 extends LungeSkill {
  protected override play(cfg: Readonly<SkillCfg>): void {
    const { attackForwardTime, cdTime, operantTime, preTriggerAngle, tiggerAngle } = cfg
    const { entity, isMainRole } = this
    const reach = cfg.tiggerDistance
    const offset = cfg.tiggerAnchorExcursionZ
    const [boss] = GameMgr.instance.monsterCampEntitys
    if (!isMainRole) entity.skillSystem.setnomorSkillCd(cdTime)
    this.at(attackForwardTime, () => {
      this.show()
      const aim = isMainRole ? boss : (entity.memorySystem.selfEnemyTargets ?? boss)
      const angle = isMainRole ? tiggerAngle : preTriggerAngle
      // Aiming looks twice as far as the blow reaches, since the leap still has to close the
      // distance.
      if (!aim?.stateSystem.canBeAttack() || !isAhead(entity, aim, 2 * reach, angle, offset)) return
      this.turnTo(aim)
      this.victim = aim
    })
    this.at(attackForwardTime + LEAP_MS, () => this.lunge())
    this.at(attackForwardTime + operantTime, () => {
      // Paid before the checks below, so a miss costs as much as a hit.
      this.pay()
      if (!boss?.stateSystem.canBeAttack() || GlobalSetting.debug_Monstgod) return
      if (!isAhead(entity, boss, reach, preTriggerAngle / 2, offset)) return
      this.strike(boss)
      if (entity.inPattern === PatternType.CatcherIII) TrackEvent.trackEvent('all24')
    })
    this.at(END_MS, () => this.finish())
  }
}
