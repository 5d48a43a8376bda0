/*
 * Counts the requests that a game with a full profile makes to a server in the same process: at
 * login, in an hour of play and in a day offline. The request callback alone counts them, keeps
 * the longest address and fails while isOffline is set. All phases share one game and profile, so
 * each sets the counter back to zero and goes on from the state that the last one left.
 */
import { GameServer } from '../../server/GameServer'
import { newRecords } from '../../server/Records'
import { PlayerData } from '../../src/data/player/PlayerData'
import { ServerApi } from '../../src/data/server/ServerApi'
import { ServerCacheSync } from '../../src/data/server/ServerCacheSync'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import { engine } from '../../src/engine/engine'
import { play } from '../play'
import { measure } from './measure'

const HOUR = 3_600_000
const MATCH = 420_000

const records = newRecords()
/**
 * The server takes its time from the game's own clock, so both agree however far the waits move
 * it.
 */
const server = new GameServer(records, undefined, () => engine.wall.now)
let isOffline = false
let requests = 0
let longest = 0
const game = await play({
  request: async (request) => {
    requests++
    longest = Math.max(longest, request.url.length)
    // Thrown after counting, so attempts that fail offline are in the result too.
    if (isOffline) throw new Error('offline')
    return server.answer(request)
  },
  settings: { ServerUrl: 'https://server.test/', ServerKey: records.key, ServerSignKey: records.signKey },
})
await game.until(() => game.find('start_btn'))

// Who has everything.
const { instance: player } = PlayerData
const { instance: cfgMgr } = CfgMgr
player.roleSkins = cfgMgr.getSkinRoleCfgArr().map(({ id }) => id)
player.monsterSkins = cfgMgr.getSkinMonsterCfgArr().map(({ id }) => id)
player.props = Object.fromEntries(Object.keys(cfgMgr.getPropCfg()).map((id) => [id, 99]))
player.roleProficiency = Object.fromEntries(Object.keys(cfgMgr.getRoleCfg()).map((id) => [id, 9999]))
Object.assign(player, { gold: 999_999, diamond: 99_999 })
player.addPlayerExp(20_000)

const { instance: sync } = ServerCacheSync
const pack = () => {
  const list = Object.keys(sync.moduleKeys).map((module) => sync.getModuleData(module))
  return ServerApi.makeRequestPackage({ list }, 'storage/set')
}
await measure('package of a full profile', pack)

/** A match every seven minutes, each paid. */
async function playOn(ms: number): Promise<void> {
  // An hour is eight full matches and a rest of 240,000 ms: nine rounds, of which the last waits
  // only for that rest.
  for (let left = ms; left > 0; left -= MATCH) {
    player.gold += 100
    player.addPlayerExp(20)
    player.usePropNum(30101, 1)
    player.winOrLoseStreak++
    await game.wait(Math.min(left, MATCH))
  }
}

const say = (name: string, value: number, unit: string) => console.log(JSON.stringify({ name, value, unit }))
requests = 0
ServerApi.initServerLogin()
await game.wait(10_000)
say('login with a full profile', requests, 'requests')
say('longest address', longest, 'characters')
requests = 0
await playOn(HOUR)
say('an hour of play', requests, 'requests')
isOffline = true
requests = 0
await playOn(24 * HOUR)
say('a day of play without network', requests, 'requests')
