/*
 * Builds the behaviour tree of a small ghost from its type, its pattern and the normal attack of
 * its skin. The children stand in order of preference: blows and hits come before skills, skills
 * before the chase, and patrol is what remains.
 */
import { SkillFamily } from '../../core/names/Ids'
import { EntityType, PatternType } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { BTSequence } from '../framework/BTSequence'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import { ChaseAction } from '../ghost/ChaseAction'
import { MonsterPatrolAction } from '../ghost/PatrolAction'
import { ScareHiderAction, TargetHidingCondition } from '../ghost/ScareHiderAction'
import { WhichBlow } from '../ghost/WhichBlow'
import { ChaseTargetCondition, HatredTargetCondition } from '../ghost/whenToHunt'
import { ordered } from './guards'

/** Small ghosts and puppets. Only the bot boss's small ghosts mind being hit. */
export function smallGhostTree({ inPattern, roleData }: RoleEntity): BTPrioritySelector {
  // Read once, while the tree is built, so a later change of pattern does not reach a tree that
  // exists.
  const isHit = roleData.type === EntityType.Monster && inPattern === PatternType.HiderIII
  // Without isHit the spread adds nothing, and the hit branch and the scaring of hiders are both
  // absent.
  return new BTPrioritySelector(
    null,
    new WhichBlow(),
    ...(isHit
      ? [
          hitBranch([700101, 30303, ...SkillFamily.repels]),
          new BTSequence(new TargetHidingCondition(), new ScareHiderAction()),
        ]
      : []),
    new BTPrioritySelector(ordered('SelSkill'), ...releaseLeaves(roleData.skinCfg.normalAttack)),
    new ChaseAction(new HatredTargetCondition()),
    new MonsterPatrolAction(new ChaseTargetCondition()),
  )
}
