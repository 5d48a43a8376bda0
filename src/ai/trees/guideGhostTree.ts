/*
 * Builds the small behaviour tree of the tutorial's ghost: it reacts to a hit, evolves, notices,
 * chases, idles or patrols, in that order of priority. It has no branches for souls, possession,
 * jewels or doors.
 */
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { SlotsCondition } from '../framework/SlotsCondition'
import { hitBranch } from '../framework/skillBranches'
import { ChaseAction } from '../ghost/ChaseAction'
import { EvolveAction } from '../ghost/EvolveAction'
import {
  GuideGhostIdleAction,
  GuideGhostNoticeAction,
  GuideGhostSeeTargetCondition,
} from '../ghost/guideGhost'
import { GuideGhostPatrolAction } from '../ghost/PatrolAction'
import { CanEvolveCondition } from '../ghost/whenToGrow'
import { ChaseTargetCondition, HatredTargetCondition } from '../ghost/whenToHunt'

/**
 * Also the first id of `repels` in hits.ts, 301 to 305; the bosses' trees pass a whole family to
 * `hitBranch` instead.
 */
const REPEL = 301

/** The ghost of the tutorial. */
export function guideGhostTree(): BTPrioritySelector {
  // Idling stands above patrolling, so a set `MonsterStandBy` holds the ghost back from its
  // patrol, though not from a chase.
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
