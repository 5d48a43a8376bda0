import { Color, type Object3D, type PerspectiveCamera, type Vector3 } from 'three'
import { debugLog } from '../core/debugLog'
import { EventMgr } from '../core/EventMgr'
import { GlobalSetting } from '../core/GlobalSetting'
import { SourceMat, TintColorMat } from '../core/MatCache'
import { EventName } from '../core/names/EventName'
import { SceneId } from '../core/names/Ids'
import { MapId } from '../core/names/MatchEnums'
import { CommonEffectRes } from '../core/names/PreloadRes'
import { RangeDetect } from '../core/space/RangeDetect'
import { Util3D } from '../core/space/Util3D'
import { Vec3 } from '../core/space/Vec3'
import { Utils } from '../core/Utils'
import { CfgMgr, DOORS } from '../data/tables/CfgMgr'
import { engine } from '../engine/engine'
import { LineSprite } from '../engine/scene/LineSprite'
import { addScript } from '../engine/scene/Script'
import { forward, worldPosition } from '../engine/scene/transform'
import type { MState } from '../entity/memory/MState'
import { revealSoul } from '../entity/memory/revealSoul'
import { SelectState } from '../entity/things/MapObjectState'
import type { TreasureBoxView } from '../entity/things/TreasureBoxView'
import { NavMeshMgr } from '../ground/NavMeshMgr'
import { RayCastMgr } from '../ground/RayCastMgr'
import type { GameMgr } from '../match/GameMgr'
import { type BaseMap, cameraOf } from './BaseMap'
import { CameraMask } from './camera/CameraMask'
import { CameraScript } from './camera/CameraScript'
import { MapModels } from './MapModels'

const MOST_LINES = 100_000

/** What cameras of the match see: the first twenty layers. */
const SEEN_LAYERS = 0xfffff
const FAR_PLANE = 150

/** A sheet over the picture never hides it. */
const VEIL = 0.5
const VEIL_MS = 1000
const TINT_MS = 500
const WARM_UP_MS = 400

// What the player sees, from a little behind his role on
const VIEW_RADIUS = 50
const VIEW_HALF_ANGLE = 80
const VIEW_OFFSET = -5

const facing = new Vec3()
const place = new Vec3()

/** The map of the match and everything that is put into it: camera, models, effects. */
export class MapMgr extends MapModels {
  /** The map that is shown. */
  curMap: BaseMap
  isInited = false

  cameraRoot!: Object3D
  camera!: PerspectiveCamera
  cameraScript!: CameraScript
  /** For dark moments. */
  cameraMask: CameraMask | null = null
  ysMask: CameraMask | null = null
  qxMask: CameraMask | null = null
  screenMask: CameraMask | null = null

  /** Lines that show the workings of the game; null unless a switch asks for them. */
  lineSp: LineSprite | null = null
  /** Those of the passages of doors, by number. */
  readonly passageLines: Record<number, LineSprite> = {}

  lookAtBossNode: Object3D | null = null
  /** Where the tutorial leads to. */
  treasureGuidePos: Vector3 | null = null

  constructor(
    gameMgr: GameMgr,
    private readonly maps: { readonly guide: BaseMap; readonly main: BaseMap },
  ) {
    super(gameMgr)
    for (const map of Object.values(maps)) map.bindMgr(this)
    this.curMap = this.mapOf(gameMgr.mapId)
    const { Debug, debug_aiNavMesh, debug_NavWall, debug_wallMesh, debug_aiNavPathLine } = GlobalSetting
    if (Debug || debug_aiNavMesh || debug_NavWall || debug_wallMesh || debug_aiNavPathLine) {
      this.lineSp = new LineSprite(MOST_LINES)
      for (let door = 1; door <= DOORS; door++) this.passageLines[door] = new LineSprite()
    }
    EventMgr.instance.on(EventName.DEBUG_DRAW_LINE, this, this.drawDebugLine)
  }

  /** Once the camera's file is loaded. */
  init(): void {
    if (this.isInited) return
    this.initCamera()
    this.isInited = true
  }

  // ---- Maps

  /** Prepares a map for a match and shows it. */
  changeMap(key: MapId): void {
    this.lineSp?.removeLines()
    for (const lines of Object.values(this.passageLines)) lines.removeLines()
    const map = key === MapId.MAP_100 ? this.maps.guide : this.maps.main
    if (map !== this.curMap) this.curMap.removeFromView()
    map.restore()
    this.curMap = map
    NavMeshMgr.instance.setCurGroupName(CfgMgr.instance.getSceneNavMeshKey(map.mapId))
    RayCastMgr.instance.setSimulation(map.scene3d)
    this.addCResToCurMap()
    this.returnToMainCamera()
    this.cameraScript.resetCamera()
    map.addToView()
  }

  /** Takes over into the map's scene what all maps share. */
  addCResToCurMap(): void {
    const { scene3d } = this.curMap
    scene3d.add(this.cameraRoot)
    if (this.lineSp) scene3d.add(this.lineSp, ...Object.values(this.passageLines))
    if (this.lookAtBossNode?.parent) scene3d.add(this.lookAtBossNode)
    this.setCameraMask(false)
    this.showYsEffect(false)
    this.setScreenMask(false)
  }

  /** Has been built. */
  isMapInit(mapId = 3): boolean {
    return this.mapOf(mapId).isInit
  }

