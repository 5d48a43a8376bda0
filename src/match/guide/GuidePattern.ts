/*
 * Sets up and runs a match for one player and one ghost, from the role records to the finish view.
 * The records made first feed the roles, and pedestals, soul, portal and roles are in place before
 * the course is built on the player. The course then calls back into setControls on each frame,
 * which decides what he can steer or tap. When the course has run through, the seal scene plays
 * and the match finishes; leaving for the index view takes everything down without that ending.
 * The lock and the phase in the game manager keep seal and finish from running twice.
 */
import { Vector3 } from 'three'
import { guideGhostTree } from '../../ai/trees/guideGhostTree'
import { guideHumanTree } from '../../ai/trees/guideHumanTree'
import { EventMgr } from '../../core/EventMgr'
import { EventName } from '../../core/names/EventName'
import { SceneId } from '../../core/names/Ids'
import { type ElementType, GameState, PatternType } from '../../core/names/MatchEnums'
import { Music, SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { ViewTable } from '../../core/screen/ViewTable'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Placement } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { MachineEffect } from '../../entity/things/MachineEntity'
import { MachineState, SelectState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GamePattern } from '../GamePattern'
import { saveGuide } from '../saveMatch'
import { drawBornPoints } from '../setup/bornPoints'
import { Cheats } from '../setup/Cheats'
import type { Interrupted } from '../setup/CutScenes'
import { makePortal } from '../setup/makePortal'
import { makeRoles } from '../setup/makeRoles'
import { makeSoul } from '../setup/makeSoul'
import { makePedestal } from '../setup/pedestals'
import { prepareLooks } from '../setup/prepareLooks'
import { bossRecord, humanRecord } from '../setup/records'
import { playSeal } from '../setup/seal'
import { clearStage, leaveMatch, stopForEnding } from '../setup/stopMatch'
import { makeWorldSystems, startWorld } from '../setup/world'
import { GuideCourse } from './GuideCourse'

/**
 * The boss record starts with this skin, while the other goes into curGameMonsterSkin.
 */
const WRAITH_SKIN = 500101
/** What it turns into. */
const GHOST_SKIN = 200201
/**
 * The text board stays up this long before the boss counts as entered and the first step begins.
 */
const CURTAIN_MS = 500

/** The first match: the player alone with a ghost, and with four of five pedestals lit. */
export class GuidePattern extends GamePattern implements Interrupted {
  readonly type = PatternType.Guide
  readonly patternCfgId = 1
  course!: GuideCourse
  /**
   * What setControls applied last. It returns early on an equal value, so this must match what is
   * really switched on.
   */
  private controls: 'all' | 'view' | 'taps' | 'none' = 'none'

  /**
   * Fills the records that gatherRoles turns into roles, so it has to run before startGame. A
   * trial skin of -1 means none is being tried, and the player's own skin is used.
   */
  override initRoleMsg(): void {
    const { gameMgr } = this
    const player = PlayerData.instance
    gameMgr.resetRoleMsg()
    gameMgr.aiNum = gameMgr.monsterNum = 0
    gameMgr.bossNum = 1
    const skin = player.curTryRoleSkin === -1 ? player.curSkin : player.curTryRoleSkin
    gameMgr.roleData = Object.assign(humanRecord(skin), { isMe: true })
    gameMgr.playerDatas = [gameMgr.roleData]
    player.curGameMonsterSkin = GHOST_SKIN
    gameMgr.bossDatas = [bossRecord(WRAITH_SKIN)]
  }

  override startGame(): void {
    const { gameMgr } = this
    gameMgr.gameOverLock = false
    this.controls = 'none'
    // One entry per pedestal in the order of layOutMap: the first starts at 0, like the one left
    // unlit there, and the rest are full.
    gameMgr.jewelProgress = [0, 100, 100, 100, 100]
    PlayerData.instance.curTryRoleSkin = -1
    SoundMgr.instance.playBGM(Music.Hiding)
    makeWorldSystems()
    this.layOutMap()
    this.gatherRoles()
    prepareLooks()
    startWorld()
    const player = gameMgr.roleEntity as RoleEntity
    // The course binds the buttons and keeps the player at once, so the roles must exist by now.
    this.course = new GuideCourse(this, player)
    Cheats.allow(player, () => engine.timer.sequence(gameMgr.match, () => this.seal()))
    this.regEvent()
    engine.timer.sequence(gameMgr.match, () => this.play())
  }

  private layOutMap(): void {
    const { mapId } = this.gameMgr
    const cfg = CfgMgr.instance
    const places = Object.values(
      cfg.getSceneInfoCfgByKey<Record<string, Placement>>(cfg.getSceneMachinePointKey(mapId)),
    )
    // Elements count from 1: the place at index 0 becomes element 1, the one at index 4 element 5.
    for (const [i, place] of places.entries()) {
      const record = makePedestal((i + 1) as ElementType, place)
      // The first is the player's.
      if (i === 0) continue
      record.state = SelectState.CanSelect
      record.entity.state = MachineState.triggered
      record.entity.isHide = false
      record.entity.setEffectActive(true, MachineEffect.Activated)
    }
    const [soul] = cfg.getSceneBoxInfo(mapId)['1']?.[0] ?? []
    if (!soul) throw new Error('The first match needs a lone soul')
    makeSoul(soul, '1')
    this.gameMgr.mapMgr.treasureGuidePos = new Vector3(...soul.position)
    makePortal()
    drawBornPoints()
  }

