import { BTDataName } from '../../core/names/BTDataName'
import { SkillId } from '../../core/names/Ids'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NullCheckType } from '../framework/BTEnums'
import { BTNullCheck } from '../framework/BTPrecondition'
import { BTPrioritySelector } from '../framework/BTPrioritySelector'
import { hitBranch, releaseLeaves } from '../framework/skillBranches'
import { JoystickIdleCondition, JoystickInputCondition } from '../moving/JoystickConditions'
import { JoystickMoveAction } from '../moving/JoystickMoveAction'
import { StandAction } from '../moving/StandAction'
import { hits } from './hits'

const { Ambush, BossAttack, KingAttack, SneakAttack, WallPass } = SkillId

/** The ghost boss in the player's hands: it does what he orders, and else what the joystick says. */
export function playerGhostTree(_role: RoleEntity): BTPrioritySelector {
  return new BTPrioritySelector(
    null,
    hitBranch([...hits.repels, ...hits.attacks]),
    new BTPrioritySelector(
      new BTNullCheck(BTDataName.SelSkill, NullCheckType.NotNull),
      ...releaseLeaves([BossAttack, KingAttack, WallPass, SneakAttack, Ambush]),
    ),
    new JoystickMoveAction(new JoystickInputCondition()),
    new StandAction(new JoystickIdleCondition()),
  )
}
