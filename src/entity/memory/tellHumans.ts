import { GameMgr } from '../../match/GameMgr'
import type { RoleEntity } from '../role/RoleEntity'
import type { MachineEntity } from '../things/MachineEntity'

/** All humans but one learn how it stands with a pedestal now. */
export function tellHumans({ _index }: MachineEntity, except: RoleEntity | null = null): void {
  const { machineMStates, playerCampEntitys } = GameMgr.instance
  for (const human of playerCampEntitys) {
    if (human === except || human.isMainRole) continue
    human.memorySystem.selfMachineMState[_index] = machineMStates[_index]?.clone() ?? null
  }
}
