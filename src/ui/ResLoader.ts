import { GlobalSetting } from '../core/GlobalSetting'
import { CfgPath } from '../core/names/CfgPath'
import {
  AtlasRes,
  CommonEffectRes,
  CommonImageRes,
  LotusEffectRes,
  type ResTable,
  StartupImageRes,
} from '../core/names/PreloadRes'
import { SoundDir2 } from '../core/names/ResDir'
import { goOnOrAsk, loadOrAsk } from '../core/screen/loadOrAsk'
import type { ViewEntry } from '../core/screen/ViewTable'
import { Utils } from '../core/Utils'
import { platform } from '../data/channel/platform'
import { CfgMgr } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import type { ResourceType } from '../engine/Host'
import type { LoadItem } from '../engine/Loader'
import { picturesOf } from './picturesOf'

const BATCH = 5
/** Up to here a device counts as weak by its channel's measure. */
const WEAK_LEVEL = 18
const WEAK_IPHONES = ['iphone 6', 'iphone 7']

type Done = () => void
type Progress = (share: number) => void

const itemsOf = (table: ResTable, type: ResourceType): LoadItem[] =>
  Object.values(table).map((url) => ({ url, type }))

/** Effects that every match needs. */
export const matchEffects = (): LoadItem[] => [
  ...itemsOf(CommonEffectRes, 'prefab'),
  ...itemsOf(LotusEffectRes, 'prefab'),
]

/** Loads what screens and matches need before they begin, and what they will need later while they run. */
export class ResLoader {
  static instance: ResLoader

  /** The list of the background is loaded or on its way to the last file. */
  private isComplete = false
  private isBatchOver = true
  private next = 0

  /**
   * All tables, then what all screens share and the pictures of the next one. `progress` tells of the second
   * half only, by far the larger one.
   */
  loadConfig(done?: Done, progress?: Progress, next?: ViewEntry): void {
    this.loadResByResArr(itemsOf(CfgPath, 'json'), () => this.loadRes(done, progress, next))
  }

  loadRes(done?: Done, progress?: Progress, next?: ViewEntry): void {
    CfgMgr.instance.init()
    // It begins with fewer pixels; whoever then asks for more in the settings keeps them.
    if (!GlobalSetting.IS_CHEAP_PHONE && isWeakDevice()) {
      GlobalSetting.IS_CHEAP_PHONE = engine.host.isCoarse = true
    }
    const list = [
      ...itemsOf(AtlasRes, 'atlas'),
      ...itemsOf(CommonImageRes, 'image'),
      ...itemsOf(StartupImageRes, 'image'),
      ...(next ? picturesOf(next) : []),
      ...soundsAhead(),
    ]
    this.loadResByResArr(list, done, progress)
  }

  /** `done` runs when everything is there: until then, and when it fails, the player is asked to try again. */
  loadResByResArr(list: readonly LoadItem[], done?: Done, progress?: Progress): void {
    engine.timer.sequence(this, async () => {
      await loadOrAsk(list, progress)
      if (done) await goOnOrAsk(this, done)
    })
  }

  /** Loads a list while the game runs, a few files at a time, so that nobody has to wait for them. */
  loadCommonRes(list: readonly LoadItem[]): void {
    if (this.isComplete) return
    this.stopCommonRes()
    engine.timer.frameLoop(1, this, this._loadCommonRes, [list])
  }

  stopCommonRes(): void {
    engine.timer.clear(this, this._loadCommonRes)
    this.next = 0
  }

  /** The next `loadCommonRes` begins anew. */
  resetCommonRes(): void {
    this.isComplete = false
  }

  private _loadCommonRes(list: readonly LoadItem[]): void {
    if (this.next === list.length) {
      engine.timer.clear(this, this._loadCommonRes)
      this.isComplete = true
      return
    }
    if (!this.isBatchOver) return
    this.isBatchOver = false
    const batch = list.slice(this.next, this.next + BATCH)
    this.next += batch.length
    // What failed is loaded again by the screen that cannot do without it.
    void engine.loader.load(batch).then(() => {
      this.isBatchOver = true
    })
  }
}

/** The app has all sounds on the device; elsewhere those of the menus are worth the wait. */
function soundsAhead(): LoadItem[] {
  const groups = engine.host.app
    ? new Set(Object.values(CfgMgr.instance.getSoundGeneralCfg() ?? {}).map(({ soundPath }) => soundPath))
    : [SoundDir2.slice(0, -1)]
  return [...groups]
    .flatMap((group) => CfgMgr.instance.getSoundsListByName(group))
    .map((url) => ({ url, type: 'sound' }))
}

/** Some channels tell how weak a device is, others keep a list of weak models. */
function isWeakDevice(): boolean {
  const device = platform.getSystemInfoSync()
  if (!device) return false
  const { model, benchmarkLevel } = device
  const models = platform.isDrumlin
    ? CfgMgr.instance.getDrumlinModelCfg()
    : platform.isPellix
      ? CfgMgr.instance.getPellixModelCfg()
      : null
  if (models) return models.some(({ m }) => m === model)
  if (!platform.isFennet) return false
  if (Utils.isIPhone() && WEAK_IPHONES.some((name) => model.toLowerCase().includes(name))) return true
  return benchmarkLevel >= 1 && benchmarkLevel <= WEAK_LEVEL
}
