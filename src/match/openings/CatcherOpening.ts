/*
 * Opens a match in which the player is the ghost: scenes first, then the hand-over to the running
 * game. It all happens in one async callback given to playOpening. The scenes hold the controls,
 * pause and hide both camps and show the boss's entrance; the hand-over then gives back camera,
 * roles, HUD and controls in one stretch, without waiting in between.
 */
import { GlobalSetting } from '../../core/GlobalSetting'
import { PatternType } from '../../core/names/MatchEnums'
import { Music, SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { Map101 } from '../../world/Map101'
import type { GameMgr } from '../GameMgr'
import type { MatchPattern } from '../hunt/MatchPattern'
import { KeyMgr } from '../keys/KeyMgr'
import { mayAct } from '../mayAct'
import { placeBoss, playEntrance, playOpening } from './entrance'

/** Begins a match for the ghost boss: it enters, and everybody may move. */
export class CatcherOpening {
  private readonly gameMgr: GameMgr

  constructor(
    private readonly map: Map101,
    private readonly mode: MatchPattern,
  ) {
    this.gameMgr = map.mapMgr.gameMgr
  }

  play(): void {
    playOpening(this.gameMgr.match, async () => {
      const boss = this.gameMgr.roleEntity
      if (!boss) throw new Error("The hunt begins with the player's ghost")
      // The hand-over follows in either case. With debug_instGame nothing has been paused, hidden
      // or held here before it, so it must not count on anything that playScenes does.
      if (!GlobalSetting.debug_instGame) await this.playScenes(boss)
      this.handOver(boss)
    })
  }

  private async playScenes(boss: RoleEntity): Promise<void> {
    const { map, mode } = this
    const { match, playerCampEntitys, monsterCampEntitys, gameViewMgr: hud } = this.gameMgr

    mode.holdControls()
    hud.showRoleIndicationView(false)
    map.setTreasureBoxesShown(false)
    for (const role of [...playerCampEntitys, ...monsterCampEntitys]) {
      role.setPause(true)
      role.sp.visible = false
    }

    // The switch of camera waits until this animation has ended. Its counterpart below is not
    // awaited: the entrance begins 330 ms after that one has started.
    await engine.timer.when(UIMgr.playDarkPageAni(true), match)
    map.changeToCamera(map.bossAppearCamera)
    await engine.timer.wait(500, match)
    void UIMgr.playDarkPageAni(false)
    await engine.timer.wait(330, match)
    await playEntrance(map, boss)
  }

  private handOver(boss: RoleEntity): void {
    const { map, mode } = this
    const { mapMgr } = map
    const { playerCampEntitys: humans, monsterCampEntitys: ghosts } = this.gameMgr
    mapMgr.cameraScript.resetCamera()
    mapMgr.returnToMainCamera()
    placeBoss(map, boss)
    boss.memorySystem.startCheckTarget(humans)
    for (const human of humans) {
      human.sp.visible = true
      human.memorySystem.startCheckTarget(ghosts)
      human.resetAniName()
      // With debug_oneAI only the bot whose _index is 1 is released, with debug_noAI none. KeyMgr
      // asks mayAct too, so the spirit of a bot that is held back does not fly either.
      if (mayAct(human)) human.setPause(false)
    }
    boss.canOverlap = true
    boss.setPause(false)
    KeyMgr.instance.Init(humans, mapMgr)
    this.showHud(boss)
    mode.returnControls()
    map.setTreasureBoxesShown(true)
    SoundMgr.instance.playBGM(Music.Hunting)
    const [yaw = 0, pitch = 0] = map.sceneCfg.roleInitCameraRtParam
    mapMgr.cameraScript.setCameraAngles(yaw, pitch)
    this.gameMgr.bossIsEnter = true
    void UIMgr.playPageAni(false)
  }

  private showHud(boss: RoleEntity): void {
    const { gameViewMgr: hud, playerCampEntitys } = this.gameMgr
    hud.setTopUIByPattern(PatternType.CatcherIII, true)
    hud.showBossHeadIcon(true)
    hud.showHeadContainerWidthAni(true)
    hud.soulTipInit(this.map.mapMgr)
    hud.showSoulTip(true, PatternType.CatcherIII)
    this.gameMgr.showKarma(boss)
    // Only null is left out: a phase of 0, though falsy, still reaches the HUD.
    if (boss.isPhase !== null) hud.onBossTypeChange(boss.isPhase)
    hud.showMsgBox(true)
    hud.initHideIndicationView(playerCampEntitys)
  }
}
