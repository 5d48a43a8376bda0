import { Vector3 } from 'three'
import type { ClipRecord } from '../../core/names/AnimCfg'
import { giveBack } from '../../entity/memory/claims'
import type { MState } from '../../entity/memory/MState'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { DoorState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../../match/GameMgr'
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

/** Half the width of a doorway, and so far from the middle of its closed door one stands free. */
const DOORWAY = 1
const LEAF = 0.25

const through = new Vector3()
const place = new Vector3()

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

  protected override recordOf({ _index }: BaseCanConTrolDoorEntity): MState | undefined {
    return GameMgr.instance.canControlDoorMStates[_index - 1]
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
      moveDoor(door, next)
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

/** Opens, closes or breaks a door, and the way through it. */
export function moveDoor(door: BaseCanConTrolDoorEntity, state: DoorState): void {
  if (state === DoorState.open) void door.playOpenAni()
  else if (state === DoorState.close) void door.playCloseAni()
  else void door.destroyDoor()
  door.changeShowObj(state === DoorState.close)
  GameMgr.instance.mapMgr.curMap.setNavPartEnabled(door._index, state !== DoorState.close)
  if (state === DoorState.close) clearDoorway(door)
}

/** Whoever stands in a door that closes steps back to his side of it: else it holds him. */
function clearDoorway({ checkPos, enterPointCfg }: BaseCanConTrolDoorEntity): void {
  const { InSide, OutSide } = enterPointCfg
  place.set(...OutSide.position)
  through
    .set(...InSide.position)
    .sub(place)
    .setY(0)
    .normalize()
  for (const { sp } of GameMgr.instance.allEntitys) {
    place.subVectors(sp.position, checkPos)
    const depth = place.dot(through)
    if (place.length() > DOORWAY || Math.abs(depth) >= LEAF) continue
    sp.position.addScaledVector(through, (depth < 0 ? -LEAF : LEAF) - depth)
  }
}
