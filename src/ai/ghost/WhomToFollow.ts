import type { RoleEntity } from '../../entity/role/RoleEntity'
import { BTChoice } from '../framework/BTChoice'

/** The hidden wraith follows somebody whom it hates, for as long as it does. */
export class WhomToFollow extends BTChoice {
  protected override choose(): void {
    const followed = this.read('FollowRole')
    if (followed && this.mayFollow(followed)) return
    this.write('FollowRole', this.read('PlayerCampEntitys').find((human) => this.mayFollow(human)) ?? null)
  }

  private mayFollow({ _index, stateSystem }: RoleEntity): boolean {
    return stateSystem.canBeAttack() && this.entity.hatredSystem.getTotalHatredByIndex(_index) > 0
  }
}
