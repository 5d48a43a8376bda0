import { GhostStage } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTChoice } from '../framework/BTChoice'
import { stalking } from './stalking'

/** Whom the wraith stalks may gain so much on it: the walk behind him and the leap take turns. */
const HEAD_START = 1

/** The wraith stalks a human who comes near, until he leaves. */
export class WhomToStalk extends BTChoice {
  protected override choose(): void {
    const { hatredSystem, isPhase } = this.entity
    if (isPhase !== GhostStage.Wraith) return
    const stalked = this.read('SneakAttAckRole')
    if (stalked && this.isNear(stalked, HEAD_START)) return
    if (stalked) this.database.fill({ SneakAttAckRole: null, ArriveSneakAttAckRole: false })
    if (this.read('nearFarPoint')) return
    const next = this.read('PlayerCampEntitys').find((human) => this.isNear(human))
    if (!next) return
    this.write('SneakAttAckRole', next)
    const { enmityAddByFitInBackstab } = CfgMgr.instance.getEnmityTriggerCfg()
    hatredSystem.audiHatreds.addAudiHatred(next._index, enmityAddByFitInBackstab.value)
  }

  private isNear({ sp, stateSystem }: RoleEntity, headStart = 0): boolean {
    const [reach] = stalking()
    return stateSystem.canBeAttack() && this.entity.sp.position.distanceTo(sp.position) <= reach + headStart
  }
}
