import type { SizeTable } from '../display/SizeTable'
import { engine } from '../engine'
import { FramePacer } from '../FramePacer'
import { TICK_MS } from '../GameTimer'
import { Runtime } from '../Runtime'
import type { PrefabTable } from '../scene/PrefabTable'
import { NodeHost, type NodeOptions, readTable } from './NodeHost'

export type NodeRuntime = Runtime & { readonly host: NodeHost }

/** Starts the engine without a screen. A start before it leaves nothing behind. */
export function startNode(options: NodeOptions = {}): NodeRuntime {
  const host = new NodeHost(options)
  const runtime = new Runtime(host) as NodeRuntime
  // A file that is missing here will be missing when it is tried again.
  runtime.loader.retryNum = 0
  const { pictures = {}, fonts = {} } = readTable<Partial<SizeTable>>('sizes.json')
  runtime.pictures.setTable(pictures)
  runtime.fonts.setTables(fonts)
  runtime.prefabs.setTable(readTable<PrefabTable>('prefabs.json'))
  return runtime
}

/** Lets game time pass, as fast as the machine can. Throws what went wrong in it. */
export async function run(ms: number): Promise<void> {
  const runtime = running()
  for (let ticks = ticksIn(ms); ticks > 0; ticks--) await tick(runtime)
}

/** Lets game time pass until the condition holds; throws when it does not within `maxMs`. */
export async function runUntil(condition: () => unknown, maxMs = 60_000): Promise<void> {
  const runtime = running()
  for (let ticks = ticksIn(maxMs); !condition(); ticks--) {
    if (ticks <= 0) throw new Error(`After ${maxMs} ms of game time this does not hold: ${condition}`)
    await tick(runtime)
  }
}

/**
 * The same with a screen that draws so many frames a second. `draw` runs while all nodes stand in the
 * poses that are seen.
 */
export async function runDrawn(ms: number, framesASecond: number, draw: () => void): Promise<void> {
  const runtime = running()
  const pacer = new FramePacer()
  let left = ticksIn(ms)
  for (let frame = 0; left > 0; frame++) {
    const due = Math.min(left, pacer.ticksFor((frame * 1000) / framesASecond))
    for (let ticks = due; ticks > 0; ticks--) await tick(runtime)
    left -= due
    runtime.poses.blend(pacer.blend)
    draw()
    runtime.poses.restore()
  }
}

function running(): NodeRuntime {
  if (!(engine?.host instanceof NodeHost)) throw new Error('Call startNode first')
  return engine as NodeRuntime
}

const ticksIn = (ms: number) => Math.ceil(ms / TICK_MS)

async function tick(runtime: NodeRuntime): Promise<void> {
  if (runtime !== engine) throw new Error('The game was started anew while this was still running')
  runtime.host.passTick()
  runtime.wall.poll()
  runtime.step()
  // Everything that waits for a promise goes on before the next tick.
  await new Promise((resolve) => setImmediate(resolve))
  throwErrors(runtime)
}

/** Throws what callbacks threw since the last time. */
export function throwErrors({ host }: NodeRuntime): void {
  const errors = host.takeErrors()
  if (errors.length === 1) throw errors[0]
  if (errors.length > 1) throw new AggregateError(errors, errors.join('\n'))
}
