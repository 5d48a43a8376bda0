import { SkillFamily, SkillId } from '../../core/names/Ids'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { DeadFlagCondition } from '../framework/RoleConditions'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import { CallAction, CanCallCondition } from '../ghost/CallAction'
import { ChaseAction } from '../ghost/ChaseAction'
import { ChooseTreasureCondition, WraithExorciseTreasureAction } from '../ghost/DevourAction'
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
  DecideRemoveJewelCondition,
  MachineNotReachedCondition,
  MoveToJewelMachineAction,
  RemoveJewelAction,
} from '../ghost/RemoveJewelAction'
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
import { WhichBlow } from '../ghost/WhichBlow'
import { CanEvolveCondition } from '../ghost/whenToGrow'
import { ChaseTargetCondition, HatredTargetCondition, HuntCondition } from '../ghost/whenToHunt'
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

const { Ambush, BossAttack, KingAttack, SneakAttack, WallPass } = SkillId

/** The ghost boss as a bot. While humans see the wraith, it wanders between the points of `boxPoints`. */
export function botBossTree(boxPoints: readonly BoxPoint[]): BTPrioritySelector {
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

    new BTPrioritySelector(
      new ChooseTreasureCondition(),
      new MoveToTreasureAction(new TreasureOrderCondition(), { passesDoors: true }),
      new WraithExorciseTreasureAction(new AtTreasureCondition()),
    ),
    new BTPrioritySelector(
      new PossessOrderCondition(),
      new MoveToChangeRoleAction(new ChangeRoleNotReachedCondition()),
      new PossessRoleAction(new ChangeRoleReachedCondition()),
    ),

    new BTPrioritySelector(
      new HuntCondition(),
      new BTPrioritySelector(
        ordered('SoulkSkill'),
        ...releaseLeaves(SkillFamily.drains, (id) => new OtherSkillCondition(id)),
      ),
      new BTPrioritySelector(ordered('SelSkill'), ...releaseLeaves([BossAttack, KingAttack])),
      ...releaseLeaves([SneakAttack], (id) => new SelectedSkillIsCondition(id)),
      new BTPrioritySelector(
        new SneakAttackCondition(),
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

    new BTPrioritySelector(
      new DecideRemoveJewelCondition(),
      new MoveToJewelMachineAction(new MachineNotReachedCondition()),
      new RemoveJewelAction(new CanBreakSpellCondition()),
    ),
    new CallAction(new CanCallCondition()),
    new ChaseAction(new HatredTargetCondition()),
    new MonsterPatrolAction(new ChaseTargetCondition()),
  )
}
