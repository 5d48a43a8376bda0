interface Options {
  /** Measured runs. */
  rounds?: number
  /** Calls in one run; the figure is for a single call. Needed where one call takes less than 0.01 ms. */
  calls?: number
  /** What must happen between two runs without being measured. */
  between?: () => unknown
}

/** Of times in ms: the median, and what one in a hundred exceeds. */
export function spreadOf(times: readonly number[]): { median: number; p99: number } {
  const sorted = [...times].sort((a, b) => a - b)
  const at = (share: number) =>
    Number((sorted[Math.floor(sorted.length * share)] ?? Number.NaN).toPrecision(3))
  return { median: at(0.5), p99: at(0.99) }
}

/** Measures how long `call` takes and prints the figure as one line of JSON. */
export async function measure(name: string, call: () => unknown, options: Options = {}): Promise<void> {
  const { rounds = 2000, calls = 1, between } = options
  const times: number[] = []
  // The first quarter warms the code up.
  for (let round = -rounds / 4; round < rounds; round++) {
    const start = performance.now()
    for (let i = 0; i < calls; i++) call()
    const time = (performance.now() - start) / calls
    if (round >= 0) times.push(time)
    if (between) await between()
  }
  console.log(JSON.stringify({ name, ...spreadOf(times), unit: 'ms' }))
}
