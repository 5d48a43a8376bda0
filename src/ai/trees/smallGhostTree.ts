import { BTDataName } from '../../core/names/BTDataName'
import { EntityType, PatternType } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NullCheckType } from '../framework/BTEnums'
import { BTNullCheck } from '../framework/BTPrecondition'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import { ChaseAction, ChaseTargetCondition, HatredTargetCondition } from '../ghost/ChaseAction'
import { MonsterPatrolAction } from '../ghost/PatrolAction'

const HITS = [700101, 30303, 301, 302, 303, 304, 305]

/** Small ghosts and puppets. */
export function smallGhostTree({ inPattern, roleData }: RoleEntity): BTPrioritySelector {
  const isHit = roleData.type === EntityType.Monster && inPattern === PatternType.HiderIII
  return new BTPrioritySelector(
    null,
    isHit ? hitBranch(HITS) : null,
    new BTPrioritySelector(
      new BTNullCheck(BTDataName.SelSkill, NullCheckType.NotNull),
      ...releaseLeaves(roleData.skinCfg.normalAttack),
    ),
    new ChaseAction(new HatredTargetCondition()),
    new MonsterPatrolAction(new ChaseTargetCondition()),
  )
}
