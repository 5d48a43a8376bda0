import type { Vector3 } from 'three'
import type { ClipRecord } from '../../core/names/AnimCfg'
import { giveBack } from '../../entity/memory/claims'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { DoorState } from '../../entity/things/MapObjectState'
import type { BTGuard } from '../framework/BTNode'
import { RitualAction } from './RitualAction'

interface DoorRitualSettings {
  clip: ClipRecord
  /** What becomes of a door in this state; the same for a door that is left alone. */
  next(state: DoorState): DoorState
  /** Ms that the role is held at the door once it has moved: else as long as its clip. */
  hold?: number
}

/** The hand must reach the door first. */
const MOVE_MS = 100

const SOUNDS = {
  [DoorState.close]: 'seDoorClose',
  [DoorState.open]: 'seDoorOpen',
  [DoorState.destroy]: 'seDoorBreak',
}

/** A role stands at a door and opens, closes or breaks it. */
export class DoorRitualAction extends RitualAction<'TargetcanConDoor'> {
  /** How the door stood; null once it has moved. */
  private before: DoorState | null = null

  constructor(
    precondition: BTGuard | null,
    private readonly settings: DoorRitualSettings,
  ) {
    super(precondition, 'TargetcanConDoor')
  }

  protected override placeOf({ checkPos }: BaseCanConTrolDoorEntity): Vector3 {
    return checkPos
  }

  protected override begin(door: BaseCanConTrolDoorEntity): boolean {
    const { entity } = this
    const { clip, hold = entity.lengthOf(clip.name) } = this.settings
    const next = this.settings.next(door.state)
    if (next === door.state) return false
    this.before = door.state
    entity.stateSystem.isControlDoors = true
    entity.resetAniName()
    entity.playAni(clip, true)
    this.playSound(SOUNDS[next])
    this.after(MOVE_MS, () => {
      this.before = null
      void door.moveTo(next)
      door.lastConEntity = entity
      giveBack(entity, door)
      this.onMoved(door)
    })
    this.after(MOVE_MS + hold, () => this.leave())
    return true
  }

  /** The door is as it shall be; the role still stands there. */
  protected onMoved(_door: BaseCanConTrolDoorEntity): void {}

  protected override isReady({ state }: BaseCanConTrolDoorEntity): boolean {
    return this.before === null || state === this.before
  }

  protected override end(): void {
    this.entity.stateSystem.isControlDoors = false
  }
}
