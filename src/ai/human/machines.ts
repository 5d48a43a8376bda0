import { CfgMgr } from '../../data/tables/CfgMgr'
import { setTarget } from '../../entity/memory/claims'
import { isTaken } from '../../entity/memory/MState'
import { MachineState } from '../../entity/things/MapObjectState'
import { BTChoice } from '../framework/BTChoice'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { slotsCondition } from '../framework/SlotsCondition'
import { hasSelectableMachine, isMachineCanSelect } from './whichPedestal'

// When a human goes to a pedestal, and when he works at it.

export const MachineTargetCondition = slotsCondition({ TargetMahine: true, ArriveAtTargetMachine: false })
export const MachineOrderCondition = slotsCondition({ TargetMahine: true, ArriveAtTargetMachine: true })

/** A bot knows of a pedestal that it could light, and nobody needs it more. */
export class CanActivateMachineCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { gameInfo, stateSystem } = this.entity
    const price = CfgMgr.instance.getGlobalCfg().goodKarmaConsumeByActivate.value
    if (stateSystem.isBuffHold || this.read('TreatTarget') || gameInfo.goodKarmaNum < price) return false
    return hasSelectableMachine(this.entity)
  }
}

/** The bot believes that others have its pedestal, and waits. */
export class HasTargetMachineCondition extends BTEntityPrecondition {
  override check(): boolean {
    const machine = this.read('TargetMahine')
    return machine !== null && !isMachineCanSelect(this.entity, machine)
  }
}

export class NotAtMachineCondition extends BTEntityPrecondition {
  override check(): boolean {
    return !this.read('TargetMahine') || !this.read('ArriveAtTargetMachine')
  }
}

/** The pedestal is still to be lit, and by nobody else. */
export class MachineValidCondition extends BTEntityPrecondition {
  override check(): boolean {
    const machine = this.read('TargetMahine')
    return machine?.state === MachineState.StandBy && !isTaken(machine.record, this.entity)
  }
}

/** Others were faster: the bot looks for another one. */
export class LeaveMachine extends BTChoice {
  protected override choose(): void {
    setTarget(this.entity, 'TargetMahine', null)
  }
}
