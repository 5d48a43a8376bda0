import { EventMgr } from '../../core/EventMgr'
import { ChannelId } from '../../core/names/ChannelId'
import { GameState } from '../../core/names/MatchEnums'
import { UIMgr } from '../../core/screen/UIMgr'
import { ViewTable } from '../../core/screen/ViewTable'
import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import { platform } from '../channel/platform'
import { PlayerData } from '../player/PlayerData'
import { fieldsOfModules } from '../player/saveModules'
import { ServerApi } from './ServerApi'
import { ServerData, type ServerModule } from './ServerData'

const LOW_TIME = 600_000
/** Until what was not stored is sent again. */
const RETRY_MS = 120_000
const REST_CHECK_MS = 1000

/** There each module is sent by itself. */
const SINGLE_CHANNELS: readonly number[] = [ChannelId.Drumlin, ChannelId.Pellix, ChannelId.Sorrel]

/** Where nothing is played, paid or chosen: there the player's data may change under his hands. */
const MENUS = [ViewTable.EnterView, ViewTable.PatternSelectView, ViewTable.IndexView]

/** Keeps the server's copy of the player's data, module by module. */
export class ServerCacheSync {
  static instance: ServerCacheSync

  readonly moduleKeys = fieldsOfModules()
  /** Which module holds a field. */
  readonly fieldModule = new Map(
    Object.entries(this.moduleKeys).flatMap(([module, fields]) => fields.map((field) => [field, module])),
  )
  /** From a change to the upload of its module, in ms. */
  readonly moduleLowTime: Readonly<Record<string, number>> = { currencyInfo: 60_000 }
  /** Modules with changes that wait for their upload, each with the owner of its timer. */
  private readonly moduleTimers = new Map<string, object>()
  /** Modules that were not stored, and wait for another try. */
  private readonly defaultModule = new Set<string>()
  /** Modules that are sent at the end of this tick. */
  private readonly cachePackage = new Set<string>()

  /** Before the player's data is loaded. */
  init(): void {
    const server = ServerData.instance
    server.getLocalStageSign()
    server.moduleKeys = this.moduleKeys
    server.readLocalCacheVersion(this.moduleKeys)
    EventMgr.instance.on(ServerData.SERVEDATASTORAGEAREA, this, this.setCache)
    EventMgr.instance.on(ServerData.SERVERSETCACHEDEFEAT, this, this.onDefeat)
    EventMgr.instance.on(ServerData.SERVERSETALLDATACACHE, this, this.setVersionCache)
    PlayerData.instance.onSaved = (field) => this.changeField(field)
  }

  // ---- After a login

  /** The player's data and the server's become one, as soon as nothing is played. */
  setVersionCache(): void {
    engine.timer.loop(REST_CHECK_MS, this, this.mergeInMenus)
    this.mergeInMenus()
  }

  private mergeInMenus(): void {
    const isPlaying = GameMgr.instance.curPhase.isValue(GameState.InGame)
    if (isPlaying || !MENUS.some((menu) => UIMgr.topUI()?.$uiConfig === menu)) return
    engine.timer.clear(this, this.mergeInMenus)
    const server = ServerData.instance
    const known = new Set(server.serverModuleList?.map(({ module }) => module))
    server.isMerged = true
    PlayerData.instance.mergeServerModules()
    this.addPackageCache(Object.keys(this.moduleKeys).filter((module) => !known.has(module)))
  }

  // ---- Uploads

  /** Something was saved. Its module goes up after a while, with all that changes until then. */
  changeField(field: string, delay?: number): void {
    const module = this.fieldModule.get(field)
    if (!module || !ServerData.instance.isMerged || this.defaultModule.has(module)) return
    if (delay === 0) this.setCache(module)
    if (delay === 0 || this.moduleTimers.has(module)) return
    const owner = {}
    this.moduleTimers.set(module, owner)
    engine.timer.once(delay ?? this.moduleLowTime[module] ?? LOW_TIME, owner, () => {
      this.moduleTimers.delete(module)
      this.setCache(module)
    })
  }

  setCache(module: string): void {
    this.addPackageCache([module])
  }

  setAllCache(): void {
    this.addPackageCache(Object.keys(this.moduleKeys))
  }

  addPackageCache(modules: Iterable<string>): void {
    for (const module of modules) this.cachePackage.add(module)
    engine.timer.callLater(this, this.sendPackage)
  }

  getModuleData(module: string): ServerModule {
    return { module, data: JSON.stringify(PlayerData.instance.moduleRecord(module)) }
  }

  private sendPackage(): void {
    const server = ServerData.instance
    const isNews = (module: string) => PlayerData.instance.markOf(module) !== server.marksOf(module).taken
    // Before the login has merged nothing is stored: then it will find out itself what the server lacks.
    const modules = server.isMerged ? [...this.cachePackage].filter(isNews) : []
    this.cachePackage.clear()
    if (SINGLE_CHANNELS.includes(platform.platType)) for (const module of modules) this.send([module])
    else if (modules.length > 0) this.send(modules)
  }

  private send(modules: readonly string[]): void {
    const server = ServerData.instance
    const marks = new Map(modules.map((module) => [module, PlayerData.instance.markOf(module)]))
    for (const [module, mark] of marks) server.noteSent(module, mark)
    engine.timer.sequence(this, async () => {
      const list = modules.map((module) => this.getModuleData(module))
      for (const { module } of await ServerApi.setBatchUserData(list)) {
        server.noteTaken(module, marks.get(module) as string)
      }
    })
  }

  private onDefeat(modules: readonly string[]): void {
    const isWaiting = this.defaultModule.size > 0
    for (const module of modules) this.defaultModule.add(module)
    if (!isWaiting) engine.timer.once(RETRY_MS, this, this.retry)
  }

  private retry(): void {
    this.addPackageCache(this.defaultModule)
    this.defaultModule.clear()
  }
}
