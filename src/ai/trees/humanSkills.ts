/** Counts from the first id to the last. */
const ids = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i)

export const REPELS = ids(301, 305)
export const INSTRUMENTS = ids(4001, 4014)
export const STRIKES = ids(5001, 5005)
/** Props that a human brings into the match, and the potion. */
export const CARRIED = [9001, 30101, 317, 30201, 315, 30105]

/** What all humans feel: the blows of the boss in its forms. */
export const HITS = [200201, 300201, 8002]
