import { debugLog } from '../../core/debugLog'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { SkillId } from '../../core/names/Ids'
import { AttrName } from '../../core/names/MatchEnums'
import { Utils } from '../../core/Utils'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Range } from '../../data/tables/columns'
import type { EffectCfg } from '../../data/tables/combat'
import type { SkinMonsterCfg, SkinRoleCfg } from '../../data/tables/roles'
import { TICK_MS } from '../../engine/GameTimer'
import { difficultyOf } from '../role/difficultyOf'
import { EntitySystem } from '../role/EntitySystem'
import type { RoleEntity } from '../role/RoleEntity'
import { DamageKind } from './AttrSystem'
import { CoolDown } from './CoolDown'
import { SkillData } from './SkillData'

/** A skill's id, also as the one-element list of a skin. */
type SkillKey = number | readonly number[]
const idOf = (key: SkillKey): number => (typeof key === 'number' ? key : (key[0] ?? 0))

/** Buffs that hold off a ghost's attack. */
const SHIELD_BUFFS = [4005001, 4006001]

/** The ghosts' normal attacks: only they hurt by themselves, all other skills through their buffs. */
const ATTACK_EFFECTS = [200101, 200201, 300201]

/** How long a role reacts to a hit. */
const HIT_MS = 1500

/** What a role can do to others, when it can do it again, and what others do to it. */
export class SkillSystem extends EntitySystem {
  /** Normal attacks of the skin. */
  skills: SkillData[] = []
  /** The skin's own skills. */
  otherSkills: SkillData[] = []
  wallSkills: SkillData[] = []
  /** By slot. */
  suitPropSkills: SkillData[] = []
  giftSkill: SkillData[] = []
  relicSkill: SkillData[] = []
  /** The boss's skills by id. */
  readonly OtherSkillInBoss = new Map<number, SkillData>()
  /** A human's attack with good karma. */
  propSkillData: SkillData | null = null
  repelledSkillData: SkillData | null = null
  SpeedRealease: SkillData | null = null

  /** Hits that the role reacts to, and the last of them. */
  beAttkSkills: SkillData[] = []
  lastBeAttkSkill: SkillData | null = null

  /** The bot chooses its next attack itself. */
  isAutoSelSkill = false
  /** Change a bot's reach with the player's luck. */
  preAttackDistanceRangeMultiplier: Range | null = null
  preAttackAngleRangeMultiplier: Range | null = null

  private readonly normalCd = new CoolDown()
  private readonly repelledCd = new CoolDown()
  private readonly slotCds: CoolDown[] = []
  private readonly otherCds = new Map<number, CoolDown>()
  /** Every hit that is not over, and for how many ticks the role has felt it. They do not count while all stand still. */
  private readonly hits = new Map<SkillData, number>()

  // ---- Skills that the role has

  initByCfg({ normalAttack, skillID }: Readonly<SkinRoleCfg | SkinMonsterCfg>): void {
    this.initSkill(normalAttack, this.skills)
    this.initSkill(skillID, this.otherSkills)
    this.initSkill([SkillId.WallPass], this.wallSkills)
    this.initDifficulty()
  }

  initSkill(ids: readonly number[], list: SkillData[]): void {
    for (const id of ids) {
      const skill = SkillData.build(id, this.entity)
      if (skill) list.push(skill)
    }
  }

  /** Before an evolved ghost gets its new skills. */
  clearSkills(): void {
    for (const skill of [...this.skills, ...this.wallSkills]) skill.recover()
    this.giftSkill = []
    this.skills = []
    this.beAttkSkills = []
    this.wallSkills = []
  }

  private initDifficulty(): void {
    const step = difficultyOf(this.entity)
    if (!step) return
    this.preAttackDistanceRangeMultiplier = step.preAttackDistanceRangeMultiplier
    this.preAttackAngleRangeMultiplier = step.preAttackAngleRangeMultiplier
    debugLog('预攻击', step.preAttackDistanceRangeMultiplier, step.preAttackAngleRangeMultiplier)
  }

