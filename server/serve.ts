import { createServer, type Server } from 'node:http'
import { type GameServer, LONGEST_MESSAGE } from './GameServer'

/** Lets games on any page ask the server. */
export function serve(game: GameServer): Server {
  return createServer(async (request, response) => {
    response.setHeader('access-control-allow-origin', '*')
    response.setHeader('access-control-allow-headers', 'content-type')
    if (request.method === 'OPTIONS') {
      response.end()
      return
    }
    let body = ''
    try {
      // The beginning of what is too long is enough to refuse it.
      for await (const part of request.setEncoding('utf8')) if (body.length <= LONGEST_MESSAGE) body += part
    } catch {
      // Who asks has gone.
      return
    }
    const method = request.method === 'POST' ? 'POST' : 'GET'
    const url = `http://localhost${request.url}`
    if (!URL.canParse(url)) {
      response.writeHead(400).end()
      return
    }
    const { status, text } = await game.answer({ method, url, body })
    response.writeHead(status, { 'content-type': 'application/json' }).end(text)
  })
}
