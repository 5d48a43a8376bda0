/*
 * Lets the player walk through the town while four other roles stroll between patrol points. Once
 * the files are loaded, WalkView sets the map id, has the role records made and then starts the
 * game. WalkPattern turns those records into entities that share the arrays of GameMgr, and gives
 * each one a behaviour tree: the player's follows the joystick, the others' run StrollAction. The
 * records must exist before startGame reads them, and onBackIndexView stops the loops that
 * startGame set going.
 */
import { Vector3 } from 'three'
import { BehaviorTree } from '../ai/framework/BehaviorTree'
import type { BTNode } from '../ai/framework/BTNode'
import { BTPrioritySelector } from '../ai/framework/BTPrioritySelector'
import { JoystickIdleCondition, JoystickInputCondition } from '../ai/moving/JoystickConditions'
import { JoystickMoveAction } from '../ai/moving/JoystickMoveAction'
import { StandAction } from '../ai/moving/StandAction'
import { WalkAction } from '../ai/moving/WalkAction'
import { BTDataName } from '../core/names/BTDataName'
import { SceneId } from '../core/names/Ids'
import { PatternType } from '../core/names/MatchEnums'
import { CommonEffectRes, LotusEffectRes, MainMapRes } from '../core/names/PreloadRes'
import { SoundMgr } from '../core/SoundMgr'
import { UIMgr } from '../core/screen/UIMgr'
import { ViewTable } from '../core/screen/ViewTable'
import { Utils } from '../core/Utils'
import { PlayerData } from '../data/player/PlayerData'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { Triple } from '../data/tables/columns'
import type { GateInfo, PatrolInfo, PointArea } from '../data/tables/maps'
import { Ease } from '../engine/Ease'
import { engine } from '../engine/engine'
import type { LoadItem } from '../engine/Loader'
import { setLocalEuler } from '../engine/scene/transform'
import { AttrSystem } from '../entity/body/AttrSystem'
import { StateSystem } from '../entity/body/StateSystem'
import { OverlapSystem } from '../entity/crowd/OverlapSystem'
import { WorldSystemMgr } from '../entity/crowd/WorldSystemMgr'
import { EntityMgr } from '../entity/role/EntityMgr'
import { GameInfo } from '../entity/role/GameInfo'
import { RoleData } from '../entity/role/RoleData'
import { RoleEntity } from '../entity/role/RoleEntity'
import { BaseCanConTrolDoorEntity } from '../entity/things/BaseCanConTrolDoorEntity'
import { NavMeshMgr } from '../ground/NavMeshMgr'
import type { NavPath } from '../ground/NavPath'
import { GameMgr } from '../match/GameMgr'
import { GamePattern } from '../match/GamePattern'
import { ResLoader } from '../ui/ResLoader'
import { LoadingScreen } from '../ui/screens/LoadingScreen'

// Stands in for the modes, and for the screens that lead to them, until they exist: the player walks through
// the town, and four others go about their ways. Only start-up knows of this file.

const TOWNSMEN = [100201, 100301, 100401, 100102]
/** They come into the town in a circle around the landing place. */
const CIRCLE = 1.5
const MUSIC = 2

/** How the player's role is seen first, and how long the camera takes to come close. */
const AFAR = { yaw: 32, pitch: -1, radius: 6, height: 2 }
/**
 * Both landing tweens take this long, so distance and angles arrive together.
 */
const LANDING_MS = 5000
/** It grows light, after the first picture is drawn. */
const DAWN = [1500, 200] as const
const DUSK = [300, 0] as const

/** The player and four townsmen, each on his own way. */
class WalkPattern extends GamePattern {
  readonly patternCfgId = 1

  /**
   * The type is only passed on to `inPattern` of each role; everything else is the same for all
   * three patterns made below.
   */
  constructor(readonly type: PatternType) {
    super()
  }

  /**
   * The player's skin comes first, so index 0 is his and decides `isMe`. The index also sets each
   * role's place in the landing circle.
   */
  override initRoleMsg(): void {
    const { gameMgr } = this
    gameMgr.resetRoleMsg()
    gameMgr.playerDatas = [PlayerData.instance.curSkin, ...TOWNSMEN].map((skinId, index) => {
      const skinCfg = CfgMgr.instance.getSkinRoleCfgById(skinId)
      // A shallow copy, so that a field set on one record's cfg does not reach the table or
      // another role with the same role id. The skin row is shared.
      const cfg = { ...CfgMgr.instance.getRoleCfgById(skinCfg.roleID) }
      const modelUrl = CfgMgr.instance.getSkinModelUrl(skinId)
      return Object.assign(RoleData.create(), { cfg, skinCfg, skinId, modelUrl, index, isMe: index === 0 })
    })
  }

