import { screen } from '../../core/screen/UIBaseView'
import { ViewTable } from '../../core/screen/ViewTable'
import { PlayerData } from '../../data/player/PlayerData'
import { GameMgr } from '../../match/GameMgr'
import { changeScreen } from '../changeScreen'

const layout = { type: 'UIBaseView', props: { left: 0, right: 0, height: 750 } } as const

/** Ends the tutorial: the player has its reward, and is back at the title. */
export class GpFinishView extends screen(layout) {
  override onAwake(): void {
    PlayerData.instance.finishGuide()
    changeScreen(this, ViewTable.EnterView, {
      cover: [300, 100],
      uncover: [300, 100],
      between: () => GameMgr.instance.onBackIndexView(),
    })
  }
}
