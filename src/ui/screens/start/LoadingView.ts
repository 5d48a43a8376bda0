import { GlobalSetting } from '../../../core/GlobalSetting'
import { PatternType } from '../../../core/names/MatchEnums'
import { LoadStep } from '../../../core/screen/LoadStep'
import { StageConfig } from '../../../core/screen/StageConfig'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { platform } from '../../../data/channel/platform'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { engine } from '../../../engine/engine'
import { GameMgr } from '../../../match/GameMgr'
import { changeScreen } from '../../changeScreen'
import { ResLoader } from '../../ResLoader'
import { LoadingScreen } from './LoadingScreen'

/** Parts in which one channel delivers the game. */
const SUB_PACKAGES = ['models', 'effects', 'sounds', 'cfg']
/** Some report hundredths: a progress above this is one. */
const MOST_SHARE = 5

/** At least this long from opening to leaving, so that nothing flickers past. */
const LEAST_MS = 1500
const LEAST_DELAY_MS = 100

/** Loads the tables and what all screens share, and makes the player and the HUD. */
export class LoadingView extends LoadingScreen {
  private coolTime = LEAST_MS
  private openTime = 0
  private subPkg: LoadStep[] = []
  /** Progress of what follows the parts. */
  private pack_other_pro = 0

  override onAwake(): void {
    super.onAwake()
    this.plottext.text = '听见脚步声，先躲起来再回头看'
    this.openTime = engine.timer.now
    engine.stage.bgColor = StageConfig.bgColor
    if (platform.isFennet) this.subPkg = SUB_PACKAGES.map((name) => new LoadStep(name))
    if (GlobalSetting.debug_instGame) this.coolTime = 1
    ResLoader.instance.resetCommonRes()
    TrackEvent.onceTrackEvent('xs1')
    engine.timer.sequence(this, async () => {
      await this.loadSubpackages()
      ResLoader.instance.loadConfig(
        () => this.gotoNextView(),
        (share) => this.setSubPkgOtherPro(share),
        ViewTable.EnterView,
      )
    })
  }

  /** Without one of them the others are not tried: what they hold comes file by file. */
  private async loadSubpackages(): Promise<void> {
    try {
      for (const step of this.subPkg) {
        const report = (done: number) => this.onSubPkgLoadProgress(step, done)
        await engine.timer.when(platform.loadSubpackage(step.name, report), this)
        report(1)
      }
    } catch {
      UIMgr.showTipsDown('网络异常，请检查网络~')
      this.subPkg = []
    }
  }

  private onSubPkgLoadProgress(step: LoadStep, done: number): void {
    step.progress = done > MOST_SHARE ? done / 100 : done
    this.onSubPkgProgress()
  }

  private setSubPkgOtherPro(share: number): void {
    this.pack_other_pro = share
    this.onSubPkgProgress()
  }

  private onSubPkgProgress(): void {
    const done = this.subPkg.reduce((sum, { progress }) => sum + progress, this.pack_other_pro)
    this.onProgress(done / (this.subPkg.length + 1))
  }

  /** What must stand before the title, in this order. */
  private gotoNextView(): void {
    const player = PlayerData.instance
    player.init()
    UIMgr.initPageCut()
    player.replaceOldProps()
    player.resetSuitProps()
    player.resetMagicinstrument()

    const left = this.openTime + this.coolTime - engine.timer.now
    const { debug_instGame } = GlobalSetting
    engine.timer.once(left > 0 ? left : LEAST_DELAY_MS, this, () =>
      changeScreen(this, debug_instGame ? ViewTable.ResLoadView : ViewTable.EnterView, {
        cover: [200, 0],
        uncover: [200, 300],
        // It lies below all later screens, for as long as the game runs.
        between: () => {
          const view = UIMgr.openUI(ViewTable.GameView, undefined, false)
          if (view) GameMgr.instance.init(view)
          if (debug_instGame) choosePattern()
        },
      }),
    )
  }
}

/** Without a title nobody is asked which side he takes. */
function choosePattern(): void {
  const pattern = GlobalSetting.debug_instGameModeBoss ? PatternType.CatcherIII : PatternType.HiderIII
  PlayerData.instance.selPatternIndex = pattern
  GameMgr.instance.changePattern(pattern)
  TrackEvent.trackEvent('instGame')
}
