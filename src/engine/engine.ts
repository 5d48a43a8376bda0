import type { Runtime } from './Runtime'

/** The running engine. Start-up sets it; starting again replaces it. */
export let engine: Runtime

export function setEngine(runtime: Runtime): void {
  engine = runtime
}
