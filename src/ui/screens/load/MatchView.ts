/*
 * Loads a match and starts it, with or without a skin on trial. The base class loads what `files`
 * and `packages` name and then calls `begin`, which hands the trial from `dataSource` to GameMgr
 * before the match starts. While the list of files is made, skin models that this match does not
 * need are released.
 */
import { GameIconDir } from '../../../core/names/ResDir'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { platform } from '../../../data/channel/platform'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { LoadItem } from '../../../engine/Loader'
import { GameMgr } from '../../../match/GameMgr'
import { matchFiles } from '../../../match/setup/matchFiles'
import { picturesOf } from '../../picturesOf'
import type { TrialData } from '../choose/SkinTrial'
import { MatchLoadingScreen, Packages } from './MatchLoadingScreen'

/** The last screen before a match in the town. */
export class MatchView extends MatchLoadingScreen {
  static readonly shows = [`${GameIconDir}map_101.jpg`]

  declare dataSource: TrialData | undefined
  protected readonly title = '今夜的镇子'

  override onAwake(): void {
    if (!PlayerData.instance.isplayHideFirst) TrackEvent.onceTrackEvent('xs9')
    super.onAwake()
  }

  /** Also the pictures of the result: it opens in the moment in which the match ends. */
  protected files(): LoadItem[] {
    const files = matchFiles()
    releaseSpareSkinModels(files)
    return [...files, ...picturesOf(ViewTable.FinishView), ...picturesOf(ViewTable.RankView)]
  }

  protected packages() {
    return platform.isFennet ? [Packages.guide, Packages.sounds] : []
  }

  protected async begin(): Promise<void> {
    await engine.timer.when(UIMgr.playPageAni(true), this)
    const match = GameMgr.instance
    const { istry, istry_juan, pricesId = 0 } = this.dataSource ?? {}
    // Both flags are written even without a `dataSource`, so a trial from the match before does
    // not last into this one. They have to be set before `startGame`.
    match.isVideoTry = istry ?? false
    match.isJuanTry = istry_juan ?? false
    if (istry) match.setTry(pricesId)
    if (istry_juan) match.setTryJuan(pricesId)
    UIMgr.closeAllExcept(ViewTable.GameView)
    match.startGame()
    if (!PlayerData.instance.isplayHideFirst) TrackEvent.onceTrackEvent('xs10')
    void UIMgr.playPageAni(false)
  }
}

/** Models that were looked at and not chosen. */
function releaseSpareSkinModels(files: readonly LoadItem[]): void {
  // Compared by url, not by skin id: a spare skin that shares its model file with a needed one
  // keeps it.
  const needed = new Set(files.map(({ url }) => url))
  const { instance: cfgMgr } = CfgMgr
  for (const { id, model } of [...cfgMgr.getSkinRoleCfgArr(), ...cfgMgr.getSkinMonsterCfgArr()]) {
    const url = cfgMgr.getSkinModelUrl(id)
    if (!model || needed.has(url)) continue
    // The roles built from the model go first, then the file they were built from.
    GameMgr.instance.mapMgr.destroyAllRoleBySkinId(id)
    engine.loader.clearRes(url)
  }
}
