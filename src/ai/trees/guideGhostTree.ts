import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { hitBranch } from '../framework/skillBranches'
import { ChaseAction, ChaseTargetCondition, HatredTargetCondition } from '../ghost/ChaseAction'
import { GuideGhostPatrolAction } from '../ghost/PatrolAction'

const REPEL = 301

/** The ghost of the tutorial. */
export function guideGhostTree(_role: RoleEntity): BTPrioritySelector {
  return new BTPrioritySelector(
    null,
    hitBranch([REPEL]),
    new ChaseAction(new HatredTargetCondition()),
    new GuideGhostPatrolAction(new ChaseTargetCondition()),
  )
}
