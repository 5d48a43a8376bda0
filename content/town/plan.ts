/** Sides of a cell; north is -z. */
export type Side = 'N' | 'E' | 'S' | 'W'

/**
 * The ground storey, one character for a cell of 2.5 by 2.5 units; north is up, east is right.
 *
 *   #  houses      .  street      ,  garden      ~  water      =  bridge
 *   a-z  a walled court (v is taken); in capitals, the hall that opens onto it
 *   ^ v < >  stairs to the upper storey, pointing up
 */
export const GROUND = [
  '#####################~~######################',
  '#uuuuUU##tttTT##wwww#~~#rrrr##..###..##sssss#',
  '#uuuuUU##tttTT##wwww.~~.rrRR#...###...#sssss#',
  '#uuuuUU#.tttTT.#wwWW.~~.rrRR#.........#ssSSS#',
  '#uuuuu...ttt##..wwWW.==.rrrr...........ssSSS#',
  '##uu##..####...#####.~~.####...........sss###',
  '#......##.......###..~~..#....,,,......##...#',
  '#.##.###..###.#.....#~~.###.#.,,,..###.##.#.#',
  '#.##......###.##.####~~...#.##....####....#.#',
  '#....####......#.#...~~##.#....##..#...##...#',
  '##.#.####.,,,..#.....==...####.>>#...#.###.##',
  '##.#.##...,,,.###.##.~~.#......####.##^....##',
  '#..#......,,,..##.##.~~.#.###.......##^.....#',
  '#.###.#........#.....~~...###...###.........#',
  '#.....#...####...###.~~.........######.##...~',
  '~~~~=~~~~~~~~~=~~~~~~~~~~~~~=~~~~~~~~~=~~~~~~',
  '~~~~=~~~~~~~~~=~~~~~~~~~~~~~=~~~~~~~~~=~~~~~~',
  '~~~~=~~~~~~~~~=~~~~~~~~~~~~~=~~~~~~~~~=~~~~~~',
  '#......###......~~....###......####.......~~~',
  '#.###...#####...~~.##.....####......##.##.~~~',
  '#.#kkkk.#mmmm...~~.##.###.#ee..####.##.##.~~~',
  '#..kkkk.#mmmm...==....###..eeee#ffff......~~~',
  '##.kkKK..mmMM.##~~##.......eeEE#ffff.####.~~~',
  '#..kkKK.#mmMM.##~~##.####.#eeEE#ffFF.####.~~~',
  '#.####..#####...~~...####.#####.ffFF......~~~',
  '#......##.......~~.##............###..##..~~~',
  '##.##.....#####.~~.##.###.,,,,.#.....###..~~~',
  '#..##.,,,.#####.~~.......#,,,,.#.>>#.#<<..~~~',
  '#.###.,,,.......==.#####.#,,,,...###......~~~',
  '#.....,,,.##.##.~~.#####.#.....#.....####.~~~',
  '###.#.....##.##.~~.......##.####.##.#####.~~~',
  '#...####........~~##.gggg##.#......#......~~~',
  '#.#........####.~~...gggg...#.###..#.##...~~~',
  '#.#.>>##...#lll.~~...ggGG.###.###.........~~~',
  '#...####...#lll.~~...ggGG..........###....~~~',
  '##.........lllL.==...####.##.#####.###....~~~',
  '#....##<<.##LLL#~~.#......##.#####........~~~',
  '#.........##LLL#~~.#.####......#...####...~~~',
  '#.##.##........#~~...#hhhhh###...#.####.#.~~~',
  '#.##.##...###...~~...#hhhhh......#......#.~~~',
  '#......##.###...~~...#hhHHH..###...##......~~',
  '##.###....#.....==....hhHHH..###.####.....~~~',
  '#......##...###.~~.#.####........##.......~~~',
  '################~~########################~~~',
]

/** Floors of the upper storey: row, first column, last column. */
export const UPPER: [row: number, from: number, to: number][] = [
  [9, 31, 33],
  [10, 33, 38],
  [11, 33, 34],
  [26, 37, 39],
  [27, 35, 37],
  [28, 33, 35],
  [33, 6, 7],
  [34, 4, 7],
  [35, 6, 6],
  [36, 5, 6],
]

