import { GhostStage } from '../../core/names/MatchEnums'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { MachineState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../../match/GameMgr'
import { BTChoice } from '../framework/BTChoice'

/** A bot takes no jewel before the humans have set so many. */
const LEAST_LIT = 3

/** A bot draws, in every tick, whether it goes for one of the jewels that it knows of. */
export class WhichJewelToTake extends BTChoice {
  protected override choose(): void {
    const { attrSystem, isPhase, memorySystem } = this.entity
    if (GameMgr.instance.isEscapeState || isPhase === GhostStage.Wraith) return
    if (this.read('MonsterSoulSucking')) {
      this.write('RemoveJewel', null)
      return
    }
    if (this.read('RemoveJewel')?.entity.state === MachineState.triggered) return
    const lit = memorySystem.selfMachineMState.filter((copy) => copy?.entity.state === MachineState.triggered)
    const range = CfgMgr.instance.getDeedDecisionCfg().deedDecisionRollSection.value
    const isDecided = lit.length >= LEAST_LIT && Utils.RandomNum(...range) <= attrSystem.braveIndex
    this.write('RemoveJewel', isDecided ? (Utils.randomInArray(lit) ?? null) : null)
    this.write('ArriveAtTargetMachine', false)
  }
}
