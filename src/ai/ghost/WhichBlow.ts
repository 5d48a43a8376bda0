import { Vector3 } from 'three'
import { ATTACK_HEIGHT } from '../../combat/releases/BossAttackSkill'
import { EntityType, GhostStage } from '../../core/names/MatchEnums'
import { RangeDetect } from '../../core/space/RangeDetect'
import { Utils } from '../../core/Utils'
import type { Range } from '../../data/tables/columns'
import { forward } from '../../engine/scene/transform'
import type { SkillData } from '../../entity/body/SkillData'
import { BTChoice } from '../framework/BTChoice'

/** Half the sector in which a bot attacks, unless the skill says more. */
const ATTACK_ANGLE = 30

const axis = new Vector3()

/** A bot ghost orders its next attack. One that has to wait lapses when its victim gets away. */
export class WhichBlow extends BTChoice {
  private chosen: SkillData | null = null

  protected override choose(): void {
    const { skillSystem, stateSystem } = this.entity
    if (!skillSystem.isAutoSelSkill || stateSystem.ishasChangSpBuff) return
    const waiting = this.read('SelSkill')
    if (waiting && waiting !== this.chosen) return
    const skill = this.findAttack()
    if (skill?.skillCfg === waiting?.skillCfg) return
    this.chosen = skill?.clone() ?? null
    this.write('SelSkill', this.chosen)
  }

  /** The first attack that reaches whom the ghost hates most. */
  private findAttack(): SkillData | null {
    const { hatredSystem, isPhase, roleData, skillSystem, sp } = this.entity
    // The wraith stalks whom it strikes.
    const isWraith = roleData.type === EntityType.Boss && isPhase === GhostStage.Wraith
    if (isWraith || !skillSystem.canPlaynomorSkill()) return null
    const { target } = hatredSystem
    if (!target?.stateSystem.canBeAttack() || target.stateSystem.isHide || target.stateSystem.isBreath)
      return null
    if ((hatredSystem.heightDiffAbs[target._index] as number) >= ATTACK_HEIGHT) return null

    const distance = hatredSystem.disToTargets[target._index] as number
    const { preAttackAngleRangeMultiplier: wider, preAttackDistanceRangeMultiplier: farther } = skillSystem
    for (const skill of skillSystem.skills) {
      const cfg = skill.skillCfg
      if (distance >= cfg.advanceTiggerDistance * anyOf(farther)) continue
      const isAhead = RangeDetect.sectorRangeDectect(
        forward(sp, axis),
        sp.position,
        target.sp.position,
        cfg.tiggerDistance,
        (cfg.preTriggerAngle || ATTACK_ANGLE) * anyOf(wider),
        cfg.tiggerAnchorExcursionZ,
      )
      if (isAhead) return skill
    }
    return null
  }
}

/** A factor from the range; 1 without one. */
function anyOf(range: Range | null): number {
  return range ? Utils.RandomDecimalNum(...range) : 1
}
