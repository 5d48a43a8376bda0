import type { Mesh, Object3D } from 'three'
import { MatCache, type MatKind } from '../../core/MatCache'
import { GameMgr } from '../../match/GameMgr'

/** The first mesh at or below a node: it shows how a model looks. Without a screen there is none. */
export function skinOf(node: Object3D | null | undefined): Mesh | undefined {
  return node?.getObjectByProperty('isMesh', true) as Mesh | undefined
}

/** The mesh of a role: below the model's second child, or below its only one. */
export function bodyOf(model: Object3D): Mesh | undefined {
  return skinOf(model.children[1] ?? model.children[0])
}

/** The part of a ghost's model that shows when humans see the player's ghost. */
export function seenMarkOf(model: Object3D): Object3D | null {
  return model.getObjectByName('checkbox') ?? null
}

/** Puts on one of the looks that all models of a name share. */
export function wearLook(skin: Mesh | undefined, model: string, kind: MatKind): void {
  if (!skin) return
  if (!MatCache.instance.find(model)) GameMgr.instance.mapMgr.initRoleMat(model, skin)
  skin.material = MatCache.instance.find(model)?.[kind] ?? skin.material
}
