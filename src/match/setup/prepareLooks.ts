import { MatCache } from '../../core/MatCache'
import { engine } from '../../engine/engine'
import { bodyOf } from '../../entity/role/looks'
import { GameMgr } from '../GameMgr'
import { matchModels } from './matchFiles'

/** No frame of the match waits for the first sight of a model, of a look or of an effect. */
export function prepareLooks(): void {
  const { mapMgr, playerDatas } = GameMgr.instance
  const [human] = playerDatas
  const { prefabs, scenes } = engine
  if (!scenes.prepare || !human) return
  const looks = Object.values(MatCache.instance.find(human.skinCfg.model) ?? {})
  const dressed = looks.map((look) => {
    const model = prefabs.make(human.modelUrl)
    const body = model && bodyOf(model)
    if (body) body.material = look
    return model
  })
  const shown = [...dressed, ...matchModels().map((url) => prefabs.make(url))].filter(
    (model) => model !== null,
  )
  const scene = mapMgr.curMap.scene3d
  scene.add(...shown)
  scenes.prepare(scene)
  for (const model of shown) scenes.destroyNode(model)
}
