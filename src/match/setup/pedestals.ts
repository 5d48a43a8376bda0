import { Quaternion, Vector3 } from 'three'
import type { ElementType } from '../../core/names/MatchEnums'
import type { Placement } from '../../data/tables/maps'
import { rotationOf } from '../../engine/scene/transform'
import type { MState } from '../../entity/memory/MState'
import { MachineEntity } from '../../entity/things/MachineEntity'
import { MachineState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../GameMgr'

const ABOVE = new Vector3(0, 2.5, 2.5)
const DOWN = -30

/** Puts up the pedestal of an element, from 1. Nobody sees it yet. */
export function makePedestal(element: ElementType, point: Placement): MState<MachineEntity> {
  const { machines, machineMStates, mapMgr } = GameMgr.instance
  const machine = new MachineEntity(element, point)
  machine.sp = mapMgr.getLotusPodModel(element)
  machine.sp.position.set(...point.position)
  machine.sp.quaternion.set(...point.rotation)
  mapMgr.curMap.scene3d.add(machine.sp)
  machine.setEffectActive(false)
  machines.push(machine)
  machineMStates.push(machine.record)
  return machine.record
}

export const countUnlit = () =>
  GameMgr.instance.machines.filter(({ state }) => state !== MachineState.triggered).length

/** From where the player is shown a pedestal: a little above it and to its south, looking down. */
export function viewOf({ enterPointCfg }: MachineEntity): { position: Vector3; rotation: Quaternion } {
  const position = new Vector3(...enterPointCfg.position).add(ABOVE)
  return { position, rotation: rotationOf(DOWN, 0, 0, new Quaternion()) }
}
