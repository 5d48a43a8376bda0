/*
 * Makes the guide map and the town, and hands the town callbacks through which it can play the
 * opening of either side.
 */
import { engine } from '../engine/engine'
import type { GameMgr } from '../match/GameMgr'
import { CatcherOpening } from '../match/openings/CatcherOpening'
import { HiderOpening } from '../match/openings/HiderOpening'
import { dressSurface } from '../world/looks/materials'
import { Map100 } from '../world/Map100'
import { Map101 } from '../world/Map101'
import { MapMgr } from '../world/MapMgr'

/** Both maps, still empty, in the hands of the match. */
export function makeMaps(gameMgr: GameMgr): MapMgr {
  engine.prefabs.dress = dressSurface
  const town = new Map101({
    // Each call makes a new opening, so no instance is played twice.
    playHider: (map, mode) => new HiderOpening(map, mode).play(),
    playCatcher: (map, mode) => new CatcherOpening(map, mode).play(),
  })
  return new MapMgr(gameMgr, { guide: new Map100(), main: town })
}
