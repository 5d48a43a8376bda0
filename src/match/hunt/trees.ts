import { BTPrioritySelector } from '../../ai/framework/BTPrioritySelector'
import { JoystickIdleCondition, JoystickInputCondition } from '../../ai/moving/JoystickConditions'
import { JoystickMoveAction } from '../../ai/moving/JoystickMoveAction'
import { StandAction } from '../../ai/moving/StandAction'
import { EntityType } from '../../core/names/MatchEnums'
import type { RoleEntity } from '../../entity/role/RoleEntity'

type Tree = (role: RoleEntity) => BTPrioritySelector

const steered: Tree = () =>
  new BTPrioritySelector(
    null,
    new JoystickMoveAction(new JoystickInputCondition()),
    new StandAction(new JoystickIdleCondition()),
  )
const standing: Tree = () => new BTPrioritySelector()

/** Who steers a role chooses what moves it. */
export const TREES: Readonly<Record<EntityType, { player: Tree; bot: Tree }>> = {
  [EntityType.Player]: { player: steered, bot: standing },
  [EntityType.Boss]: { player: steered, bot: standing },
  [EntityType.Monster]: { player: standing, bot: standing },
  [EntityType.Puppet]: { player: standing, bot: standing },
}
