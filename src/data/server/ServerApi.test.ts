/*
 * Plays whole sessions against an imitated server and checks when the save goes up, comes down or
 * is left alone. Each test starts the game through `online`, changes `PlayerData`, lets game time
 * pass with `run`, and then compares `online.saved` and `online.asked` with what is expected. A
 * `storage` handed to a second start stands for the same device after a restart, a new one for
 * another device. Timing matters throughout: the checks sit just before and just after a delay
 * ends.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { decrypt, encrypt } from '../../../server/packages'
import { Online } from '../../../tests/online'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { GameState } from '../../core/names/MatchEnums'
import { engine } from '../../engine/engine'
import { type HttpReply, HttpTimeout } from '../../engine/Host'
import { MemoryStorage } from '../../engine/node/MemoryStorage'
import { run } from '../../engine/node/startNode'
import { GameMgr } from '../../match/GameMgr'
import { PlayerData } from '../player/PlayerData'
import { ServerApi } from './ServerApi'
import { ServerData } from './ServerData'
import { serverPath } from './serverTable'

const MINUTE = 60_000
const TABLES = {
  playerLevel: { 0: { scoreSection: [0, 50] }, 1: { scoreSection: [50, 100] } },
  skinRole: { 100101: { playerHeadIcon: '' }, 100201: { playerHeadIcon: '' } },
  skinMonster: { 200201: {} },
}

let online: Online
let storage: MemoryStorage

beforeEach(() => {
  online = new Online()
  storage = new MemoryStorage()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => vi.restoreAllMocks())

/** The same player on a device that has nothing yet. */
function otherDevice(): MemoryStorage {
  // Only the account id is carried over, so it must have been stored before this is called; the
  // rest has to come from the server.
  const other = new MemoryStorage()
  other.set('_serveAccountId', storage.get('_serveAccountId') as string)
  return other
}

test('what is played goes up after a while, and what another edition keeps beside it stays', async () => {
  online.start(TABLES, { storage })
  PlayerData.instance.gold = 900
  await online.logIn()
  expect(online.saved).toMatchObject({ currencyInfo: { _gold: 900 }, skinInfo: { _curSkin: 100101 } })
  const asked = online.asked.length
  PlayerData.instance.gold = 800
  // Two changes within the minute must end in a single upload, which carries the later value.
  PlayerData.instance.gold = 700
  await run(MINUTE - 1000)
  expect(online.saved.currencyInfo?._gold).toBe(900)
  await run(2000)
  expect(online.saved.currencyInfo?._gold).toBe(700)
  expect(online.asked.slice(asked)).toEqual([serverPath.STORAGE_SET])

  // Changes the server's record behind the game's back: `_pearls` belongs to no profile field, so
  // `readModule` puts it among `others`, and the next upload has to send it back.
  const stored = Object.values(online.records.accounts)[0]?.[0]?.modules.currencyInfo
  if (!stored) throw new Error('nothing stored')
  stored.data = JSON.stringify({ _gold: 700, _pearls: 3 })
  online.start(TABLES, { storage })
  await online.logIn()
  PlayerData.instance.diamond = 1
  await run(MINUTE + 1000)
  expect(online.saved.currencyInfo).toEqual({ _gold: 700, _diamond: 1, _pearls: 3 })
  // A second round shows that uploads still go through after the first one that carried the
  // foreign field.
  PlayerData.instance.diamond = 2
  await run(MINUTE + 1000)
  expect(online.saved.currencyInfo?._diamond).toBe(2)
})

test('a second device takes the save, a match keeps its own, and trials stay where they are', async () => {
  online.start(TABLES, { storage })
  Object.assign(PlayerData.instance, {
    gold: 900,
    roleSkins: [100201],
    curTryRoleSkin: 100201,
    props: { 30101: 2 },
  })
  await online.logIn()

  online.start(TABLES, { storage: otherDevice() })
  const { instance: player } = PlayerData
  const heard: string[] = []
  for (const name of [EventName.RefreshGold, EventName.REFRESH_PLAYER_INFO]) {
    EventMgr.instance.on(name, heard, () => heard.push(name))
  }
  GameMgr.instance.curPhase.value = GameState.InGame
  await online.logIn()
  await run(5000)
  // The login falls into a match, so neither values nor events may reach the player yet.
  expect([player.gold, heard]).toEqual([0, []])
  player.gold = 100
  await run(2 * MINUTE)
  // Two minutes are longer than the upload delay, yet the 100 must not replace the 900 while the
  // two saves are not united.
  expect(online.saved.currencyInfo?._gold).toBe(900)
  GameMgr.instance.curPhase.value = GameState.end
  online.rest(false)
  await run(2000)
  // The end of the match alone does not bring the save in; that waits until `rest` is true.
  expect(player.gold).toBe(100)
  online.rest(true)
  await run(2000)
  // 900 is the larger of 100 and 900, as `uniteValues` picks it; a sum would be 1000. The trial
  // skin is marked as the page's own, so it keeps its initial -1 here.
  expect([player.gold, player.roleSkins, player.curTryRoleSkin]).toEqual([900, [100201], -1])
  expect(player.props).toEqual({ 30101: 2 })
  expect(heard).toContain(EventName.REFRESH_PLAYER_INFO)
})

/**
 * Each entry turns a good reply into a bad one, or throws in its place. They fail at different
 * depths: the web page is no JSON, `null` parses but is no reply, and the cut cipher breaks only
 * when decrypted.
 */
