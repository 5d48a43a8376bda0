import { GameMgr } from '../../match/GameMgr'
import { MainRoleAction } from '../framework/MainRoleAction'

/** The player can do nothing for as long as a buff has his human. */
export class HideHudAction extends MainRoleAction {
  override enter(): void {
    this.show(false)
  }

  override exit(): void {
    this.show(true)
  }

  private show(show: boolean): void {
    if (!this.isMainRole) return
    GameMgr.instance.gameViewMgr.showRocker(show)
    GameMgr.instance.gameViewMgr.showBtnBox(show)
  }
}
