import { GameMgr } from '../../match/GameMgr'
import type { RoleEntity } from '../role/RoleEntity'
import type { MachineEntity } from '../things/MachineEntity'

/** All humans but one learn how it stands with a pedestal now. */
export function tellHumans({ _index, record }: MachineEntity, except: RoleEntity | null = null): void {
  for (const human of GameMgr.instance.playerCampEntitys) {
    if (human === except || human.isMainRole) continue
    human.memorySystem.selfMachineMState[_index] = record.clone()
  }
}
