/*
 * Builds the behaviour tree of the human whom the player steers in a match. The root ranks a held
 * player, death, dropping out and the way out first, then hits and ordered skills, then possession
 * and crawling, then work on teammates, machines, souls and props. The joystick comes after these,
 * doors after the joystick, and standing is left for when nothing else applies.
 */
import { SkillFamily } from '../../core/names/Ids'
import type { SkinRoleCfg } from '../../data/tables/roles'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { BTSequence } from '../framework/BTSequence'
import {
  HasBuffCondition,
  IsPuppetCondition,
  RoleDeadCondition,
  RoleStateFlagCondition,
} from '../framework/RoleConditions'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import {
  BecomePuppetAction,
  BePossessedCondition,
  RoleDeadAction,
  RoleDropOutAction,
} from '../human/becomingPuppet'
import { CrawlAction } from '../human/CrawlAction'
import { ExorciseTreasureAction } from '../human/ExorciseTreasureAction'
import { HideHudAction } from '../human/HideHudAction'
import { LightMachineAction } from '../human/LightMachineAction'
import { MoveToMachineAction } from '../human/MoveToMachineAction'
import { MachineOrderCondition, MachineTargetCondition } from '../human/machines'
import { ToggleDoorAction } from '../human/openingDoors'
import { PickPropAction } from '../human/PickPropAction'
import { TreatTeammateAction } from '../human/TreatTeammateAction'
import { ArriveAtTreasureCondition, TreasureTargetPendingCondition } from '../human/treasures'
import { ArrivedCondition, EndClipAction } from '../human/wayOut'
import { JoystickIdleCondition, JoystickInputCondition } from '../moving/JoystickConditions'
import { JoystickMoveAction } from '../moving/JoystickMoveAction'
import { StandAction } from '../moving/StandAction'
import { MoveToTreasureAction } from '../rituals/MoveToTreasureAction'
import { DoorOrderCondition } from '../rituals/orderGuards'
import { ordered } from './guards'

/** While it lasts, the player can do nothing. */
const HELD_BUFF = 31801

/** The player's human in the hider's match: it does what the player orders, and suffers what ghosts do. */
export function playerHumanTree({ roleData }: RoleEntity): BTPrioritySelector {
  // Both lists come from the skin's table, and the first id of each is the one used; their order
  // in the table matters.
  const { normalAttack, skillID_2 } = roleData.skinCfg as SkinRoleCfg
  // These leaves go into two branches below, `SelSkill` and `nomordisperse`. They are the same
  // objects in both, so state that a leaf keeps is shared.
  const strike = releaseLeaves(normalAttack.slice(0, 1))
  // Shared in the same way, between `SelSkill` and `RepelledSkill`. An empty `skillID_2` leaves
  // the latter with its guard alone.
  const repel = releaseLeaves(skillID_2.slice(0, 1))
  const others = releaseLeaves([...SkillFamily.instruments, ...SkillFamily.props])
  // `SelSkill` offers the instruments and props first, then the strike, then the repel; the other
  // two skill branches hold one kind each. Work on a machine or a soul is a pair: a guarded walk,
  // then a sequence whose condition stands before the action. `ToggleDoorAction` stands below the
  // joystick, so a player who keeps moving delays a door order, other than in the ghost's tree.
  return new BTPrioritySelector(
    null,
    new HideHudAction(new HasBuffCondition(HELD_BUFF)),
    new RoleDeadAction(new RoleStateFlagCondition()),
    new RoleDropOutAction(new IsPuppetCondition()),
    new EndClipAction(new ArrivedCondition()),
    hitBranch(SkillFamily.blows),
    new BTPrioritySelector(ordered('SelSkill'), ...others, ...strike, ...repel),
    new BTPrioritySelector(ordered('nomordisperse'), ...strike),
    new BTPrioritySelector(ordered('RepelledSkill'), ...repel),
    new BecomePuppetAction(new BePossessedCondition()),
    new CrawlAction(new RoleDeadCondition()),
    new TreatTeammateAction(ordered('TreatTarget')),
    new MoveToMachineAction(new MachineTargetCondition()),
    new BTSequence(new MachineOrderCondition(), new LightMachineAction()),
    new MoveToTreasureAction(new TreasureTargetPendingCondition()),
    new BTSequence(new ArriveAtTreasureCondition(), new ExorciseTreasureAction(null)),
    new PickPropAction(ordered('PickProp')),
    new JoystickMoveAction(new JoystickInputCondition()),
    new BTSequence(new DoorOrderCondition(), new ToggleDoorAction()),
    new StandAction(new JoystickIdleCondition()),
  )
}
