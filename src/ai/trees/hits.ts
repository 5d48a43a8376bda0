const from = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i)

/** Skills of humans to which ghosts react. */
export const hits = {
  repels: from(301, 305),
  instruments: from(4001, 4014),
  attacks: from(5001, 5005),
} as const
