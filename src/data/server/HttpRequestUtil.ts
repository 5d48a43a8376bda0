import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { UIMgr } from '../../core/screen/UIMgr'
import { engine } from '../../engine/engine'
import { HttpTimeout } from '../../engine/Host'
import { askOffice } from './BgHttp'
import { CryptoUtil } from './CryptoUtil'
import { ServerData } from './ServerData'
import { ReplyCode, serverCode } from './serverTable'

const TIMEOUT_MS = 5000

/** What a request does with the server's reply. */
export enum ReplyMode {
  /** Success, as it came. */
  Raw = 1,
  /** Success with code 0 only. */
  Strict = 2,
  /** Success with any code. */
  Decrypting = 3,
}

export interface ServerReply {
  code: number
  data?: unknown
  msg?: string
}

export type OnReply = (reply: ServerReply) => void
/** Given the reply that was none of success, or what kept it from coming. */
export type OnFailure = (reason: unknown) => void

/** Talks to the server. */
export class HttpRequestUtil {
  /** One of the two handlers runs, once. */
  static requestServe(
    address: string,
    body: object | null,
    onSuccess: OnReply = () => {},
    onFailure: OnFailure = () => {},
    mode = ReplyMode.Strict,
    isPost = true,
  ): void {
    const runtime = engine
    engine.timer.sequence(HttpRequestUtil, async () => {
      let reply: ServerReply
      let isSuccess = true
      try {
        reply = read(await send(address, body, isPost))
        isSuccess = mode !== ReplyMode.Strict || reply.code === ReplyCode.Success
        if (isSuccess && mode !== ReplyMode.Raw) HttpRequestUtil.decryptData(reply)
      } catch (error) {
        log('A request failed:', error instanceof HttpTimeout ? 'no answer in time' : String(error))
        // The game has begun anew meanwhile.
        if (runtime === engine) onFailure(error)
        return
      }
      if (runtime !== engine) return
      if (isSuccess) onSuccess(reply)
      else {
        log(`The server answers ${reply.code}`, serverCode[reply.code] ?? '')
        if (reply.code === ReplyCode.LoginAgain) EventMgr.instance.event(ServerData.SERVERLOGINAGAIN)
        onFailure(reply)
      }
    })
  }

  static decryptData(reply: ServerReply): ServerReply {
    if (reply.data !== undefined) reply.data = CryptoUtil.decrypt(String(reply.data))
    return reply
  }

  /** Asks the back office once. Without network the answer is what went wrong, as text. */
  static requestBGSystemUrl(
    address: string,
    parameters: Record<string, string | number>,
    answered: (answer: unknown) => void,
    isPost = false,
  ): void {
    engine.timer.sequence(HttpRequestUtil, async () => {
      const answer = await askOffice(address, parameters, isPost).catch(String)
      if (answer) answered(answer)
    })
  }

  /** In ms since 1970-01-01 UTC. */
  static setServerTime(time: number): void {
    const server = ServerData.instance
    server.timeDifferenceValue = time - engine.wall.now
    server.serveTimestamp = time
  }
}

/** Nothing is lost: the next login sends what is played until then. */
export const tellOffline = (): void => UIMgr.showTips('网络不太通畅，进度先记在这台设备上')

/** Texts that only a session knows stay out of it. */
function log(...what: unknown[]): void {
  if (GlobalSetting.NetLog || GlobalSetting.DebugLog) console.warn(...what)
}

async function send(url: string, body: object | null, isPost: boolean): Promise<string> {
  const { text } = await engine.host.request({
    method: isPost ? 'POST' : 'GET',
    url,
    ...(isPost && { body: JSON.stringify(body), headers: { 'content-type': 'application/json' } }),
    timeoutMs: TIMEOUT_MS,
  })
  return text
}

function read(text: string): ServerReply {
  let reply: (ServerReply & { serverTime?: unknown }) | null = null
  try {
    reply = JSON.parse(text)
  } catch {}
  if (typeof reply !== 'object' || reply === null) {
    tellOffline()
    throw new Error(`The server's reply cannot be read: ${text.slice(0, 80)}`)
  }
  const time = Number(reply.serverTime)
  if (time > 0 && Number.isFinite(time)) HttpRequestUtil.setServerTime(time)
  return reply
}
