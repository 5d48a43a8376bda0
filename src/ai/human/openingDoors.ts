import { Vector3 } from 'three'
import { HumanAnimCfg } from '../../core/names/AnimCfg'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { setTarget } from '../../entity/memory/claims'
import { isTaken } from '../../entity/memory/MState'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { DoorState, SelectState } from '../../entity/things/MapObjectState'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import type { NavPath } from '../../ground/NavPath'
import type { BTGuard } from '../framework/BTNode'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { slotsCondition } from '../framework/SlotsCondition'
import { WalkAction } from '../moving/WalkAction'
import { DoorRitualAction } from '../rituals/DoorRitualAction'
import { PlayClipAction } from './PlayClipAction'

// A bot opens closed doors that it comes by. It claims one, goes there and opens it: that is one visit, and the claim
// ends with it.

/** From the door's first move on. */
const HELD_MS = 1200

const outSide = new Vector3()
const inSide = new Vector3()

export const NearDoorCondition = slotsCondition({ tonearDoor: true })

export class MoveToNearDoorAction extends WalkAction {
  constructor(precondition: BTGuard | null) {
    super(precondition, { isSteady: true })
  }

  override exit(): void {
    super.exit()
    // It was called away on its way there.
    setTarget(this.entity, 'tonearDoor', null)
  }

  protected override findTarget(out: Vector3): boolean {
    const door = this.read('tonearDoor')
    if (door) out.copy(door.checkPos)
    return door !== null
  }

  /** To the side with the shorter way. */
  protected override async requestPath(): Promise<NavPath | null> {
    const door = this.read('tonearDoor') as BaseCanConTrolDoorEntity
    const { position } = this.entity.sp
    outSide.set(...door.enterPointCfg.OutSide.position)
    inSide.set(...door.enterPointCfg.InSide.position)
    const [outer, inner] = await Promise.all([
      NavMeshMgr.instance.findPointPathASync(position, outSide),
      NavMeshMgr.instance.findPointPathASync(position, inSide),
    ])
    const [path, other] = lengthOf(inner) < lengthOf(outer) ? [inner, outer] : [outer, inner]
    other.recover()
    this.target.copy(path.targetVec)
    return path
  }

  protected override isGone(): boolean {
    return this.read('tonearDoor')?.state !== DoorState.close
  }

  protected override onArrive(): void {
    this.entity.stateSystem.isplayDoor = true
    // The claim stays.
    this.write('tonearDoor', null)
  }

  protected override onLost(): void {
    const door = this.read('tonearDoor')
    if (door?.state === DoorState.close) this.entity.memorySystem.lostDoors.add(door)
    setTarget(this.entity, 'tonearDoor', null)
  }
}

/** A path that ends in front of a closed door is none. */
const lengthOf = ({ distance, endsAtDoor, success }: NavPath) =>
  success && !endsAtDoor ? distance : Number.POSITIVE_INFINITY

/** The bot stands at a closed door, or works there. */
export class AtDoorCondition extends BTEntityPrecondition {
  override check(): boolean {
    return this.entity.stateSystem.isControlDoors || this.read('TargetcanConDoor') !== null
  }
}

/** Nobody else works at the door. */
export class CanOperateDoorCondition extends BTEntityPrecondition {
  override check(): boolean {
    const door = this.read('TargetcanConDoor')
    if (!door || this.entity.stateSystem.isBuffHold) return false
    return !isTaken(door.record, this.entity) && door.record.state === SelectState.CanSelect
  }
}

export class DoorUnusableCondition extends CanOperateDoorCondition {
  override check(): boolean {
    return !super.check()
  }
}

export class OperateDoorAction extends DoorRitualAction {
  constructor(precondition: BTGuard | null) {
    super(precondition, { clip: HumanAnimCfg.openDoorHold, hold: HELD_MS, next: () => DoorState.open })
  }

  protected override onMoved(door: BaseCanConTrolDoorEntity): void {
    this.entity.memorySystem.lastDoor = door
  }

  protected override end(): void {
    super.end()
    this.entity.stateSystem.isplayDoor = false
  }
}

/** Who works there lets it through, or not. */
export class ResetDoorArrivalAction extends PlayClipAction {
  override enter(): void {
    super.enter()
    setTarget(this.entity, 'TargetcanConDoor', null)
  }
}

/** The player's human opens a closed door, and closes an open one. */
export class ToggleDoorAction extends DoorRitualAction {
  constructor(precondition: BTGuard | null = null) {
    super(precondition, { clip: HumanAnimCfg.openDoor, next: toggled })
  }

  protected override onMoved({ state }: BaseCanConTrolDoorEntity): void {
    if (state === DoorState.open) TrackEvent.trackEvent('doorOpened')
  }
}

function toggled(state: DoorState): DoorState {
  if (state === DoorState.destroy) return state
  return state === DoorState.open ? DoorState.close : DoorState.open
}
