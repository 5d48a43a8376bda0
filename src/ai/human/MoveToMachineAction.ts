import type { Vector3 } from 'three'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { setTarget } from '../../entity/memory/claims'
import { MachineState } from '../../entity/things/MapObjectState'
import type { NavPath } from '../../ground/NavPath'
import type { BTGuard } from '../framework/BTNode'
import { WalkAction } from '../moving/WalkAction'
import { isLeftToOthers, selectTargetMachine } from './whichPedestal'

/** The player's order is for the pedestal before him, not for one behind a wall. */
const LONGEST_WAY = 5
/** So near a bot stands at it. */
const AT_PEDESTAL = 0.8

/** The player's human steps up to the pedestal that he shall light. */
export class MoveToMachineAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    const radius = CfgMgr.instance.getGlobalCfg().distance_array.value
    super(precondition, { radius, share: 0.5, pace: 'explore' })
  }

  protected override findTarget(out: Vector3): boolean {
    const machine = this.read('TargetMahine')
    if (machine) out.set(...machine.enterPointCfg.position)
    return machine !== null
  }

  protected override async requestPath(): Promise<NavPath | null> {
    const path = await super.requestPath()
    if (path && path.distance > LONGEST_WAY) path.success = false
    return path
  }

  protected override isGone(): boolean {
    return this.read('TargetMahine')?.state !== MachineState.StandBy
  }

  protected override onArrive(): void {
    this.write('ArriveAtTargetMachine', true)
  }

  protected override onLost(): void {
    setTarget(this.entity, 'TargetMahine', null)
  }
}

/** A bot chooses a pedestal and goes there; whether it is lit already he sees on his way. */
export class AiMoveToMachineAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    super(precondition, { radius: AT_PEDESTAL, retries: Number.POSITIVE_INFINITY })
  }

  protected override findTarget(out: Vector3): boolean {
    const machine = this.read('TargetMahine') ?? selectTargetMachine(this.entity)
    setTarget(this.entity, 'TargetMahine', machine)
    if (machine) out.set(...machine.enterPointCfg.position)
    return machine !== null
  }

  protected override onArrive(): void {
    this.write('ArriveAtTargetMachine', true)
  }

  protected override isGone(): boolean {
    const machine = this.read('TargetMahine')
    return machine === null || isLeftToOthers(machine.record, this.entity)
  }

  /** He chooses another one, or the path ended too far from his. */
  protected override onLost(): void {
    if (!this.isGone()) {
      this.askAgain()
      return
    }
    setTarget(this.entity, 'TargetMahine', null)
    this.entity.bttree.reset()
  }
}
