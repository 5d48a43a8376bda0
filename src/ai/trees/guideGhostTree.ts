import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { SlotsCondition } from '../framework/SlotsCondition'
import { hitBranch } from '../framework/skillBranches'
import { ChaseAction, ChaseTargetCondition, HatredTargetCondition } from '../ghost/ChaseAction'
import { CanEvolveCondition, EvolveAction } from '../ghost/EvolveAction'
import {
  GuideGhostIdleAction,
  GuideGhostNoticeAction,
  GuideGhostSeeTargetCondition,
} from '../ghost/guideGhost'
import { GuideGhostPatrolAction } from '../ghost/PatrolAction'

const REPEL = 301

/** The ghost of the tutorial. */
export function guideGhostTree(): BTPrioritySelector {
  return new BTPrioritySelector(
    null,
    hitBranch([REPEL]),
    new EvolveAction(new CanEvolveCondition()),
    new GuideGhostNoticeAction(new GuideGhostSeeTargetCondition()),
    new ChaseAction(new HatredTargetCondition()),
    new GuideGhostIdleAction(new SlotsCondition({ MonsterStandBy: true })),
    new GuideGhostPatrolAction(new ChaseTargetCondition()),
  )
}
