/*
 * Settles each tick whether the bot's ghost can be seen; the repelling and the speed buff then act
 * on that result, so it has to come first. A wraith that is spotted is shown, and out of reach it
 * fades under a timer that being spotted again breaks off. The countdown between fades lives on
 * GameMgr, not here.
 */
import { letBotsRepel } from '../../ai/human/whomToRepel'
import { GlobalSetting } from '../../core/GlobalSetting'
import { SkillId } from '../../core/names/Ids'
import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'
import { KeyMgr } from '../keys/KeyMgr'

/** Whether humans see a ghost that a bot plays. */
export class BotExposure {
  /**
   * As an owner of its own for the timer, it lets endFade drop the fade alone.
   */
  private readonly fade = {}
  private isFading = false

  constructor(
    private readonly boss: RoleEntity,
    /** Told in each tick in which humans can see it. */
    private readonly onSeen: () => void,
  ) {
    engine.owners.adopt(GameMgr.instance.match, this.fade)
  }

  /** Each tick. */
  update(): void {
    this.updateExposure()
    letBotsRepel(this.boss, this.boss.sp.visible)
    speedUp(this.boss, this.boss.sp.visible)
  }

  private updateExposure(): void {
    const match = GameMgr.instance
    const { boss } = this
    const { sp, stateSystem } = boss
    // Breaking off a fade leaves this countdown running, and no new fade begins while it is above
    // zero: if spotted 1 s into a 3 s fade, the ghost cannot start another for 2 s.
    match.ghostBossHowTime -= engine.timer.delta
    if (boss.isPhase !== GhostStage.Wraith || boss.isEvolve || GlobalSetting.debug_panel) {
      this.endFade()
      sp.visible = stateSystem.isExposed = true
    } else if (match.isEscapeState) this.endFade()
    else if (stateSystem.isFaker || stateSystem.isStartFaker) return
    // It shows itself as long as it leaps at somebody.
    else if (boss.bttree.database.getDataByName('otherSkill')?.skillCfg.id === SkillId.SneakAttack)
      this.endFade()
    else if (isSpotted(boss)) {
      this.endFade()
      boss.resetVisibility()
      boss.bttree.database.setData('PossessEntity', null)
      sp.visible = true
      stateSystem.isExposed = false
    } else if (!sp.visible) stateSystem.isExposed = false
    else if (!this.isFading && !(match.ghostBossHowTime > 0)) this.startFade()
    // A faker has returned before this, so onSeen is not told of it.
    if (sp.visible) this.onSeen()
  }

  private startFade(): void {
    const ms = CfgMgr.instance.getGlobalCfg().betrayDisplaceTime.value * 1000
    GameMgr.instance.ghostBossHowTime = ms
    this.isFading = true
    this.boss.tweenVisibility(ms)
    engine.timer.once(ms, this.fade, () => {
      this.isFading = false
      this.boss.sp.visible = this.boss.stateSystem.isExposed = false
    })
  }

  /** It stays in sight. */
  endFade(): void {
    this.isFading = false
    engine.owners.clear(this.fade)
  }
}

/** The ripple of a human who stands reaches it, or it is lit. */
export function isSpotted({ betrayExempt, sp, stateSystem }: RoleEntity): boolean {
  // Concealment and exemption win even over light.
  if (stateSystem.isConcealed || betrayExempt) return false
  if (stateSystem.isbeLight) return true
  return GameMgr.instance.playerCampEntitys.some((human) => {
    if (!human.stateSystem.canBeAttack()) return false
    const { position } = KeyMgr.instance.getModel(human._index) ?? human.sp
    // Without a betray distance the reach is 0, which leaves just the very same spot.
    return position.distanceTo(sp.position) <= (KeyMgr.instance.getDistanceBetray(human._index) ?? 0)
  })
}

/** A wraith that is seen runs faster. */
export function speedUp(boss: RoleEntity, isSeen: boolean): void {
  if (!isSeen || boss.isPhase !== GhostStage.Wraith) return
  const [pattern] = boss.skillSystem.SpeedRealease?.buffCfgs ?? []
  if (!pattern || boss.attrSystem.hasBuff(pattern.cfg.id)) return
  // The target goes on a copy, so the skill's own pattern stays unbound; the hasBuff test above
  // keeps later ticks from stacking it.
  const buff = pattern.clone()
  buff.targetEntity = boss
  boss.attrSystem.addBuff(buff)
}
