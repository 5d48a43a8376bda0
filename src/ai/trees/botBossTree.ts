/*
 * Builds the behaviour tree of a ghost boss that plays by itself. The root is a priority selector,
 * so the order of its children is the order of importance: being moved by force, evolving,
 * vanishing and being hit come first, then the early phase, then souls, possession, hunting,
 * jewels, and last calling, chasing and patrolling. The branches pass data through blackboard
 * slots: one node fills or clears a slot, and the guards of others read it. Nodes keep state of
 * their own, as `MoveToTreasureAction` does with its place, so a tree must not be shared between
 * ghosts.
 */
import { SkillFamily, SkillId } from '../../core/names/Ids'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { DeadFlagCondition } from '../framework/RoleConditions'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import { CallAction, CanCallCondition } from '../ghost/CallAction'
import { ChaseAction } from '../ghost/ChaseAction'
import { WraithExorciseTreasureAction } from '../ghost/DevourAction'
import { EvolveAction } from '../ghost/EvolveAction'
import { BeControlledCondition, ForcedMoveAction } from '../ghost/ForcedMoveAction'
import {
  CatchUpFollowRoleAction,
  FollowRoleAction,
  FollowRoleCondition,
  FollowRoleFarCondition,
  FollowRoleNearCondition,
} from '../ghost/following'
import { MonsterPatrolAction } from '../ghost/PatrolAction'
import {
  ChangeRoleNotReachedCondition,
  ChangeRoleReachedCondition,
  MoveToChangeRoleAction,
  PossessOrderCondition,
  PossessRoleAction,
} from '../ghost/possession'
import {
  CanBreakSpellCondition,
  CanPayJewelCondition,
  DecideRemoveJewelCondition,
  MachineNotReachedCondition,
  MoveToJewelMachineAction,
  RemoveJewelAction,
} from '../ghost/RemoveJewelAction'
import { SetOutAgain } from '../ghost/SetOutAgain'
import {
  CastSneakSkillAction,
  MoveToSneakTargetAction,
  RunawayAction,
  RunawayCondition,
  SneakAttackCondition,
  SneakAttackReadyCondition,
  SneakTargetNotReachedCondition,
} from '../ghost/stalking'
import { VanishAction } from '../ghost/VanishAction'
import { WhenToRunAway } from '../ghost/WhenToRunAway'
import { WhichBlow } from '../ghost/WhichBlow'
import { WhichJewelToTake } from '../ghost/WhichJewelToTake'
import { ChooseTreasureCondition, WhichSoulToDevour } from '../ghost/WhichSoulToDevour'
import { WhomToFollow } from '../ghost/WhomToFollow'
import { WhomToStalk } from '../ghost/WhomToStalk'
import { CanEvolveCondition } from '../ghost/whenToGrow'
import { ChaseTargetCondition, HatredTargetCondition, HuntCondition } from '../ghost/whenToHunt'
import { LeaveWhoGoes } from '../ghost/whomToDrain'
import { LeaveWhoStands } from '../ghost/whomToPossess'
import {
  type BoxPoint,
  EarlyPhaseCondition,
  HasPatrolTargetCondition,
  MoveToFakerPosAction,
  NoPatrolTargetCondition,
  PickPatrolPointAction,
} from '../ghost/wraithPatrol'
import {
  OtherSkillCondition,
  SelectedSkillIsCondition,
  SelectFirstSkillAction,
  SelectSecondSkillAction,
  SkillReadyCondition,
  SlideSkillCondition,
  WraithOtherSkillCondition,
} from '../ghost/wraithSkills'
import { MoveToTreasureAction } from '../rituals/MoveToTreasureAction'
import { AtTreasureCondition, TreasureOrderCondition } from '../rituals/orderGuards'
import { ordered } from './guards'

/**
 * The ids are split by the guard that releases them. `WallPass` and `Ambush` belong to the early
 * phase and hang on `otherSkill`; `BossAttack` and `KingAttack` hang on `SelSkill` in the hunt;
 * `SneakAttack` has a leaf of its own there, guarded by `SelectedSkillIsCondition`. An id that is
 * moved to another list needs the guard of that list.
 */
