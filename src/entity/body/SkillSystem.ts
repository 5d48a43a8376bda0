/*
 * Keeps the skills that a role owns and hands out clones of them for release. The lists are filled
 * from the skin's config, while props and boss skills come in through the add methods. The stored
 * skills are the originals: a release works on a clone, so the original stays unchanged for the
 * next one. They come from SkillData.build and go back through recover, when the role evolves or
 * is destroyed.
 */
import { debugLog } from '../../core/debugLog'
import { SkillId } from '../../core/names/Ids'
import { Utils } from '../../core/Utils'
import type { Range } from '../../data/tables/columns'
import type { SkinMonsterCfg, SkinRoleCfg } from '../../data/tables/roles'
import { difficultyOf } from '../role/difficultyOf'
import { HitsTaken } from './HitsTaken'
import { SkillData } from './SkillData'
import { idOf, type SkillKey } from './SkillRests'

/** What a role can do to others. */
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

  // ---- Skills that the role has

  initByCfg({ normalAttack, skillID }: Readonly<SkinRoleCfg | SkinMonsterCfg>): void {
    this.initSkill(normalAttack, this.skills)
    this.initSkill(skillID, this.otherSkills)
    this.initSkill([SkillId.WallPass], this.wallSkills)
    this.initDifficulty()
  }

  /**
   * Appends to the list. An id for which build returns null is skipped, so a position in the list
   * need not match the one in the ids.
   */
  initSkill(ids: readonly number[], list: SkillData[]): void {
    for (const id of ids) {
      const skill = SkillData.build(id, this.entity)
      if (skill) list.push(skill)
    }
  }

  /** Before an evolved ghost gets its new skills. */
  clearSkills(): void {
    // The skills are given back before the lists are dropped, since nothing else here would still
    // reach them. The skin's own skills and those in OtherSkillInBoss stay.
    for (const skill of [...this.skills, ...this.wallSkills]) skill.recover()
    this.giftSkill = []
    this.skills = []
    this.beAttkSkills = []
    this.wallSkills = []
  }

  private initDifficulty(): void {
    const step = difficultyOf(this.entity)
    // Without a step both multipliers keep their null.
    if (!step) return
    this.preAttackDistanceRangeMultiplier = step.preAttackDistanceRangeMultiplier
    this.preAttackAngleRangeMultiplier = step.preAttackAngleRangeMultiplier
    debugLog('预攻击', step.preAttackDistanceRangeMultiplier, step.preAttackAngleRangeMultiplier)
  }

  addPropEntityByIndex(skill: SkillData, slot: number): void {
    // The slot is kept twice, as the position in the list and in the skill itself, so the two must
    // change together.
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

  /**
   * Returns the stored skill itself and not a clone. The keys 8002 and [8002] find the same one.
   */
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

  override destroy(): void {
    // Each of the three is null if the role never got such a skill, hence the optional call below.
    const single = [this.propSkillData, this.repelledSkillData, this.SpeedRealease]
    const lists = [this.skills, this.otherSkills, this.wallSkills, this.suitPropSkills, single]
    for (const skill of [...lists.flat(), ...this.OtherSkillInBoss.values(), ...this.hits.keys()])
      skill?.recover()
  }
}

/**
 * The bounds are both valid positions, 0 and 2 for three skills. In an empty list no position
 * holds a skill, and the result is null.
 */
function cloneAny(skills: readonly SkillData[]): SkillData | null {
  return skills[Utils.RandomNum(0, skills.length - 1)]?.clone() ?? null
}
