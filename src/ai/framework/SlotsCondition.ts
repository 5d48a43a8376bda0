import type { Slots } from '../../core/names/Slots'
import type { BTDatabase } from './BTDatabase'
import { BTPrecondition } from './BTPrecondition'

/** For each slot whether it must hold something; null, false and what was never filled are nothing. */
type Wanted = Partial<Record<keyof Slots, boolean>>

/** Orders and targets stand on the blackboard, or do not. */
export class SlotsCondition extends BTPrecondition {
  private readonly slots: readonly [name: keyof Slots, isFilled: boolean][]
  private ids: readonly number[] = []

  constructor(wanted: Wanted) {
    super()
    this.slots = Object.entries(wanted) as [keyof Slots, boolean][]
  }

  override activate(database: BTDatabase): void {
    super.activate(database)
    this.ids = this.slots.map(([name]) => database.getDataId(name))
  }

  override check(): boolean {
    return this.slots.every(([, isFilled], i) => {
      return Boolean(this.database.getDataById(this.ids[i] as number)) === isFilled
    })
  }
}

/** The same under a name of its own. */
export function slotsCondition(wanted: Wanted): new () => SlotsCondition {
  return class extends SlotsCondition {
    constructor() {
      super(wanted)
    }
  }
}
