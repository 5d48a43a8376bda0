import { GameMgr } from '../../match/GameMgr'
import { BTAction } from './BTAction'

/** An action that shows more when it is the player's own role that acts. */
export class MainRoleAction extends BTAction {
  get isMainRole(): boolean {
    return this.entity.isMainRole
  }

  /** The player sees how far he is, and reads what he does. */
  protected showProgress(tip: number, ms: number): void {
    if (!this.isMainRole) return
    const { propBoxPro } = GameMgr.instance.gameViewMgr.view
    propBoxPro.setTipType(tip)
    propBoxPro.playProAni_new(ms)
  }

  protected hideProgress(): void {
    if (this.isMainRole) GameMgr.instance.gameViewMgr.view.propBoxPro.clearAni()
  }
}
