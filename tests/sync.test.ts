/*
 * Plays random runs of one player on one to three devices that share a server, over a network that
 * loses, doubles and delays messages. The choices made here come from a `Chance` with the run's
 * seed, which the failure messages name so that a run can be repeated. After the turns the network
 * is mended and each device logs in twice; then all must agree, with no skin lost.
 */
import { expect, test, vi } from 'vitest'
import { PlayerData } from '../src/data/player/PlayerData'
import { ServerCacheSync } from '../src/data/server/ServerCacheSync'
import { Chance } from '../src/engine/Chance'
import { engine } from '../src/engine/engine'
import { type HttpReply, HttpTimeout } from '../src/engine/Host'
import { MemoryStorage } from '../src/engine/node/MemoryStorage'
import { run } from '../src/engine/node/startNode'
import { type Answer, isLoggedIn, Online } from './online'

/** More of them: SYNC_RUNS=1000 npx vitest run --project headless tests/sync */
const RUNS = Number(process.env.SYNC_RUNS ?? 10)
const TURNS = 8
const MINUTE = 60_000

const SKINS = Array.from({ length: 30 }, (_, i) => 100101 + i * 100)
/**
 * Each level is 50 points wide: level 2 goes from 100 to 150.
 */
const TABLES = {
  playerLevel: Object.fromEntries(
    Array.from({ length: 40 }, (_, level) => [level, { scoreSection: [level * 50, level * 50 + 50] }]),
  ),
  skinRole: Object.fromEntries(SKINS.map((id) => [id, { id, playerHeadIcon: '' }])),
  skinMonster: { 200201: { id: 200201 } },
}

/** Messages are lost on their way there or back, come twice, or so late that nobody waits for the answer. */
function badNetwork(online: Online, chance: Chance, late: (() => Promise<HttpReply>)[]): Answer {
  return async (request) => {
    // An old message reaches the server before the new one, and nobody gets its answer. As `late`
    // outlives a turn, another device may have played in between.
    if (late.length > 0 && chance.next() < 0.3) await late.shift()?.()
    const fate = chance.next()
    const send = () => online.server.answer(request)
    // Below 0.08 the server hears nothing; up to 0.16 it hears later, up to 0.24 at once, but the
    // sender sees the same timeout in both cases. Up to 0.3 the message comes twice.
    if (fate < 0.08) throw new Error('offline')
    if (fate < 0.16) late.push(send)
    else if (fate < 0.24) await send()
    if (fate < 0.24) throw new HttpTimeout()
    if (fate < 0.3) await send()
    return send()
  }
}

async function playRun(seed: number): Promise<void> {
  const chance = new Chance(seed)
  const online = new Online()
  const late: (() => Promise<HttpReply>)[] = []
  const devices = Array.from({ length: 1 + Math.floor(chance.next() * 3) }, () => {
    const storage = new MemoryStorage()
    // The same account on each storage makes them devices of one player.
    storage.set('_serveAccountId', 'a player with several devices'.replaceAll(' ', '-'))
    return storage
  })
  const won = new Set<number>()
  let exp = 0
  let wallTime = Date.UTC(2025, 0, 6)

  const turn = async (storage: MemoryStorage, play: (player: PlayerData) => Promise<void>) => {
    online.start(TABLES, { storage, wallTime })
    await play(PlayerData.instance)
    // The next turn starts a minute after this one ended, whichever device plays it, so time never
    // runs backwards between devices.
    wallTime = engine.wall.now + MINUTE
  }
  for (let i = 0; i < TURNS; i++) {
    online.network = badNetwork(online, chance, late)
    await turn(devices[Math.floor(chance.next() * devices.length)] as MemoryStorage, async (player) => {
      const before = { gold: player.gold, exp: player.getPlayerExp(), skins: player.roleSkins }
      const isOnline = chance.next() < 0.8
      if (isOnline) await online.logIn()
      // With a single device nobody else can have changed anything, so logging in must leave the
      // player as he was.
      if (devices.length === 1) {
        expect([player.gold, player.getPlayerExp()], `seed ${seed}`).toEqual([before.gold, before.exp])
        expect(player.roleSkins).toEqual(before.skins)
      }
      for (let match = 0; match < 3; match++) {
        const skin = SKINS[Math.floor(chance.next() * SKINS.length)] as number
        player.addPlayerExp(Math.floor(chance.next() * 60))
        player.gold += 100
        if (player.gold >= 300 && !player.hasRoleSkin(skin)) {
          player.gold -= 300
          player.addRoleSkin(skin)
          player.curSkin = skin
          won.add(skin)
        }
        // Devices may earn experience apart from each other, so it is not summed: the highest
        // count seen on one of them is the least that must remain.
        exp = Math.max(exp, player.getPlayerExp())
        // Now and then nothing is sent on purpose, so a device can end its turn with gains that
        // the server has not been told of.
        if (chance.next() < 0.7) ServerCacheSync.instance.setAllCache()
        await run(50)
      }
    })
  }
  online.network = (request) => online.server.answer(request)
  const quietLogin = async (storage: MemoryStorage) => {
    let end: unknown
    await turn(storage, async (player) => {
      await online.logIn()
      expect(isLoggedIn()).toBe(true)
      // Skins may have arrived in a different order on each device, so a sorted copy is compared.
      end = [player.gold, player.getPlayerExp(), [...player.roleSkins].sort(), player.curSkin]
    })
    return end
  }
  // Once to bring what each has won, and once to take what the others brought.
  for (const storage of devices) await quietLogin(storage)
  const ends: unknown[] = []
  for (const storage of devices) ends.push(await quietLogin(storage))
  for (const end of ends) expect(end, `seed ${seed}`).toEqual(ends[0])
  // This is the player on the last device, who stands for all, since their ends were just found
  // equal.
  const { roleSkins } = PlayerData.instance
  expect(
    [...won].filter((skin) => !roleSkins.includes(skin)),
    `seed ${seed}`,
  ).toEqual([])
  expect(PlayerData.instance.getPlayerExp(), `seed ${seed}`).toBeGreaterThanOrEqual(exp)
}

test('whatever is lost on the way, no skin and no level is, and all devices agree in the end', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  for (let seed = 1; seed <= RUNS; seed++) await playRun(seed)
  vi.restoreAllMocks()
}, 1_000_000)
