/*
 * loadConfig is handed a callback that starts loading matchEffects(), and the callback of that
 * load opens PatternSelectView, so the screen changes only at the end of this chain.
 */
import { ViewTable } from '../../../core/screen/ViewTable'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { engine } from '../../../engine/engine'
import { changeScreen } from '../../changeScreen'
import { matchEffects, ResLoader } from '../../ResLoader'
import { LoadingScreen } from './LoadingScreen'

/** Follows the tutorial and fetches what it did without. */
export class LoadingView1 extends LoadingScreen {
  override onAwake(): void {
    super.onAwake()
    engine.stage.bgColor = '#000000'
    ResLoader.instance.loadConfig(
      () => ResLoader.instance.loadResByResArr(matchEffects(), () => this.gotoNextView()),
      (share) => this.onProgress(share),
      ViewTable.PatternSelectView,
    )
    TrackEvent.onceTrackEvent('xs28')
    // Outside the callbacks above, so the guide is finished even if loading never reaches
    // gotoNextView.
    PlayerData.instance.finishGuide()
  }

  private gotoNextView(): void {
    changeScreen(this, ViewTable.PatternSelectView, {
      data: { isEnter: true },
      cover: [200, 300],
      uncover: [200, 300],
    })
  }
}
