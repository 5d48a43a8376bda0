// Plays matches without a screen, as fast as the machine can, and prints what became of each as one line of JSON:
// `npm run match -- --mode hider --seed 1 --matches 50`. They follow each other in one run of the game, as they do
// for a player. Bots play every role; with `--player reads` or `--player strays` somebody plays who knows only what
// the screen shows, as always in the tutorial, and with `--player idles` one who does nothing. With `--first 3` each
// seed is somebody else who has just done the tutorial and plays so many matches. With several sizes, as
// `--size 1000x750,1800x750`, the window takes them in turn.
import { parseArgs } from 'node:util'
import { Chance } from '../src/engine/Chance'
import { engine } from '../src/engine/engine'
import { TICK_MS } from '../src/engine/GameTimer'
import { run } from '../src/engine/node/startNode'
import { spreadOf } from '../tests/bench/measure'
import { MatchWatch } from '../tests/match/MatchWatch'
import { type Match, MODES, type Mode, newcomer, playMatch } from '../tests/match/playMatch'
import { ScreenPlayer } from '../tests/match/ScreenPlayer'
import { StrayingPlayer } from '../tests/match/StrayingPlayer'
import { makeContent } from './content/makeContent'

/** So long the window keeps one of its sizes. */
const WINDOW_SECONDS = 5

const { values } = parseArgs({
  options: {
    mode: { type: 'string', default: 'hider' },
    seed: { type: 'string', default: '1' },
    matches: { type: 'string', default: '1' },
    seconds: { type: 'string', default: '3600' },
    player: { type: 'string' },
    first: { type: 'string' },
    size: { type: 'string', default: '1334x750' },
  },
})
const mode = values.mode as Mode
if (!(mode in MODES)) throw new Error(`--mode is one of ${Object.keys(MODES).join(', ')}`)
const PLAYERS = { reads: ScreenPlayer, strays: StrayingPlayer, idles: null } as const
const kind = (values.player ?? (mode === 'guide' ? 'reads' : undefined)) as keyof typeof PLAYERS | undefined
if (kind && !(kind in PLAYERS)) throw new Error(`--player is one of ${Object.keys(PLAYERS).join(', ')}`)
const first = Number(values.seed)
const longest = Number(values.seconds)
const sizes = values.size.split(',').map((size) => size.split('x').map(Number) as [number, number])

let errors = 0
const onError = (error: unknown) => {
  errors++
  console.error(error)
}

if ((await makeContent()) > 0) throw new Error('the old tables would be played: mend content/ first')
let match: Match | undefined
const inRow = Number(values.first ?? 1)
for (let i = 0; i < Number(values.matches) * inRow; i++) {
  errors = 0
  const seed = first + i
  const number = i % inRow
  const career = values.first ? { profile: newcomer(mode), goesOn: number > 0 } : {}
  const options = { mode, seed, isPlayed: kind !== undefined, ...career }
  if (match) await match.begin(options)
  else match = await playMatch({ ...options, onError })
  const watch = new MatchWatch()
  const Player = kind && PLAYERS[kind]
  const player = Player ? new Player(engine, new Chance(seed)) : null
  const times: number[] = []
  while (!match.isOver && watch.seconds < longest) {
    const size = sizes[Math.floor(watch.seconds / WINDOW_SECONDS) % sizes.length]
    if (size) engine.stage.resize(...size)
    const start = performance.now()
    player?.act()
    await run(TICK_MS)
    times.push(performance.now() - start)
    watch.update()
  }
  const { roles, seconds, course, deeds, fights, texts } = watch
  const result = match.isOver ? await match.result() : { winner: null, ending: null }
  if (!match.isOver) process.exitCode = 1
  const total = times.reduce((sum, ms) => sum + ms, 0)
  const { median, p99 } = spreadOf(times)
  console.log(
    JSON.stringify({
      mode,
      seed,
      ...(values.first && { number: number + 1 }),
      ...result,
      seconds,
      ...(player && { silent: player.silent / 1000 }),
      course,
      roles,
      deeds,
      fights,
      texts,
      errors,
      tickMsMedian: median,
      tickMsP99: p99,
      timesRealTime: Math.round((times.length * TICK_MS) / total),
    }),
  )
  if (match.isOver && values.first) match.goOn()
  match.leave()
}
