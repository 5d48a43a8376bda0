import { existsSync, readFileSync, statSync } from 'node:fs'
import type { SizeTable } from '../display/SizeTable'
import { TICKS_A_SECOND } from '../GameTimer'
import type { Host, HttpReply, HttpRequest, NativeApp, ResourceType, TextStorage } from '../Host'
import { prefabName } from '../scene/Prefabs'
import type { PrefabTable } from '../scene/PrefabTable'
import { MemoryStorage } from './MemoryStorage'
import { SilentSound } from './SilentSound'

const RESOURCES = new URL('../../../public/res/', import.meta.url)

/** Noon of a Monday in China: every start without a time of its own has the same one. */
const START_TIME = Date.UTC(2025, 0, 6, 4)

export interface NodeOptions {
  /** What the device kept from an earlier start: that start's `host.storage`. */
  storage?: TextStorage
  /** Wall time at the start, in ms since 1970-01-01 UTC. */
  wallTime?: number
  /** Answers the game's requests. Without it there is no network. */
  request?: (request: HttpRequest) => Promise<HttpReply>
  /** The Android app, for tests of what it is asked. */
  app?: NativeApp
  /** Services of a channel that were there before the game. */
  channel?: object
  /** Takes errors of callbacks. Without it they are kept, and `run` throws them. */
  onError?: (error: unknown, owner: object) => void
}

export class NodeHost implements Host {
  readonly storage: TextStorage
  readonly sound = new SilentSound(() => this.wallNow())
  readonly app: NativeApp | undefined
  readonly channel: object | undefined
  /** How often the game asked to begin anew. */
  restarts = 0
  /** Lengths of all vibrations since the start, in ms. */
  readonly vibrations: number[] = []
  isHidden = false
  isCoarse = false
  private readonly watchers: (() => void)[] = []
  private ticks = 0
  private errors: unknown[] = []

  constructor(private readonly options: NodeOptions = {}) {
    this.storage = options.storage ?? new MemoryStorage()
    this.app = options.app
    this.channel = options.channel
  }

  /** Whole milliseconds, as clocks tell it. It moves with the ticks only. */
  wallNow(): number {
    const start = this.options.wallTime ?? START_TIME
    return start + Math.round((this.ticks * 1000) / TICKS_A_SECOND)
  }

  /** Lets the length of a tick pass on the wall clock. */
  passTick(): void {
    this.ticks++
  }

  /** Of what is only seen or heard, it is enough that it exists. */
  async load(url: string, type: ResourceType): Promise<unknown> {
    if (type === 'json' || type === 'atlas') return readJson(url)
    const isKnown =
      (type === 'prefab' && prefabName(url) in readTable<PrefabTable>('prefabs.json')) ||
      (type === 'image' && url in (readTable<Partial<SizeTable>>('sizes.json').pictures ?? {})) ||
      existsSync(new URL(url, RESOURCES))
    if (!isKnown) throw new Error(`There is no ${url} in public/res`)
    return {}
  }

  async request(request: HttpRequest): Promise<HttpReply> {
    if (!this.options.request) throw new Error('There is no network')
    return this.options.request(request)
  }

  reportError(error: unknown, owner: object): void {
    if (this.options.onError) this.options.onError(error, owner)
    else this.errors.push(error)
  }

  onVisibility(changed: () => void): void {
    this.watchers.push(changed)
  }

  /** The player turns to something else, or comes back. */
  hide(isHidden: boolean): void {
    this.isHidden = isHidden
    for (const changed of this.watchers) changed()
  }

  restart(): void {
    this.restarts++
  }

  vibrate(ms: number): void {
    this.vibrations.push(ms)
  }

  /** What went wrong since the last question. */
  takeErrors(): unknown[] {
    const { errors } = this
    this.errors = []
    return errors
  }
}

function readJson(url: string): object {
  return JSON.parse(readFileSync(new URL(url, RESOURCES), 'utf8'))
}

/** Tables that only the engine reads, and never changes: all starts share them. */
const tables = new Map<string, { time: number; table: object }>()

/** Such a table; empty before it was made. */
export function readTable<T extends object>(url: string): T {
  const time = statSync(new URL(url, RESOURCES), { throwIfNoEntry: false })?.mtimeMs ?? 0
  let known = tables.get(url)
  if (known?.time !== time) {
    known = { time, table: time ? readJson(url) : {} }
    tables.set(url, known)
  }
  return known.table as T
}