const { Ambush, BossAttack, KingAttack, SneakAttack, WallPass } = SkillId

/** The ghost boss as a bot. While humans see the wraith, it wanders between the points of `boxPoints`. */
export function botBossTree(boxPoints: readonly BoxPoint[]): BTPrioritySelector {
  // The null means that the root has no guard. Nodes built without a guard, such as
  // `WhichSoulToDevour` or `WhomToFollow`, stand right before the branch that they belong to; keep
  // such pairs together and in this order. The soul branch shows how a slot leads through two
  // steps: with `TargetTreasure` set and `ArriveAtTargetTreasure` false the ghost walks, arrival
  // writes true and the devouring takes over, and its `leave` empties the target, so that neither
  // guard holds. `SetOutAgain` stands last in its branches, behind the actions that need the
  // arrival flag it is given.
  return new BTPrioritySelector(
    null,
    new WhichBlow(),
    new ForcedMoveAction(new BeControlledCondition(), { passesDoors: true }),
    new EvolveAction(new CanEvolveCondition()),
    new VanishAction(new DeadFlagCondition()),
    hitBranch([...SkillFamily.repels, ...SkillFamily.instruments, ...SkillFamily.strikes]),

    new BTPrioritySelector(
      new EarlyPhaseCondition(),
      new BTPrioritySelector(
        ordered('otherSkill'),
        ...releaseLeaves([WallPass, Ambush], (id) => new WraithOtherSkillCondition(id)),
      ),
      new SelectSecondSkillAction(new SkillReadyCondition()),
      new SelectFirstSkillAction(new SlideSkillCondition()),
      new PickPatrolPointAction(new NoPatrolTargetCondition(), boxPoints),
      new MoveToFakerPosAction(new HasPatrolTargetCondition()),
    ),

    new WhichSoulToDevour(),
    new BTPrioritySelector(
      new ChooseTreasureCondition(),
      new MoveToTreasureAction(new TreasureOrderCondition(), { passesDoors: true }),
      new WraithExorciseTreasureAction(new AtTreasureCondition()),
    ),
    new LeaveWhoStands(),
    new BTPrioritySelector(
      new PossessOrderCondition(),
      new MoveToChangeRoleAction(new ChangeRoleNotReachedCondition()),
      new PossessRoleAction(new ChangeRoleReachedCondition()),
      new SetOutAgain('ArriveAtChangeRole'),
    ),

    new WhomToFollow(),
    new BTPrioritySelector(
      new HuntCondition(),
      new BTPrioritySelector(
        ordered('SoulkSkill'),
        new LeaveWhoGoes(),
        ...releaseLeaves(SkillFamily.drains, (id) => new OtherSkillCondition(id)),
      ),
      new BTPrioritySelector(ordered('SelSkill'), ...releaseLeaves([BossAttack, KingAttack])),
      ...releaseLeaves([SneakAttack], (id) => new SelectedSkillIsCondition(id)),
      new WhomToStalk(),
      new BTPrioritySelector(
        new SneakAttackCondition(),
        new WhenToRunAway(),
        new RunawayAction(new RunawayCondition()),
        new MoveToSneakTargetAction(new SneakTargetNotReachedCondition()),
        new CastSneakSkillAction(new SneakAttackReadyCondition()),
      ),
      new BTPrioritySelector(
        new FollowRoleCondition(),
        new CatchUpFollowRoleAction(new FollowRoleFarCondition()),
        new FollowRoleAction(new FollowRoleNearCondition()),
      ),
    ),

    new WhichJewelToTake(),
    new BTPrioritySelector(
      new DecideRemoveJewelCondition(),
      new MoveToJewelMachineAction(new MachineNotReachedCondition()),
      new BTPrioritySelector(
        new CanPayJewelCondition(),
        new RemoveJewelAction(new CanBreakSpellCondition()),
        new SetOutAgain('ArriveAtTargetMachine'),
      ),
    ),
    new CallAction(new CanCallCondition()),
    new ChaseAction(new HatredTargetCondition()),
    new MonsterPatrolAction(new ChaseTargetCondition()),
  )
}
