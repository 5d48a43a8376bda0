import type { Holding, Owner, Owners } from './Owners'

/**
 * Steps of the promise queue that a sequence gets before the next one goes on. It needs one to leave its
 * `await`, and one more for every async function that returns on the way to its next wait.
 */
const TURNS = 8

interface Wait extends Holding {
  owner: Owner
  goOn: () => void
}

/**
 * Lets sequences go on whose waits are over: after the tick, and one after the other, so that none goes on
 * once its owner was cleared, be it later in the same tick or by a sequence before it.
 */
export class Waits {
  private over: Wait[] = []

  constructor(private readonly owners: Owners) {}

  /** `resolve` of a promise that a sequence of `owner` awaits. */
  settle(owner: Owner, resolve: () => void): void {
    const wait: Wait = {
      owner,
      goOn: resolve,
      end: () => {
        wait.goOn = () => {}
      },
    }
    this.owners.hold(owner, wait)
    if (this.over.push(wait) === 1) this.letGoOn()
  }

  private async letGoOn(): Promise<void> {
    await null
    for (const wait of this.over) {
      this.owners.drop(wait.owner, wait)
      wait.goOn()
      for (let turn = 0; turn < TURNS; turn++) await null
    }
    this.over = []
  }
}
