import { BTDataName } from '../../core/names/BTDataName'
import { SkillId } from '../../core/names/Ids'
import type { Placement } from '../../data/tables/maps'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NullCheckType } from '../framework/BTEnums'
import { BTNullCheck } from '../framework/BTPrecondition'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import { ChaseAction, ChaseTargetCondition, HatredTargetCondition } from '../ghost/ChaseAction'
import { MonsterPatrolAction } from '../ghost/PatrolAction'
import { hits } from './hits'

/** The ghost boss as a bot. While it is a wraith it wanders between the points of `boxPoints`. */
export function botBossTree(
  _role: RoleEntity,
  _boxPoints: readonly { readonly data: Placement }[],
): BTPrioritySelector {
  return new BTPrioritySelector(
    null,
    hitBranch([...hits.repels, ...hits.instruments, ...hits.attacks]),
    new BTPrioritySelector(
      new BTNullCheck(BTDataName.SelSkill, NullCheckType.NotNull),
      ...releaseLeaves([SkillId.BossAttack, SkillId.KingAttack]),
    ),
    new ChaseAction(new HatredTargetCondition()),
    new MonsterPatrolAction(new ChaseTargetCondition()),
  )
}
