import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { engine } from '../../engine/engine'
import { ServerData, type ServerModule } from '../server/ServerData'
import type { ProfileName, ProfileValues } from './profileFields'
import {
  fieldOf,
  markOf,
  moduleOf,
  profileNames as names,
  readField,
  readModule,
  storedName,
  uniteValues,
} from './saveModules'

const CACHE_TIME_KEY = 'cacheTime'

const keyOf = (name: ProfileName) => GlobalSetting.uniStorageHead + storedName(name)

function raiseEvents(name: ProfileName): void {
  for (const event of fieldOf(name).events ?? []) EventMgr.instance.event(event)
}

/** The saved fields as members: setting one stores it. Lists and records are replaced, never changed. */
const SavedFields = class {} as new () => ProfileValues

/** The part of the player's data that survives a restart: on the device, and on the server by modules. */
export class Profile extends SavedFields {
  /** When something was stored last, in ms. */
  cacheTime = 0
  /** Called whenever the device does not keep what is reached. */
  onRefused = () => {}
  /** Called with each field that is stored. */
  onSaved = (_field: string) => {}

  /** How each field was last read from the device, or written there. */
  private readonly texts = new Map<ProfileName, string>()
  /** For each module what other editions have stored beside it on the server. */
  private readonly others: Record<string, Record<string, unknown>> = {}
  private readonly values = Object.fromEntries(names.map((name) => [name, fieldOf(name).initial]))

  static {
    for (const name of names) {
      Object.defineProperty(Profile.prototype, name, {
        get(this: Profile) {
          return this.values[name]
        },
        set(this: Profile, value: unknown) {
          if (!fieldOf(name).schema.safeParse(value).success) {
            const error = new TypeError(`The player's "${name}" cannot be ${JSON.stringify(value)}`)
            engine.host.reportError(error, this)
            return
          }
          this.values[name] = value
          this.cacheData(name)
          raiseEvents(name)
        },
      })
    }
  }

  /** Stores one field. */
  cacheData(name: ProfileName): void {
    if (GlobalSetting.banDataSave) return
    this.updateCacheTime()
    const value = this.values[name]
    const text = typeof value === 'string' ? value : JSON.stringify(value)
    this.texts.set(name, text)
    this.onSaved(storedName(name))
    if (!engine.host.storage.set(keyOf(name), text)) this.onRefused()
  }

  updateCacheTime(): void {
    this.cacheTime = engine.wall.now
    engine.host.storage.set(CACHE_TIME_KEY, String(this.cacheTime))
  }

  /** Takes what the device holds and this page does not know yet. True when that changed anything. */
  protected load(wanted = names): boolean {
    const changed = wanted.filter((name) => {
      const text = engine.host.storage.get(keyOf(name))
      if (!text || text === this.texts.get(name)) return false
      this.texts.set(name, text)
      const value = readField(name, text)
      if (value !== undefined) this.values[name] = value
      return value !== undefined
    })
    this.cacheTime = Number(engine.host.storage.get(CACHE_TIME_KEY)) || 0
    for (const name of changed) raiseEvents(name)
    return changed.length > 0
  }

  /** Another page may have played on. */
  protected loadFromOtherPages(key: string | null): boolean {
    const isShared = (name: ProfileName) => fieldOf(name).of !== 'page'
    return this.load(names.filter((name) => isShared(name) && (key === null || key === keyOf(name))))
  }

  // ---- The server's copy

  /** What the server is to keep of a module, by the names of its fields. */
  moduleRecord(module: string): Record<string, unknown> {
    const own = names.filter((name) => moduleOf(name) === module)
    return {
      ...this.others[module],
      ...Object.fromEntries(own.map((name) => [storedName(name), this.values[name]])),
      ...(module === 'roleInfo' && { cacheTime: this.cacheTime }),
    }
  }

  /**
   * Takes what a login has found on the server, where that is news to this device, and has all that the server
   * lacks sent there. True when anything has changed here.
   */
  protected takeServerModules(): boolean {
    const server = ServerData.instance
    const found = server.serverModuleList ?? []
    server.serverModuleList = null
    // Another page may have stored something.
    server.readLocalCacheVersion(server.moduleKeys)
    return found.filter((entry) => this.takeModule(entry)).length > 0
  }

  private takeModule(entry: ServerModule): boolean {
    const { module, updatetime, data } = entry
    const server = ServerData.instance
    const before = this.markOf(module)
    const stored = readModule(module, data)
    const mark = stored && markOf(module, (name) => stored.values.get(name))
    if (stored && mark) {
      this.others[module] = stored.others
      const { taken, sent } = server.marksOf(module)
      const isNewer = Number(updatetime) > (server.serverCacheVersion[module] ?? 0)
      if (isNewer && mark !== taken && !sent.includes(mark)) this.takeValues(stored.values, before === taken)
      server.updataLocalCacheVersion([entry])
      server.noteTaken(module, mark)
    }
    const now = this.markOf(module)
    if (now !== mark) EventMgr.instance.event(ServerData.SERVEDATASTORAGEAREA, module)
    return now !== before
  }

  /** Whole, when nothing was played here since the last time; else what was won in both places stays. */
  private takeValues(values: ReadonlyMap<ProfileName, unknown>, whole: boolean): void {
    for (const [name, there] of values) {
      if (fieldOf(name).of) continue
      this.values[name] = whole ? there : uniteValues(name, this.values[name], there)
      this.cacheData(name)
      raiseEvents(name)
    }
  }

  /** Equal for records that hold the same. */
  markOf(module: string): string {
    return markOf(module, (name) => this.values[name])
  }
}
