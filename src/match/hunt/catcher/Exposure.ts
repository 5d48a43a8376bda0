/*
 * Decides in each tick whether humans see the player's ghost, and shows him the result. The
 * visible mark on the model is the state itself, and the time left is kept in GameMgr. Being found
 * refills that time and raises the warning; once not found, the ghost fades until the time runs
 * out. A grown ghost skips all this and stays seen.
 */
import { letBotsRepel } from '../../../ai/human/whomToRepel'
import { News } from '../../../core/names/HudTexts'
import { GhostStage } from '../../../core/names/MatchEnums'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import { engine } from '../../../engine/engine'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { GameMgr } from '../../GameMgr'
import { isSpotted, speedUp } from '../BotExposure'

/** Longer after a sneak attack. */
const STRIKE_MS = 1000
/** How faint it is before it is hidden again. */
const FAINTEST = 0.1

/** Whether humans see the player's ghost. He always sees himself; the mark on his model says it. */
export class Exposure {
  private isFading = false

  constructor(private readonly boss: RoleEntity) {}

  /** Each tick. */
  update(): void {
    const { boss } = this
    const match = GameMgr.instance
    match.ghostBossHowTime -= engine.timer.delta
    // Both get the state left by the previous tick, since the mark changes further down.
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
    // A ghost in disguise is not found, whatever else holds.
    return !isFaker && (isExposed || isplaySneakSkill || isSpotted(this.boss))
  }

  /** Grown, it hides no more. */
  private showForGood(): void {
    this.isSeen = this.boss.stateSystem.isExposed = true
    this.isFading = false
    this.warn(false)
  }

  private show(): void {
    const match = GameMgr.instance
    const { stateSystem } = this.boss
    const ms = CfgMgr.instance.getGlobalCfg().betrayDisplaceTime.value * 1000
    // The setting is in seconds: 3 gives 3000 ms, or 4000 during a sneak attack. Each tick in
    // which it is found refills the time.
    match.ghostBossHowTime = ms + (stateSystem.isplaySneakSkill ? STRIKE_MS : 0)
    stateSystem.isExposed = stateSystem.afterSneak = false
    // Has to come before isSeen is set, because the old values tell whether the ghost was hidden
    // or fading.
    if (!this.isSeen || this.isFading) this.boss.resetVisibility()
    if (match.firstModeTip) match.announce(News.FirstExposed)
    else if (!this.isSeen) match.announce(News.Exposed)
    match.firstModeTip = this.isFading = false
    this.isSeen = true
    this.warn(true)
  }

  /** Nobody reaches it any more. */
  private fade(): void {
    const { ghostBossHowTime } = GameMgr.instance
    // Written as a negation so that NaN counts as over too.
    const isOver = !(ghostBossHowTime > 0)
    if (isOver) {
      this.isSeen = false
      // The tween has left the model faint, so its look is reset once humans no longer see it.
      this.boss.resetVisibility()
    } else if (!this.isFading) this.boss.tweenVisibilityOwn(ghostBossHowTime, FAINTEST)
    // Starts the tween once per fade: with 2984 ms left, it runs for 2984 ms, and later ticks
    // leave it alone.
    this.isFading = !isOver
    this.warn(!isOver)
  }

  private warn(isSeen: boolean): void {
    const { bossIsEnter, gameViewMgr: hud, ghostBossHowTime } = GameMgr.instance
    hud.showPromptEffect_cat(isSeen)
    hud.showCheckTime(isSeen && bossIsEnter, ghostBossHowTime / 1000)
  }
}
