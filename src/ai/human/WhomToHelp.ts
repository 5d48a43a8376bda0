import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTChoice } from '../framework/BTChoice'

const INTERVAL_MS = 10_000

/** A bot that hears a call for help runs there, unless it is too aloof, and turns back when all is over. */
export class WhomToHelp extends BTChoice {
  protected override choose(): void {
    const { attrSystem, memorySystem, stateSystem } = this.entity
    if (stateSystem.hasLeft || stateSystem.isAbsorb || stateSystem.isFall) return
    memorySystem.treatCheckTime -= engine.timer.delta
    const helped = this.read('TreatTarget')
    if (helped) {
      if (!needsHelp(helped)) this.set(null)
      return
    }
    if (memorySystem.treatCheckTime > 0) return
    const caller = memorySystem.rescueEntitys.filter((role) => role !== this.entity && needsHelp(role)).at(-1)
    if (!caller) return
    memorySystem.treatCheckTime = INTERVAL_MS
    const range = CfgMgr.instance.getDeedDecisionCfg().distressSignalRollSection.value
    if (Utils.RandomNum(...range) > attrSystem.aloofIndex) this.set(caller)
  }

  private set(helped: RoleEntity | null): void {
    this.interrupt()
    this.write('TreatTarget', helped)
  }
}

/** The ghost from which somebody called for help is still about. */
function needsHelp({ memorySystem, stateSystem }: RoleEntity): boolean {
  return !stateSystem.hasLeft && memorySystem.selfEnemyTargets !== null
}

/** The rescue is over: no other bot needs to come. The player may be helping him up, and goes on. */
export function clearTargetTreat({ bttree, memorySystem }: RoleEntity): void {
  const helped = bttree.database.getDataByName('TreatTarget')
  if (!helped) return
  memorySystem.forgetCall(helped)
  for (const other of memorySystem.playerEntitys) {
    if (other.isMainRole || other.bttree.database.getDataByName('TreatTarget') !== helped) continue
    other.bttree.reset()
    other.bttree.database.setData('TreatTarget', null)
  }
}
