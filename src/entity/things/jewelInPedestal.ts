import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import { tellHumans } from '../memory/tellHumans'
import type { RoleEntity } from '../role/RoleEntity'
import { MachineEffect, type MachineEntity } from './MachineEntity'
import { MachineState } from './MapObjectState'

/** A pedestal with all its jewels is lit. */
export function putJewelIn(machine: MachineEntity): void {
  machine.submittedGems++
  GameMgr.instance.litPedestalCount++
  if (machine.submittedGems >= machine.gatherGemNumber) machine.state = MachineState.triggered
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

/** The pedestal stands there as if nobody had ever lit it, but all see it. */
export function takeJewelOut(machine: MachineEntity): void {
  machine.state = MachineState.StandBy
  machine.submittedGems = 0
  machine.setEffectActive(false)
  machine.isHide = false
  if (machine.sp) machine.sp.visible = true
  GameMgr.instance.gameViewMgr.setJewelBoxProgress(machine._index, true)
}
