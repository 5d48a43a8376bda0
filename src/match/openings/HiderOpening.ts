/*
 * Opens a match in which the player is a human, as one async sequence: scenes, then humans, HUD
 * and boss are released in this order. The scenes show the boss's entrance, let the camera fly out
 * of the player's eyes and bring out the key spirits; the debug switches skip them, and then the
 * spirits come out at once. What the scenes pause, hide or loop is undone by the release steps, so
 * these run on both ways.
 */
import { Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { RoleClip } from '../../core/names/ClipNames'
import { EventName } from '../../core/names/EventName'
import { FirstHint, News } from '../../core/names/HudTexts'
import { PatternType } from '../../core/names/MatchEnums'
import { PortraitDir } from '../../core/names/ResDir'
import { Music, SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import { setWorldPosition, worldPosition, worldRotation } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { Map101 } from '../../world/Map101'
import type { GameMgr } from '../GameMgr'
import type { MatchPattern } from '../hunt/MatchPattern'
import { KeyMgr } from '../keys/KeyMgr'
import { mayAct } from '../mayAct'
import { placeBoss, playEntrance, playOpening } from './entrance'

/** The picture comes out of the player's eyes. */
const FLIGHT_MS = 4500
/** Who is nearer to it than the first is not in the picture, and from the second on he is there wholly. */
const AROUND = { none: 1.6, all: 2.1 }
/**
 * The head start of humans under debug_instBossShow. With debug_instGame alone the boss is
 * released without any wait.
 */
const INSTANT_BOSS_MS = 3000

/** Begins a match for a human: the boss enters, key spirits fly out, and everybody may move. */
export class HiderOpening {
  private readonly gameMgr: GameMgr

  constructor(
    private readonly map: Map101,
    private readonly mode: MatchPattern,
  ) {
    this.gameMgr = map.mapMgr.gameMgr
  }

  play(): void {
    const { match } = this.gameMgr
    const { debug_instGame, debug_instBossShow } = GlobalSetting
    playOpening(match, async () => {
      // Spirits come out once on either way: playScenes releases them itself near its end. A
      // second Init would remove them and build new ones.
      if (debug_instGame || debug_instBossShow) this.releaseSpirits()
      else {
        await engine.timer.wait(100, match)
        await this.playScenes()
      }
      this.releaseHumans()
      this.showHud()
      if (debug_instBossShow) await engine.timer.wait(INSTANT_BOSS_MS, match)
      this.releaseBoss()
    })
  }

  private async playScenes(): Promise<void> {
    const { map, mode } = this
    const { match, playerCampEntitys: humans, monsterCampEntitys: ghosts } = this.gameMgr
    const wait = (ms: number) => engine.timer.wait(ms, match)

    mode.holdControls()
    map.mapMgr.setCameraMask(false)
    for (const human of humans) human.setPause(true)
    for (const ghost of ghosts) {
      ghost.setPause(true)
      ghost.sp.visible = false
    }

    map.changeToCamera(map.bossAppearCamera)
    await wait(1000)
    await playEntrance(map, this.boss)

    // The flight is started but not awaited. The waits that follow last 100 + 4000 + 500 = 4600
    // ms, besides the page animation, so its 4500 ms fit in before releaseHumans resets the
    // camera.
    this.flyOutOfPlayer()
    await wait(100)
    await engine.timer.when(UIMgr.playPageAni(false), match)

    const release = CfgMgr.instance.getActionCfgById(RoleClip.spiritexplor_start_1)
    // The spread makes a copy, so the entry in the shared table keeps its own loop value.
    for (const human of humans) human.playAni({ ...release, loop: true }, true)
    // Not awaited either: the sound falls into the 4000 ms wait below, 1500 ms after the clip has
    // begun.
    engine.timer.once(1500, match, () => SoundMgr.instance.playSoundByName('seSteer'))
    await wait(4000)
    this.releaseSpirits()
    this.gameMgr.announce(News.SpiritsReleased)
    await wait(500)
  }

  /**
   * Looked up anew at each use, and the first of the list counts. An empty list ends the opening
   * with an error.
   */
  private get boss(): RoleEntity {
    const [boss] = this.gameMgr.bossMonsterEntitys
    if (!boss) throw new Error('A match begins with its boss')
    return boss
  }

  private flyOutOfPlayer(): void {
    const { mapMgr } = this.map
    const { roleEntity } = this.gameMgr
    mapMgr.returnToMainCamera()
    if (!roleEntity) return
    const { cameraScript, camera } = mapMgr
    cameraScript.followRole(roleEntity.sp)
    const [yaw = 0, pitch = 0] = this.map.sceneCfg.roleInitCameraRtParam
    cameraScript.setCameraAngles(yaw, pitch)
    // Where the flight ends. Both must be read after the camera has been set to follow the player
    // and turned, and before it is put into his eyes below; read later, the flight would end where
    // it starts.
    const place = worldPosition(camera, new Vector3())
    const rotation = worldRotation(camera, camera.quaternion.clone())
    setWorldPosition(camera, worldPosition(roleEntity.visionNode, new Vector3()))
    cameraScript.seeThrough(AROUND.all)
    // Runs each frame until releaseHumans clears it with the same owner and the same function.
    // That is why showWhoIsAhead is an arrow function in a field: one lasting reference, which
    // keeps its `this`.
    engine.timer.frameLoop(1, this.gameMgr.match, this.showWhoIsAhead)
    void cameraScript.moveToFixedPosWithRt(place, rotation, FLIGHT_MS, Ease.sineInOut)
  }

  /** The camera comes out of one of them, and passes others. */
  private readonly showWhoIsAhead = () => {
    // Only the distance over the ground counts, not the height. A human 1 off in both x and z is
    // 1.41 away and hidden; at 1.2 in both he is 1.70 away and shown.
    const eye = worldPosition(this.map.mapMgr.camera, new Vector3())
    for (const { sp } of this.gameMgr.playerCampEntitys)
      sp.visible = Math.hypot(eye.x - sp.position.x, eye.z - sp.position.z) > AROUND.none
  }

  private releaseSpirits(): void {
    // The player is among these humans, so KeyMgr also makes his PlayerSpirit and listens to his
    // steering. The spirits hover where they came out until setChcek(true).
    KeyMgr.instance.Init(this.gameMgr.playerCampEntitys, this.map.mapMgr)
  }

  private releaseHumans(): void {
    const { playerCampEntitys: humans, monsterCampEntitys: ghosts } = this.gameMgr
    // Must stop before the humans are shown below: another run would hide again whoever is close
    // to the camera.
    engine.timer.clear(this.gameMgr.match, this.showWhoIsAhead)
    this.map.mapMgr.cameraScript.resetCamera()
    for (const human of humans) {
      human.sp.visible = true
      human.resetAniName()
      // A bot held back for debugging stays visible but gets no further: it is not released and
      // does not begin to look out for ghosts. The player always passes.
      if (!mayAct(human)) continue
      human.setPause(false)
      human.memorySystem.startCheckTarget(ghosts)
    }
  }

  private releaseBoss(): void {
    const { boss, mode } = this
    // Placed before its pause is lifted, so that it sets out from there.
    placeBoss(this.map, boss)
    boss.canOverlap = true
    // With debug_noBoss it stays paused, while the rest of the match goes on as usual.
    boss.setPause(GlobalSetting.debug_noBoss)
    boss.memorySystem.startCheckTarget(this.gameMgr.playerCampEntitys)
    this.gameMgr.bossIsEnter = true
    this.gameMgr.isShowHideRoleTalk = true
    this.gameMgr.ghostBossHowTime = CfgMgr.instance.getGlobalCfg().betrayDisplaceTime.value * 1000
    mode.returnControls()
    SoundMgr.instance.playBGM(Music.Hiding)
  }

  private showHud(): void {
    const { gameViewMgr: hud } = this.gameMgr
    const { skinCfg } = this.boss.roleData
    hud.setTopUIByPattern(PatternType.HiderIII, true)
    hud.showBossHeadIcon(true)
    hud.setBossHeadIcon(PortraitDir + skinCfg.headIconGameing)
    hud.setBossName(this.boss.roleData.getName())
    hud.showHeadContainerWidthAni(true)
    hud.soulTipInit(this.map.mapMgr)
    hud.showMsgBox(true)
    hud.initBossIndicationView(this.boss)
    hud.showRoleIndicationView(true)
    hud.initGuideModeBox()
    this.hintAtSouls()
  }

  /** For who never found a lone soul. */
  private hintAtSouls(): void {
    const { match, gameViewMgr } = this.gameMgr
    // PlayerSpirit clears this flag when its ripple first finds an undetected soul, and then sends
    // LOOKFOR, which hides the hint again. Once it is cleared, neither hint nor listener is
    // needed.
    if (!PlayerData.instance.isFirstHints.LookFor) return
    gameViewMgr.SetFirstHintsVisible(FirstHint.Spirit, true)
    EventMgr.instance.once(EventName.LOOKFOR, match, () =>
      gameViewMgr.SetFirstHintsVisible(FirstHint.Spirit, false),
    )
    // For a match that ends before a soul is found. It drops all listeners registered with the
    // match as their caller, not just the one above.
    engine.owners.onClear(match, () => EventMgr.instance.offAllCaller(match))
  }
}
