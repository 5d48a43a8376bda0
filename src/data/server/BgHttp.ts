import { engine } from '../../engine/engine'
import { type HttpReply, HttpTimeout } from '../../engine/Host'

const TIMEOUT_MS = 5000
const RETRY_MS = 10_000

type Parameters = Readonly<Record<string, string | number>>
type OnAnswer = (answer: unknown) => void

/** Asks the back office, in the open: what it tells is no secret. */
export class BgHttp {
  /** Asks until the network is there. Who gets no answer in time, or an empty one, goes without. */
  static request(address: string, parameters: Parameters, answered: OnAnswer, isPost = false): void {
    engine.timer.sequence(BgHttp, async () => {
      let answer: unknown
      try {
        answer = await askOffice(address, parameters, isPost)
      } catch (error) {
        console.info('The back office cannot be reached:', String(error))
        engine.timer.once(RETRY_MS, {}, BgHttp.request, [address, parameters, answered, isPost])
      }
      if (answer) answered(answer)
    })
  }
}

/** What the office says, if anything. Rejects when the question did not arrive. */
export async function askOffice(address: string, parameters: Parameters, isPost: boolean): Promise<unknown> {
  const pairs = Object.entries(parameters).map(([name, value]) => `${name}=${value}`)
  const url = isPost || pairs.length === 0 ? address : `${address}?${pairs.join('&')}`
  const message = isPost
    ? { method: 'POST' as const, body: JSON.stringify(parameters) }
    : { method: 'GET' as const }
  let reply: HttpReply
  try {
    reply = await engine.host.request({ ...message, url, timeoutMs: TIMEOUT_MS })
  } catch (error) {
    if (error instanceof HttpTimeout) return undefined
    throw error
  }
  try {
    return JSON.parse(reply.text)
  } catch {
    console.info('json解析失败了 ！ data =', reply.text)
    return undefined
  }
}
