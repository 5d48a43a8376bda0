import { engine } from '../../../engine/engine'

const STEP_MS = 30

/** Counts up from one value to another, one at a time; `show` also gets the first value and the last. */
export function climb(
  owner: object,
  [from, to]: readonly [number, number],
  show: (value: number) => void,
): void {
  let value = from
  show(value)
  const step = () => {
    if (value >= to) return
    value = Math.min(to, value + 1)
    show(value)
    engine.timer.once(STEP_MS, owner, step)
  }
  engine.timer.once(STEP_MS, owner, step)
}