  /**
   * Doors and roles are made before the update loops start, so the first update finds all of them.
   * `land` and the controls come last because they need the player's entity and its model.
   */
  override startGame(): void {
    const { gameMgr } = this
    const { gameViewMgr, playerDatas } = gameMgr
    gameMgr.overlapSys = new OverlapSystem()
    // The array is handed over before this pattern's roles are in it; makeRole pushes them into
    // the same one.
    gameMgr.overlapSys.setEntitys(gameMgr.allEntitys)
    WorldSystemMgr.instance.addSystem(gameMgr.overlapSys)
    this.makeDoors()
    for (const data of playerDatas) this.makeRole(data)

    NavMeshMgr.instance.startOrderLoop()
    EntityMgr.instance.startUpdate()
    WorldSystemMgr.instance.startUpdate()
    gameViewMgr.view.visible = true
    gameViewMgr.showRocker(true)
    // The cast holds because the first record has `isMe`, for which makeRole has set `roleEntity`.
    this.land(gameMgr.roleEntity as RoleEntity)
    this.addCameraControl()
    this.addRockerControl()
    SoundMgr.instance.playBGM(MUSIC)
  }

  /** He stands before the moon over the lake, and the camera comes to him. He may go at once. */
  private land({ sp }: RoleEntity): void {
    const { cameraScript, curMap } = this.gameMgr.mapMgr
    setLocalEuler(sp, 0, 180, 0)
    cameraScript.followRole(sp)
    // Read before the AFAR values overwrite them: these are the values at which the tweens below
    // end.
    const { cameraRtX: pitch, radius, height } = cameraScript
    const [yaw = 0] = curMap.sceneCfg.roleInitCameraRtParam
    cameraScript.setViewDistance(AFAR.radius, AFAR.height)
    cameraScript.setCameraAngles(AFAR.yaw, AFAR.pitch)
    engine.tweens.to(cameraScript, { radius, height }, LANDING_MS, { ease: Ease.sineInOut })
    // In steps, so that the player can turn it meanwhile.
    const view = { yaw: AFAR.yaw, pitch: AFAR.pitch }
    // A copy, since the tween changes `view` itself. With a mere reference every difference would
    // be zero and the camera would not turn.
    let last = { ...view }
    // Adds only the change since the last step. If `view.yaw` goes from 32 to 30, the camera turns
    // by -2, and 10 degrees that the player added in the meantime are kept.
    const update = () => {
      cameraScript.bodyRtY += view.yaw - last.yaw
      cameraScript.cameraRtX += view.pitch - last.pitch
      last = { ...view }
    }
    // Owned by the pattern, so that leaving through onBackIndexView ends the turn as well.
    engine.tweens.to(view, { yaw, pitch }, LANDING_MS, { ease: Ease.sineInOut, owner: this, update })
  }

  /**
   * The counterpart of startGame: controls and loops stop first, then what this pattern owns is
   * cleared, and the map leaves the view last.
   */
  override onBackIndexView(): void {
    this.removeAllControl()
    EntityMgr.instance.stopUpdate()
    WorldSystemMgr.instance.stopUpdate(true)
    NavMeshMgr.instance.stopCheck()
    engine.owners.clear(this)
    this.gameMgr.mapMgr.curMap.removeFromView()
  }

  /**
   * Doors are numbered from 1 in the order of their nodes. Each node's name must be a key of the
   * gate table, because the cast hides a missing row. A map without a doors node gets an empty
   * list.
   */
  private makeDoors(): void {
    const points = CfgMgr.instance.getSceneInfoCfgByKey<Record<string, GateInfo>>('1_GatePoint')
    const doors = this.gameMgr.mapMgr.curMap.doorsNode?.children ?? []
    this.gameMgr.canControlDoor = doors.map(
      (door, i) => new BaseCanConTrolDoorEntity(i + 1, points[door.name] as GateInfo, door),
    )
  }

