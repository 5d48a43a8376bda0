import { type Material, type Mesh, Object3D, Vector4 } from 'three'
import { debugLog } from '../core/debugLog'
import { MatCache, SourceMat } from '../core/MatCache'
import { type ElementType, EntityType } from '../core/names/MatchEnums'
import { GuideMapRes } from '../core/names/PreloadRes'
import { Res3DDir } from '../core/names/ResDir'
import { CfgMgr } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import { addScript, getScript, removeScript } from '../engine/scene/Script'
import { bodyOf, skinOf } from '../entity/role/looks'
import type { RoleData } from '../entity/role/RoleData'
import { FootstepSoundScript } from './FootstepSoundScript'
import { GhostRole } from './GhostRole'
import { makeFootprint } from './looks/makeFootprint'
import { paintPuppet, roleLooks, thingLooks } from './looks/makeLooks'
import { OutlineMaterial } from './looks/materials'
import { MapEffects } from './MapEffects'

const WOMEN: readonly number[] = [1002, 1004]

/** A ghost that nobody has found is hardly there. */
const FAINT = 0.2

const GHOST_COPY = '_copy'
const FOOTPRINT = 'footprint'
/** So many resting models of a skin go at once. */
const MOST_DROPPED = 20

/** Makes the models of a match. Those that are given back rest in the pool under the names of their files. */
export abstract class MapModels extends MapEffects {
  /** The tutorial's boss. */
  guideBossSp: Object3D | null = null

  // ---- Roles

  /** In the scene, at its origin. */
  createRole({ skinCfg, modelUrl, isMe, type, cfg }: RoleData): Object3D {
    const model = this.makeRole(skinCfg.model, modelUrl, type === EntityType.Puppet)
    if (isMe) {
      const steps = getScript(model, FootstepSoundScript) ?? addScript(model, FootstepSoundScript)
      steps.isBoss = type === EntityType.Boss
      steps.isMan = this.judgmentGenderIsMan(cfg.id)
      steps.init()
    } else removeScript(model, FootstepSoundScript)
    this.curMap.scene3d.add(model)
    return model
  }

  /** A small ghost, by its id. Whoever asks puts it into the scene. */
  createRoleBySummonId(id: number): Object3D {
    const { model } = CfgMgr.instance.getSkinMonsterCfgById(CfgMgr.instance.getMonsterCfgById(id).skinID)
    return this.makeRole(model, CfgMgr.instance.getMonsterSummonModelUrl(id))
  }

  /** For the screens on which a role is chosen. */
  createRoleBySkinId(skinId: number): Object3D {
    const { model } = CfgMgr.instance.getSkinCfgById(skinId)
    return this.makeRole(model, CfgMgr.instance.getSkinModelUrl(skinId))
  }

  /** Frees the models of a skin that rest in the pool. */
  destroyAllRoleBySkinId(skinId: number): void {
    const { model } = CfgMgr.instance.getSkinCfgById(skinId)
    for (let i = 0; i < MOST_DROPPED; i++) {
      const resting = engine.pool.tryTake<Object3D>(model)
      if (!resting) return
      debugLog('销毁模型', model)
      engine.scenes.destroyNode(resting)
    }
  }

  /** An afterimage, hidden until the caller shows it in somebody's pose. */
  createGhostRole({ skinCfg, modelUrl }: RoleData): GhostRole {
    const name = skinCfg.model + GHOST_COPY
    const ghost = engine.pool.take(name, () => new GhostRole(name).bindSprite(make(skinCfg.model, modelUrl)))
    this.curMap.scene3d.add(atRest(ghost.sp))
    ghost.sp.visible = false
    engine.owners.adopt(this.gameMgr.match, ghost)
    engine.owners.onClear(ghost, () => ghost.recover())
    return ghost
  }

  /** Makes the looks that all models of a name share, once, and ends fades that still run on their own one. */
  initRoleMat(model: string, skin: Mesh): void {
    const { [SourceMat]: own } = MatCache.instance.prepare(model, () => roleLooks(skin.material as Material))
    engine.tweens.clear(own)
    own.opacity = own.transparent ? FAINT : 1
  }

  /** Draws a line of danger around the tutorial's boss, or takes it off. */
  setGuideBossOutline(on: boolean): void {
    const boss = this.guideBossSp
    const body = boss && bodyOf(boss)
    const own = boss && MatCache.instance.find(boss.name)?.[SourceMat]
    if (!body || !own) return
    body.material = own
    if (!on) return
    const outline = new OutlineMaterial(false, own)
    outline.outlineTint = new Vector4(1, 0, 0, 1)
    body.material = outline
  }

  judgmentGenderIsMan(roleId: number): boolean {
    return !WOMEN.includes(roleId)
  }

  // ---- Things. Whoever asks puts them into the scene

  /** A pedestal, by its element from 1. */
  getLotusPodModel(element: ElementType): Object3D {
    return this.makeThing(this.gameMgr.lotusPodNames[element])
  }

  /** A prop without a model works, and is not seen. */
  getPropModel(id: number): Object3D {
    const name = `props_${id}`
    if (engine.loader.getRes(urlOf(name))) return this.makeThing(name)
    console.warn(`There is no model ${name}`)
    return Object.assign(new Object3D(), { name })
  }

  /** One step of a trail, on the ground of the scene. Each fades by itself. */
  createfootStepSp(): Object3D {
    const step = atRest(engine.pool.tryTake<Object3D>(FOOTPRINT) ?? make(FOOTPRINT, GuideMapRes.footprint))
    if (step.children.length === 0) step.add(makeFootprint())
    this.curMap.scene3d.add(step)
    return step
  }

  private makeRole(name: string, url: string, isPuppet = false): Object3D {
    const model = atRest(engine.pool.tryTake<Object3D>(name) ?? make(name, url))
    const body = bodyOf(model)
    if (body) {
      // Puppets and humans share their models.
      paintPuppet(body, isPuppet)
      this.initRoleMat(name, body)
      body.material = MatCache.instance.find(name)?.[SourceMat] as Material
    }
    return model
  }

  private makeThing(name: string): Object3D {
    const model = atRest(engine.pool.tryTake<Object3D>(name) ?? make(name, urlOf(name)))
    const body = skinOf(model)
    if (body) {
      const looks = MatCache.instance.prepare(name, () => thingLooks(body.material as Material))
      body.material = looks[SourceMat]
    }
    return model
  }
}

const urlOf = (name: string) => `${Res3DDir}${name}.glb`

function make(name: string, url: string): Object3D {
  const model = engine.prefabs.make(url)
  if (!model)
    throw new Error(`The model ${name} must be loaded before it is made: ${url || 'it has no file'}`)
  model.name = name
  return model
}

/** Shown, at the origin, as it was made. */
function atRest(model: Object3D): Object3D {
  model.removeFromParent()
  model.position.setScalar(0)
  model.quaternion.identity()
  model.scale.setScalar(1)
  model.visible = true
  return model
}
