import { priceOfNextForm } from '../../combat/priceOfNextForm'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { isAlive, nextSkinOf } from './EvolveAction'

/** The boss takes its next form, or has begun to. A bot does so as soon as it can pay, the player's on order. */
export class CanEvolveCondition extends BTEntityPrecondition {
  override check(): boolean {
    const { entity } = this
    if (entity.isEvolve) return true
    if (!isAlive(entity) || !nextSkinOf(entity)) return false
    const canPay = entity.gameInfo.soakUpNum >= priceOfNextForm(entity)
    return this.read('IsStartUpGrade') || (!entity.isMainRole && canPay)
  }
}
