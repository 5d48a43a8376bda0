import { CfgMgr } from '../../data/tables/CfgMgr'
import { isTaken } from '../../entity/memory/MState'
import { MachineState, SelectState } from '../../entity/things/MapObjectState'
import { GameMgr } from '../GameMgr'
import { KeySpirit, type Pedestal, type Soul } from './KeySpirit'
import { guidePointSelect1 } from './whichSoulToShow'

/** Leads a bot to the pedestals, and from soul to soul. It turns back for who stays behind. */
export class BotSpirit extends KeySpirit {
  protected readonly isAutomatic = true

  protected override isInView(): boolean {
    return this.mapMgr.isInVision(this.model.position)
  }

  protected override onLeftBehind(): void {
    this.setSteering(false)
  }

  protected override chooseGoal(): Pedestal | Soul | null {
    const { gameInfo } = this.human
    const { goodKarmaConsumeByActivate: price } = CfgMgr.instance.getGlobalCfg()
    const pedestal = gameInfo.goodKarmaNum >= price.value && this.findPedestal()
    if (pedestal) return pedestal
    const { soul } = this
    if (soul && !this.flight.isOver) return soul
    return GameMgr.instance.treasureMStates[guidePointSelect1()] ?? null
  }

  /** The one to which it leads, or the first that can be lit. */
  private findPedestal(): Pedestal | undefined {
    const { machineMStates } = GameMgr.instance
    const isOpen = (record: Pedestal) =>
      record.state !== SelectState.NotDetected &&
      record.entity.state === MachineState.StandBy &&
      !isTaken(record, this.human)
    return (
      machineMStates.find((record) => record === this.goal && isOpen(record)) ?? machineMStates.find(isOpen)
    )
  }
}