export const isUpperCell = (column: number, row: number) =>
  UPPER.some(([r, from, to]) => r === row && column >= from && column <= to)

export interface Opening {
  column: number
  row: number
  side: Side
  /** Number of the gate that stands in it; an opening without one is a moon gate. */
  gate?: number
}

/** Ways through the walls of the courts. */
export const OPENINGS: Opening[] = [
  { column: 15, row: 4, side: 'E', gate: 1 },
  { column: 8, row: 4, side: 'E', gate: 2 },
  { column: 3, row: 6, side: 'N', gate: 3 },
  { column: 38, row: 4, side: 'E', gate: 4 },
  { column: 28, row: 4, side: 'W', gate: 5 },
  { column: 8, row: 22, side: 'E', gate: 6 },
  { column: 10, row: 35, side: 'E', gate: 7 },
  { column: 7, row: 21, side: 'W', gate: 8 },
  { column: 27, row: 39, side: 'W', gate: 9 },
  { column: 20, row: 32, side: 'E', gate: 10 },
  { column: 36, row: 21, side: 'W', gate: 11 },
  { column: 26, row: 21, side: 'E', gate: 12 },

  { column: 20, row: 3, side: 'W' },
  { column: 14, row: 3, side: 'W' },
  { column: 6, row: 4, side: 'W' },
  { column: 41, row: 6, side: 'N' },
  { column: 23, row: 3, side: 'E' },
  { column: 13, row: 21, side: 'W' },
  { column: 15, row: 33, side: 'W' },
  { column: 2, row: 21, side: 'E' },
  { column: 21, row: 41, side: 'E' },
  { column: 25, row: 32, side: 'W' },
  { column: 31, row: 24, side: 'E' },
  { column: 29, row: 20, side: 'W' },
]

type CellRect = [column: number, row: number, lastColumn: number, lastRow: number]

/** Where the boxes of each area stand. Courts belong to the area of their gate; the rest are streets. */
export const AREAS: Record<number, { court?: string; upper?: true; streets?: CellRect[] }> = {
  1: { streets: [[33, 31, 41, 37]] },
  2: { streets: [[34, 38, 42, 42]] },
  3: { streets: [[25, 25, 32, 31]] },
  4: { streets: [[18, 33, 32, 42]] },
  5: { court: 'e' },
  6: { court: 'f' },
  7: { court: 'g' },
  8: { court: 'h' },
  9: { streets: [[18, 25, 24, 32]] },
  10: { court: 'k' },
  11: { court: 'l' },
  12: { streets: [[0, 24, 9, 31]] },
  13: { court: 'm' },
  14: { streets: [[9, 24, 15, 32]] },
  15: { streets: [[0, 32, 8, 35]] },
  16: { streets: [[8, 32, 11, 39]] },
  17: { streets: [[12, 18, 15, 24]] },
  18: { court: 'r' },
  19: { court: 's' },
  20: { streets: [[23, 1, 44, 14]] },
  21: { court: 'u' },
  22: { court: 't' },
  23: { court: 'w' },
  24: { streets: [[0, 5, 20, 14]] },
  25: { upper: true, streets: [[4, 33, 7, 36]] },
  26: { streets: [[0, 36, 7, 42]] },
  27: { streets: [[8, 38, 15, 42]] },
  28: { streets: [[18, 18, 25, 24]] },
  29: { streets: [[26, 18, 35, 25]] },
  30: { streets: [[36, 18, 41, 30]] },
  31: { upper: true, streets: [[31, 9, 38, 11]] },
}

export type ThingKind =
  | 'camphor'
  | 'plum'
  | 'bamboo'
  | 'screen'
  | 'cloths'
  | 'well'
  | 'stall'
  | 'jars'
  | 'vat'
  | 'lion'
  | 'cart'
  | 'stones'
  | 'arch'

/** The arch through which all who land walk into the town: its posts. The outer ones stand at the edge of the ground. */
export const ARCH = { columns: [39.08, 40, 41, 41.95], row: 33.05 } as const

