import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { GameTip } from '../../core/names/HudTexts'
import { SkillId } from '../../core/names/Ids'
import type { SkillCfg } from '../../data/tables/combat'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { isAhead, nearestTo } from '../inReach'
import { playNear } from '../playNear'
import { checkEvolution } from '../priceOfNextForm'
import { earnEvilKarma } from '../whoEarnsKarma'
import { LungeSkill } from './LungeSkill'

/** From the end of the clip until the ghost is free, when it struck nobody. */
const AFTER_CLIP_MS = 100
const AFTER_MISS_MS = 200

/** Nobody attacks across storeys. */
export const ATTACK_HEIGHT = 1.3

/** A ghost strikes every human in front of it, and gloats when it has hit. */
export class BossAttackSkill extends LungeSkill {
  private hasHit = false

  protected override play(cfg: Readonly<SkillCfg>): void {
    const { attackForwardTime, operantTime, skillActionTime } = cfg
    const mostHated = this.isMainRole ? null : this.entity.hatredSystem.getMaxHaredEntity()
    if (mostHated) this.turnTo(mostHated)
    this.hasHit = false
    this.victim =
      nearestTo(this.entity, this.humansAhead(2 * cfg.tiggerDistance, cfg.preTriggerAngle)) ??
      // No thumb can turn a ghost that touches its victim.
      (this.isMainRole ? nearestTo(this.entity, this.humansAhead(cfg.tiggerDistance, 180)) : null)
    this.at(attackForwardTime, () => {
      if (this.victim) this.turnTo(this.victim)
      this.show()
      this.lunge()
      this.entity.gameInfo.attackNum++
    })
    this.at(attackForwardTime + operantTime, () => {
      const struck = this.humansAhead(cfg.tiggerDistance, cfg.tiggerAngle / 2)
      for (const human of struck) this.hit(human)
      this.victim = null
    })
    this.at(attackForwardTime + skillActionTime + AFTER_CLIP_MS, () => this.recoil(cfg))
  }

  /** It keeps its eyes on him until the blow falls, or it would leap past him. */
  protected override update(): void {
    if (this.victim) this.turnTo(this.victim)
    super.update()
  }

  private humansAhead(radius: number, halfAngle: number): RoleEntity[] {
    const { entity } = this
    return GameMgr.instance.playerCampEntitys.filter(
      (human) =>
        human.stateSystem.canBeAttack() &&
        Math.abs(human.sp.position.y - entity.sp.position.y) < ATTACK_HEIGHT &&
        isAhead(entity, human, radius, halfAngle, this.skill.skillCfg.tiggerAnchorExcursionZ),
    )
  }

  private hit(human: RoleEntity): void {
    if (!this.hasHit && this.isMainRole) GameMgr.instance.showGameTip(GameTip.Struck)
    this.hasHit = true
    this.strike(human)
    human.memorySystem.onBeAttacked(this.entity)
    earnEvilKarma(this.entity, Number(this.effectOf(1).effectValue1))
    EventMgr.instance.event(EventName.BossAttackHit, human)
  }

  private recoil({ attackbackTime, complementaryAction, latterSound, latterSoundDelayTime }: SkillCfg): void {
    const { entity, hasHit } = this
    if (hasHit) {
      this.playClip(complementaryAction)
      this.at(latterSoundDelayTime, () => playNear(entity, latterSound))
    }
    this.at(hasHit ? attackbackTime : AFTER_MISS_MS, () => {
      if (hasHit && this.isMainRole) checkEvolution(entity)
      // The king's and the puppets' next blow may come at once.
      if (this.skillId === SkillId.BossAttack && !this.isMainRole) {
        entity.skillSystem.setnomorSkillCd(this.skill.skillCfg.cdTime)
      }
      this.finish()
    })
  }
}
