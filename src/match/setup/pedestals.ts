import { Quaternion, Vector3 } from 'three'
import type { ElementType } from '../../core/names/MatchEnums'
import type { Placement } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { rotationOf } from '../../engine/scene/transform'
import type { MState } from '../../entity/memory/MState'
import { tellHumans } from '../../entity/memory/tellHumans'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { MachineEffect, MachineEntity } from '../../entity/things/MachineEntity'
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

/** Ms until a jewel burns, and then until all have heard of it. */
export type Kindling = readonly [burns: number, heard: number]

/** A jewel takes fire in its pedestal. Settles when the other humans know. */
export async function kindle(
  machine: MachineEntity,
  [burns, heard]: Kindling,
  submitter: RoleEntity,
  keepModel = false,
): Promise<void> {
  const { gameViewMgr, match } = GameMgr.instance
  machine.setEffectActive(true, MachineEffect.Activating, keepModel)
  await engine.timer.wait(burns, match)
  machine.setEffectActive(true, MachineEffect.Activated, keepModel)
  gameViewMgr.setJewelBoxProgress(machine._index, false)
  await engine.timer.wait(heard, match)
  tellHumans(machine, submitter)
}

export const countUnlit = () =>
  GameMgr.instance.machines.filter(({ state }) => state !== MachineState.triggered).length

/** From where the player is shown a pedestal: a little above it and to its south, looking down. */
export function viewOf({ enterPointCfg }: MachineEntity): { position: Vector3; rotation: Quaternion } {
  const position = new Vector3(...enterPointCfg.position).add(ABOVE)
  return { position, rotation: rotationOf(DOWN, 0, 0, new Quaternion()) }
}
