import { GhostStage } from '../../core/names/MatchEnums'
import { setTarget } from '../../entity/memory/claims'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { BTChoice } from '../framework/BTChoice'
import { POSSESSION_COST } from './possession'

/** A bot boss takes over the first human who lies on the ground, as soon as it can pay. */
export function choosePossession({ bttree, gameInfo, isEvolve, isPhase }: RoleEntity): void {
  if (isPhase === GhostStage.Wraith || isEvolve || gameInfo.soakUpNum < POSSESSION_COST) return
  if (bttree.database.getDataByName('ChangeRole')) return
  const target = GameMgr.instance.playerCampEntitys.find(({ stateSystem }) => stateSystem.isFall)
  if (target) bttree.database.setData('ChangeRole', target)
}

/** Who has got up is left alone. */
export class LeaveWhoStands extends BTChoice {
  protected override choose(): void {
    if (!this.read('ChangeRole')?.stateSystem.isFall) setTarget(this.entity, 'ChangeRole', null)
  }
}
