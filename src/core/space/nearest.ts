type Point = { readonly x: number; readonly y: number; readonly z: number }

export function distanceSquared(
  { x, y, z }: Point,
  [toX, toY, toZ]: readonly [number, number, number],
): number {
  return (toX - x) ** 2 + (toY - y) ** 2 + (toZ - z) ** 2
}

/** The index for which `measure` is least, the first of equals; -1 when it is endless for all. */
export function nearest(indices: readonly number[], measure: (index: number) => number): number {
  let least = Number.POSITIVE_INFINITY
  let found = -1
  for (const index of indices) {
    const value = measure(index)
    if (value >= least) continue
    least = value
    found = index
  }
  return found
}
