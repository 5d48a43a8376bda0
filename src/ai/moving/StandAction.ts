/*
 * Keeps a role standing in every tick until the tree leaves it, as it answers `Running` each time.
 * `activate` has to come first, since it fills the fields that `execute` uses.
 */
import { debugLog } from '../../core/debugLog'
import type { GameClickStats } from '../../match/GameClickStats'
import { BTAction } from '../framework/BTAction'
import type { BTDatabase } from '../framework/BTDatabase'
import { BTStatus } from '../framework/BTEnums'
import { MoveClips } from './MoveClips'

/** The player's role stands, upright or ready to sneak. */
export class StandAction extends BTAction {
  private keyBoardInput!: GameClickStats
  private clips!: MoveClips

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.keyBoardInput = database.getDataByName('KeyBoradInput')
    this.clips = new MoveClips(this.entity)
  }

  override enter(): void {
    this.entity.resetAniName()
    debugLog('进入站立')
  }

  override execute(): BTStatus {
    // Set before `stand()`, which picks its clip by the role's pace.
    this.entity.stateSystem.isSneak = this.keyBoardInput.click_SneakBtn
    this.clips.stand()
    return BTStatus.Running
  }
}
