import type { Progress } from '../Host'
import { resourceUrl } from './resourceUrl'

declare global {
  /** What the page has asked for before the program was there, by address. */
  var early: Record<string, { file: AbortController; reply: Promise<Response> }> | undefined
}

const LISTEN_MS = 1000
/** So often nothing was heard of any file, and the line is dead. Who is busy or asleep does not listen. */
const MOST_SILENCES = 4

/** Fetches the game's files. Some networks never say that they are gone: whoever waits then is told so. */
export class Line {
  private readonly running = new Set<AbortController>()
  private listening: ReturnType<typeof setInterval> | undefined
  private silences = 0

  /** `read` takes what it needs of the file, whose coming is told where its size is known. */
  async fetch<T>(url: string, read: (file: Response) => Promise<T>, progress?: Progress): Promise<T> {
    const address = resourceUrl(url)
    const begun = globalThis.early?.[address]
    delete globalThis.early?.[address]
    const file = begun?.file ?? new AbortController()
    if (this.running.size === 0) {
      this.silences = 0
      this.listening = setInterval(() => this.listen(), LISTEN_MS)
    }
    this.running.add(file)
    try {
      const reply = await (begun?.reply ?? fetch(address, { signal: file.signal }))
      if (!reply.ok) throw new Error(`${url} answers ${reply.status}`)
      return await read(this.heard(reply, progress))
    } finally {
      this.running.delete(file)
      if (this.running.size === 0) clearInterval(this.listening)
    }
  }

  /** The same answer, whose coming is listened to. */
  private heard(reply: Response, progress?: Progress): Response {
    // Of what was packed for the way, this is the smaller size.
    const size = Number(reply.headers.get('content-length'))
    let come = 0
    const ear = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
      transform: (bytes, out) => {
        this.silences = 0
        come += bytes.length
        if (size) progress?.(Math.min(1, come / size))
        out.enqueue(bytes)
      },
    })
    return new Response(reply.body?.pipeThrough(ear), { headers: reply.headers })
  }

  private listen(): void {
    this.silences++
    if (this.silences > MOST_SILENCES) for (const file of this.running) file.abort(new Error('Nothing comes'))
  }
}
