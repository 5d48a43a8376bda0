import { type Object3D, Quaternion, type Vector3 } from 'three'
import { debugLog } from '../core/debugLog'
import { CommonEffectRes, LotusEffectRes, type ResTable } from '../core/names/PreloadRes'
import { Res3DDir } from '../core/names/ResDir'
import { Util3D } from '../core/space/Util3D'
import { Ease } from '../engine/Ease'
import { engine } from '../engine/engine'
import { Effect } from '../engine/scene/Effect'
import { setWorldEuler, setWorldPosition, setWorldRotation, worldPosition } from '../engine/scene/transform'
import { recoverNode } from '../entity/things/recoverNode'
import type { GameMgr } from '../match/GameMgr'
import type { BaseMap } from './BaseMap'

/** Angles in degrees, or a rotation. */
type Turn = Vector3 | Quaternion | null

const EFFECTS: ResTable = { ...LotusEffectRes, ...CommonEffectRes }

/** Puts effects into the match and takes them back: those that are over rest in the pool under their names. */
export abstract class MapEffects {
  abstract curMap: BaseMap

  /** Of these there is only the one that was loaded. */
  readonly noInstantiateSpNames: readonly string[] = ['er_2002_upg_01']

  constructor(readonly gameMgr: GameMgr) {}

  // ---- In the world. Names without an address are those that every match loads

  /** It stays until somebody gives it back, or the match ends. Null while its file is not loaded. */
  showEffect(name: string, pos: Vector3, rot: Turn = null, active = true): Object3D | null {
    return this.showEffectByName(name, EFFECTS[name] ?? `${Res3DDir}${name}.glb`, pos, rot, active)
  }

  showEffectByName(
    name: string,
    url: string,
    pos: Vector3,
    rot: Turn = null,
    active = true,
  ): Object3D | null {
    const effect = this.take(name, url, this.curMap.scene3d, pos, rot, active)
    if (effect) engine.poses.track(effect)
    return effect
  }

  /** Settles when the effect is gone. */
  showEffectForTime(
    name: string,
    pos: Vector3,
    ms: number,
    rot: Turn = null,
    active = true,
    onMade?: (effect: Object3D) => void,
  ): Promise<void> {
    const effect = this.showEffect(name, pos, rot, active)
    if (effect) onMade?.(effect)
    return this.endAfter(effect, ms)
  }

  /** Null for an empty name. */
  showEffectForTimeByName(
    name: string,
    url: string,
    pos: Vector3,
    ms: number,
    rot: Turn = null,
    active = true,
  ): Promise<void> | null {
    return name ? this.endAfter(this.showEffectByName(name, url, pos, rot, active), ms) : null
  }

  /** Not shown yet. */
  createHiddenEffect(name: string): Object3D | null {
    return this.showEffect(name, Util3D.ZeroV3, null, false)
  }

  // ---- On a role or a thing, with which they move; `pos` is a place in the world all the same

  showEffectInRootByName(
    name: string,
    url: string,
    pos: Vector3,
    parent: Object3D,
    ms: number,
    rot: Turn = null,
    autoRecover = true,
  ): Object3D | null {
    const effect = name ? this.take(name, url, parent, pos, rot, true) : null
    if (effect && autoRecover) this.recoverEffect(effect, ms)
    return effect
  }

  showEffectInRootByNameonscale(
    name: string,
    url: string,
    pos: Vector3,
    parent: Object3D,
    ms: number,
    rot: Turn,
    scale: number,
    autoRecover = true,
  ): Object3D | null {
    const effect = this.showEffectInRootByName(name, url, pos, parent, ms, rot, autoRecover)
    effect?.scale.setScalar(scale)
    return effect
  }

  // ---- Back to the pool

  /** At once, or after `ms` of game time. */
  recoverEffect(effect: Object3D | null, ms = -1): void {
    if (!effect) return
    if (ms >= 0) {
      engine.timer.once(ms, effect, () => this.recoverEffect(effect))
      return
    }
    if (!this.noInstantiateSpNames.includes(effect.name)) {
      recoverNode(effect)
      return
    }
    debugLog(`回收非克隆特效：${effect.name}`)
    engine.owners.clear(effect)
    effect.visible = false
    effect.removeFromParent()
  }

  /** Moves a node to where the other one stands now. */
  tweenSpriteTo(node: Object3D, target: Object3D, ms = 1000): Promise<void> {
    const place = worldPosition(node, node.position.clone())
    const { x, y, z } = worldPosition(target, target.position.clone())
    const update = () => setWorldPosition(node, place)
    return engine.tweens.run(place, { x, y, z }, ms, { ease: Ease.sineInOut, owner: node, update })
  }

  private endAfter(effect: Object3D | null, ms: number): Promise<void> {
    this.recoverEffect(effect, ms)
    return engine.timer.wait(ms, this.gameMgr.match)
  }

  private take(
    name: string,
    url: string,
    parent: Object3D,
    pos: Vector3,
    rot: Turn,
    active: boolean,
  ): Object3D | null {
    const effect =
      engine.pool.tryTake<Object3D>(name) ??
      (this.noInstantiateSpNames.includes(name) ? engine.prefabs.original(url) : engine.prefabs.make(url))
    if (!effect) {
      debugLog('44444', url)
      return null
    }
    effect.name = name
    effect.visible = active
    effect.scale.setScalar(1)
    effect.quaternion.identity()
    parent.add(effect)
    setWorldPosition(effect, pos)
    if (rot instanceof Quaternion) setWorldRotation(effect, rot)
    else if (rot) setWorldEuler(effect, rot)
    Effect.restart(effect)
    // What is left when the match ends goes back with it.
    engine.owners.adopt(this.gameMgr.match, effect)
    engine.owners.onClear(effect, () => this.recoverEffect(effect))
    return effect
  }
}
