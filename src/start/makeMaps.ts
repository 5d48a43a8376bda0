import { engine } from '../engine/engine'
import type { GameMgr } from '../match/GameMgr'
import { dressSurface } from '../world/looks/materials'
import { Map100 } from '../world/Map100'
import { Map101 } from '../world/Map101'
import { MapMgr } from '../world/MapMgr'

/** Both maps, still empty, in the hands of the match. */
export function makeMaps(gameMgr: GameMgr): MapMgr {
  engine.prefabs.dress = dressSurface
  return new MapMgr(gameMgr, { guide: new Map100(), main: new Map101() })
}
