import type { Vector3 } from 'three'
import { giveBack, setTarget } from '../../entity/memory/claims'
import type { BaseCanConTrolDoorEntity } from '../../entity/things/BaseCanConTrolDoorEntity'
import { DoorState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../../match/GameMgr'
import { BTChoice } from '../framework/BTChoice'

/** Bots notice doors from so far. */
const NOTICED = 15

/** A bot claims a closed door that it comes by. */
export class WhichDoor extends BTChoice {
  protected override choose(): void {
    const { entity } = this
    if (this.read('tonearDoor') || entity.stateSystem.isplayDoor) return
    const door = this.findDoor()
    if (!door) return
    door.selectEntity = entity
    this.write('tonearDoor', door)
  }

  /** Back to the one that it opened last, from anywhere, when somebody has closed it. */
  private findDoor(): BaseCanConTrolDoorEntity | undefined {
    const { memorySystem, sp } = this.entity
    const isOpen = (door: BaseCanConTrolDoorEntity, from: number) =>
      door.state === DoorState.close &&
      !door.isbeSelect &&
      !memorySystem.lostDoors.has(door) &&
      !isAtDoor(door, sp.position) &&
      door.checkPos.distanceTo(sp.position) <= from
    const { lastDoor } = memorySystem
    if (lastDoor && isOpen(lastDoor, Number.POSITIVE_INFINITY)) return lastDoor
    return GameMgr.instance.canControlDoor.find((door) => isOpen(door, NOTICED))
  }
}

/** It opens any closed door at which it stands, whoever has claimed it. */
export class DoorBeforeIt extends BTChoice {
  protected override choose(): void {
    const { entity } = this
    if (entity.stateSystem.isControlDoors) return
    const { canControlDoor } = GameMgr.instance
    const door =
      canControlDoor.find((each) => each.state === DoorState.close && isAtDoor(each, entity.sp.position)) ??
      null
    setTarget(entity, 'TargetcanConDoor', door)
    this.write('ArriveAtTargetCanConDoor', door !== null)
    if (door || !entity.stateSystem.isplayDoor) return
    // Somebody has opened it first, or driven the bot away.
    entity.stateSystem.isplayDoor = false
    for (const claimed of canControlDoor) if (claimed.selectEntity === entity) giveBack(entity, claimed)
  }
}

const isAtDoor = ({ checkPos, radiusSqua }: BaseCanConTrolDoorEntity, place: Vector3) =>
  checkPos.distanceTo(place) <= radiusSqua
