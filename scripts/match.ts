// Plays a match without a screen, as fast as the machine can, and prints what became of it as one line of JSON:
// `npm run match -- --seed 1 --seconds 600`.
import { parseArgs } from 'node:util'
import { TICK_MS } from '../src/engine/GameTimer'
import { run } from '../src/engine/node/startNode'
import { startMatch } from '../tests/match/startMatch'
import { WalkCheck } from '../tests/match/WalkCheck'

const { values } = parseArgs({
  options: { seed: { type: 'string', default: '1' }, seconds: { type: 'string', default: '600' } },
})
const seed = Number(values.seed)
const seconds = Number(values.seconds)

await startMatch(seed)
const check = new WalkCheck()
const times: number[] = []
for (let tick = 0; tick * TICK_MS < seconds * 1000; tick++) {
  const start = performance.now()
  await run(TICK_MS)
  times.push(performance.now() - start)
  check.look()
}

const total = times.reduce((sum, ms) => sum + ms, 0)
times.sort((a, b) => a - b)
const at = (share: number) => Number((times[Math.floor(times.length * share)] ?? 0).toPrecision(3))
console.log(
  JSON.stringify({
    seed,
    seconds,
    tickMsMedian: at(0.5),
    tickMsP99: at(0.99),
    timesRealTime: Math.round((seconds * 1000) / total),
    roles: check.roles,
  }),
)
