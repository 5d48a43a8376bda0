import { z } from 'zod'
import { debugLog } from '../../core/debugLog'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { engine } from '../../engine/engine'
import { ServerData, type ServerModule } from '../server/ServerData'
import { type ProfileField, type ProfileName, type ProfileValues, profileFields } from './profileFields'

const CACHE_TIME_KEY = 'cacheTime'

const names = Object.keys(profileFields) as ProfileName[]
const fieldOf = (name: ProfileName): ProfileField<unknown> => profileFields[name]
const storedName = (name: ProfileName) => fieldOf(name).storedAs ?? `_${name}`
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
  /** Called once, when the device does not keep what is reached. */
  onRefused = () => {}

  /** How each field was last read from the device, or written there. */
  private readonly texts = new Map<ProfileName, string>()
  private isRefusalTold = false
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
    const isStored = engine.host.storage.set(keyOf(name), text)
    if (isStored || this.isRefusalTold) return
    this.isRefusalTold = true
    this.onRefused()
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
      return this.take(name, text)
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

  /** Takes the modules that are newer on the server, and asks for an upload of the others. */
  mergeServerModules(): void {
    const server = ServerData.instance
    for (const entry of server.serverModuleList ?? []) {
      const known = server.serverCacheVersion[entry.module] ?? Number.POSITIVE_INFINITY
      if (known < Number(entry.updatetime) && this.takeModule(entry)) {
        server.updataLocalCacheVersion([entry])
        debugLog(entry.module, known, entry.updatetime, ',本地数据被覆盖！')
      } else EventMgr.instance.event(ServerData.SERVEDATASTORAGEAREA, entry.module)
    }
    server.serverModuleList = null
  }

  /** Only the fields that belong to the module. False when it cannot be read. */
  private takeModule({ module, data }: ServerModule): boolean {
    const record = parseRecord(data || '{}')
    if (!record) {
      console.warn(`The server's "${module}" cannot be read: ${data}`)
      return false
    }
    for (const name of names) {
      const value = record[storedName(name)]
      if ((fieldOf(name).module ?? 'roleInfo') !== module || value == null) continue
      if (this.take(name, value)) this.cacheData(name)
    }
    return true
  }

  /** Checks what comes from outside, written out as text or not. What is damaged changes nothing. */
  private take(name: ProfileName, outside: unknown): boolean {
    const { initial, schema } = fieldOf(name)
    try {
      const isText = typeof outside === 'string' && typeof initial !== 'string'
      this.values[name] = schema.parse(isText ? JSON.parse(outside) : outside)
      return true
    } catch (error) {
      console.warn(`The saved "${name}" of the player is damaged and left out:`, error)
      return false
    }
  }
}

function parseRecord(text: string): Record<string, unknown> | undefined {
  try {
    return z.record(z.string(), z.unknown()).parse(JSON.parse(text))
  } catch {
    return undefined
  }
}
