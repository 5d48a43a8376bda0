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

/** What the game knows of the server. */
export class ServerData {
  static instance: ServerData

  /** Raised with a module's name when the device has the newer data. */
  static readonly SERVEDATASTORAGEAREA = 'SERVEDATASTORAGEAREA'

  /** What the login found on the server, until the profile has taken it. */
  serverModuleList: readonly ServerModule[] | null = null
  /** For each module the version last taken from the server or given to it. */
  serverCacheVersion: Record<string, number> = {}

  /** Remembers the versions of these modules, also on the device. */
  updataLocalCacheVersion(entries: readonly ServerModule[]): void {
    for (const { module, updatetime } of entries) {
      const version = Number(updatetime)
      if (!version) continue
      this.serverCacheVersion[module] = version
      engine.host.storage.set(`${GlobalSetting.uniStorageHead}_LOCALSTAGESIGN_${module}`, String(version))
    }
  }
}
