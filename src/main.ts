import { EventMgr } from './core/EventMgr'
import { GlobalSetting } from './core/GlobalSetting'
import { SoundMgr } from './core/SoundMgr'
import { UIMgr } from './core/screen/UIMgr'
import { AdBridge } from './data/channel/AdBridge'
import { PlayerData } from './data/player/PlayerData'
import { showSwitches } from './engine/web/showSwitches'
import { startWeb } from './engine/web/startWeb'
import { GameMgr } from './match/GameMgr'
import { type Settings, startGame } from './start/startGame'

/** A link must not keep anybody from saving. */
const NOT_FROM_OUTSIDE: readonly string[] = ['banDataSave'] satisfies (keyof Settings)[]

/** `?debug_instGame=true` in the page's address turns that switch on, and so do nearly all others. */
function settingsOf(address: URL): Settings {
  const settings: Record<string, boolean> = {}
  for (const [name, value] of address.searchParams) {
    const isSwitch = typeof GlobalSetting[name as keyof Settings] === 'boolean'
    if (isSwitch && !NOT_FROM_OUTSIDE.includes(name)) settings[name] = value === 'true'
  }
  return settings
}

/** Never from the page's address: a link could send what is saved elsewhere. */
const { VITE_SERVER_URL, VITE_SERVER_KEY, VITE_SERVER_SIGN_KEY, VITE_BACK_OFFICE_URL } = import.meta.env
const server: Settings = {
  ServerUrl: VITE_SERVER_URL,
  ServerKey: VITE_SERVER_KEY,
  ServerSignKey: VITE_SERVER_SIGN_KEY,
  Host: VITE_BACK_OFFICE_URL,
}

async function start(): Promise<void> {
  await startWeb(document.getElementById('game') as HTMLElement)
  const address = new URL(location.href)
  startGame({ ...settingsOf(address), ...server })
  if (address.searchParams.get('debug') === 'true') showSwitches(GlobalSetting)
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
