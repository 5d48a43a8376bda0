import { debugLog } from '../../core/debugLog'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { engine } from '../../engine/engine'

/** A part of the player's data as the server keeps it. */
export interface ServerModule {
  module: string
  /** Its version: the later, the higher. */
  updatetime?: number | string
  /** A record as JSON; empty for none. */
  data?: string
}

interface ServerRole {
  id: number
}

/** Names of the save modules, each with the fields that it holds. */
export type ModuleKeys = Readonly<Record<string, readonly string[]>>

interface ModuleMarks {
  /** The one last taken from the server, or stored there. */
  taken: string
  /** Those that were sent since then, without an answer. */
  sent: readonly string[]
}

/** So many unanswered ones are remembered. */
const MOST_SENT = 8

const ACCOUNT_KEY = '_serveAccountId'
const SIGNS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'
const DEFAULT_PREFIX = 'game'

/** What the game knows of the server. */
export class ServerData {
  static instance: ServerData

  /** Raised with a module's name when the device has the newer data. */
  static readonly SERVEDATASTORAGEAREA = 'SERVEDATASTORAGEAREA'
  /** Raised when the server no longer knows who asks. */
  static readonly SERVERLOGINAGAIN = 'SERVERLOGINAGAIN'
  /** Raised with the names of modules that the server did not store. */
  static readonly SERVERSETCACHEDEFEAT = 'SERVERSETCACHEDEFEAT'
  /** Raised when a login has fetched what the server keeps. */
  static readonly SERVERSETALLDATACACHE = 'SERVERSETALLDATACACHE'
  static readonly LOGINROLESECCESS = 'LOGINROLESECCESS'

  // ---- The session; empty texts for none
  token = ''
  sessionId = ''
  serveRoleList: ServerRole[] = []
  serveRoleId = 0
  areaId = 0
  isLoggingIn = false
  /** In a row. */
  failedLogins = 0
  /** A login was completed since the start. */
  isServerFistLogin = false
  /** ... and nothing was stored since then. */
  isLastLoginDefine = false
  private _serveAccountId = ''

  // ---- The saved modules
  moduleKeys: ModuleKeys = {}
  /** For each module the version last taken from the server or given to it. */
  serverCacheVersion: Record<string, number> = {}
  /** The session has taken what the server keeps: from now on modules may be stored. */
  isMerged = false
  /** What the login found on the server, until the profile has taken it. */
  serverModuleList: readonly ServerModule[] | null = null
  /** The device held a profile when the game started. */
  hasLocalStage = false

  // ---- The server's clock, and how far away it is
  /** The last time that it told, in ms. */
  serveTimestamp = 0
  timeDifferenceValue = 0
  recordPingList: number[] = []
  recordPingNum = 4
  avagerPing = 0

  get serveAccountId(): string {
    return this._serveAccountId
  }
  set serveAccountId(id: string) {
    this._serveAccountId = id
    engine.host.storage.set(ACCOUNT_KEY, id)
  }

  readLocalServeAccountId(): void {
    this._serveAccountId = engine.host.storage.get(ACCOUNT_KEY) ?? ''
  }

  getLocalStageSign(): void {
    this.hasLocalStage = Boolean(engine.host.storage.get(`${GlobalSetting.uniStorageHead}_diamond`))
  }

  // ---- Versions

  private get serverCacheVersionPrefix(): string {
    return `${GlobalSetting.uniStorageHead || DEFAULT_PREFIX}_LOCALSTAGESIGN_`
  }

  readLocalCacheVersion(moduleKeys: ModuleKeys): void {
    for (const module of Object.keys(moduleKeys)) {
      const version = Number(engine.host.storage.get(this.serverCacheVersionPrefix + module))
      this.serverCacheVersion[module] = version || 0
    }
    debugLog('Versions of the saved modules', { ...this.serverCacheVersion })
  }

  /** Remembers the versions of these modules, also on the device. */
  updataLocalCacheVersion(entries: readonly ServerModule[]): void {
    for (const { module, updatetime } of entries) {
      const version = Number(updatetime)
      if (!version) continue
      this.serverCacheVersion[module] = version
      engine.host.storage.set(this.serverCacheVersionPrefix + module, String(version))
    }
    debugLog('Versions of the saved modules', { ...this.serverCacheVersion })
  }

  /** Which records of a module the server has or may have, as the device remembers it. */
  marksOf(module: string): ModuleMarks {
    const [taken = '', ...sent] = (engine.host.storage.get(this.markKey(module)) ?? '').split(' ')
    return { taken, sent }
  }

  noteSent(module: string, mark: string): void {
    const { taken, sent } = this.marksOf(module)
    this.setMarks(module, [taken, ...[...sent, mark].slice(-MOST_SENT)])
  }

  /** The server has this record, and whatever was sent before it is overtaken. */
  noteTaken(module: string, mark: string): void {
    const { sent } = this.marksOf(module)
    const place = sent.lastIndexOf(mark)
    this.setMarks(module, place < 0 ? [mark] : [mark, ...sent.slice(place + 1)])
  }

  private setMarks(module: string, marks: readonly string[]): void {
    engine.host.storage.set(this.markKey(module), marks.join(' '))
  }

  private markKey(module: string): string {
    return `${GlobalSetting.uniStorageHead || DEFAULT_PREFIX}_LOCALSTAGEMARK_${module}`
  }

  // ---- Clock and ping

  /** The server's present time. */
  predictTimestamp(): number {
    return engine.wall.now + this.timeDifferenceValue
  }

  recordPing(ms: number): void {
    this.recordPingList = [...this.recordPingList, ms].slice(-this.recordPingNum)
    this.avagerPing = this.recordPingList.reduce((sum, ping) => sum + ping, 0) / this.recordPingList.length
  }

  /** Nobody can guess it. */
  randomString(prefix: string, count: number): string {
    const bytes = crypto.getRandomValues(new Uint8Array(count))
    return prefix + Array.from(bytes, (byte) => SIGNS[byte % SIGNS.length]).join('')
  }

  // ---- What follows on failures

  readonly defeatHandlerLogin = (): void => {
    debugLog('The login failed')
    EventMgr.instance.event(ServerData.SERVERLOGINAGAIN)
  }

  readonly defeatSetCache = (modules: readonly string[]): void => {
    debugLog('Not stored:', modules)
    EventMgr.instance.event(ServerData.SERVERSETCACHEDEFEAT, [modules])
  }
}
