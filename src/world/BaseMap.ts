import { Color, Mesh, type Object3D, type PerspectiveCamera } from 'three'
import { GlobalSetting } from '../core/GlobalSetting'
import type { MapId } from '../core/names/MatchEnums'
import { LotusEffectRes, MainMapRes } from '../core/names/PreloadRes'
import { Util3D } from '../core/space/Util3D'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { SceneCfg } from '../data/tables/maps'
import { SceneNode } from '../engine/display/SceneNode'
import { engine } from '../engine/engine'
import { Scene3D } from '../engine/scene/Scenes'
import { NavMeshMgr } from '../ground/NavMeshMgr'
import type { MatchPattern } from '../match/hunt/MatchPattern'
import { groundLight } from './looks/GroundLight'
import { dressTown } from './looks/TownLook'
import type { MapMgr } from './MapMgr'

/** Below everything that the match's screen shows. */
const BELOW_SCREEN = -2

const GROUND_LINES = new Color('#00ff00')
const WALL_LINES = new Color('#ff0000')

/** A map as matches are played on it. It is built for its first match and only put in order for the next ones. */
export abstract class BaseMap {
  abstract readonly mapId: number
  abstract readonly mapType: MapId

  mapMgr!: MapMgr
  sceneCfg!: Readonly<SceneCfg>
  isInit = false

  /** Everything that stands on the map, with its roles. */
  scene3d = new Scene3D()
  /** The camera through which the match is seen. */
  curCamera: PerspectiveCamera | null = null
  private readonly window = new SceneNode()
  private readonly parts: Object3D[] = []

  /** Streets and houses, and the ground as rays meet it. */
  protected town!: Object3D
  private ground!: Object3D
  lightSp: Object3D | null = null
  machines: Object3D | null = null
  propBoxs: Object3D | null = null
  /** What is in the way of walkers and of sight, with the doors. */
  navWall!: Object3D
  /** Its children are the doors, by their numbers from 1. */
  doorsNode: Object3D | null = null

  /** The way out, the place in front of it, and its camera. */
  portal!: Object3D
  portalStandPoint!: Object3D
  portalCamera!: PerspectiveCamera
  /** The beam that opens it. */
  ef_pattern_start!: Object3D
  patternStartCamera!: PerspectiveCamera
  /** What rises from the pedestals when all are lit. */
  ef_lotuspod_end_01!: Object3D
  ef_lotuspod_end_02!: Object3D
  ef_lotuspod_end_03!: Object3D
  ef_lotuspod_end_04!: Object3D
  ef_lotuspod_end_05!: Object3D
  /** The stage on which who has played stands after the match. */
  settlement_interface_slot!: Object3D

  constructor() {
    this.window.zOrder = BELOW_SCREEN
    this.window.left = this.window.right = this.window.top = this.window.bottom = 0
    this.window.scene = this.scene3d
  }

  get endAniCamera(): PerspectiveCamera {
    return this.portalCamera
  }
  get endAniCamera2(): PerspectiveCamera {
    return this.patternStartCamera
  }
  get endBossPos(): Object3D {
    return this.portalStandPoint
  }

  bindMgr(mapMgr: MapMgr): void {
    this.mapMgr = mapMgr
  }

  // ---- Building

  /** Makes the map ready for a match. Its files must be loaded. */
  restore(): void {
    if (this.isInit) this.recover()
    else this.init()
    this.initNavMesh()
    this.drawWorkings()
  }

  /** Puts what matches have changed back as it was. */
  recover(): void {
    this.matchSetupHook()
    this.restorePortal()
    hideChildren(this.propBoxs)
    hideChildren(this.lightSp)
    this.restoreTreasureBox()
    this.restoreEffect()
  }

  protected init(): void {
    // An attempt before may have stopped halfway, at a file that was missing.
    this.dismantle()
    const { mapId } = this
    const cfg = CfgMgr.instance
    this.sceneCfg = cfg.getSceneCfgById(mapId)
    this.town = this.put(cfg.getSceneUrl(mapId))
    dressTown(this.scene3d, this.town, () => engine.timer.now)
    this.settlement_interface_slot = this.putHidden(MainMapRes.settlement_interface_slot)
    this.lightSp = this.find(cfg.getSceneLightUrl(mapId))
    this.machines = this.find(cfg.getSceneMachineUrl(mapId))
    this.propBoxs = this.find(cfg.getScenePropBoxUrl(mapId))
    hideChildren(this.lightSp)
    hideChildren(this.propBoxs)
    this.ground = this.put(cfg.getSceneNavMeshUrl(mapId))
    this.navWall = this.put(cfg.getSceneNavMeshWall(mapId))
    this.initPortal()
    this.initInstallJewelAni()
    this.initColliders()
    this.isInit = true
  }

