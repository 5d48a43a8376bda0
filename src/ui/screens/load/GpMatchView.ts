/*
 * Loads the guide match and starts it. `startGuide` puts the skins, the pattern, the map and the
 * roles in place while the screens change; the base class then loads what `files` and `packages`
 * name, and calls `begin` once that is there. `begin` closes the loading screen behind a dark page
 * and lets the match run.
 */
import { SceneId } from '../../../core/names/Ids'
import { PatternType } from '../../../core/names/MatchEnums'
import { GameIconDir } from '../../../core/names/ResDir'
import { SoundMgr } from '../../../core/SoundMgr'
import type { UIBaseView } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { platform } from '../../../data/channel/platform'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { engine } from '../../../engine/engine'
import type { LoadItem } from '../../../engine/Loader'
import { GameMgr } from '../../../match/GameMgr'
import { matchFiles } from '../../../match/setup/matchFiles'
import { changeScreen } from '../../changeScreen'
import { MatchLoadingScreen, Packages } from './MatchLoadingScreen'

/** The last screen before the tutorial. */
export class GpMatchView extends MatchLoadingScreen {
  static readonly shows = [`${GameIconDir}map_100.jpg`]

  protected readonly title = '关卡地图介绍'

  override onAwake(): void {
    TrackEvent.onceTrackEvent('xs22')
    super.onAwake()
  }

  protected files(): LoadItem[] {
    return matchFiles()
  }

  protected packages() {
    // An empty list counts as loaded at once, so the other channels go on without asking for a
    // package.
    return platform.isFennet || platform.isQuickGameChannel ? [Packages.guide] : []
  }

  protected async begin(): Promise<void> {
    SoundMgr.instance.playSoundByName('seLoadingDone')
    TrackEvent.onceTrackEvent('xs23')
    // Views are closed and the match is started after the page has gone dark, so that the swap is
    // not seen.
    await engine.timer.when(UIMgr.playDarkPageAni(true), this)
    UIMgr.closeAllExcept(ViewTable.GameView)
    GameMgr.instance.startGame()
    void UIMgr.playDarkPageAni(false, 350, 500)
  }
}

/** Leads into the tutorial, which is played in this skin, be it the player's own or lent for it. */
export function startGuide(from: UIBaseView, skin: number, lent = -1): void {
  changeScreen(from, ViewTable.GpMatchView, {
    data: { loadGuideRes: true },
    cover: [100, 100],
    uncover: [100, 100],
    // The loading screen reads map and pattern as it awakes, so both must be set before that.
    // Without a lent skin, -1 overwrites what an earlier try left in `curTryRoleSkin`.
    between: () => {
      const match = GameMgr.instance
      PlayerData.instance.curTryRoleSkin = lent
      PlayerData.instance.curSkin = skin
      match.changePattern(PatternType.Guide)
      match.mapId = SceneId.Guide
      match.initRoleMsg()
    },
  })
}
