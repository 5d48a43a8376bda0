/*
 * Takes the game from its settings to the first screen. makeGame replaces the shared instances,
 * connects GameMgr with its patterns and maps, and installs the platform; startServices then sets
 * the services going on top of them. That order is binding, because the loader limit, the services
 * and the choice of ads all ask the installed platform. From then on the platform's show and hide
 * callbacks stop and restart the engine's timer.
 */
import { EventMgr } from '../core/EventMgr'
import { GlobalSetting, resetSettings } from '../core/GlobalSetting'
import { MatCache } from '../core/MatCache'
import { EventName } from '../core/names/EventName'
import { GameState } from '../core/names/MatchEnums'
import { SoundMgr } from '../core/SoundMgr'
import { Notice } from '../core/screen/Notice'
import { StageConfig } from '../core/screen/StageConfig'
import { UIMgr } from '../core/screen/UIMgr'
import { ViewTable } from '../core/screen/ViewTable'
import { Utils } from '../core/Utils'
import { AdBridge } from '../data/channel/AdBridge'
import { installPlatform, platform } from '../data/channel/platform'
import { QuirePlatform } from '../data/channel/QuirePlatform'
import { TrackEvent } from '../data/channel/TrackEvent'
import { WebPlatform } from '../data/channel/WebPlatform'
import { PlayerData } from '../data/player/PlayerData'
import { ServerCacheSync } from '../data/server/ServerCacheSync'
import { ServerData } from '../data/server/ServerData'
import { SwitchConfig } from '../data/server/SwitchConfig'
import { CfgMgr } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import { WorldSystemMgr } from '../entity/crowd/WorldSystemMgr'
import { EntityMgr } from '../entity/role/EntityMgr'
import { NavMeshMgr } from '../ground/NavMeshMgr'
import { RayCastMgr } from '../ground/RayCastMgr'
import { GameMgr } from '../match/GameMgr'
import { GuidePattern } from '../match/guide/GuidePattern'
import { CatcherPattern } from '../match/hunt/catcher/CatcherPattern'
import { HiderPattern } from '../match/hunt/hider/HiderPattern'
import { KeyMgr } from '../match/keys/KeyMgr'
import type { GameView } from '../ui/hud/GameView'
import { GameViewMgr } from '../ui/hud/GameViewMgr'
import { ResLoader } from '../ui/ResLoader'
import { classTables } from './classTables'
import { makeMaps } from './makeMaps'

export type Settings = Partial<typeof GlobalSetting>

const LOADERS = 10
const LOADERS_BOOSTED = 20
const UNSAVED =
  '进度没能存到这台设备上，关掉游戏就会丢失。\n请清理存储空间；如果开着无痕模式，请关掉它再来玩。'

/** Starts the game on the running engine, up to its first screen. A start before it leaves nothing behind. */
export function startGame(settings: Settings = {}): void {
  // Must come first: the platform read for the loader limit below is installed in here.
  makeGame(settings)
  engine.stage.bgColor = StageConfig.bgColor
  engine.loader.maxLoader = platform.isLoaderBoostChannel ? LOADERS_BOOSTED : LOADERS
  startServices()
  const first = GlobalSetting.debug_instGame ? ViewTable.LoadingView : ViewTable.LogoView
  // Deferred, so the rest of this function, including onLaunch, runs before the first screen
  // opens.
  engine.timer.callLater(UIMgr, UIMgr.openUI, [first])
  if (platform.isFennet) platform.onLaunch()
}

/** Makes what every part of the game finds under its `instance`, and hands it to each other. */
export function makeGame(settings: Settings = {}): void {
  // Back to the defaults first, so that a setting from an earlier start does not linger when
  // `settings` leaves it out.
  resetSettings()
  Object.assign(GlobalSetting, settings)
  Utils.banClickSound = false
  UIMgr.reset()
  EventMgr.instance = new EventMgr()
  CfgMgr.instance = new CfgMgr()
  SoundMgr.instance = new SoundMgr()
  ServerData.instance = new ServerData()
  PlayerData.instance = new PlayerData()
  PlayerData.instance.onRefused = tellUnsaved
  ServerCacheSync.instance = new ServerCacheSync()
  ResLoader.instance = new ResLoader()
  AdBridge.instance = new AdBridge()
  NavMeshMgr.instance = new NavMeshMgr()
  RayCastMgr.instance = new RayCastMgr()
  EntityMgr.instance = new EntityMgr()
  WorldSystemMgr.instance = new WorldSystemMgr()
  MatCache.instance = new MatCache()
  KeyMgr.instance = new KeyMgr()
  // Needs the EntityMgr made above. The HUD is passed as a function because its view is only
  // supplied when it is called.
  GameMgr.instance = new GameMgr({
    entityMgr: EntityMgr.instance,
    patterns: { guide: new GuidePattern(), hider: new HiderPattern(), catcher: new CatcherPattern() },
    makeHud: (gameMgr, view) => new GameViewMgr(gameMgr, view as GameView),
  })
  // Set afterwards, since the maps take the finished GameMgr as an argument.
  GameMgr.instance.mapMgr = makeMaps(GameMgr.instance)
  // A channel given by the host wins; only without one does it matter whether the host is an app.
  installPlatform(engine.host.channel ?? (engine.host.app ? new QuirePlatform() : new WebPlatform()))
  for (const table of classTables) engine.classes.register(table)
}

/** Once, and not during a match: what it brings is saved at its end. */
function tellUnsaved(): void {
  if (GameMgr.instance.curPhase.isValue(GameState.InGame)) return
  PlayerData.instance.onRefused = () => {}
  // The callback may name `notice` because it runs on the tap, after `show` has returned.
  const notice = Notice.show(UNSAVED, '知道了', () => notice.destroy())
}

/** What runs from the start on, in this order. */
function startServices(): void {
  ServerCacheSync.instance.init()
  SwitchConfig.init()
  UIMgr.initPageAni()
  TrackEvent.init()
  if (platform.isAdBridgeChannel) AdBridge.instance.init()
  platform.onShow(resume)
  platform.onHide(pause)
  // Three slots, 0 to 2, each with a callback that does nothing.
  if (platform.isCustomAdChannel) for (const slot of [0, 1, 2]) platform.createCustomAd(() => {}, slot)
}

/** While the game is hidden nothing of its clock goes on. */
function pause(): void {
  engine.timer.paused = true
}

/**
 * The clock runs again before the events go out, so listeners can rely on it. The control event is
 * sent on each return, the sound event only on channels with custom ads.
 */
function resume(): void {
  engine.timer.paused = false
  EventMgr.instance.event(EventName.FOCUS_BACK_CHECK_CONTROL)
  if (!platform.isCustomAdChannel) return
  console.info('恢复发监听')
  EventMgr.instance.event(EventName.FOCUS_BACK_CHECK_SOUND)
}
