/*
 * Builds the behaviour tree of a human who plays by himself. Its root ranks what the role suffers
 * first (death, dropping out, possession, hits), then ordered skills, doors and the way out, then
 * enemies, and at the end props, machines, souls and a point to steer for. Choosing and acting are
 * separate nodes that meet on the blackboard: one picks a target or a point, and the guard of a
 * later one asks whether it is there. Moving a branch up or down therefore changes what the bot
 * gives up for what.
 */
import { SkillFamily } from '../../core/names/Ids'
import type { SkinRoleCfg } from '../../data/tables/roles'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTValuePrecondition } from '../framework/BTPrecondition'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { IsPuppetCondition, RoleDeadCondition, RoleStateFlagCondition } from '../framework/RoleConditions'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import {
  BecomePuppetAction,
  BePossessedCondition,
  RoleDeadAction,
  RoleDropOutAction,
} from '../human/becomingPuppet'
import { AiExorciseTreasureAction } from '../human/ExorciseTreasureAction'
import { FallenMoveAction } from '../human/FallenMoveAction'
import {
  ApproachSkillTargetAction,
  ChaseGhostAction,
  ChaseGhostCondition,
  MoveToFarSkillPointAction,
  NoPreReleaseSkillCondition,
  PickPreReleaseSkillCondition,
  SkillTargetFarCondition,
  SkillTargetNearCondition,
} from '../human/fighting'
import { HasEscapePointCondition, MoveToEscapePointAction, PickEscapePointAction } from '../human/fleeing'
import { AiLightMachineAction } from '../human/LightMachineAction'
import { LookRoundAction, StartledCondition } from '../human/LookRoundAction'
import { AiMoveToMachineAction } from '../human/MoveToMachineAction'
import { HasSteerPointCondition, MoveToSteerPointAction } from '../human/MoveToSteerPointAction'
import {
  CanActivateMachineCondition,
  HasTargetMachineCondition,
  LeaveMachine,
  MachineValidCondition,
  NotAtMachineCondition,
} from '../human/machines'
import {
  AtDoorCondition,
  CanOperateDoorCondition,
  DoorUnusableCondition,
  MoveToNearDoorAction,
  NearDoorCondition,
  OperateDoorAction,
  ResetDoorArrivalAction,
} from '../human/openingDoors'
import { PickPropAction } from '../human/PickPropAction'
import { PlayClipAction } from '../human/PlayClipAction'
import { RescueAction, TreatOrderCondition } from '../human/RescueAction'
import {
  AiMoveToTreasureAction,
  CanExorciseCondition,
  CanSelectTreasureCondition,
  DropTreasureTargetAction,
  NeedTreasureCondition,
  SelectTreasureAction,
  TreasureBlockedCondition,
  TreasureUsableCondition,
} from '../human/treasures'
import { WhichSkill } from '../human/WhichSkill'
import { WhomToHelp } from '../human/WhomToHelp'
import {
  ArrivedCondition,
  EndClipAction,
  MoveToPortalAction,
  NotArrivedCondition,
  PortalOpenCondition,
} from '../human/wayOut'
import { EnemyKnownCondition, EnemyThreatCondition, NeedEscapePointCondition } from '../human/whenToFlee'
import { DoorBeforeIt, WhichDoor } from '../human/whichDoor'
import { during, ordered } from './guards'

/** A human who plays by himself, in both big matches. */
export function botHumanTree({ roleData }: RoleEntity): BTPrioritySelector {
  // The repel leaf near the top takes the first id of this list at most: [301, 302] gives [301],
  // and an empty list stays empty, so that no id is passed on. The order of ids in the skin's
  // table thus decides which skill answers `RepelledSkill`.
  const { skillID_2 } = roleData.skinCfg as SkinRoleCfg
  // Built once and spread into two branches, `SelSkill` and `nomordisperse`. Spreading copies
  // references, so both branches hold the very same leaves, and whatever a leaf remembers is
  // shared between them. Since `SelSkill` stands first, it has precedence when both slots are
  // filled.
  const skills = releaseLeaves([...SkillFamily.repels, ...SkillFamily.instruments, ...SkillFamily.strikes])
  // `during` returns two nodes, the watch and a selector guarded by that same watch, hence the
  // dots before each call. For example, `during(new SkillTargetFarCondition(), new
  // ApproachSkillTargetAction())` becomes the watch followed by a selector with the approach in
  // it. The watch must stay ahead of its branch. Inside the enemy branch rescue comes before
  // fighting, and fighting splits on whether a skill was picked: with one the bot adjusts its
  // distance, without one it chases or flees. Machines come before souls, and
  // `MoveToSteerPointAction` is last, for when nothing above has work.
  return new BTPrioritySelector(
    null,
    new WhomToHelp(),
    new RoleDeadAction(new RoleStateFlagCondition()),
    new RoleDropOutAction(new IsPuppetCondition()),
    ...releaseLeaves(skillID_2.slice(0, 1), () => ordered('RepelledSkill'), 'RepelGhostAction'),
    new BecomePuppetAction(new BePossessedCondition()),
    new FallenMoveAction(new RoleDeadCondition()),
    hitBranch(SkillFamily.blows),
    new LookRoundAction(new StartledCondition()),
    new BTPrioritySelector(ordered('SelSkill'), ...skills),
    new BTPrioritySelector(ordered('nomordisperse'), ...skills),

    new WhichDoor(),
    new MoveToNearDoorAction(new NearDoorCondition()),
    new DoorBeforeIt(),
    new BTPrioritySelector(
      new AtDoorCondition(),
      new OperateDoorAction(new CanOperateDoorCondition()),
      new ResetDoorArrivalAction(new DoorUnusableCondition()),
    ),
    new BTPrioritySelector(
      new PortalOpenCondition(),
      new MoveToPortalAction(new NotArrivedCondition()),
      new EndClipAction(new ArrivedCondition()),
    ),

    ...during(
      new EnemyKnownCondition(),
      new RescueAction(new TreatOrderCondition()),
      new WhichSkill(),
      new BTPrioritySelector(
        new PickPreReleaseSkillCondition(),
        ...during(new SkillTargetFarCondition(), new ApproachSkillTargetAction()),
        ...during(new SkillTargetNearCondition(), new MoveToFarSkillPointAction()),
      ),
      new BTPrioritySelector(
        new NoPreReleaseSkillCondition(),
        ...during(new ChaseGhostCondition(), new ChaseGhostAction()),
        ...during(
          new EnemyThreatCondition(),
          new PickEscapePointAction(new NeedEscapePointCondition()),
          new MoveToEscapePointAction(new HasEscapePointCondition()),
        ),
      ),
    ),

    new PickPropAction(ordered('PickProp')),
    new BTPrioritySelector(
      new CanActivateMachineCondition(),
      new PlayClipAction(new HasTargetMachineCondition()),
      new AiMoveToMachineAction(new NotAtMachineCondition()),
      new AiLightMachineAction(new MachineValidCondition()),
      new LeaveMachine(),
    ),
    new BTPrioritySelector(
      new CanSelectTreasureCondition(),
      new SelectTreasureAction(new NeedTreasureCondition()),
      new BTPrioritySelector(
        new TreasureUsableCondition(),
        new AiMoveToTreasureAction(new BTValuePrecondition('ArriveAtTargetTreasure', false)),
        new AiExorciseTreasureAction(new CanExorciseCondition()),
        new DropTreasureTargetAction(new TreasureBlockedCondition()),
      ),
    ),
    new MoveToSteerPointAction(new HasSteerPointCondition()),
  )
}
