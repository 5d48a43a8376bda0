/*
 * Waits a moment, then either goes straight on to LoadingView1 or first opens GetRewardView with
 * the guide skin, whose close callback takes the same way out. Both paths end in leave, which goes
 * back to the index and starts the menu music between cover and uncover.
 */
import { SkinId } from '../../../core/names/Ids'
import { Music, SoundMgr } from '../../../core/SoundMgr'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { PlayerData } from '../../../data/player/PlayerData'
import { engine } from '../../../engine/engine'
import { GameMgr } from '../../../match/GameMgr'
import { changeScreen } from '../../changeScreen'
import { gpFinishViewLayout } from '../../layouts/gpFinishViewLayout'

const GIFT_MS = 100

/** The tutorial is over, and its player gets his first clothes. */
export class GpFinishView extends screen(gpFinishViewLayout) {
  static readonly shows = [ViewTable.GetRewardView.class]

  override onAwake(): void {
    this.fitNarrowStage(this.contentView, this.bg)
    engine.timer.once(GIFT_MS, this, () => {
      // GetRewardView turns a skin that is already owned into coins, so a player who has this one
      // skips it.
      if (PlayerData.instance.hasRoleSkin(SkinId.Guide)) this.leave()
      else {
        const arr = [{ id: SkinId.Guide, num: 1 }]
        UIMgr.openUI(ViewTable.GetRewardView, { arr, closeCallback: () => this.leave() })
      }
    })
  }

  private leave(): void {
    changeScreen(this, ViewTable.LoadingView1, {
      cover: [300, 100],
      uncover: [300, 100],
      between: () => {
        GameMgr.instance.onBackIndexView()
        SoundMgr.instance.playBGM(Music.Menus)
      },
    })
  }
}
