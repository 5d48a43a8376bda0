import { GlobalSetting } from './GlobalSetting'

/** For those who make the game: silent unless the switch is on. */
export function debugLog(...what: unknown[]): void {
  if (GlobalSetting.DebugLog) console.info(...what)
}
