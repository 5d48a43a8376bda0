import { SceneId } from '../../core/names/Ids'
import { UIMgr } from '../../core/screen/UIMgr'
import { ViewTable } from '../../core/screen/ViewTable'
import { PlayerData } from '../../data/player/PlayerData'
import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import { matchFiles } from '../../match/setup/matchFiles'
import { ResLoader } from '../ResLoader'
import { LoadingScreen } from './LoadingScreen'

/** It grows dark before the town is built, which takes a moment, and light when it stands. */
const DUSK = [300, 0] as const
const DAWN = [300, 200] as const

/** Leads straight into a match, without any choice on the way. */
export class MatchLoadView extends LoadingScreen {
  override onAwake(): void {
    super.onAwake()
    // The title chooses the tutorial itself.
    if (this.$uiConfig !== ViewTable.GpMatchView) this.chooseMatch()
    ResLoader.instance.loadResByResArr(
      matchFiles(),
      () => this.begin(),
      (share) => this.onProgress(share),
    )
  }

  private chooseMatch(): void {
    const match = GameMgr.instance
    match.changePattern(PlayerData.instance.selPatternIndex)
    match.mapId = SceneId.Town
    match.initRoleMsg()
  }

  private begin(): void {
    engine.timer.sequence(this, async () => {
      await engine.timer.when(UIMgr.playDarkPageAni(true, ...DUSK), this)
      UIMgr.closeAllExcept(ViewTable.GameView)
      GameMgr.instance.startGame()
      void UIMgr.playDarkPageAni(false, ...DAWN)
    })
  }
}
