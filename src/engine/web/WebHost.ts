/*
 * Answers the engine's requests with what a browser offers. Game files go through one shared
 * `Line` and are then decoded by their type, while `request` calls the browser's `fetch` itself
 * and sets its own time limit. The rest passes on page events and small services such as reloading
 * and vibrating.
 */
import {
  type Host,
  type HttpReply,
  type HttpRequest,
  HttpTimeout,
  type NativeApp,
  type Progress,
  type ResourceType,
} from '../Host'
import { Line } from './Line'
import type { Atlas } from './Textures'
import { PrefabLoader } from './WebPrefab'
import { WebSound } from './WebSound'
import { WebStorage } from './WebStorage'

declare global {
  interface Window {
    /** Put there by the Android app, before the page is loaded. */
    nativeApp?: NativeApp
    /** The services of the store or app that the page lies in, where it has some. */
    platform?: object
  }
}

/** What an atlas holds beside its picture, which lies next to it. */
type AtlasFile = Pick<Atlas, 'frames'> & { image: string }

/** What the game asks of a browser. */
export class WebHost implements Host {
  readonly storage = new WebStorage()
  private readonly line = new Line()
  /**
   * Stands above `sound` and `prefabs`, since fields are set in this order and both are given it
   * when they are made.
   */
  private readonly fetchBytes = (url: string, progress?: Progress) =>
    this.line.fetch(url, (file) => file.arrayBuffer(), progress)
  readonly sound = new WebSound(this.fetchBytes)
  readonly app = window.nativeApp
  readonly channel = window.platform
  private readonly prefabs = new PrefabLoader(this.fetchBytes)

  /** Told of every change of `isCoarse`. */
  coarseChanged = () => {}
  #isCoarse = false

  get isCoarse(): boolean {
    return this.#isCoarse
  }
  /**
   * The value is stored first, so that `coarseChanged` already reads the new one. Setting the same
   * value again calls it too.
   */
  set isCoarse(isCoarse: boolean) {
    this.#isCoarse = isCoarse
    this.coarseChanged()
  }

  constructor() {
    // The browser sends this event for what other pages of the same origin write, not for this
    // page's own writes.
    window.addEventListener('storage', this.storage.onStorage)
  }

  wallNow(): number {
    return Date.now()
  }

  async load(url: string, type: ResourceType, progress: Progress): Promise<unknown> {
    switch (type) {
      case 'json':
        return this.fetchJson(url)
      case 'image':
        return this.fetchImage(url, progress)
      // The description comes first, because it names the image. For `ui/icons.json` the folder is
      // `ui/`, and the image is fetched from there. `progress` follows the image only.
      case 'atlas': {
        const { image, frames } = await this.fetchJson<AtlasFile>(url)
        const folder = url.slice(0, url.lastIndexOf('/') + 1)
        return { image: await this.fetchImage(folder + image, progress), frames } satisfies Atlas
      }
      case 'sound':
        return this.sound.load(url)
      case 'prefab':
        return this.prefabs.load(url, progress)
    }
  }

  /**
   * The time limit also covers reading the body, as the timer runs until `finally`. A status such
   * as 404 is a reply like any other and throws nothing.
   */
  async request({ method, url, body, headers, timeoutMs }: HttpRequest): Promise<HttpReply> {
    const end = new AbortController()
    const timer = setTimeout(() => end.abort(), timeoutMs)
    try {
      const reply = await fetch(url, { method, body, headers, signal: end.signal })
      return { status: reply.status, text: await reply.text() }
    } catch (error) {
      // Only the timer aborts, so an aborted signal means that time ran out; other failures go on
      // as they came.
      throw end.signal.aborted ? new HttpTimeout(url) : error
    } finally {
      clearTimeout(timer)
    }
  }

  reportError(error: unknown, owner: object): void {
    // An object made without a prototype has no constructor, and is called 'Something'.
    console.error(`${owner.constructor?.name ?? 'Something'} failed:`, error)
  }

  get isHidden(): boolean {
    return document.hidden
  }

  onVisibility(changed: () => void): void {
    document.addEventListener('visibilitychange', changed)
  }

  restart(): void {
    location.reload()
  }

  vibrate(ms: number): void {
    // Some browsers lack `vibrate`; there nothing happens.
    navigator.vibrate?.(ms)
  }

  private fetchJson<T>(url: string): Promise<T> {
    return this.line.fetch(url, (file) => file.json())
  }

  private async fetchImage(url: string, progress: Progress): Promise<ImageBitmap> {
    // `progress` follows the download, not the decoding after it.
    return createImageBitmap(await this.line.fetch(url, (file) => file.blob(), progress))
  }
}
