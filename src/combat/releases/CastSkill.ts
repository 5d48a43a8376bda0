/*
 * Ties skill ids to small functions and runs the fitting one in the middle of a common gesture.
 * The class looks the work up, shows the clip after attackForwardTime, and operantTime later pays
 * the karma and calls the work with caster and skill. Works that touch other humans find them
 * through standingNear, which leaves out those who have left or fallen. The exported ids come from
 * the same table, so an entry added there is listed as well.
 */
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { TrackEvent } from '../../data/channel/TrackEvent'
import type { SkillCfg } from '../../data/tables/combat'
import type { SkillData } from '../../entity/body/SkillData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { ghostsOnStage } from '../inReach'
import { Bullet } from '../objects/Bullet'
import { Trap } from '../objects/Trap'
import { numbersOf } from '../skillNumbers'
import { ReleaseSkill } from './ReleaseSkill'

/** What a skill does in the moment in which it takes effect. */
type Work = (caster: RoleEntity, skill: SkillData) => void

const shoot: Work = (caster, skill) => new Bullet(caster, skill)
const layTrap: Work = (caster, skill) => new Trap(caster, skill)
const buffSelf: Work = ({ attrSystem }, { buffCfgs }) => attrSystem.addBuffs(buffCfgs)

/** Health, and room for it. */
const heal: Work = (caster, { skillCfg }) => {
  const health = Number(numbersOf(skillCfg).effectValue1)
  // The caster is at distance 0 from himself, so standingNear can return him too. The Set keeps
  // him from being healed twice.
  for (const human of new Set([caster, ...standingNear(caster, skillCfg.tiggerDistance)])) {
    human.attrSystem.addMaxHp(health)
    human.attrSystem.countHp(health)
    EventMgr.instance.event(EventName.UpdateHeadIcon, human)
  }
}

const buffAll: Work = (caster, { buffCfgs, skillCfg }) => {
  for (const human of new Set([caster, ...standingNear(caster, skillCfg.tiggerDistance)])) {
    if (!human.stateSystem.ishasBuffAdd) human.attrSystem.addBuffs(buffCfgs)
  }
}

/** Who has most life tokens gives one to who has least. */
const shareLife: Work = (caster, { skillCfg }) => {
  const humans = standingNear(caster, skillCfg.tiggerDistance)
  const counts = humans.map(({ attrSystem }) => attrSystem.nowenlivener())
  // Ties go to the first in the list. With nobody near, Math.max() of nothing is -Infinity,
  // indexOf gives -1 and the donor is undefined, which the check below catches.
  const donor = humans[counts.indexOf(Math.max(...counts))]
  const heir = humans[counts.indexOf(Math.min(...counts))]
  if (!donor || !heir || heir.attrSystem.isFullenlivenerNum()) return
  // With a gap of 1 the gift would just swap the two: 3 and 2 would become 2 and 3. From a gap of
  // 2 on it evens them out, as 3 and 1 become 2 and 2. A donor who is his own heir has gap 0 and
  // stops here too.
  if (donor.attrSystem.nowenlivener() - heir.attrSystem.nowenlivener() < 2) return
  donor.attrSystem.countEnlivener(-1)
  heir.attrSystem.countEnlivener(1)
  for (const human of [donor, heir]) EventMgr.instance.event(EventName.UpdateHeadIcon, human)
}

function standingNear({ sp }: RoleEntity, radius: number): RoleEntity[] {
  return GameMgr.instance.playerCampEntitys.filter(
    (human) =>
      !human.stateSystem.hasLeft &&
      !human.stateSystem.isFall &&
      human.sp.position.distanceTo(sp.position) <= radius,
  )
}

const WORKS: Readonly<Record<number, Work>> = {
  4001: shoot,
  4002: shoot,
  4003: shoot,
  4004: shoot,
  4005: buffSelf,
  4006: buffSelf,
  4007: layTrap,
  4008: layTrap,
  4009: buffSelf,
  4010: heal,
  4011: heal,
  4012: buffAll,
  4014: shareLife,
}
export const CASTS = Object.keys(WORKS).map(Number)

/** Ms after which its caster may go on, though the gesture lasts longer. */
const SHORT: Readonly<Record<number, number>> = { 4009: 500 }

/** A bot turns to a ghost that is so near before it shoots. */
const AIM = Math.sqrt(20)

/** A human's instrument: one gesture, and in the middle of it the skill works. */
export class CastSkill extends ReleaseSkill {
  protected override play(cfg: Readonly<SkillCfg>): void {
    const { entity, isMainRole, skill, skillId } = this
    const work = WORKS[skillId] as Work
    if (!isMainRole) {
      if (work === shoot) this.aim()
      entity.skillSystem.setSkillCd(cfg.cdTime, skill._index)
    }
    if (work === layTrap) TrackEvent.trackEvent(skillId === 4008 ? 'all53' : 'trapLaid')
    this.at(cfg.attackForwardTime, () => this.show())
    this.at(cfg.attackForwardTime + cfg.operantTime, () => {
      this.pay()
      work(entity, skill)
    })
    const length = cfg.attackForwardTime + cfg.skillActionTime + cfg.attackbackTime
    // Both times count from the start of the skill. A value in SHORT must therefore leave room for
    // attackForwardTime + operantTime, because steps planned with at() lapse once the skill is
    // over.
    this.at(SHORT[skillId] ?? length, () => this.finish())
  }

  private aim(): void {
    const { position } = this.entity.sp
    // Takes the first ghost in the list that fits, which need not be the nearest.
    const ghost = ghostsOnStage().find(
      ({ sp, stateSystem }) =>
        stateSystem.canBeAttack() && !stateSystem.isFaker && sp.position.distanceTo(position) <= AIM,
    )
    if (ghost) this.turnTo(ghost)
  }
}
