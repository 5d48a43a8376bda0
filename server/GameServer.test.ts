import { once } from 'node:events'
import { mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { type AddressInfo, connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { ReplyCode, serverPath } from '../src/data/server/serverTable'
import { GameServer } from './GameServer'
import { decrypt, encrypt, signOf } from './packages'
import { newRecords, openRecords, saveRecords } from './Records'
import { serve } from './serve'

const records = newRecords()
let now = 1000
/**
 * The clock is read through a closure, so assigning `now` takes effect at once. Without a `save`,
 * these records stay in memory.
 */
const server = new GameServer(records, undefined, () => now)

interface Message {
  path: string
  query?: unknown
  headers?: object
  ts?: number
}

/**
 * The signature covers the time as well as the data, so `ts` has to be settled before signing.
 * Left out, it is the clock's time at the moment of the call.
 */
function pack({ path, query = {}, headers = {}, ts = now }: Message) {
  const data = encrypt({ path, query: JSON.stringify(query), headers }, records.key)
  return { ts, data, sign: signOf(data, ts, records) }
}

/**
 * Drops the message text and server time of a reply, which lets tests compare a refusal with a
 * bare `{ code }`. Only code 0 carries data to decrypt.
 */
async function send(body: string): Promise<{ code: number; result?: unknown }> {
  const { text } = await server.answer({ method: 'POST', url: 'http://localhost/bus', body })
  const { code, data } = JSON.parse(text)
  return code ? { code } : { code, result: (decrypt(data, records.key) as { data: unknown }).data }
}

const ask = async (message: Message) => send(JSON.stringify(pack(message)))

/**
 * Goes the whole way of a client: token, role list, role, session. A role is created only if the
 * account has none, so a second login with the same name gets the same role and its stored
 * modules.
 */
async function logIn(account: string): Promise<object> {
  const { result } = await ask({ path: serverPath.REGISTER, query: { accountId: account, password: '' } })
  const headers = { 'game-user-token': (result as { token: string }).token }
  const list = () => ask({ path: serverPath.ROLE_LIST, query: { areaId: 1 }, headers })
  if (((await list()).result as unknown[]).length === 0) {
    await ask({ path: serverPath.CREATE_ROLE, query: { areaId: 1, name: '小小' }, headers })
  }
  const [role] = (await list()).result as { id: number }[]
  const { result: session } = await ask({ path: serverPath.LOGIN_ROLE, query: { roleId: role?.id }, headers })
  return { ...headers, 'game-session-id': session }
}

/**
 * An undefined `ts` falls back to the clock in `pack`.
 */
const store = (headers: object, data: string, ts?: number, module = 'itemInfo') =>
  ask({ path: serverPath.STORAGE_SET, query: { list: [{ module, data }] }, headers, ts })

test('the last store holds, whichever message arrives last, and the last login ends the others', async () => {
  // The account is named like an inherited member of every object, so a plain lookup in the
  // records would find a function instead of nothing.
  const first = await logIn('constructor')
  expect(await store(first, 'new', 900)).toMatchObject({ code: 0, result: [{ updatetime: 1000 }] })
  // 800 is before the 900 of the stored message, so nothing is taken and the list of stored
  // modules is empty.
  expect(await store(first, 'late', 800)).toEqual({ code: 0, result: [] })
  // The clock of a device that runs ahead does not lock out the others.
  expect(await store(first, 'newer', 99_000)).toMatchObject({ result: [{ updatetime: 1001 }] })
  // Later than both stores, and still 2000 in the tests that follow.
  now = 2000
  const second = await logIn('constructor')
  expect(await store(first, 'old session')).toEqual({ code: ReplyCode.LoginAgain })
  expect(await ask({ path: serverPath.HEART_BEAT, headers: first })).toEqual({ code: ReplyCode.LoginAgain })
  // `toString` was never stored. It must come back as empty with time 0, not as the inherited
  // method.
  const modules = ['itemInfo', 'toString']
  expect(await ask({ path: serverPath.STORAGE_GET, query: { modules }, headers: second })).toEqual({
    code: 0,
    result: [
      { module: 'itemInfo', updatetime: 1001, data: 'newer' },
      { module: 'toString', updatetime: 0, data: '' },
    ],
  })
})

test('what is no good request gets a code, and changes nothing', async () => {
  const headers = await logIn('player')
  await store(headers, 'kept')
  // Taken after the login and the first store, since both change the records.
  const before = JSON.stringify(records)
  const good = pack({ path: serverPath.STORAGE_SET, query: { list: [] }, headers })
  // The requests all start while this list is built, and are awaited one by one below. The case of
  // role 1 needs that id to be somebody else's, which holds because the test before has already
  // created a role in these records.
  const cases: [string, Promise<{ code: number }>, number][] = [
    ['no text', send(''), ReplyCode.Unreadable],
    ['no package', send('[1]'), ReplyCode.Unreadable],
    ['a wrong sign', send(JSON.stringify({ ...good, sign: 'x' })), ReplyCode.BadSign],
    ['another time', send(JSON.stringify({ ...good, ts: 1 })), ReplyCode.BadSign],
    ['a megabyte', store(headers, 'x'.repeat(1_000_000)), ReplyCode.Unreadable],
    ['a member of all objects', store(headers, '{}', now, '__proto__'), ReplyCode.BadQuery],
    ['an unknown path', ask({ path: 'toString', headers }), ReplyCode.UnknownPath],
    ['no session', store({}, '{}'), ReplyCode.LoginAgain],
    [
      'a role of somebody else',
      ask({ path: serverPath.LOGIN_ROLE, query: { roleId: 1 }, headers }),
      ReplyCode.NoRole,
    ],
  ]
  for (const [name, answer, code] of cases) expect(await answer, name).toEqual({ code })
  expect(JSON.stringify(records)).toBe(before)
})

test('neither who goes away in the middle of his message nor who asks for no address ends the server', async () => {
  // Port 0 lets the system choose a free one, read back below.
  const listening = serve(server).listen(0, '127.0.0.1')
  await once(listening, 'listening')
  const { port } = listening.address() as AddressInfo
  const socket = connect(port, '127.0.0.1')
  // Promises 100 bytes of body and sends five, so the server is left waiting for the rest.
  socket.write('POST /bus HTTP/1.1\r\nhost: game\r\ncontent-length: 100\r\n\r\n{"ts"')
  // Only once the request has reached the server does hanging up interrupt the reading of its
  // body.
  await once(listening, 'request')
  socket.destroy()
  // The target `*:99999` makes no valid address, and has to be written to a bare socket because
  // `fetch` would not send it.
  const other = connect(port, '127.0.0.1', () => other.write('GET *:99999 HTTP/1.1\r\nhost: game\r\n\r\n'))
  expect(String(await once(other, 'data'))).toMatch(/^HTTP\/1.1 400 /)
  other.destroy()
  const ask = (path: string, options?: RequestInit) => fetch(`http://127.0.0.1:${port}/${path}`, options)
  // Far beyond `LONGEST_MESSAGE`, yet the client still gets a readable reply with a code, not a
  // broken connection.
  const tooLong = await ask('bus', { method: 'POST', body: 'x'.repeat(3_000_000) })
  expect(await tooLong.json()).toMatchObject({ code: ReplyCode.Unreadable })
  // `ts` comes back as the text it was in the address, `svrts` as a number.
  expect(await (await ask('ping?ts=1')).json()).toEqual({ ts: '1', svrts: now })
  listening.close()
})

test('the records outlast the server, and are never half written', () => {
  const folder = mkdtempSync(join(tmpdir(), 'server-'))
  const file = join(folder, 'server.json')
  const first = openRecords(file)
  first.accounts.player = [{ id: 1, name: '小小', modules: {} }]
  saveRecords(file, first)
  // Besides equal records, the folder must hold this one file, so saving may leave no temporary
  // file behind.
  expect([openRecords(file), readdirSync(folder)]).toEqual([first, ['server.json']])
  rmSync(folder, { recursive: true })
})
