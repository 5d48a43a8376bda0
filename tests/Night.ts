import { EventMgr } from '../src/core/EventMgr'
import { GameState } from '../src/core/names/MatchEnums'
import { UIMgr } from '../src/core/screen/UIMgr'
import { type ViewEntry, ViewTable } from '../src/core/screen/ViewTable'
import { GameMgr } from '../src/match/GameMgr'
import type { Game } from './play'

/** What leads on from each screen that waits for a tap. */
const WAYS_ON = new Map<ViewEntry | null, string>([
  [ViewTable.EnterView, 'start_btn'],
  [ViewTable.PatternSelectView, 'enter_btn'],
  [ViewTable.SelRoleView, 'start_btn'],
  [ViewTable.SelMonsterView, 'start_btn'],
  [ViewTable.RankView, 'btn_back'],
  [ViewTable.FinishView, 'resume_btn'],
  [ViewTable.GetRewardView, 'sure_btn'],
  [ViewTable.UseItemTipView, 'btn_video'],
  [ViewTable.SetView, 'sure_button'],
  [ViewTable.AgeTipView, 'close_btn'],
  [ViewTable.PrivacyView2, 'btn_close'],
  [ViewTable.GameTipView, 'sure_button'],
])

export const topScreen = () => UIMgr.topUI()?.$uiConfig ?? null
export const isInMatch = () => GameMgr.instance.curPhase.isValue(GameState.InGame)

/** The button that a player would tap now to get on, if he could. */
export function wayOn(game: Game): string | null {
  const name = WAYS_ON.get(topScreen())
  return name && game.canTap(name) ? name : null
}

/** Plays on by taps alone until a screen is open, and ends each match that begins on the way. */
export async function playTo(game: Game, screen: ViewEntry): Promise<void> {
  for (let steps = 0; topScreen() !== screen; steps++) {
    if (steps > 400) throw new Error(`The way to ${screen.class} ends at ${topScreen()?.class}`)
    const button = wayOn(game)
    if (isInMatch()) EventMgr.instance.event('GAME_END', true)
    else if (button) await game.tap(button)
    await game.wait(500)
  }
}
