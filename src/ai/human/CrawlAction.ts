import { GameMgr } from '../../match/GameMgr'
import { BTStatus } from '../framework/BTEnums'
import { JoystickMoveAction } from '../moving/JoystickMoveAction'
import { fall } from './fall'

/** The player's human lies on the ground and crawls where the thumb points, until somebody helps him up. */
export class CrawlAction extends JoystickMoveAction {
  override enter(): void {
    fall(this.entity)
    super.enter()
    this.look('downed')
  }

  override execute(): BTStatus {
    const { stateSystem } = this.entity
    // A drain has clips of its own.
    if (stateSystem.isAbsorb) return BTStatus.Running
    if (this.isPushed && !stateSystem.isBeTreat) return super.execute()
    stateSystem.moveV0 = 0
    this.clips.stand()
    return BTStatus.Running
  }

  override exit(): void {
    super.exit()
    this.entity.stateSystem.moveV0 = 0
    this.look('normal')
  }

  /** The player keeps looking where he looked. */
  private look(kind: string): void {
    GameMgr.instance.mapMgr.cameraScript.followRole(this.entity.sp, kind, false, true)
  }
}