const BAD: [name: string, answer: (reply: HttpReply) => HttpReply][] = [
  ['a web page', () => ({ status: 200, text: '<html>Welcome to our hotel</html>' })],
  ['status 500', () => ({ status: 500, text: '' })],
  ['null', () => ({ status: 200, text: 'null' })],
  ['a cut cipher', ({ text }) => ({ status: 200, text: text.replace(/("data":"[^"]{9})[^"]*/, '$1') })],
  ['another payload', ({ text }) => ({ status: 200, text: text.replace(/"data":"[^"]*"/, '"data":""') })],
  [
    'a version without end',
    ({ text }) => {
      const reply = JSON.parse(text)
      const { key } = online.records
      // `Number('1e400')` is Infinity. It has to be quoted, since a bare 1e400 would become null
      // when the payload is written out again. The package is encrypted properly, so only a check
      // of the number itself can refuse it.
      const payload = JSON.stringify(decrypt(reply.data, key)).replace(/(?<="updatetime":)\d+/g, '"1e400"')
      return { status: 200, text: JSON.stringify({ ...reply, data: encrypt(JSON.parse(payload), key) }) }
    },
  ],
  ['code 1000', () => ({ status: 200, text: '{"code":1000}' })],
  [
    'no answer',
    () => {
      throw new HttpTimeout()
    },
  ],
  [
    'no network',
    () => {
      throw new Error('offline')
    },
  ],
]

test.each(BAD)('after %s the next login succeeds', async (_name, spoil) => {
  online.start(TABLES, { storage })
  PlayerData.instance.gold = 5
  let isBad = true
  online.network = async (request) => {
    // The server handles the request before its reply is spoiled, so it may have stored something
    // the game never hears of.
    const reply = await online.answer(request)
    return isBad ? spoil(reply) : reply
  }
  await online.logIn()
  expect([ServerData.instance.isMerged, PlayerData.instance.gold]).toEqual([false, 5])
  isBad = false
  // The retry is due 10 seconds after the failure: nothing yet after 9, done after 11.
  await run(9000)
  expect(ServerData.instance.isMerged).toBe(false)
  await run(2000)
  expect([ServerData.instance.isMerged, online.saved.currencyInfo?._gold]).toEqual([true, 5])
})

test('without network logins grow rare, and a failed upload is tried again', async () => {
  online.start(TABLES, { storage })
  const times: number[] = []
  online.network = async () => {
    times.push(Math.round(engine.timer.now / 1000))
    throw new Error('offline')
  }
  await online.logIn()
  await run(40 * MINUTE)
  // In seconds. The waits double from 10 to 320 and then stay at 600 instead of growing to 640;
  // the next attempt, at 2430, lies just beyond the 40 minutes.
  expect(times).toEqual([0, 10, 30, 70, 150, 310, 630, 1230, 1830])

  online.network = online.answer
  await run(10 * MINUTE)
  expect(ServerData.instance.isMerged).toBe(true)
  PlayerData.instance.gold = 9
  online.network = async (request) => {
    // The change is made at about minute 50 and its upload is due a minute later, so it fails at
    // least once before the network returns at minute 54.
    if (engine.timer.now < 54 * MINUTE) throw new Error('offline')
    return online.answer(request)
  }
  const from = engine.timer.now
  await run(54 * MINUTE - from + 2 * MINUTE)
  expect(online.saved.currencyInfo?._gold).toBe(9)
})

test.each([
  [100, [serverPath.FN_UID, serverPath.AREA_LIST, serverPath.ROLE_LIST, serverPath.LOGIN_ROLE]],
  [200, [serverPath.LOGIN_ROLE]],
])('a heartbeat answered with %i logs in again, once', async (code, steps) => {
  online.start(TABLES, { storage })
  await online.logIn()
  let isAsked = false
  online.network = async (request) => {
    if (isAsked) return online.answer(request)
    // Only the heartbeat gets the bad code. It is answered here and not by `online.answer`, which
    // is why it is absent from the first list below.
    isAsked = true
    return { status: 200, text: JSON.stringify({ code }) }
  }
  const from = online.asked.length
  ServerApi.heartRequest()
  await run(1000)
  // `splice` also removes what it returns, so the next check sees only later requests. Those must
  // be two plain heartbeats: another login or a second heartbeat timer would add entries.
  expect(online.asked.splice(from)).toEqual([...steps, serverPath.STORAGE_GET])
  await run(6 * MINUTE)
  expect(online.asked.splice(from)).toEqual([serverPath.HEART_BEAT, serverPath.HEART_BEAT])
})

test('ping, text check and gift', async () => {
  online.start(TABLES, { storage })
  await online.logIn()
  const { instance: server } = ServerData
  const reply = vi.fn()
  ServerApi.requestPing(reply)
  ServerApi.requestWithTip('灯', reply)
  ServerApi.getNoviceGiftItem(reply)
  ServerApi.retryEmptyRequest()
  await run(100)
  // Three calls were given `reply`; `retryEmptyRequest` must not cause a fourth.
  expect(reply).toHaveBeenCalledTimes(3)
  for (const ms of [10, 20, 30, 40, 50]) ServerApi.recordPingReply({ ts: '1000', svrts: 1000 + ms })
  // 35 is the mean of the last four, 20 to 50; all five would give 30.
  expect(server.avagerPing).toBe(35)
})

test('without an address nothing is asked', async () => {
  const request = vi.fn()
  online.start(TABLES, { storage, request })
  GlobalSetting.ServerUrl = ''
  await online.logIn()
  PlayerData.instance.gold = 5
  // Long enough for both the upload delay and several login retries to have shown themselves.
  await run(20 * MINUTE)
  expect(request).not.toHaveBeenCalled()
})
