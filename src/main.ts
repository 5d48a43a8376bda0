import { EventMgr } from './core/EventMgr'
import { GlobalSetting } from './core/GlobalSetting'
import { SoundMgr } from './core/SoundMgr'
import { UIMgr } from './core/screen/UIMgr'
import { AdBridge } from './data/channel/AdBridge'
import { PlayerData } from './data/player/PlayerData'
import { startWeb } from './engine/web/startWeb'
import { GameMgr } from './match/GameMgr'
import { type Settings, startGame } from './start/startGame'

const SHORT_NAMES: Record<string, keyof Settings> = { stat: 'Debug', debug: 'debug_NavWall' }

/** `?debug_instGame=true` in the page's address turns that switch on, and so do all others. */
function settingsOf(address: URL): Settings {
  const settings: Record<string, boolean> = {}
  for (const [name, value] of address.searchParams) {
    const key = SHORT_NAMES[name] ?? name
    if (typeof GlobalSetting[key as keyof Settings] === 'boolean') settings[key] = value === 'true'
  }
  return settings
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
