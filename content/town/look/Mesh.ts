import type { Side } from '../plan'
import type { Colour } from './colour'
import { PANES, type Pane, type Region, SHEET } from './panes'

/**
 * What hangs free shrinks before a camera, toward its middle. This gloss marks it; its colours, which it does not
 * need, tell the way there: 0 to 1 for -0.5 to 0.5 units.
 */
const SMALL = 14 / 15

/** Trunks and poles that a camera may come near to: they fade before it, like leaves, but do not move. */
export const POLE = { material: 'leaves', gloss: 1 } as const

/** A place in the plan with its height. */
export type Spot = readonly [x: number, y: number, z: number]

/** What the game treats alike; see the README of the town. */
type Material = 'town' | 'panes' | 'leaves' | 'water'

export interface Look {
  /** Light of its own, in place of the light that falls on it. */
  shines?: boolean
  material?: Material
  /** How wet or polished, 0 to 1: it mirrors the sky at a flat angle. Of a picture: how brightly it is lit from behind. */
  gloss?: number
  /** The part of the sheet that it shows. */
  picture?: Region
  /** A picture that is the wall itself and does not hang on one. */
  isWall?: boolean
  /** Bright on both sides, like paper and leaves. */
  thin?: boolean
  /** Hangs around this place, where it would cover the eyes of who comes near: see `SMALL`. Only of pictures that shine. */
  around?: Spot
  /** Only there for who is near, or only for who is far and needs less of it. */
  seen?: 'near' | 'far'
}

interface Sheet {
  corners: readonly [Spot, Spot, Spot, Spot]
  size: number
  colour: Colour | ((along: number, up: number) => Colour)
  look: Look
}

/** Triangles in the plan's coordinates, before light falls on them. */
export class Mesh {
  readonly places: number[] = []
  readonly colours: number[] = []
  /** One a corner: gloss. */
  readonly gloss: number[] = []
  /** Two a corner: place on the sheet of pictures, 0 to 1. */
  readonly sheetPlaces: number[] = []
  /** One a triangle. */
  readonly looks: Look[] = []
  readonly triangles: number[] = []
  private readonly sheets: Sheet[] = []

  /** `along` and `up` tell the place on the look's picture. */
  corner(place: Spot, colour: Colour, { gloss = 0, picture, around }: Look = {}, along = 0, up = 0): number {
    this.places.push(...place)
    // Colours are kept as roots.
    this.colours.push(
      ...(around ? place.map((value, i) => (value - (around[i] as number) + 0.5) ** 2) : colour),
    )
    this.gloss.push(around ? SMALL : gloss)
    const [left, top, width, height] = picture ?? [0, 0, 0, 0]
    this.sheetPlaces.push((left + along * width) / SHEET.width, (top + (1 - up) * height) / SHEET.height)
    return this.gloss.length - 1
  }

  face(a: number, b: number, c: number, look: Look): void {
    this.triangles.push(a, b, c)
    this.looks.push(look)
  }

  /** Counter-clockwise as seen from its bright side. */
  triangle(a: Spot, b: Spot, c: Spot, colour: Colour, look: Look = {}): void {
    const [i, j, k] = [a, b, c].map((spot) => this.corner(spot, colour, look)) as [number, number, number]
    this.face(i, j, k, look)
  }

  /** Counter-clockwise as seen from its bright side; a colour for all corners or one for each. */
  quad(a: Spot, b: Spot, c: Spot, d: Spot, colour: Colour | readonly Colour[], look: Look = {}): void {
    const colours = typeof colour[0] === 'number' ? undefined : (colour as readonly Colour[])
    const [i, j, k, l] = [a, b, c, d].map((spot, n) =>
      this.corner(
        spot,
        colours ? (colours[n] as Colour) : (colour as Colour),
        look,
        n === 1 || n === 2 ? 1 : 0,
        n > 1 ? 1 : 0,
      ),
    ) as [number, number, number, number]
    this.face(i, j, k, look)
    this.face(i, k, l, look)
  }

  /** A quad that is cut into pieces of about `size`, smaller ones near lamps. `colour` may depend on the place. */
  sheet(a: Spot, b: Spot, c: Spot, d: Spot, size: number, colour: Sheet['colour'], look: Look = {}): void {
    this.sheets.push({ corners: [a, b, c, d], size, colour, look })
  }

  /** Cuts all sheets: as finely as the lamps around them ask for. */
  cutSheets(lamps: readonly Spot[]): void {
    for (const { corners, size, colour, look } of this.sheets) {
      const middle = [0, 1, 2].map((i) => corners.reduce((sum, corner) => sum + (corner[i] as number), 0) / 4)
      const reach = Math.hypot(...[0, 1, 2].map((i) => (corners[0][i] as number) - (middle[i] as number)))
      let near = 9
      for (const lamp of lamps) {
        near = Math.min(
          near,
          Math.hypot(...[0, 1, 2].map((i) => (lamp[i] as number) - (middle[i] as number))) - reach,
        )
      }
      const isPlain = look.shines || look.material === 'water' || look.seen
      const finest = isPlain ? size : near < 0.5 ? 0.45 : near < 1.2 ? 0.7 : size
      this.cut(corners, Math.min(size, finest), colour, look)
    }
    this.sheets.length = 0
  }

