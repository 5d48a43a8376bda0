/*
 * Builds the behaviour tree of the human whom the player steers in the tutorial. Orders that stand
 * on the blackboard (repelling, machine, soul, prop) rank above the joystick, and standing still
 * is the last resort. Being hit, possessed or dead has no branch here.
 */
import type { SkinRoleCfg } from '../../data/tables/roles'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { BTSequence } from '../framework/BTSequence'
import { CallOrderCondition } from '../framework/RoleConditions'
import { releaseLeaves } from '../framework/skillBranches'
import { CallFollowersAction } from '../human/CallFollowersAction'
import { ExorciseTreasureAction } from '../human/ExorciseTreasureAction'
import { LightMachineAction } from '../human/LightMachineAction'
import { MoveToMachineAction } from '../human/MoveToMachineAction'
import { MachineOrderCondition, MachineTargetCondition } from '../human/machines'
import { PickPropAction } from '../human/PickPropAction'
import { ArriveAtTreasureCondition } from '../human/treasures'
import { JoystickIdleCondition, JoystickInputCondition } from '../moving/JoystickConditions'
import { JoystickMoveAction } from '../moving/JoystickMoveAction'
import { StandAction } from '../moving/StandAction'
import { ordered } from './guards'

/** The player's human in the tutorial. */
export function guideHumanTree({ roleData }: RoleEntity): BTPrioritySelector {
  // `slice` keeps the first id at most, so an empty list builds a repel branch without leaves
  // instead of passing undefined as an id.
  const { skillID_2 } = roleData.skinCfg as SkinRoleCfg
  // In a sequence the condition comes first and lets the action after it run; that is why
  // `ExorciseTreasureAction` can take null as its own guard. Calling followers ranks below the
  // joystick, so it has its turn when the player isn't moving.
  return new BTPrioritySelector(
    null,
    new BTPrioritySelector(ordered('RepelledSkill'), ...releaseLeaves(skillID_2.slice(0, 1))),
    new MoveToMachineAction(new MachineTargetCondition()),
    new BTSequence(new MachineOrderCondition(), new LightMachineAction()),
    new BTSequence(new ArriveAtTreasureCondition(), new ExorciseTreasureAction(null)),
    new PickPropAction(ordered('PickProp')),
    new JoystickMoveAction(new JoystickInputCondition()),
    new CallFollowersAction(new CallOrderCondition()),
    new StandAction(new JoystickIdleCondition()),
  )
}
