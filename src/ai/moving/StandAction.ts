import { debugLog } from '../../core/debugLog'
import type { GameClickStats } from '../../match/GameClickStats'
import { BTAction } from '../framework/BTAction'
import type { BTDatabase } from '../framework/BTDatabase'
import { BTStatus } from '../framework/BTEnums'
import { Gait } from './Gait'

/** The player's role stands, upright or ready to sneak. */
export class StandAction extends BTAction {
  private keyBoardInput!: GameClickStats
  private gait!: Gait

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.keyBoardInput = database.getDataByName('KeyBoradInput')
    this.gait = new Gait(this.entity)
  }

  override enter(): void {
    this.entity.resetAniName()
    debugLog('进入站立')
  }

  override execute(): BTStatus {
    this.entity.stateSystem.isSneak = this.keyBoardInput.click_SneakBtn
    this.gait.stand()
    return BTStatus.Running
  }
}
