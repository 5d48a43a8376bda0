/*
 * Fills the PreReleaseSkill slot by a weighted draw among the skills that are affordable, ready
 * and right for the first boss's stage. A filled slot blocks a new draw; it is emptied here once
 * the stage is no longer the wraith's.
 */
import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import { Utils } from '../../core/Utils'
import type { SkillData } from '../../entity/body/SkillData'
import { GameMgr } from '../../match/GameMgr'
import { BTChoice } from '../framework/BTChoice'

/** A bot makes up its mind to use a skill that fits the boss's stage, and keeps to it while the boss is a wraith. */
export class WhichSkill extends BTChoice {
  protected override choose(): void {
    // Without a known enemy even a skill already chosen stays as it is.
    if (!this.entity.memorySystem.selfEnemyTargets) return
    const stage = GameMgr.instance.monsterCampEntitys[0]?.isPhase ?? null
    if (this.read('PreReleaseSkill')) {
      if (stage !== GhostStage.Wraith) this.write('PreReleaseSkill', null)
      return
    }
    const skills = this.skillsFor(stage)
    // Running totals with a leading 0: weights 30 and 70 give [0, 30, 100], so place 1 stands for
    // skills[0]. Place 0 finds no skill and writes nothing.
    const sums = [0]
    for (const { skillCfg } of skills) sums.push((sums.at(-1) as number) + skillCfg.usePriorityDefineWeight)
    const [place = 0] = Utils.weightedPicks(sums, 1)
    const skill = skills[place - 1]
    if (skill) this.write('PreReleaseSkill', skill)
  }

  private skillsFor(stage: GhostStage | null): SkillData[] {
    const { gameInfo, memorySystem, skillSystem } = this.entity
    const canPay = ({ skillCfg }: SkillData) => gameInfo.goodKarmaNum >= skillCfg.consumeKarma
    const { propSkillData, suitPropSkills } = skillSystem
    // The slot index must be that of the unfiltered list, since canPlaySkillAt asks by slot.
    const skills = suitPropSkills.filter(
      (skill, slot) =>
        skillSystem.canPlaySkillAt(slot) &&
        canPay(skill) &&
        stage !== null &&
        skill.skillCfg.skillSort === stage + 1,
    )
    const isPuppet = memorySystem.selfEnemyTargets?.roleData.type === EntityType.Puppet
    if (!propSkillData || !canPay(propSkillData) || !skillSystem.canPlaynomorSkill()) return skills
    return isPuppet || stage !== GhostStage.Wraith ? skills : [propSkillData, ...skills]
  }
}