/**
 * What stands in the open and is walked around: its middle in columns and rows, and quarter turns to the left.
 * They break the view over squares and give cover.
 */
export const THINGS: [kind: ThingKind, column: number, row: number, turn?: number][] = [
  // The great square: a stage in the north, the old tree in the south.
  ['camphor', 31.5, 7.1],
  ['screen', 33.5, 5.2],
  ['stall', 30, 3.6, 1],
  ['stall', 37.2, 5.6, 1],
  ['cart', 36.4, 2.2],
  ['lion', 30.4, 5.6],
  ['lion', 36.6, 3.9],
  ['jars', 30.2, 1.5],

  // The garden in the north-west, around a tree with red ribbons.
  ['camphor', 11.5, 11.6],
  ['stones', 13.4, 10.4],
  ['vat', 10.4, 13.4],

  // The dyers' yard.
  ['cloths', 27.3, 27.1],
  ['cloths', 28.6, 28.3],
  ['vat', 29.4, 26.5],
  ['vat', 26.4, 28.5],

  // The garden in the south-west.
  ['plum', 7.5, 28.4],
  ['bamboo', 6.4, 27.5],
  ['stones', 8.5, 29.4],
  ['well', 8.4, 27.4],

  // The landing behind its arch, and the yard south of it.
  ['arch', ARCH.columns[1], ARCH.row],
  ['arch', ARCH.columns[2], ARCH.row],
  ['jars', 38.5, 34.5],
  ['cart', 40.4, 39.6],
  ['stones', 37.5, 42.2],

  // Courts.
  ['vat', 3, 2.4],
  ['plum', 2.2, 4.2],
  ['bamboo', 10.4, 1.6],
  ['well', 17, 2.2],
  ['plum', 25.4, 2.1],
  ['vat', 41, 2.2],
  ['bamboo', 40.4, 4.6],
  ['plum', 4.5, 20.6],
  ['vat', 10.5, 21.2],
  ['stones', 13, 34.2],
  ['plum', 28.6, 21.6],
  ['well', 33.6, 22.4],
  ['bamboo', 22.3, 33.6],
  ['vat', 24, 39.4],
  ['plum', 23.2, 41.2],
]

/** Houses that are something else: cells from the upper left to the lower right. */
export const LANDMARKS: [
  kind: 'stage' | 'pagoda',
  column: number,
  row: number,
  lastColumn: number,
  lastRow: number,
][] = [
  ['stage', 32, 1, 34, 2],
  ['pagoda', 21, 28, 23, 29],
]

/** Fronts of houses that are seen in moments that count; chance decides on the others. */
export const FRONTS: Record<string, 'plain' | 'window' | 'grille' | 'doors' | 'entrance' | 'shop'> = {
  '40,38,N': 'entrance',
  '38,37,N': 'doors',
  '37,37,N': 'window',
  '38,33,E': 'doors',
  '38,32,E': 'shop',
  '40,23,S': 'entrance',
}

/** Boats, in columns and rows, with their direction in degrees. */
export const BOATS: [column: number, row: number, angle: number][] = [
  [43.1, 35.2, 92],
  [43.4, 37.4, 80],
  [44.2, 31, 120],
  [43.2, 27.5, 95],
  [8, 15.4, 4],
  [11.2, 17.4, 176],
  [19.5, 15.6, 10],
  [25, 17.3, 2],
  [33, 15.5, 174],
  [41.5, 16.4, 20],
  [22.5, 2.2, 92],
  [21.6, 12, 88],
  [16.6, 24.6, 86],
  [17.4, 32, 94],
  [16.6, 38.4, 90],
]

/** The quarter of the first match, with the landing: first and last column and row. */
const GUIDE_QUARTER = { from: [33, 31], to: [42, 42] } as const

export const isInGuideQuarter = (column: number, row: number): boolean =>
  column >= GUIDE_QUARTER.from[0] &&
  column <= GUIDE_QUARTER.to[0] &&
  row >= GUIDE_QUARTER.from[1] &&
  row <= GUIDE_QUARTER.to[1]
