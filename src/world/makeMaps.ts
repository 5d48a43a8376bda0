import { engine } from '../engine/engine'
import type { GameMgr } from '../match/GameMgr'
import { dressSurface } from './looks/materials'
import { Map100 } from './Map100'
import { Map101 } from './Map101'
import { MapMgr } from './MapMgr'

/** Both maps, still empty, in the hands of the match. */
export function makeMaps(gameMgr: GameMgr): MapMgr {
  engine.prefabs.dress = dressSurface
  return new MapMgr(gameMgr, { guide: new Map100(), main: new Map101() })
}
