import { BTChoice } from '../framework/BTChoice'

/** The hidden wraith follows somebody whom it hates until he is down or out, or until it hates nobody any more. */
export class WhomToFollow extends BTChoice {
  protected override choose(): void {
    const { hatredSystem } = this.entity
    const hated = hatredSystem.targets.filter((_, i) => hatredSystem.getTotalHatredByIndex(i) > 0)
    if (hated.length > 0 && this.read('FollowRole')?.stateSystem.canBeAttack()) return
    this.write('FollowRole', hated.find(({ stateSystem }) => stateSystem.canBeAttack()) ?? null)
  }
}