  addPropEntityByIndex(skill: SkillData, slot: number): void {
    this.suitPropSkills[slot] = skill
    skill._index = slot
  }

  addPropEntity(skill: SkillData): void {
    this.propSkillData = skill
  }

  addRepelledPropEntity(skill: SkillData): void {
    this.repelledSkillData = skill
  }

  addSpeedRealease(skill: SkillData): void {
    this.SpeedRealease = skill
  }

  /** The first one stays. */
  addOtherSkillByKey(key: SkillKey, skill: SkillData): void {
    if (!this.OtherSkillInBoss.has(idOf(key))) this.OtherSkillInBoss.set(idOf(key), skill)
  }

  getOtherSkillByKey(key: SkillKey): SkillData | undefined {
    return this.OtherSkillInBoss.get(idOf(key))
  }

  // ---- Skills to release: always clones

  getAttkSkill(): SkillData | null {
    return cloneAny(this.skills)
  }

  getRandomOtherSkill(): SkillData | null {
    return cloneAny(this.otherSkills)
  }

  getWallSkill(): SkillData | null {
    return cloneAny(this.wallSkills)
  }

  // ---- Cool-downs, in ms

  setnomorSkillCd(ms: number): void {
    debugLog('普攻冷却', ms)
    this.normalCd.start(ms)
  }

  canPlaynomorSkill(): boolean {
    return this.normalCd.isReady
  }

  setSkillCd(ms: number, slot: number): void {
    this.slotCds[slot] ??= new CoolDown()
    this.slotCds[slot].start(ms)
  }

  canPlaySkillAt(slot: number): boolean {
    return this.slotCds[slot]?.isReady ?? true
  }

  setRepelledSkillCd(ms: number): void {
    this.repelledCd.start(ms)
  }

  canPlayRepelledSkill(): boolean {
    return this.repelledCd.isReady
  }

  /** The skill can be used from now on; before, it cannot. */
  initOtherSkillByKey(key: SkillKey): void {
    this.otherCds.set(idOf(key), new CoolDown())
  }

  setOtherCdByKey(ms: number, key: SkillKey): void {
    const coolDown = this.otherCds.get(idOf(key)) ?? new CoolDown()
    coolDown.start(ms)
    this.otherCds.set(idOf(key), coolDown)
  }

  /** In place of the cool-down that runs. */
  updataOtherSkillCd(ms: number, key: SkillKey): void {
    this.setOtherCdByKey(ms, key)
  }

  canPlayOtherSkillByKey(key: SkillKey): boolean {
    return this.otherCds.get(idOf(key))?.isReady ?? false
  }

  // ---- Being hit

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

  override destroy(): void {
    const single = [this.propSkillData, this.repelledSkillData, this.SpeedRealease]
    const lists = [this.skills, this.otherSkills, this.wallSkills, this.suitPropSkills, single]
    for (const skill of [...lists.flat(), ...this.OtherSkillInBoss.values(), ...this.hits.keys()])
      skill?.recover()
  }
}

function cloneAny(skills: readonly SkillData[]): SkillData | null {
  return skills[Utils.RandomNum(0, skills.length - 1)]?.clone() ?? null
}

const ticksOf = (ms: number) => Math.max(1, Math.ceil(ms / TICK_MS))

/** Change of health: below 0 for a loss. */
function damageOf({ effectValueType, effectValue1 }: Readonly<EffectCfg>, attacker: RoleEntity): number {
  if (effectValueType === 1) return Number(effectValue1)
  const karmaPoint = CfgMgr.instance.getGlobalCfg().goodKarmaRedeemAttackPoint.value
  const attackPoint = attacker.attrSystem.getData(AttrName.attackPoint)
  return Number(effectValue1) * (attackPoint + karmaPoint * attacker.gameInfo.goodKarmaNum)
}
