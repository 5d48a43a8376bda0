import { hudStates } from './hud'
import { menuStates } from './menus'

/** Something that a player may see, brought about as the game itself does it. */
export interface State {
  readonly name: string
  show(): void
  /** Happens once what `show` began has come to rest. */
  act?(): void
  /** Ms from then on until it is to be looked at. */
  readonly ms?: number
}

const REST_MS = 3500
const LOOK_MS = 700

/** Everything that is pictured, tried and shown in the gallery. Whatever else has a face is a further list here. */
export const states: readonly State[] = [...menuStates, ...hudStates]

/** Brings a state to the moment in which it is to be looked at. `run` lets game time pass. */
export async function reach({ show, act, ms = LOOK_MS }: State, run: (ms: number) => unknown): Promise<void> {
  show()
  await run(REST_MS)
  act?.()
  await run(ms)
}
