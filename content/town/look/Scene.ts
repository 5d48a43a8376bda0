/*
 * Collects the triangles of a map and the lamps that shine on it, in one mesh and one list that
 * builders fill and `bakeScene` reads afterwards. The simple forms rest on one another: a post or
 * a turned form works out its outlines and hands them to `pillar`, which joins them with quads and
 * a fan on top, while a beam draws its own four sides. A lantern is put together from quads, posts
 * and a triangle, and adds a lamp in its middle.
 */
import type { Colour } from './colour'
import { CINNABAR, INK, LANTERN, TIMBER } from './colour'
import { type Front, type Look, Mesh, type Spot } from './Mesh'
import { PANES, type Region } from './panes'

export interface Light {
  at: Spot
  colour: Colour
  /** How bright a white wall one unit away becomes. */
  power: number
  /** Seen as a glow in the mist, with this radius. */
  halo?: number
}

const FLAME: Colour = [1, 0.5, 0.17]

/** What is seen of a map, and what lights it. */
export class Scene {
  readonly mesh = new Mesh()
  readonly lights: Light[] = []
  /** Bays of houses without a light of their own, where a lantern may hang. */
  readonly darkWalls: Front[] = []

  /**
   * Without a halo the key is left out altogether, since spreading `false` adds nothing. An
   * undefined colour falls back to the flame's, which `lantern` relies on when it is not red.
   */
  light(at: Spot, power: number, halo?: number, colour: Colour = FLAME): void {
    this.lights.push({ at, colour, power, ...(halo !== undefined && { halo }) })
  }

  /** A round paper lantern that hangs from its ring at `at`. */
  lantern([x, y, z]: Spot, radius = 0.2, red = false, power = 1.5): void {
    const { mesh } = this
    const sides = radius > 0.16 ? 8 : 6
    const height = radius * 1.75
    // The body hangs 0.1 under the ring. With a radius of 0.2 it is 0.35 high, so it reaches from
    // 0.1 to 0.45 below `at`, with its middle at 0.275.
    const middle = y - 0.1 - height / 2
    const rows = [
      [0, 0.5],
      [0.25, 0.94],
      [0.62, 0.98],
      [1, 0.5],
    ] as const
    // `i` may equal `sides`: that is a full turn, so the last piece closes on the first.
    const at = (row: number, i: number): Spot => {
      const [up, size] = rows[row] as (typeof rows)[number]
      const angle = (i / sides) * 2 * Math.PI
      return [
        x + Math.cos(angle) * size * radius,
        middle + (up - 0.5) * height,
        z - Math.sin(angle) * size * radius,
      ]
    }
    const around = [x, middle, z] as const
    // Its sign is read from several sides.
    const wide = sides > 6 ? 4 : 2
    const [left, top, width, high] = PANES.lantern[red ? 1 : 0] as Region
    for (let row = 0; row + 1 < rows.length; row++) {
      const [low, up] = [rows[row]?.[0] ?? 0, rows[row + 1]?.[0] ?? 1]
      for (let i = 0; i < sides; i++) {
        // Rows count from below but pictures from their top edge, hence `1 - up`: the lowest row,
        // 0 to 0.25, takes the bottom quarter. Eight sides show the whole picture twice, six sides
        // three times.
        const picture = [
          left + ((i % wide) * width) / wide,
          top + (1 - up) * high,
          width / wide,
          (up - low) * high,
        ] as const
        // What shines is left out of the solid triangles in `bakeScene`, so the paper does not
        // shut in the lamp at its middle.
        const look = { shines: true, material: 'panes' as const, picture, around }
        mesh.quad(at(row, i), at(row, i + 1), at(row + 1, i + 1), at(row + 1, i), [1, 1, 1], look)
      }
    }
    // The two caps reach 0.01 into the body, so no gap shows at its open ends.
    const rim = { shines: true, material: 'panes' as const, picture: PANES.lacquer[0] as Region, around }
    for (const up of [height / 2 - 0.01, -height / 2 - 0.04])
      this.post([x, middle + up, z], radius * 0.42, 0.05, INK, radius * 0.42, rim)
    const tassel = middle - height / 2
    const colour = red ? CINNABAR : LANTERN
    mesh.triangle([x - 0.03, tassel - 0.2, z], [x + 0.03, tassel - 0.2, z], [x, tassel, z], colour, {
      thin: true,
      material: 'leaves',
    })
    this.light([x, middle, z], power, radius * 4.5, red ? [1, 0.4, 0.14] : undefined)
  }

