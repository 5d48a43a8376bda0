import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { BuffData } from './BuffData'

// Changes of speed and strength. They end with the buff.

/** Nothing moves the role but others. */
export class FreezeBuff extends BuffData {
  override enter(): void {
    super.enter()
    this.targetEntity.attrSystem.layChange(this, { speed: 0 })
  }
}

/** A share more of the role's speed, or less. */
export class SpeedPercentBuff extends BuffData {
  override enter(): void {
    super.enter()
    this.targetEntity.attrSystem.layChange(this, { speed: 1 + this.valueOf(0) })
  }
}

/** Stronger, tougher and faster. */
export class AttributeScaleBuff extends BuffData {
  override enter(): void {
    super.enter()
    const { attrSystem, stateSystem } = this.targetEntity
    const [, shares] = this.effectOf(0).effectValue1 as readonly [unknown, readonly [number, number, number]]
    const [attack, defence, speed] = shares
    attrSystem.layChange(this, { attack: 1 + attack, defence: 1 + defence, speed: 1 + speed })
    stateSystem.ishasBuffAdd = true
  }

  override exit(): void {
    super.exit()
    this.targetEntity.stateSystem.ishasBuffAdd = false
  }
}

/** The wraith that was seen runs, and slows down step by step. */
export class SpeedUpBuff extends BuffData {
  private moreSpeed = 0

  override enter(): void {
    super.enter()
    const [burst] = CfgMgr.instance.getSkillById(this.cfg.belongsToSkillID).effectID as [number]
    this.gain(Number(CfgMgr.instance.getEffectCfgById(burst).effectValue1))
  }

  override update(): void {
    super.update()
    if ((this.curTime - this.enterTime) % this.cfg.buffIntervalTime === 0) this.gain(this.valueOf(0))
  }

  override isExpired(): boolean {
    return super.isExpired() || this.targetEntity.isPhase !== GhostStage.Wraith
  }

  private gain(speed: number): void {
    this.moreSpeed += speed
    this.targetEntity.attrSystem.layChange(this, { moreSpeed: this.moreSpeed })
  }
}
