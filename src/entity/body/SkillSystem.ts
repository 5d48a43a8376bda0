import { debugLog } from '../../core/debugLog'
import { SkillId } from '../../core/names/Ids'
import { Utils } from '../../core/Utils'
import type { Range } from '../../data/tables/columns'
import type { SkinMonsterCfg, SkinRoleCfg } from '../../data/tables/roles'
import { difficultyOf } from '../role/difficultyOf'
import { CoolDown } from './CoolDown'
import { HitsTaken } from './HitsTaken'
import { SkillData } from './SkillData'

/** A skill's id, also as the one-element list of a skin. */
type SkillKey = number | readonly number[]
const idOf = (key: SkillKey): number => (typeof key === 'number' ? key : (key[0] ?? 0))

/** What a role can do to others, and when it can do it again. */
export class SkillSystem extends HitsTaken {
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

  /** The bot chooses its next attack itself. */
  isAutoSelSkill = false
  /** Change a bot's reach with the player's luck. */
  preAttackDistanceRangeMultiplier: Range | null = null
  preAttackAngleRangeMultiplier: Range | null = null

  private readonly normalCd = new CoolDown()
  private readonly repelledCd = new CoolDown()
  private readonly slotCds: CoolDown[] = []
  private readonly otherCds = new Map<number, CoolDown>()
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