  returnToMainCamera(): void {
    this.curMap.toMainCamera()
  }

  changeToMapCamera(): void {
    this.curMap.toOwnCamera()
  }

  private mapOf(mapId: number): BaseMap {
    return mapId === SceneId.Guide ? this.maps.guide : this.maps.main
  }

  // ---- Camera

  private initCamera(): void {
    const rig = engine.prefabs.original(CommonEffectRes.roleCamera)
    if (!rig) throw new Error(`${CommonEffectRes.roleCamera} must be loaded before the first match`)
    this.cameraRoot = rig
    const camera = cameraOf(rig)
    this.camera = camera
    camera.layers.mask = SEEN_LAYERS
    if (GlobalSetting.debug_playerWalkMesh) camera.far = FAR_PLANE
    this.cameraMask = new CameraMask('Mask', new Color('#05080b'))
    this.ysMask = new CameraMask('Ys_mask', new Color('#31474f'))
    this.qxMask = new CameraMask('Qx_mask', new Color('#c0392b'))
    this.screenMask = new CameraMask('Screen_mask', new Color('#12161c'))
    const masks = [this.cameraMask, this.ysMask, this.qxMask, this.screenMask]
    camera.add(...masks)
    // Drawn once while they hide nothing, so that the picture does not halt when one is needed.
    for (const mask of masks) mask.fade(0, WARM_UP_MS)
    this.cameraScript = addScript(rig, CameraScript)
    this.cameraScript.setTouchView(this.gameMgr.gameViewMgr.view.touchBox)
  }

  // ---- Sheets over the picture. Before there is a camera they do nothing

  setCameraMask(on: boolean): void {
    this.cameraMask?.show(on ? VEIL : 0)
  }

  playCameraMaskAni(fadeIn: boolean): void {
    this.cameraMask?.show(fadeIn ? 0 : VEIL)
    this.cameraMask?.fade(fadeIn ? VEIL : 0, VEIL_MS)
  }

  resetCameraMaskAni(): void {
    this.cameraMask?.fade(0, VEIL_MS)
  }

  showYsEffect(on: boolean): void {
    if (on) this.ysMask?.show(0)
    this.ysMask?.fade(on ? VEIL : 0, TINT_MS)
  }

  showQCEffect(on: boolean): void {
    this.qxMask?.show(on ? VEIL : 0)
  }

  setScreenMask(on: boolean): void {
    this.screenMask?.show(on ? VEIL : 0)
  }

  // ---- Questions and finds

  /** The player could see the point if nothing stood between. */
  isInVision(point: Vector3): boolean {
    const { roleEntity } = this.gameMgr
    if (!roleEntity) return false
    return RangeDetect.sectorRangeDectect(
      forward(this.camera, facing).negate(),
      worldPosition(roleEntity.sp, place),
      point,
      VIEW_RADIUS,
      VIEW_HALF_ANGLE,
      VIEW_OFFSET,
    )
  }

  /** Finds lone souls around the player's human, whoever asks, and marks those that are found already. */
  skillDect(_role: unknown, range: number): void {
    const { playerCampEntitys, treasureMStates, treasureMoveTimes } = this.gameMgr
    const [player] = playerCampEntitys
    if (!player) return
    const { isuseSkillDetective, isExploring } = player.stateSystem
    worldPosition(player.sp, place)
    for (let i = 0; i < treasureMStates.length; i++) {
      const record = treasureMStates[i] as MState<TreasureBoxView>
      const { entity: box, state } = record
      const isNear = place.distanceTo(box.checkPos) <= range
      if (state === SelectState.NonSelect) continue
      if (GlobalSetting.debug_onlyGem) {
        revealSoul(record)
        box.changeMat_new(SourceMat)
      } else if (state === SelectState.NotDetected) {
        if (!isuseSkillDetective || !isNear) continue
        revealSoul(record)
        box.changeMat_new(TintColorMat)
        treasureMoveTimes[i] = randomMoveTime()
      } else if (isExploring && isNear) {
        if ((treasureMoveTimes[i] ?? 0) <= 0) treasureMoveTimes[i] = randomMoveTime()
        box.changeMat_new(box.prop ? SourceMat : TintColorMat)
      } else box.changeMat_new(SourceMat)
    }
  }

  /** No map has hiding places. */
  hidePointHightLight(_on: boolean): void {}

  // ---- The node from which the boss is looked at

  /** Its file must be loaded. */
  loadLookAtBossNode(): void {
    this.lookAtBossNode ??= engine.prefabs.original(CfgMgr.instance.getLookAtBossCamNodeUrl())
    if (!this.lookAtBossNode) return
    this.lookAtBossNode.visible = false
    this.curMap.scene3d.add(this.lookAtBossNode)
  }

  removeLookAtBossNode(): void {
    this.lookAtBossNode?.removeFromParent()
  }

  drawDebugLine(origin: Vector3, direction: Vector3, color: Color, length = 2): void {
    Util3D.linearDirection(this.lineSp, origin, direction, color, length)
  }
}

/** Until the soul goes elsewhere, in ms. */
function randomMoveTime(): number {
  const seconds = Utils.RandomNum(...CfgMgr.instance.getGlobalCfg().treasureMoveTime.value)
  debugLog('宝箱移动时间', seconds)
  return seconds * 1000
}
