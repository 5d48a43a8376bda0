import { MapId } from '../src/core/names/MatchEnums'
import { CommonEffectRes, GuideMapRes, LotusEffectRes, MainMapRes } from '../src/core/names/PreloadRes'
import { CfgMgr } from '../src/data/tables/CfgMgr'
import { Box } from '../src/engine/display/Box'
import { engine } from '../src/engine/engine'
import type { LoadItem } from '../src/engine/Loader'
import { GameMgr } from '../src/match/GameMgr'
import type { GameViewMgr } from '../src/ui/hud/GameViewMgr'
import type { MapMgr } from '../src/world/MapMgr'

/** A HUD that takes every call, and writes down which. */
export function silentHud(calls: string[] = []): GameViewMgr {
  // Whatever is read from it is a function that does nothing, so any method can be called on it.
  const silent = new Proxy({}, { get: () => () => {} })
  const view = Object.assign(new Box(), { touchBox: new Box(), propBoxPro: silent, GuideModeBox: silent })
  return new Proxy({ view } as unknown as GameViewMgr, {
    // What the HUD has, such as `view`, is handed out as it is. Other names give a function that
    // notes the name when called, not when read.
    get: (known, name) => Reflect.get(known, name) ?? (() => void calls.push(String(name))),
  })
}

/** Loads a map as the loading screens do, and shows it. After `startRules`. */
export async function openMap(mapId: 100 | 101): Promise<MapMgr> {
  const { mapMgr } = GameMgr.instance
  const effects = { ...CommonEffectRes, ...LotusEffectRes, ...MainMapRes, ...GuideMapRes }
  const prefabs = Object.values(effects).map((url): LoadItem => ({ url, type: 'prefab' }))
  await engine.loader.load([...CfgMgr.instance.getSceneLoadList(mapId), ...prefabs])
  // A HUD that was opened earlier stays.
  GameMgr.instance.gameViewMgr ??= silentHud()
  mapMgr.init()
  mapMgr.changeMap(mapId === 100 ? MapId.MAP_100 : MapId.MAP_101)
  return mapMgr
}
