/*
 * Picks the human whom a bot boss will drain and gives him up again if he gets away too early.
 * chooseDrain fills two database slots as a pair, the victim and the skill to use on him, and
 * LeaveWhoGoes empties the same pair. Both measure with isInReach, so a victim is dropped by the
 * same limit by which he was chosen.
 */
import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { setTarget } from '../../entity/memory/claims'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { BTChoice } from '../framework/BTChoice'

/** A bot boss drains the first human in reach, not the nearest. */
export function chooseDrain(boss: RoleEntity): void {
  const { bttree, isEvolve, isPhase, roleData, skillSystem, stateSystem } = boss
  const { database } = bttree
  if (isPhase !== GhostStage.Ghosts || isEvolve) return
  if (stateSystem.isRepelled) database.fill({ MonsterSoulSucking: null, SoulkSkill: null })
  else if (!database.getDataByName('MonsterSoulSucking')) {
    const target = GameMgr.instance.playerCampEntitys.find(
      (human) => human.stateSystem.canBeAttack() && isInReach(boss, human),
    )
    const { skillID } = roleData.skinCfg
    // Without a victim or a playable skill the slots stay as they are, so another call can try
    // again.
    if (!target || !skillSystem.canPlayOtherSkillByKey(skillID)) return
    const SoulkSkill = skillSystem.getOtherSkillByKey(skillID) ?? null
    database.fill({ SelSkill: null, MonsterSoulSucking: target, SoulkSkill })
  }
}

/** Who goes away before the drain begins is let go. */
export class LeaveWhoGoes extends BTChoice {
  protected override choose(): void {
    const human = this.read('MonsterSoulSucking')
    // Once isAbsorb is set, distance no longer frees him.
    if (!human || human.stateSystem.isAbsorb || isInReach(this.entity, human)) return
    setTarget(this.entity, 'MonsterSoulSucking', null)
    this.write('SoulkSkill', null)
  }
}

function isInReach({ sp }: RoleEntity, human: RoleEntity): boolean {
  const reach = CfgMgr.instance.getGlobalCfg().appearDistance_absorb.value
  return sp.position.distanceTo(human.sp.position) <= reach
}