  private cut([a, b, c, d]: Sheet['corners'], size: number, colour: Sheet['colour'], look: Look): void {
    const length = (p: Spot, q: Spot) => Math.hypot(q[0] - p[0], q[1] - p[1], q[2] - p[2])
    const columns = Math.max(1, Math.round(length(a, b) / size))
    const rows = Math.max(1, Math.round(length(a, d) / size))
    const at = (along: number, up: number): Spot =>
      [0, 1, 2].map((i) => {
        const low = (a[i] as number) + ((b[i] as number) - (a[i] as number)) * along
        const high = (d[i] as number) + ((c[i] as number) - (d[i] as number)) * along
        return low + (high - low) * up
      }) as unknown as Spot
    const first = this.gloss.length
    for (let row = 0; row <= rows; row++) {
      for (let column = 0; column <= columns; column++) {
        const [along, up] = [column / columns, row / rows]
        this.corner(at(along, up), typeof colour === 'function' ? colour(along, up) : colour, look, along, up)
      }
    }
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const i = first + row * (columns + 1) + column
        const j = i + columns + 1
        this.face(i, i + 1, j + 1, look)
        this.face(i, j + 1, j, look)
      }
    }
  }
}

/** Pieces of a wall reach so far over each other: in bent streets nothing shines through between them. */
export const OVERLAP = 0.006

const OUT: Record<Side, [x: number, z: number]> = { N: [0, -1], E: [1, 0], S: [0, 1], W: [-1, 0] }

/**
 * A wall's own directions: `along` it to the right for who looks at it, `up`, and `out` toward who looks.
 * What is built on it need not know which way the wall faces.
 */
export class Front {
  private readonly out: readonly [number, number]
  private readonly right: readonly [number, number]

  constructor(
    readonly mesh: Mesh,
    readonly side: Side,
    private readonly x: number,
    private readonly y: number,
    private readonly z: number,
  ) {
    this.out = OUT[side]
    this.right = [this.out[1], -this.out[0]]
  }

  /** The same directions from another place on the wall. */
  moved(along: number, up = 0, out = 0): Front {
    const [x, y, z] = this.at(along, up, out)
    return new Front(this.mesh, this.side, x, y, z)
  }

  at(along: number, up: number, out: number): Spot {
    return [
      this.x + this.right[0] * along + this.out[0] * out,
      this.y + up,
      this.z + this.right[1] * along + this.out[1] * out,
    ]
  }

  /** A flat piece that faces who looks at the wall. */
  panel(
    [from, to]: readonly [number, number],
    [low, high]: readonly [number, number],
    out: number,
    colour: Colour | ((along: number, up: number) => Colour),
    look: Look = {},
    size = 0.85,
  ): void {
    const [left, right, bottom, top] = [from - OVERLAP, to + OVERLAP, low - OVERLAP, high + OVERLAP]
    this.mesh.sheet(
      this.at(left, bottom, out),
      this.at(right, bottom, out),
      this.at(right, top, out),
      this.at(left, top, out),
      size,
      colour,
      look,
    )
  }

  /** A picture from the sheet; `lit` from behind, where it is pale. */
  pane(
    kind: Pane,
    number: number,
    [from, to]: readonly [number, number],
    [low, high]: readonly [number, number],
    out: number,
    { lit = 0, tint = [1, 1, 1] as Colour, size = 1.1 } = {},
  ): void {
    const pictures = PANES[kind]
    const picture = pictures[Math.floor(number) % pictures.length] as Region
    this.panel([from, to], [low, high], out, tint, { material: 'panes', picture, gloss: lit }, size)
  }

  /** A block between two values on each axis, without its back. */
  block(
    [from, to]: readonly [number, number],
    [low, high]: readonly [number, number],
    [back, front]: readonly [number, number],
    colour: Colour,
    look: Look = {},
    sides = 'ftblr',
  ): void {
    const p = (along: number, up: number, out: number) => this.at(along, up, out)
    const { mesh } = this
    const quad = (a: Spot, b: Spot, c: Spot, d: Spot) => mesh.quad(a, b, c, d, colour, look)
    if (sides.includes('f')) {
      quad(p(from, low, front), p(to, low, front), p(to, high, front), p(from, high, front))
    }
    if (sides.includes('k'))
      quad(p(to, low, back), p(from, low, back), p(from, high, back), p(to, high, back))
    if (sides.includes('t')) {
      quad(p(from, high, front), p(to, high, front), p(to, high, back), p(from, high, back))
    }
    if (sides.includes('b'))
      quad(p(from, low, back), p(to, low, back), p(to, low, front), p(from, low, front))
    if (sides.includes('l')) {
      quad(p(from, low, back), p(from, low, front), p(from, high, front), p(from, high, back))
    }
    if (sides.includes('r')) quad(p(to, low, front), p(to, low, back), p(to, high, back), p(to, high, front))
  }
}