  private gatherRoles(): void {
    const { playerDatas, bossDatas, bossMonsterEntitys, mapMgr } = this.gameMgr
    makeRoles([
      ...playerDatas.map((data) => ({ data, tree: guideHumanTree })),
      ...bossDatas.map((data) => ({
        data,
        tree: guideGhostTree,
        patrolKeys: mapMgr.curMap.sceneCfg.patrolPointBossKey,
      })),
    ])
    // Null when no ghost was made.
    mapMgr.guideBossSp = bossMonsterEntitys[0]?.sp ?? null
  }

  private async play(): Promise<void> {
    const { gameViewMgr: hud, mapMgr, match, roleEntity, treasureBoxs } = this.gameMgr
    const { cameraScript, curMap } = mapMgr
    const [yaw = 0, pitch = 0] = curMap.sceneCfg.roleInitCameraRtParam
    if (roleEntity) cameraScript.followRole(roleEntity.sp)
    cameraScript.setCameraAngles(yaw, pitch)
    // The lookout weighs its views with the camera's current pitch, so the angles are set before
    // it turns him towards the soul.
    this.course.lookout.along((treasureBoxs[0] as TreasureBoxView).checkPos)
    hud.showGuideTxtBoard(true)
    await engine.timer.wait(CURTAIN_MS, match)
    hud.showGuideTxtBoard(false)
    this.gameMgr.bossIsEnter = true
    // Resolves only after the last step is over, its closing scene included.
    await this.course.run()
    await this.seal()
  }

  private regEvent(): void {
    const events = EventMgr.instance
    events.on(EventName.GAME_END, this, this.finish)
    events.on(EventName.FOCUS_BACK_CHECK_CONTROL, this, this.freeRocker)
  }

  /** He steers, looks about and has his buttons, or these alone; where he hides, he looks out; or he looks on. */
  setControls(isFree: boolean, stands = false): void {
    const { gameViewMgr: hud, mapMgr, roleEntity } = this.gameMgr
    const outside = stands ? 'taps' : 'all'
    // Hiding outranks the request for taps: with isFree and stands both true, a hidden player gets
    // 'view', one in the open 'taps'. Without isFree it is 'none' in either case.
    const inside = roleEntity?.stateSystem.isHide ? 'view' : outside
    const controls = isFree ? inside : 'none'
    if (controls === this.controls) return
    this.controls = controls
    const hasAll = controls === 'all'
    // Both are taken off before any are added, so going from 'all' to 'view' leaves no rocker
    // behind, and 'all' does not add them twice.
    this.removeRockerControl()
    this.removeCameraControl()
    hud.showRocker(hasAll)
    hud.showBtnBox(hasAll || controls === 'taps')
    mapMgr.setCameraMask(controls === 'view')
    if (hasAll) {
      this.addRockerControl()
      this.addCameraControl()
    } else if (controls === 'view') mapMgr.cameraScript.enterOnlyCam()
  }

  /** Scenes interrupt him; afterwards his step gives him his controls. */
  holdControls(): void {
    this.setControls(false)
  }
  /**
   * Empty because the course's next update calls setControls anyway.
   */
  returnControls(): void {}

  /**
   * Reached from the end of the course and from the cheat; whichever comes second finds the lock
   * set and returns.
   */
  private async seal(): Promise<void> {
    const { gameMgr } = this
    if (gameMgr.gameOverLock) return
    gameMgr.gameOverLock = true
    this.course.end()
    this.setControls(false)
    stopForEnding()
    // The light has taken him in.
    if (gameMgr.roleEntity) gameMgr.roleEntity.sp.visible = false
    try {
      await playSeal(gameMgr.bossMonsterEntitys[0] as RoleEntity)
    } finally {
      // Even if the seal scene fails, the match still reaches its finish view.
      this.finish()
    }
  }

  /**
   * Called by GAME_END as well as by the seal. The phase is set before the clearing up, so a
   * further call during or after it returns at once.
   */
  private finish(): void {
    const { curPhase } = this.gameMgr
    if (curPhase.isValue(GameState.end)) return
    curPhase.value = GameState.end
    this.course.end()
    this.setControls(false)
    clearStage()
    SoundMgr.instance.stopBGM()
    saveGuide()
    UIMgr.openUI(ViewTable.GpFinishView)
  }

  override onBackIndexView(): void {
    // Comes first, so that no GAME_END raised while leaving can still open the finish view.
    EventMgr.instance.offAllCaller(this)
    // The course is missing if he leaves before startGame has built it.
    this.course?.end()
    this.removeAllControl()
    leaveMatch()
    this.gameMgr.mapId = SceneId.Town
  }
}
