import { debugLog } from '../../core/debugLog'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { AttrName } from '../../core/names/MatchEnums'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { EffectCfg } from '../../data/tables/combat'
import { TICK_MS } from '../../engine/GameTimer'
import type { RoleEntity } from '../role/RoleEntity'
import { DamageKind } from './AttrSystem'
import type { SkillData } from './SkillData'
import { SkillRests } from './SkillRests'

/** Buffs that hold off a ghost's attack. */
const SHIELD_BUFFS = [4005001, 4006001]

/** The ghosts' normal attacks: only they hurt by themselves, all other skills through their buffs. */
const ATTACK_EFFECTS = [200101, 200201, 300201]

/** How long a role reacts to a hit. */
const HIT_MS = 1500

/** What becomes of a role that others strike: it reacts, loses health, and has buffs of it. */
export abstract class HitsTaken extends SkillRests {
  /** Hits that the role reacts to, and the last of them. */
  beAttkSkills: SkillData[] = []
  lastBeAttkSkill: SkillData | null = null
  /** Every hit that is not over, and for how many ticks the role has felt it. They do not count while all stand still. */
  protected readonly hits = new Map<SkillData, number>()

  override _update(): void {
    for (const [skill, ticks] of this.hits) this.feel(skill, ticks + 1)
  }

  /** Takes over a clone of the skill that hits the role. What it does comes a little later. */
  beAttack(skill: SkillData): void {
    const { bttree, gameInfo } = this.entity
    gameInfo.flag_hitWithHiding = gameInfo.flag_tryHiding
    this.hits.set(skill, 0)
    if (skill.harmDefenseIntervention === 1 && !this.hasShield()) {
      this.lastBeAttkSkill = skill
      bttree.reset()
      this.beAttkSkills.push(skill)
    }
    debugLog('定时结算效果', skill.skillCfg.id, skill.skillCfg.resultDelayTime)
  }

  private feel(skill: SkillData, ticks: number): void {
    const due = ticksOf(skill.skillCfg.resultDelayTime)
    this.hits.set(skill, ticks)
    if (ticks === due) this.settleEffects(skill)
    if (ticks === Math.max(ticksOf(HIT_MS), due)) this.clearBeAttacked(skill)
  }

  private hasShield(): boolean {
    return SHIELD_BUFFS.some((id) => this.entity.attrSystem.hasBuff(id))
  }

  /** Whatever has struck the role is over. */
  forgetHits(): void {
    for (const skill of this.hits.keys()) this.clearBeAttacked(skill)
  }

  private clearBeAttacked(skill: SkillData): void {
    debugLog('清掉', skill.skillCfg.id)
    if (this.lastBeAttkSkill === skill) this.lastBeAttkSkill = null
    this.beAttkSkills = this.beAttkSkills.filter((other) => other !== skill)
    this.hits.delete(skill)
    skill.recover()
  }

  private settleEffects(skill: SkillData): void {
    const { attrSystem, stateSystem } = this.entity
    // Who has left the match is not hit any more.
    if (stateSystem.hasLeft) return
    debugLog('被普攻结算效果', skill.skillCfg.id)
    for (const effect of skill.effectCfgs) {
      if (ATTACK_EFFECTS.includes(effect.id) && !this.takeDamage(effect, skill.originEntity)) return
    }
    attrSystem.addBuffs(skill.buffCfgs)
  }

  /** False when the damage did not get through. */
  private takeDamage(effect: Readonly<EffectCfg>, attacker: RoleEntity): boolean {
    const { attrSystem, isMainRole } = this.entity
    if (attacker.isMainRole) TrackEvent.trackEvent('ghostHit')
    if (GlobalSetting.debug_allgod || (GlobalSetting.debug_god && isMainRole)) return false

    const change = damageOf(effect, attacker)
    if (this.hasShield()) {
      attrSystem.tellOfShield('护盾挡下了这一击')
      attrSystem.addShield(change)
      return false
    }
    this.hurt(attacker, change)
    EventMgr.instance.event(EventName.UpdateHeadIcon, this.entity)
    return true
  }

  /** The role loses health by somebody's blow, and both remember it. */
  hurt(attacker: RoleEntity, change: number, kind = DamageKind.Normal): void {
    const { attrSystem, gameInfo } = this.entity
    const before = attrSystem.getData(AttrName.healthPoint)
    attacker.gameInfo.hitCount++
    attacker.gameInfo.damageDealt -= change
    gameInfo.beDamageNum -= change
    attrSystem.countHp(change, kind)
    if (before <= 0 || attrSystem.getData(AttrName.healthPoint) > 0) return
    gameInfo.collapseNum++
    attacker.gameInfo.hitDownNum++
    if (attacker.isMainRole) TrackEvent.trackEvent('ghostHitDown')
  }
}

const ticksOf = (ms: number) => Math.max(1, Math.ceil(ms / TICK_MS))

/** Change of health: below 0 for a loss. */
function damageOf({ effectValueType, effectValue1 }: Readonly<EffectCfg>, attacker: RoleEntity): number {
  if (effectValueType === 1) return Number(effectValue1)
  const karmaPoint = CfgMgr.instance.getGlobalCfg().goodKarmaRedeemAttackPoint.value
  const attackPoint = attacker.attrSystem.getData(AttrName.attackPoint)
  return Number(effectValue1) * (attackPoint + karmaPoint * attacker.gameInfo.goodKarmaNum)
}
