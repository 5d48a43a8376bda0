import { TICK_MS } from '../../src/engine/GameTimer'
import { run, startNode } from '../../src/engine/node/startNode'
import { measure } from './measure'

const runtime = startNode()
const tick = () => runtime.step()
// Sequences go on between ticks, as they do in play.
const between = () => run(TICK_MS)

await measure('empty tick', tick, { between })

let calls = 0
for (let i = 0; i < 1000; i++) runtime.timer.loop(1 + (i % 500), {}, () => calls++)
await measure('tick with 1,000 timers', tick, { between })
