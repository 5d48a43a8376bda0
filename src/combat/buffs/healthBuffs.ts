import { AttrName, GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { DamageKind } from '../../entity/body/AttrSystem'
import { setTarget } from '../../entity/memory/claims'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { showHealth } from '../showHealth'
import { earnEvilKarma } from '../whoEarnsKarma'
import { BuffData, isUntouchable } from './BuffData'

/** Changes health, unless the player cannot be hurt. */
function change(role: RoleEntity, health: number, kind = DamageKind.Normal): void {
  if (isUntouchable(role)) return
  role.attrSystem.countHp(health, kind)
  showHealth(role)
}

/** A ghost that is hurt while it takes a human over lets go of him. */
function endPossession(ghost: RoleEntity): void {
  if (ghost.stateSystem.isPossess) setTarget(ghost, 'ChangeRole', null)
}

/** Hurts as much as who gives it is strong. */
export class DamageBuff extends BuffData {
  protected get force(): number {
    return this.originEntity.attrSystem.getData(AttrName.attackPoint)
  }

  override enter(): void {
    super.enter()
    const { targetEntity } = this
    const before = targetEntity.roleData.HP
    change(targetEntity, -this.force)
    targetEntity.gameInfo.beDamageNum += before - targetEntity.roleData.HP
    endPossession(targetEntity)
  }
}

/** Turns the role's own strength against it. */
export class EffectBuff extends DamageBuff {
  protected override get force(): number {
    return this.targetEntity.attrSystem.getData(AttrName.attackPoint)
  }
}

const FELLED = {
  [GhostStage.Wraith]: 'killBossinWraithNum',
  [GhostStage.Ghosts]: 'killBossinghostNum',
  [GhostStage.GhostKing]: 'killBossinghostKingNum',
} as const

/** A human's blow: his good karma makes it heavier. */
export class KarmaStrikeBuff extends BuffData {
  override enter(): void {
    super.enter()
    const { originEntity, targetEntity } = this
    const { attrSystem, gameInfo } = originEntity
    const { goodKarmaRedeemAttackPoint } = CfgMgr.instance.getGlobalCfg()
    const karma = Math.max(0, gameInfo.goodKarmaNum)
    const force = attrSystem.getData(AttrName.attackPoint) + goodKarmaRedeemAttackPoint.value * karma
    const before = targetEntity.roleData.HP
    change(targetEntity, this.valueOf(0) * force)
    endPossession(targetEntity)
    const isFelled = before > 0 && targetEntity.roleData.HP <= 0
    if (isFelled && targetEntity.isPhase !== null) gameInfo[FELLED[targetEntity.isPhase]]++
  }
}

/** A ghost drinks a human's life, and earns with every sip. */
export class AbsorbBuff extends BuffData {
  override update(): void {
    super.update()
    const { cfg, originEntity, targetEntity } = this
    if ((this.curTime - this.enterTime) % cfg.buffIntervalTime !== 0) return
    if (targetEntity.attrSystem.isDeadForValue(0)) return
    change(targetEntity, this.valueOf(0), DamageKind.True)
    earnEvilKarma(originEntity, this.valueOf(1), cfg.buffIntervalTime_millisecond)
  }
}

/** What a carried prop does for a while. Others ask whether the role has it; some heal, again and again. */
export class PropBuff extends BuffData {
  override enter(): void {
    super.enter()
    if (this.cfg.buffWorkingAtFirstTime) this.heal()
  }

  override update(): void {
    super.update()
    const { buffDuration, buffIntervalTime } = this.cfg
    const age = this.curTime - this.enterTime
    if (buffIntervalTime > 0 && age % buffIntervalTime === 0 && age < buffDuration) this.heal()
  }

  private heal(): void {
    change(this.targetEntity, this.valueOf(0))
  }
}
