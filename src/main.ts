import { EventMgr } from './core/EventMgr'
import { GlobalSetting } from './core/GlobalSetting'
import { SoundMgr } from './core/SoundMgr'
import { type Settings, startGame } from './core/startGame'
import { UIMgr } from './core/UIMgr'
import { AdBridge } from './data/AdBridge'
import { PlayerData } from './data/PlayerData'
import { startWeb } from './engine/web/startWeb'
import { GameMgr } from './match/GameMgr'

/** `?debug_instGame=true` in the page's address turns that switch on, and so do all others. */
function settingsOf(address: URL): Settings {
  const switches = [...address.searchParams].filter(
    ([name]) => typeof GlobalSetting[name as keyof Settings] === 'boolean',
  )
  return Object.fromEntries(switches.map(([name, value]) => [name, value === 'true']))
}

async function start(): Promise<void> {
  await startWeb(document.getElementById('game') as HTMLElement)
  startGame(settingsOf(new URL(location.href)))
  // For the app around the game, and for the console.
  Object.assign(window, {
    EventMgr: EventMgr.instance,
    GameMgr: GameMgr.instance,
    SoundMgr: SoundMgr.instance,
    UIMgr,
    AndroidMgr: AdBridge,
    GlobalSetting,
    PlayerData,
  })
}

void start()