  /** An upright square post from its foot. */
  post([x, y, z]: Spot, half: number, height: number, colour: Colour, top = half, look?: Look): void {
    const ring = (up: number, size: number): Spot[] => [
      [x - size, y + up, z + size],
      [x + size, y + up, z + size],
      [x + size, y + up, z - size],
      [x - size, y + up, z - size],
    ]
    this.pillar(ring(0, half), ring(height, top), colour, true, look)
  }

  /** A closed form between two outlines, counter-clockwise seen from above. */
  pillar(bottom: readonly Spot[], top: readonly Spot[], colour: Colour, closed = true, look?: Look): void {
    const { mesh } = this
    bottom.forEach((a, i) => {
      const j = (i + 1) % bottom.length
      mesh.quad(a, bottom[j] as Spot, top[j] as Spot, top[i] as Spot, colour, look)
    })
    if (!closed) return
    // A fan from the first corner, which fits only outlines that bulge nowhere inwards. The bottom
    // stays open.
    for (let i = 1; i + 1 < top.length; i++) {
      mesh.triangle(top[0] as Spot, top[i] as Spot, top[i + 1] as Spot, colour, look)
    }
  }

  /** A form turned around an upright axis: radius and height from below. */
  lathe(
    [x, y, z]: Spot,
    line: readonly (readonly [radius: number, up: number])[],
    sides: number,
    colour: Colour,
  ): void {
    const ring = ([radius, up]: readonly [number, number]): Spot[] =>
      Array.from({ length: sides }, (_, i) => {
        // Half a step on, so that a flat side and not an edge faces along x: with eight sides the
        // first corner stands at 22.5 degrees and the last at 337.5.
        const angle = ((i + 0.5) / sides) * 2 * Math.PI
        return [x + Math.cos(angle) * radius, y + up, z - Math.sin(angle) * radius]
      })
    line.forEach((from, i) => {
      const to = line[i + 1]
      if (to) this.pillar(ring(from), ring(to), colour, i + 2 === line.length)
    })
  }

  /** A beam between two places. */
  beam(from: Spot, to: Spot, half: number, colour: Colour = TIMBER, look?: Look): void {
    const direction = [0, 1, 2].map((i) => (to[i] as number) - (from[i] as number)) as [
      number,
      number,
      number,
    ]
    const size = Math.hypot(...direction)
    const [dx, dy, dz] = direction.map((v) => v / size) as [number, number, number]
    const flat = Math.hypot(dx, dz)
    // Level and square to the beam. An almost upright beam has no clear level direction, so x is
    // taken instead of dividing by nearly nothing.
    const side: [number, number, number] = flat > 0.01 ? [-dz / flat, 0, dx / flat] : [1, 0, 0]
    const up = [
      side[1] * dz - side[2] * dy,
      side[2] * dx - side[0] * dz,
      side[0] * dy - side[1] * dx,
    ] as const
    const ring = (at: Spot): Spot[] =>
      [
        [1, 1],
        [-1, 1],
        [-1, -1],
        [1, -1],
      ].map(
        ([s, t]) =>
          [0, 1, 2].map(
            (i) =>
              (at[i] as number) +
              half * ((s as number) * (side[i] as number) + (t as number) * (up[i] as number)),
          ) as unknown as Spot,
      )
    const [start, end] = [ring(from), ring(to)]
    for (let i = 0; i < 4; i++) {
      const j = (i + 1) % 4
      this.mesh.quad(start[j] as Spot, start[i] as Spot, end[i] as Spot, end[j] as Spot, colour, look)
    }
  }
}
