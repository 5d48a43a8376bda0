const from = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i)

/** Skills that are felt: those of humans by ghosts... */
export const hits = {
  repels: from(301, 305),
  instruments: from(4001, 4014),
  attacks: from(5001, 5005),
  /** ...and those of ghosts by humans. */
  ghosts: [200101, 200201, 300201, 8002],
} as const

/** With which ghosts take life from afar. */
export const DRAINS = [6001, 6002] as const