  /** The ground that paths lead over. Every match begins with a new one. */
  protected initNavMesh(): void {
    const { mapId } = this
    NavMeshMgr.instance.loadNavMeshJson(
      CfgMgr.instance.getSceneNavMeshKey(mapId),
      CfgMgr.instance.getSceneNavMeshCfgUrl(mapId),
      mapId,
    )
  }

  private initPortal(): void {
    this.portal = this.putHidden(MainMapRes.ef_pattern_end)
    this.portalStandPoint = nodeOf(this.portal, 'stand')
    this.portalCamera = cameraOf(this.portal)
    this.ef_lotuspod_end_01 = this.putHidden(LotusEffectRes.ef_lotuspod_end_01)
    this.ef_lotuspod_end_02 = this.putHidden(LotusEffectRes.ef_lotuspod_end_02)
    this.ef_lotuspod_end_03 = this.putHidden(LotusEffectRes.ef_lotuspod_end_03)
    this.ef_lotuspod_end_04 = this.putHidden(LotusEffectRes.ef_lotuspod_end_04)
    this.ef_lotuspod_end_05 = this.putHidden(LotusEffectRes.ef_lotuspod_end_05)
    this.ef_pattern_start = this.putHidden(MainMapRes.ef_pattern_start)
    this.patternStartCamera = cameraOf(this.ef_pattern_start)
  }

  /** Frees everything that the map is made of. It will be built anew for its next match. */
  protected dismantle(): void {
    for (const node of this.parts.splice(0)) {
      node.traverse((each) => {
        if (each instanceof Mesh) each.geometry.dispose()
      })
      engine.scenes.destroyNode(node)
    }
    this.isInit = false
  }

  /** Puts a copy of a loaded prefab into the scene. */
  protected put(url: string): Object3D {
    const node = this.find(url)
    if (!node) throw new Error(`Map ${this.mapId} needs ${url}, which is not loaded`)
    return node
  }

  protected putHidden(url: string): Object3D {
    const node = this.put(url)
    node.visible = false
    return node
  }

  /** The same for what a map may lack. */
  private find(url: string): Object3D | null {
    const node = engine.prefabs.make(url)
    if (!node) return null
    this.parts.push(node)
    this.scene3d.add(node)
    return node
  }

  /** For those who make the game: where one walks, and what is in the way. */
  private drawWorkings(): void {
    const { Debug, debug_aiNavMesh, debug_NavWall, debug_wallMesh } = GlobalSetting
    const { lineSp } = this.mapMgr
    if (Debug || debug_aiNavMesh) Util3D.linearModel(this.ground, lineSp, GROUND_LINES)
    if (Debug || debug_NavWall || debug_wallMesh) Util3D.linearModel(this.navWall, lineSp, WALL_LINES)
  }

  // ---- On the player's screen

  addToView(): void {
    if (!this.isInit) return
    groundLight.enter(this.town)
    const { view } = this.mapMgr.gameMgr.gameViewMgr
    if (!this.window.parent) view.addChild(this.window)
    view.visible = true
  }

  /** The match is left. */
  removeFromView(): void {
    if (!this.isInit) return
    this.window.removeSelf()
    this.mapMgr.gameMgr.gameViewMgr.view.visible = false
    this.recover()
  }

  changeToCamera(camera: PerspectiveCamera): void {
    if (this.curCamera) this.curCamera.visible = false
    camera.visible = true
    engine.poses.cut(camera)
    this.curCamera = this.window.camera = camera
  }

  /** The map's own, which looks down a street. */
  toOwnCamera(): void {
    this.changeToCamera(cameraOf(this.town))
  }

  toMainCamera(): void {
    this.changeToCamera(this.mapMgr.camera)
  }

  // ---- What only some maps have

  /** Opens or closes a door's passage for whoever looks for a way. */
  setNavPartEnabled(_door: number, _open: boolean): void {}

  /** The boss's entrance. */
  getBossBornEffect(): Object3D | null {
    return null
  }

  playHiderOpening(_mode: MatchPattern): void {}
  playCatcherOpening(_mode: MatchPattern): void {}

  matchSetupHook(): void {}
  initInstallJewelAni(): void {}
  initColliders(): void {}
  restorePortal(): void {}
  restoreTreasureBox(): void {}
  restoreEffect(): void {}
}

export function cameraOf(prefab: Object3D): PerspectiveCamera {
  const camera = prefab.getObjectByProperty('isPerspectiveCamera', true)
  if (!camera) throw new Error(`${prefab.name} needs a camera`)
  return camera as PerspectiveCamera
}

export function nodeOf(prefab: Object3D, name: string): Object3D {
  const node = prefab.getObjectByName(name)
  if (!node) throw new Error(`${prefab.name} needs a node "${name}"`)
  return node
}

function hideChildren(node: Object3D | null): void {
  for (const child of node?.children ?? []) child.visible = false
}
