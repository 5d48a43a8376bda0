import { PerspectiveCamera } from 'three'
import { StillMatch, stillRoles } from '../content/gallery/states/StillMatch'
import { engine } from '../src/engine/engine'
import { GameMgr } from '../src/match/GameMgr'
import type { GameViewMgr } from '../src/ui/hud/GameViewMgr'
import { openMap } from './maps'
import { Game } from './play'
import { startRules } from './roles'

/** The HUD of a match without a map, in the hands of a player. */
export async function startHud(): Promise<{ game: Game; hud: GameViewMgr; camera: PerspectiveCamera }> {
  const game = new Game(await startRules())
  const { instance: match } = GameMgr
  const camera = new PerspectiveCamera(60, engine.stage.width / engine.stage.height)
  match.mapMgr.camera = camera
  StillMatch.openHud()
  const { gameViewMgr: hud } = match
  hud.hideAll()
  hud.view.visible = true
  return { game, hud, camera }
}

/** With the town behind it, for the states that the gallery shows. */
export async function startStates(): Promise<Game> {
  const game = new Game(await startRules())
  await engine.loader.load(stillRoles())
  StillMatch.openHud()
  await openMap(101)
  return game
}
