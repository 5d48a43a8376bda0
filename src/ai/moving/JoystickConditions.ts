import type { GameClickStats } from '../../match/GameClickStats'
import type { BTDatabase, SlotId } from '../framework/BTDatabase'
import { BTEntityPrecondition } from '../framework/BTPrecondition'

/** Looks at the player's thumb. Nobody steers a role that has another one in its power. */
abstract class JoystickCondition extends BTEntityPrecondition {
  protected keyBoardInput!: GameClickStats
  private possessId: SlotId<'PossessEntity'> = -1

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.keyBoardInput = database.getDataByName('KeyBoradInput')
    this.possessId = database.getDataId('PossessEntity')
  }

  protected get isFree(): boolean {
    return !this.database.getDataById(this.possessId)
  }
}

/** The thumb pushes, or the role still runs out after it has let go. */
export class JoystickInputCondition extends JoystickCondition {
  override check(): boolean {
    const { isControlDoors, moveV0 } = this.entity.stateSystem
    return (this.keyBoardInput.rockerPer > 0 || moveV0 > 0) && this.isFree && !isControlDoors
  }
}

/** The thumb rests. Before it ever touched the joystick neither condition holds. */
export class JoystickIdleCondition extends JoystickCondition {
  override check(): boolean {
    return this.keyBoardInput.rockerPer === 0 && this.isFree && !this.entity.stateSystem.isCallFlider
  }
}
