/*
 * Builds the behaviour tree of the boss that the player steers. Unlike the bot's tree it has no
 * nodes that look for souls, victims or jewels: its guards wait for orders in blackboard slots,
 * and the joystick comes after them. Forced movement stands first, so it overrides whatever was
 * ordered.
 */
import { SkillFamily, SkillId } from '../../core/names/Ids'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { ThroughWallOrderCondition } from '../framework/RoleConditions'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import { BreakDoorAction, ThroughWallAction } from '../ghost/breaking'
import { CallAction } from '../ghost/CallAction'
import { SoakTreasureAction } from '../ghost/DevourAction'
import { EvolveAction } from '../ghost/EvolveAction'
import { BeControlledCondition, ForcedMoveAction } from '../ghost/ForcedMoveAction'
import { PossessOrderCondition, PossessRoleAction } from '../ghost/possession'
import { RemoveJewelAction, RemoveJewelOrderCondition } from '../ghost/RemoveJewelAction'
import { CanEvolveCondition } from '../ghost/whenToGrow'
import { LeaveWhoGoes } from '../ghost/whomToDrain'
import { LeaveWhoStands } from '../ghost/whomToPossess'
import { OtherSkillCondition } from '../ghost/wraithSkills'
import { JoystickIdleCondition, JoystickInputCondition } from '../moving/JoystickConditions'
import { JoystickMoveAction } from '../moving/JoystickMoveAction'
import { StandAction } from '../moving/StandAction'
import { MoveToTreasureAction } from '../rituals/MoveToTreasureAction'
import { AtTreasureCondition, DoorOrderCondition, TreasureOrderCondition } from '../rituals/orderGuards'
import { ordered } from './guards'

/**
 * All five ids hang on the one slot `SelSkill` here, without guards of their own, whereas the
 * bot's tree spreads them over several branches.
 */
const { Ambush, BossAttack, KingAttack, SneakAttack, WallPass } = SkillId

/** The ghost boss in the player's hands: it does what he orders, and else what the joystick says. */
export function playerGhostTree(): BTPrioritySelector {
  // Walking to a soul and devouring it exclude each other through `ArriveAtTargetTreasure`, so
  // their two lines could not both hold at once. The walk gets no settings and so keeps its
  // defaults, without the `passesDoors` of the bot. `LeaveWhoStands` and `LeaveWhoGoes` stand
  // before the possession and the drains they belong to. `BreakDoorAction` ranks above the
  // joystick: a door order is not put off by a player who goes on steering.
  return new BTPrioritySelector(
    null,
    new ForcedMoveAction(new BeControlledCondition()),
    new LeaveWhoStands(),
    new PossessRoleAction(new PossessOrderCondition()),
    new MoveToTreasureAction(new TreasureOrderCondition()),
    new SoakTreasureAction(new AtTreasureCondition()),
    hitBranch([...SkillFamily.repels, ...SkillFamily.strikes]),
    new BTPrioritySelector(
      ordered('SelSkill'),
      ...releaseLeaves([BossAttack, KingAttack, WallPass, SneakAttack, Ambush]),
    ),
    new BTPrioritySelector(
      ordered('SoulkSkill'),
      new LeaveWhoGoes(),
      ...releaseLeaves(SkillFamily.drains, (id) => new OtherSkillCondition(id)),
    ),
    new EvolveAction(new CanEvolveCondition()),
    new CallAction(ordered('CallEntity')),
    new RemoveJewelAction(new RemoveJewelOrderCondition()),
    new ThroughWallAction(new ThroughWallOrderCondition()),
    new BreakDoorAction(new DoorOrderCondition()),
    new JoystickMoveAction(new JoystickInputCondition()),
    new StandAction(new JoystickIdleCondition()),
  )
}
