import type { Host, Progress, ResourceType } from './Host'

export interface LoadItem {
  url: string
  type: ResourceType
  /** Lower numbers are fetched first. */
  priority?: number
}

/** Urls are relative to the folder of resources; some tables write that folder's name too. */
const inResources = (url: string) => (url.startsWith('res/') ? url.slice('res/'.length) : url)

/** Fetches files in batches and keeps them by url. */
export class Loader {
  /** How often a file that fails is tried again, and the pause before each try. */
  retryNum = 2
  retryDelayMs = 500
  /** Files fetched at the same time. */
  maxLoader = 10
  /** Urls that could not be had, for the screen that says so. */
  readonly missing = new Set<string>()

  /** Answers for resources that no file holds. */
  withoutFile: (url: string, type: ResourceType) => unknown = () => undefined
  /** Told of every file that has come, for who waits for it, whoever asked. */
  onLoad: (url: string) => void = () => {}
  /** Told of every file that is given up, for who made something of it. */
  onClear: (url: string, file: unknown) => void = () => {}

  private readonly cache = new Map<string, unknown>()
  private readonly running = new Map<string, Promise<boolean>>()
  /** Which share of a file on its way has come, and who wants to hear of it. */
  private readonly shares = new Map<string, number>()
  private readonly watchers = new Set<() => void>()

  constructor(
    private readonly host: Host,
    private readonly pause: (ms: number) => Promise<void>,
  ) {}

  /** True when every file is there. What is cached answers at once; `progress` goes from 0 to 1. */
  async load(items: readonly LoadItem[], progress?: Progress): Promise<boolean> {
    const queue = [...items].sort((a, b) => (a.priority ?? 1) - (b.priority ?? 1))
    let done = 0
    let complete = true
    const onWay = new Set<string>()
    const report = () => {
      const parts = [...onWay].reduce((sum, url) => sum + (this.shares.get(url) ?? 0), 0)
      progress?.((done + parts) / items.length)
    }
    const work = async () => {
      for (let item = queue.shift(); item; item = queue.shift()) {
        const url = inResources(item.url)
        onWay.add(url)
        if (await this.fetch(url, item.type)) done++
        else complete = false
        onWay.delete(url)
        report()
      }
    }
    this.watchers.add(report)
    await Promise.all(Array.from({ length: Math.min(this.maxLoader, queue.length) }, work))
    this.watchers.delete(report)
    return complete
  }

  /** A file that is loaded, or nothing. */
  getRes<T>(url: string): T | undefined {
    return this.cache.get(inResources(url)) as T | undefined
  }

  clearRes(url: string): void {
    const file = this.getRes(url)
    this.cache.delete(inResources(url))
    this.onClear(inResources(url), file)
  }

  private fetch(url: string, type: ResourceType): Promise<boolean> {
    if (this.cache.has(url)) return Promise.resolve(true)
    let running = this.running.get(url)
    if (!running) {
      running = this.tryOften(url, type).finally(() => {
        this.running.delete(url)
        this.shares.delete(url)
      })
      this.running.set(url, running)
    }
    return running
  }

  private async tryOften(url: string, type: ResourceType): Promise<boolean> {
    const progress = (share: number) => {
      this.shares.set(url, share)
      for (const report of this.watchers) report()
    }
    for (let tries = 0; ; tries++) {
      try {
        this.cache.set(url, this.withoutFile(url, type) ?? (await this.host.load(url, type, progress)))
        this.missing.delete(url)
        this.onLoad(url)
        return true
      } catch (error) {
        if (tries >= this.retryNum) {
          this.missing.add(url)
          console.warn(`${url} could not be loaded: ${error}`)
          return false
        }
        await this.pause(this.retryDelayMs)
      }
    }
  }
}