  /**
   * The steps build on each other: the model is set before the role is placed, and the tree gets
   * its data before it is activated.
   */
  private makeRole(data: RoleData): void {
    const { gameMgr } = this
    const role = EntityMgr.instance.createEntity(RoleEntity)
    role.inPattern = this.type
    role.isMainRole = data.isMe
    role.setRoleData(data).setGameInfo(GameInfo.create()).setBTTree(new BehaviorTree())
    role.setSpriteModel(gameMgr.mapMgr.createRole(data))
    // `push` returns the new length, so one less is the role's own index: the first role gets 1 -
    // 1 = 0.
    role._globalIndex = gameMgr.allEntitys.push(role) - 1
    role._index = gameMgr.playerCampEntitys.push(role) - 1
    gameMgr.playerInfos.push(role.gameInfo)
    if (data.isMe) gameMgr.roleEntity = role

    const { position } = CfgMgr.instance.getSceneInfoCfgByKey<PointArea>('1_RoleBornRange')
    // Five roles stand 72 degrees apart. Index 0 gets the offset (0, 0, 1.5), index 1 about (1.43,
    // 0, 0.46).
    const angle = (data.index * 2 * Math.PI) / gameMgr.playerDatas.length
    const aside = new Vector3(Math.sin(angle) * CIRCLE, 0, Math.cos(angle) * CIRCLE)
    // `set` returns the position vector itself, so the walk starts at the birth point and works on
    // the role's own position; its return value is not used. Going over the navigation mesh
    // respects the ground, which adding the offset would not.
    NavMeshMgr.instance.walk(role.sp.position.set(...position), aside)
    engine.poses.cut(role.sp)

    role.attrSystem = role.sysMgr.addSystem(AttrSystem)
    role.attrSystem.initByCfg(data.cfg)
    role.stateSystem = role.sysMgr.addSystem(StateSystem)

    // The player's two actions have opposite conditions, input and idle. Strolling has no
    // condition, being the only child of its tree.
    const nodes: BTNode[] = data.isMe
      ? [new JoystickMoveAction(new JoystickInputCondition()), new StandAction(new JoystickIdleCondition())]
      : [new StrollAction(null)]
    const { bttree } = role
    bttree._root = new BTPrioritySelector()
    for (const node of nodes) bttree._root.addChild(node)
    bttree.database.setData(BTDataName.SelfEntity, role)
    bttree.database.setData(BTDataName.AllEntitys, gameMgr.allEntitys)
    bttree.database.setData(BTDataName.KeyBoradInput, gameMgr.keyBoardInput)
    bttree.activate()
  }
}

/** Walks from one point of the town to another. */
class StrollAction extends WalkAction {
  /**
   * True when the current goal is used up. It starts as true so that the first search picks a
   * point.
   */
  private isOver = true

  /**
   * Writes `out` only when a new goal is due. Otherwise the vector keeps the old goal, so the
   * caller must pass the same one again. There is a target at any time, hence the constant true.
   */
  protected override findTarget(out: Vector3): boolean {
    if (this.isOver) out.set(...randomPlace())
    this.isOver = false
    return true
  }

  /** A point behind a closed door is none. */
  protected override async requestPath(): Promise<NavPath | null> {
    const path = await super.requestPath()
    // The path is kept but marked as failed; null passes through unchanged.
    if (path?.endsAtDoor) path.success = false
    return path
  }

  /**
   * The flag has to be set before the request, or findTarget would keep the point that was just
   * reached.
   */
  protected override onArrive(): void {
    this.isOver = true
    this.askForPath()
  }

  /**
   * A lost goal counts as reached: another point is drawn instead of trying the same one again.
   */
  protected override onLost(): void {
    this.onArrive()
  }
}

/**
 * Nothing excludes the point a role stands on, so it may be drawn again. An empty list throws, as
 * a stroll without a goal cannot go on.
 */
function randomPlace(): Triple {
  const { PathPoint } = CfgMgr.instance.getSceneInfoCfgByKey<PatrolInfo>('1_PatrolPointSmall')
  const point = Utils.randomInArray(PathPoint)
  if (!point) throw new Error('The town has no points to walk to')
  return point.position
}

/** What the walk needs of files. */
function loadList(): LoadItem[] {
  // The same skins as in initRoleMsg, so that the models are loaded before createRole needs them.
  const skins = [PlayerData.instance.curSkin, ...TOWNSMEN].map((id) => CfgMgr.instance.getSkinModelUrl(id))
  // Merging by key means that a key found in several tables keeps only the last url.
  const urls = [...skins, ...Object.values({ ...CommonEffectRes, ...LotusEffectRes, ...MainMapRes })]
  return [
    ...CfgMgr.instance.getSceneLoadList(SceneId.Town),
    ...urls.map((url): LoadItem => ({ url, type: 'prefab' })),
  ]
}

/** Loads the town and starts the walk. */
class WalkView extends LoadingScreen {
  override onAwake(): void {
    super.onAwake()
    ResLoader.instance.loadResByResArr(
      loadList(),
      () => this.begin(),
      (share) => this.onProgress(share),
    )
  }

  /** In the dark: the town takes a moment to be built. */
  private begin(): void {
    // After the one wait everything runs without a pause, so the screens are closed and the town
    // is built before any other code gets a turn.
    engine.timer.sequence(this, async () => {
      await engine.timer.when(UIMgr.playDarkPageAni(true, ...DUSK), this)
      GameMgr.instance.mapId = SceneId.Town
      GameMgr.instance.initRoleMsg()
      UIMgr.closeAllExcept(ViewTable.GameView)
      GameMgr.instance.startGame()
      void UIMgr.playDarkPageAni(false, ...DAWN)
    })
  }
}

/** Where the title's start button leads. */
export const walkScripts = { 'script/PatternSelectView': WalkView, 'script/GpMatchView': WalkView }

/**
 * A function, so that each call gives fresh patterns.
 */
export const walkPatterns = () => ({
  hider: new WalkPattern(PatternType.HiderIII),
  catcher: new WalkPattern(PatternType.CatcherIII),
  guide: new WalkPattern(PatternType.Guide),
})
