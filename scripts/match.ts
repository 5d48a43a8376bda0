// Plays matches without a screen, bots on every side, as fast as the machine can, and prints what became of each
// as one line of JSON: `npm run match -- --mode hider --seed 1 --matches 50`. They follow each other in one run of
// the game, as they do for a player.
import { parseArgs } from 'node:util'
import { TICK_MS } from '../src/engine/GameTimer'
import { run } from '../src/engine/node/startNode'
import { MatchWatch } from '../tests/match/MatchWatch'
import { type Match, MODES, type Mode, playMatch } from '../tests/match/playMatch'

const { values } = parseArgs({
  options: {
    mode: { type: 'string', default: 'hider' },
    seed: { type: 'string', default: '1' },
    matches: { type: 'string', default: '1' },
    seconds: { type: 'string', default: '3600' },
  },
})
const mode = values.mode as Mode
if (!(mode in MODES)) throw new Error(`--mode is one of ${Object.keys(MODES).join(', ')}`)
const first = Number(values.seed)
const longest = Number(values.seconds)

let errors = 0
const onError = (error: unknown) => {
  errors++
  console.error(error)
}

let match: Match | undefined
for (let seed = first; seed < first + Number(values.matches); seed++) {
  errors = 0
  const options = { mode, seed, isPlayed: false }
  if (match) await match.begin(options)
  else match = await playMatch({ ...options, onError })
  const watch = new MatchWatch()
  const times: number[] = []
  while (!match.isOver && watch.seconds < longest) {
    const start = performance.now()
    await run(TICK_MS)
    times.push(performance.now() - start)
    watch.update()
  }
  const { roles, seconds, course } = watch
  const result = match.isOver ? await match.result() : { winner: null, ending: null }
  if (!match.isOver) process.exitCode = 1
  const total = times.reduce((sum, ms) => sum + ms, 0)
  times.sort((a, b) => a - b)
  const at = (share: number) => Number((times[Math.floor(times.length * share)] ?? 0).toPrecision(3))
  console.log(
    JSON.stringify({
      mode,
      seed,
      ...result,
      seconds,
      course,
      roles,
      errors,
      tickMsMedian: at(0.5),
      tickMsP99: at(0.99),
      timesRealTime: Math.round((times.length * TICK_MS) / total),
    }),
  )
  match.leave()
}
