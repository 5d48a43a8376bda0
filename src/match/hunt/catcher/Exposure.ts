import { GhostStage } from '../../../core/names/MatchEnums'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { GameMgr } from '../../GameMgr'
import { isSpotted, letBotsRepel, speedUp } from '../BossDuty'

// Rows of the table `annunciation`
const SEEN = 1023
const SEEN_FIRST = 1040

/** Longer after a sneak attack. */
const STRIKE_MS = 1000
/** How faint it is before it is hidden again. */
const FAINTEST = 0.05

/** Whether humans see the player's ghost. He always sees himself; the mark on his model says it. */
export class Exposure {
  private isFading = false

  constructor(private readonly boss: RoleEntity) {}

  /** Each tick. */
  update(): void {
    const { boss } = this
    const match = GameMgr.instance
    match.ghostBossHowTime -= engine.timer.delta
    letBotsRepel(boss, this.isSeen)
    speedUp(boss, this.isSeen)
    if (boss.isPhase !== GhostStage.Wraith || boss.isEvolve) this.showForGood()
    else if (this.isFound()) this.show()
    else if (this.isSeen) this.fade()
  }

  get isSeen(): boolean {
    return this.boss.checkSp?.visible ?? false
  }

  private set isSeen(isSeen: boolean) {
    if (this.boss.checkSp) this.boss.checkSp.visible = isSeen
  }

  private isFound(): boolean {
    const { isExposed, isFaker, isplaySneakSkill } = this.boss.stateSystem
    return !isFaker && (isExposed || isplaySneakSkill || isSpotted(this.boss))
  }

  /** Grown, it hides no more. */
  private showForGood(): void {
    this.isSeen = this.boss.stateSystem.isExposed = true
    this.isFading = false
    this.showWarning(false)
  }

  private show(): void {
    const match = GameMgr.instance
    const { stateSystem } = this.boss
    const ms = CfgMgr.instance.getGlobalCfg().betrayDisplaceTime.value * 1000
    match.ghostBossHowTime = ms + (stateSystem.isplaySneakSkill ? STRIKE_MS : 0)
    stateSystem.isExposed = stateSystem.afterSneak = false
    this.boss.resetVisibility()
    this.isFading = false
    if (match.firstModeTip) match.announce(SEEN_FIRST)
    else if (!this.isSeen) match.announce(SEEN)
    match.firstModeTip = false
    this.isSeen = true
    match.gameViewMgr.showPromptEffect_cat(false)
    this.showTime()
  }

  /** Nobody reaches it any more. */
  private fade(): void {
    const { ghostBossHowTime } = GameMgr.instance
    if (!(ghostBossHowTime > 0)) {
      this.isSeen = this.isFading = false
      this.boss.resetVisibility()
      this.showWarning(false)
      return
    }
    if (!this.isFading) this.boss.tweenVisibilityOwn(ghostBossHowTime, FAINTEST)
    this.isFading = true
    this.showWarning(true)
    this.showTime()
  }

  private showTime(): void {
    const { bossIsEnter, gameViewMgr, ghostBossHowTime } = GameMgr.instance
    if (bossIsEnter) gameViewMgr.showCheckTime(true, Math.floor(ghostBossHowTime / 1000))
  }

  private showWarning(show: boolean): void {
    const { gameViewMgr: hud } = GameMgr.instance
    hud.showPromptEffect_cat(show)
    if (!show) hud.showCheckTime(false)
  }
}
