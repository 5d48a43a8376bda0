// `npm run server`: a server to try the game against, see the README.
import { createServer } from 'node:http'
import { GameServer } from './GameServer'
import { openRecords, saveRecords } from './Records'

const LONGEST_BODY = 1_000_000

const port = Number(process.env.PORT ?? 8090)
const file = process.env.DATA ?? 'server.json'
const records = openRecords(file)
const server = new GameServer(records, () => saveRecords(file, records))

createServer(async (request, response) => {
  response.setHeader('access-control-allow-origin', '*')
  response.setHeader('access-control-allow-headers', 'content-type')
  if (request.method === 'OPTIONS') {
    response.end()
    return
  }
  let body = ''
  for await (const part of request.setEncoding('utf8')) {
    body += part
    if (body.length > LONGEST_BODY) {
      response.writeHead(413).end()
      return
    }
  }
  const method = request.method === 'POST' ? 'POST' : 'GET'
  const { status, text } = await server.answer({ method, url: `http://localhost${request.url}`, body })
  response.writeHead(status, { 'content-type': 'application/json' }).end(text)
}).listen(port, () => {
  console.log(`The server listens on port ${port} and keeps its accounts in ${file}. The game for it:\n`)
  const settings = {
    SERVER_URL: `http://localhost:${port}/`,
    SERVER_KEY: records.key,
    SERVER_SIGN_KEY: records.signKey,
  }
  const line = Object.entries(settings).map(([name, value]) => `${name}=${value}`)
  console.log(`${line.join(' ')} npm start`)
})
