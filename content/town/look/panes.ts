/** Pictures that are set into walls, all on one sheet: left, top, width and height in its pixels. */
export const SHEET = { width: 2048, height: 1400 } as const

const row = (left: number, top: number, width: number, height: number, count: number) =>
  Array.from({ length: count }, (_, i) => [left + i * (width + 4), top, width, height] as const)

export type Region = readonly [left: number, top: number, width: number, height: number]

export const PANES = {
  /** Windows of wood and paper; light shines through what is pale. */
  window: row(2, 2, 180, 180, 8),
  /** Leaves of doors: lattice above, boards below. */
  leaf: row(2, 188, 108, 440, 6),
  /** The two halves of a house's door. */
  door: row(676, 188, 112, 400, 4),
  couplet: row(1140, 188, 46, 300, 6),
  /** Boards over doors, with a name in gold. */
  board: row(2, 634, 270, 76, 7),
  /** Cloth that says what is sold. */
  cloth: row(1444, 188, 116, 260, 5),
  /** What stands in a lit shop. */
  shop: row(2, 716, 400, 240, 3),
  shutters: row(1214, 716, 400, 240, 1),
  scroll: row(1618, 716, 170, 270, 2),
  grille: row(1476, 2, 180, 152, 3),
  charm: row(1444, 454, 44, 130, 4),
  /** Half of a lantern's paper, white and red. */
  lantern: row(1140, 494, 136, 136, 2),
  /** What years do to whitewash. The wall gives its own colour to what is white, which is all of their rims. */
  wall: Array.from({ length: 6 }, (_, i) => [12 + i * 340, 1020, 324, 368] as const),
  /** Black lacquer, from the frame of a door. */
  lacquer: [[690, 456, 4, 4]],
} satisfies Record<string, Region[]>
export type Pane = keyof typeof PANES
