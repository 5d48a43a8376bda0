import { vi } from 'vitest'
import { GameServer } from '../server/GameServer'
import { decrypt } from '../server/packages'
import { newRecords, type Records } from '../server/Records'
import { GlobalSetting } from '../src/core/GlobalSetting'
import { UIMgr } from '../src/core/screen/UIMgr'
import { ViewTable } from '../src/core/screen/ViewTable'
import { PlayerData } from '../src/data/player/PlayerData'
import { ServerApi } from '../src/data/server/ServerApi'
import { ServerCacheSync } from '../src/data/server/ServerCacheSync'
import { ServerData } from '../src/data/server/ServerData'
import { engine } from '../src/engine/engine'
import type { HttpReply, HttpRequest } from '../src/engine/Host'
import type { NodeOptions } from '../src/engine/node/NodeHost'
import { type NodeRuntime, run } from '../src/engine/node/startNode'
import { startWithTables } from './startWithTables'

export type Answer = (request: HttpRequest) => Promise<HttpReply>

/** A server whose clock is that of the running game. */
export class Online {
  readonly records: Records = newRecords()
  server = new GameServer(this.records, undefined, () => engine.wall.now)
  /** Paths of the operations that were asked for. */
  readonly asked: string[] = []
  readonly answer: Answer = (request) => {
    const message = Object.fromEntries(new URL(request.url).searchParams)
    if (message.data) this.asked.push((decrypt(message.data, this.records.key) as { path: string }).path)
    return this.server.answer(request)
  }
  /** Stands between game and server. */
  network = this.answer

  get settings() {
    return {
      ServerUrl: 'https://server.test/',
      ServerKey: this.records.key,
      ServerSignKey: this.records.signKey,
    }
  }

  /** Starts the game on a device up to its menus, with small tables. */
  start(tables: Parameters<typeof startWithTables>[0], options: NodeOptions = {}): NodeRuntime {
    const runtime = startWithTables(tables, {
      request: (request) => this.network(request),
      ...options,
    })
    Object.assign(GlobalSetting, this.settings)
    ServerCacheSync.instance.init()
    PlayerData.instance.init()
    this.rest(true)
    return runtime
  }

  /** Whether the player is in the menus. */
  rest(isResting: boolean): void {
    const top = { $uiConfig: isResting ? ViewTable.IndexView : ViewTable.FinishView }
    vi.spyOn(UIMgr, 'topUI').mockReturnValue(top as never)
  }

  /** Logs the player in, and lets what he has played go up. */
  async logIn(): Promise<void> {
    ServerApi.initServerLogin()
    await run(50)
  }

  /** What the server keeps of the one account. */
  get saved(): Record<string, Record<string, unknown>> {
    const modules = Object.values(this.records.accounts)[0]?.[0]?.modules ?? {}
    return Object.fromEntries(Object.entries(modules).map(([name, { data }]) => [name, JSON.parse(data)]))
  }
}

export const isLoggedIn = () => ServerData.instance.isMerged
