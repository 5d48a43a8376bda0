import { PatternType } from '../../../core/names/MatchEnums'
import { GameIconDir, MapSoundDir, SoundDir3 } from '../../../core/names/ResDir'
import { askToRetry, loadOrAsk } from '../../../core/screen/loadOrAsk'
import { screen } from '../../../core/screen/UIBaseView'
import { ViewTable } from '../../../core/screen/ViewTable'
import { platform } from '../../../data/channel/platform'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { LoadItem } from '../../../engine/Loader'
import { GameMgr } from '../../../match/GameMgr'
import { changeScreen, TO_TITLE } from '../../changeScreen'
import { matchLoadLayout } from '../../layouts/matchLoadLayout'
import { picturesOf } from '../../picturesOf'

const BAR_WIDTH = 1310
const LEAST_WIDTH = 2
/** At least so long, for who wants to read. */
const LEAST_MS = 1000
/** A third of the bar fills by itself in this time: it never stands still for long. */
const SLOW_MS = 2000
/** Nobody waits longer for sounds alone. */
const SOUNDS_MS = 4000

/** One for each match, in turn: short enough for the least time. */
const TIPS = ['四周暗黄：鬼在追别人', '同伴倒下：走到他身边救他', '听见脚步声，先别跑，看看是谁']
const HUNTERS_TIPS = ['灵蝶飞过会留下光，光的尽头有人']

/** Which parts of the game a channel may deliver apart. */
export const Packages = {
  guide: { name: 'beginnerGuide', flag: 'isLoadBeginnerGuide' },
  sounds: { name: 'mapSounds', flag: 'isLoadMapSound' },
} as const
type Package = (typeof Packages)[keyof typeof Packages]

/** Shows the map and its story until everything is there, and begins the match. */
export abstract class MatchLoadingScreen extends screen(matchLoadLayout) {
  protected abstract readonly title: string
  private readonly shares = { loaded: 0, quick: 0, slow: 0 }

  protected abstract files(): LoadItem[]
  protected abstract packages(): readonly Package[]
  /** From here on the screen is on its way out. */
  protected abstract begin(): Promise<void>

  override onAwake(): void {
    this.fitNarrowStage(this.contentView, this.bg)
    const { smallMapImg, mapText } = CfgMgr.instance.getSceneCfgById(GameMgr.instance.mapId)
    this.img_map.skin = GameIconDir + smallMapImg
    this.viewtitle.text = this.title
    this.viewcontent.text = mapText
    const tips = GameMgr.instance.isPattern(PatternType.CatcherIII) ? HUNTERS_TIPS : TIPS
    this.viewtips.text = tips[PlayerData.instance.gameTimes % tips.length] as string

    const update = () => this.showProgress()
    engine.tweens.to(this.shares, { quick: 1 }, LEAST_MS, { owner: this, update })
    engine.tweens.to(this.shares, { slow: 1 }, SLOW_MS, { owner: this, update })
    engine.timer.sequence(this, () => this.load())
  }

  private async load(): Promise<void> {
    const read = engine.timer.wait(LEAST_MS, this)
    const progress = (share: number) => {
      this.shares.loaded = share
      this.showProgress()
    }
    const files = [...this.files(), ...picturesOf(ViewTable.GameView)]
    const isThere = await engine.timer.when(loadOrAsk(files, progress, TO_TITLE), this)
    if (!isThere || !(await engine.timer.when(loadPackages(this.packages()), this))) {
      changeScreen(this, ViewTable.EnterView, { cover: [300, 100], uncover: [200, 300] })
      return
    }
    // Large pictures lie behind the menus after the match. They would fill a tenth of the graphics card's memory.
    engine.pictures.prepare?.(files.filter(({ type }) => type !== 'image'))
    // Without a sound the match is played all the same: on a bad network they come while it runs.
    const sounds = engine.loader.load(matchSounds())
    await Promise.race([engine.timer.when(sounds, this), engine.timer.wait(SOUNDS_MS, this)])
    await read
    this.proImg.width = BAR_WIDTH
    await this.begin()
  }

  private showProgress(): void {
    const { loaded, quick, slow } = this.shares
    const width = ((loaded + quick + slow) / 3) * BAR_WIDTH
    this.proImg.width = Math.max(LEAST_WIDTH, this.proImg.width, width)
  }
}

/** False when the player gives up on one. */
async function loadPackages(packages: readonly Package[]): Promise<boolean> {
  for (const { name, flag } of packages) {
    while (!GameMgr.instance[flag]) {
      try {
        await platform.loadSubpackage(name, () => {})
        GameMgr.instance[flag] = true
      } catch {
        if (!(await askToRetry(TO_TITLE))) return false
      }
    }
  }
  return true
}

/** The app has them on the device. */
export function matchSounds(): LoadItem[] {
  if (engine.host.app) return []
  const groups = [SoundDir3, MapSoundDir].map((folder) => folder.slice(0, -1))
  return groups
    .flatMap((group) => CfgMgr.instance.getSoundsListByName(group))
    .map((url) => ({ url, type: 'sound' }))
}
