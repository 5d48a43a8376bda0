import {
  type Host,
  type HttpReply,
  type HttpRequest,
  HttpTimeout,
  type NativeApp,
  type Progress,
  type ResourceType,
} from '../Host'
import { resourceUrl } from './resourceUrl'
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

/** What the game asks of a browser. */
export class WebHost implements Host {
  readonly storage = new WebStorage()
  readonly sound = new WebSound(fetchBytes)
  readonly app = window.nativeApp
  readonly channel = window.platform
  private readonly prefabs = new PrefabLoader(fetchBytes)

  /** Told of every change of `isCoarse`. */
  coarseChanged = () => {}
  #isCoarse = false

  get isCoarse(): boolean {
    return this.#isCoarse
  }
  set isCoarse(isCoarse: boolean) {
    this.#isCoarse = isCoarse
    this.coarseChanged()
  }

  constructor() {
    window.addEventListener('storage', this.storage.onStorage)
  }

  wallNow(): number {
    return Date.now()
  }

  async load(url: string, type: ResourceType, progress: Progress): Promise<unknown> {
    switch (type) {
      case 'json':
        return (await fetchFile(url)).json()
      case 'image':
        return loadImage(url, progress)
      case 'atlas': {
        const { image, frames } = await (await fetchFile(url)).json()
        const folder = url.slice(0, url.lastIndexOf('/') + 1)
        return { image: await loadImage(folder + image, progress), frames } satisfies Atlas
      }
      case 'sound':
        return this.sound.load(url)
      case 'prefab':
        return this.prefabs.load(url, progress)
    }
  }

  async request({ method, url, body, headers, timeoutMs }: HttpRequest): Promise<HttpReply> {
    try {
      const signal = AbortSignal.timeout(timeoutMs)
      const reply = await fetch(url, { method, body, headers, signal })
      return { status: reply.status, text: await reply.text() }
    } catch (error) {
      if (error instanceof DOMException && error.name === 'TimeoutError') throw new HttpTimeout(url)
      throw error
    }
  }

  reportError(error: unknown, owner: object): void {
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
    navigator.vibrate?.(ms)
  }
}

async function loadImage(url: string, progress: Progress): Promise<ImageBitmap> {
  return createImageBitmap(await (await fetchFile(url, progress)).blob())
}

async function fetchBytes(url: string, progress?: Progress): Promise<ArrayBuffer> {
  return (await fetchFile(url, progress)).arrayBuffer()
}

async function fetchFile(url: string, progress?: Progress): Promise<Response> {
  const reply = await fetch(resourceUrl(url))
  if (!reply.ok) throw new Error(`${url} answers ${reply.status}`)
  return progress ? counted(reply, progress) : reply
}

/** The same answer, whose coming is told where its size is known. */
function counted(reply: Response, progress: Progress): Response {
  // Of what was packed for the way, this is the smaller size.
  const size = Number(reply.headers.get('content-length'))
  if (!size || !reply.body) return reply
  let come = 0
  const count = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(bytes, out) {
      come += bytes.length
      progress(Math.min(1, come / size))
      out.enqueue(bytes)
    },
  })
  return new Response(reply.body.pipeThrough(count), { headers: reply.headers })
}
