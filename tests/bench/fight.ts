/*
 * Times a tick of the same fight twice, in peace and in battle, each on a newly opened map.
 * Updating the fight and passing the time happen between the measured calls.
 */
import { TICK_MS } from '../../src/engine/GameTimer'
import { run } from '../../src/engine/node/startNode'
import { Fight } from '../fight/Fight'
import { openMap } from '../maps'
import { startRules } from '../roles'
import { measure } from './measure'

const runtime = await startRules()
for (const isPeace of [true, false]) {
  await openMap(101)
  const fight = await Fight.begin(1, { smallGhosts: 3, isPeace })
  await measure(`tick of nine roles that ${isPeace ? 'stand' : 'fight'}`, () => runtime.step(), {
    rounds: 20_000,
    between: () => {
      if (!isPeace) fight.update()
      return run(TICK_MS)
    },
  })
  fight.end()
}
