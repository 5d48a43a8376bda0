import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { AttrName } from '../../core/names/MatchEnums'
import { Utils } from '../../core/Utils'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import { GameMgr } from '../../match/GameMgr'
import { ProgressLine } from './ProgressLine'
import { StateFlags } from './StateFlags'

/** What a tap takes from the soul meter with the cheat on. */
const CHEAT_CLICK = 500
/** How far a drained human is from becoming a puppet. */
export abstract class SoulMeter extends StateFlags {
  /** The soul meter of the player's human, who becomes a puppet when it is full. */
  toPuppetEnergy = 0
  /** Steps that it has risen since the drain began, and ms since the last. */
  toPuppetCount = 0
  toPuppetTimer = 0
  /** A bot's share; it has no meter. */
  toPuppetProgress = 0
  private readonly progress = new ProgressLine()

  protected updateSoulMeter(): void {
    if (!this.isAbsorb) {
      this.toPuppetTimer = this.toPuppetCount = 0
      this.resetToPuppetEnergy()
      this.progress.remove()
      return
    }
    if (this.isPuppet) return
    const cfg = CfgMgr.instance.getGlobalCfg()
    this.toPuppetTimer += engine.timer.delta
    if (this.toPuppetTimer >= cfg.soulFeederParam_triggerTime.value) {
      this.toPuppetTimer -= cfg.soulFeederParam_triggerTime.value
      if (!this.isBeTreat) {
        this.toPuppetEnergy +=
          cfg.soulFeederParam_initValue.value + this.toPuppetCount++ * cfg.soulFeederParam_growAddValue.value
        this.showBecomePuppetMsg()
      }
    }
    const hasTokens = this.entity.attrSystem.getData(AttrName.enlivenerNum) > 0
    if (this.toPuppetEnergy >= cfg.soulFeederParam_maxEnergy.value && !hasTokens) this.becomePuppet()
  }

  /** The tree sees to the rest: it lets the human drop out, and that makes the puppet. */
  private becomePuppet(): void {
    this.isPuppet = true
    this.removeAbsorbEff()
    this.entity.bttree.reset()
  }

  /** Half full for the first drain, and half of the rest more for each that follows. */
  resetToPuppetEnergy(): void {
    const drains = this.entity.roleData.strugleTimes + 1
    this.toPuppetEnergy = (1 - 0.5 ** drains) * this.fullMeter
  }

  /** The player has tapped. */
  reduceProgressPuppetWithStruggle(): void {
    if (this.isBeTreat) return
    this.toPuppetEnergy -= CfgMgr.instance.getGlobalCfg().soulFeederParam_clickAddValue.value
    if (GlobalSetting.gua) this.toPuppetEnergy -= CHEAT_CLICK
    this.showBecomePuppetMsg()
    if (this.toPuppetEnergy <= 0) EventMgr.instance.event(EventName.RoleStruggleSuc, [this.entity])
  }

  /** What is left of the human's soul, 0 to 1. */
  getPercentAnti(): number {
    return 1 - Utils.Clamp01(this.toPuppetEnergy / this.fullMeter)
  }

  private get fullMeter(): number {
    return CfgMgr.instance.getGlobalCfg().soulFeederParam_maxEnergy.value
  }

  /** One line in the feed shows how far it is. */
  showBecomePuppetMsg(): void {
    const percent = Math.round((1 - this.getPercentAnti()) * 100)
    this.progress.show(`封灵师"${this.entity.roleData.getName()}"正在化为阴身 ${percent}%`)
  }

  /** The drain is over, and nothing shows it any more. */
  removeAbsorbEff(): void {
    const database = this.entity.bttree?.database
    const order = database?.getDataByName('AbsorbOrder')
    if (order) {
      GameMgr.instance.mapMgr.recoverEffect(order.effect)
      order.recover()
      database.setData('AbsorbOrder', null)
    }
    this.progress.remove()
  }
}
