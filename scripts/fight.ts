// In the town, without a screen, everybody uses every skill on everybody else, and one line of JSON says what became
// of it: `npm run fight -- --seed 1 --seconds 600`. All figures between `skills` and the ticks should be 0.
import { parseArgs } from 'node:util'
import { TICK_MS } from '../src/engine/GameTimer'
import { run } from '../src/engine/node/startNode'
import { spreadOf } from '../tests/bench/measure'
import { Fight } from '../tests/fight/Fight'
import { openMap } from '../tests/maps'
import { startRules } from '../tests/roles'
import { makeContent } from './content/makeContent'

const { values } = parseArgs({
  options: {
    seed: { type: 'string', default: '1' },
    seconds: { type: 'string', default: '600' },
    fights: { type: 'string', default: '1' },
  },
})
const first = Number(values.seed)

if ((await makeContent()) > 0) throw new Error('the old tables would be played: mend content/ first')
await startRules()
for (let seed = first; seed < first + Number(values.fights); seed++) {
  await openMap(101)
  const fight = await Fight.begin(seed)
  const times: number[] = []
  for (let ms = 0; ms < Number(values.seconds) * 1000; ms += TICK_MS) {
    const start = performance.now()
    await run(TICK_MS)
    times.push(performance.now() - start)
    fight.update()
  }
  if (fight.log.mute.length > 0) console.warn(`Nobody saw or heard ${fight.log.mute.join(', ')}`)
  const { median, p99 } = spreadOf(times)
  console.log(JSON.stringify({ seed, ...fight.end(), tickMsMedian: median, tickMsP99: p99 }))
}
