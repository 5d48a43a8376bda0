/*
 * Works out what a match has to load, from its map, its rosters and the player's choices.
 * matchFiles joins the map's own list with matchModels, which also stands alone for callers that
 * want just the model URLs. Both read GameMgr as it is at the moment, so map and rosters must be
 * set first.
 */
import { SceneId } from '../../core/names/Ids'
import { CommonEffectRes, GuideMapRes, LotusEffectRes, MainMapRes } from '../../core/names/PreloadRes'
import { Res3DDir } from '../../core/names/ResDir'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkinRoleCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import type { LoadItem } from '../../engine/Loader'
import { GameMgr } from '../GameMgr'

const model = (name: string) => `${Res3DDir}${name}.glb`

/** Everything that the match of this roster needs before it begins. */
export function matchFiles(): LoadItem[] {
  const models = matchModels().map((url): LoadItem => ({ url, type: 'prefab' }))
  return [...CfgMgr.instance.getSceneLoadList(GameMgr.instance.mapId), ...models]
}

/** All that it can show beside its map. */
export function matchModels(): string[] {
  const { mapId, playerDatas, bossDatas, monsterDatas } = GameMgr.instance
  // Roles may share a model; the set keeps each URL once.
  const models = new Set([
    ...Object.values({ ...CommonEffectRes, ...LotusEffectRes }),
    ...Object.values(mapId === SceneId.Guide ? GuideMapRes : MainMapRes),
    ...[...playerDatas, ...bossDatas, ...monsterDatas].map(({ modelUrl }) => modelUrl),
    ...playerDatas.map(({ skinCfg }) => spiritOf(skinCfg as SkinRoleCfg)),
    ...(bossDatas.length > 0 ? laterForms() : []),
    ...carriedProps(),
  ])
  return [...models]
}

const spiritOf = ({ keyID }: SkinRoleCfg) => model(CfgMgr.instance.getKeyCfgById(keyID).keyModel)

/** What the boss evolves into. */
function laterForms(): string[] {
  const forms: string[] = []
  let skinId = PlayerData.instance.curGameMonsterSkin
  // The current skin comes first, then each evolution. If 11 leads to 12 and 12 to 0, the models
  // of 11 and 12 are listed. The chain in the table has to end in such an id.
  while (skinId > 0) {
    forms.push(CfgMgr.instance.getSkinModelUrl(skinId))
    skinId = CfgMgr.instance.getSkinMonsterCfgById(skinId).evolveSkinID
  }
  return forms
}

/** Those that have a model: the others work without. */
function carriedProps(): string[] {
  // Empty slots go before parsing, which would make NaN of them.
  const ids = PlayerData.instance.suiProps.filter(Boolean).map((prop) => Number.parseInt(prop, 10))
  return ids.map((id) => model(`props_${id}`)).filter((url) => engine.prefabs.data(url))
}
