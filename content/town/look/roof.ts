import { type Colour, chance, mix, PLASTER, STAIN, shade, TILE, TILE_LIGHT, TIMBER } from './colour'
import { type Look, OVERLAP, type Spot } from './Mesh'
import type { Scene } from './Scene'

interface Roof {
  /** Along x, or along z. */
  east: boolean
  /** Ends of the ridge's axis, at the walls. */
  from: number
  to: number
  /** Walls on both sides of the ridge. */
  low: number
  high: number
  eave: number
  /** How far it reaches over the walls: before `from`, behind `to`, before `low`, behind `high`. */
  over: readonly [number, number, number, number]
  /** Ends with a stepped wall above the roof, before `from` and behind `to`. */
  steps?: readonly [boolean, boolean]
  seed: number
  pitch?: number
  /** Seen from below too. */
  open?: boolean
}

const COLUMN = 0.5
/** Where its slope changes, and where it ends: shares of the way from the ridge to the wall. */
const SAG = 0.62
const TOP = 0.04
const WAVE = 0.055
/** It ends inside of a stepped wall, also where both are drawn with fewer triangles. */
const WITHIN = 0.12
const WHITE = mix(PLASTER, STAIN, 0.06)
const cap = (colour: Colour, seed: number): Colour => shade(colour, 0.85 + 0.3 * chance(seed))

/** A tiled roof whose eaves lift toward the corners. */
export function tiledRoof(scene: Scene, roof: Roof): void {
  const { mesh } = scene
  const {
    east,
    from,
    to,
    low,
    high,
    eave,
    over,
    seed,
    pitch = 0.56,
    open = false,
    steps = [false, false],
  } = roof
  const middle = (low + high) / 2
  const half = (high - low) / 2
  const rise = half * pitch
  const start = steps[0] ? from + WITHIN : from - over[0]
  const end = steps[1] ? to - WITHIN : to + over[1]
  const place = (along: number, across: number, y: number): Spot =>
    east ? [along, y, across] : [across, y, along]

  const corner = (along: number): number => {
    const near = Math.max(0, 1.3 - Math.min(along - start, end - along)) / 1.3
    return 0.26 * near ** 2
  }
  const height = (along: number, share: number): number => {
    const up = 1 - share
    const curve = eave + rise * (up > 0 ? 0.72 * up + 0.28 * up * up : 0.55 * up)
    return curve + (share > 0.8 ? corner(along) * Math.min(1, (share - 0.8) * 3) : 0)
  }

  for (const side of [-1, 1] as const) {
    const reach = 1 + (side < 0 ? over[2] : over[3]) / half
    const columns = Math.max(2, Math.round((end - start) / COLUMN))
    const at = (along: number, share: number, lift: number) =>
      place(along, middle + side * share * half, height(along, share) + lift)
    const flip = side > 0 === east
    const quad = (a: Spot, b: Spot, c: Spot, d: Spot, colour: Colour, look?: Look) =>
      flip ? mesh.quad(a, b, c, d, colour, look) : mesh.quad(b, a, d, c, colour, look)
    for (let i = 0; i < columns; i++) {
      const [a, c] = [i, i + 1].map((n) => start + ((end - start) * n) / columns) as [number, number]
      const b = (a + c) / 2
      const colour = cap(mix(TILE, TILE_LIGHT, chance(seed, i, side)), seed + i)
      const piece = (outer: number, inner: number, seen: Look['seen']) => {
        const [other, look] = [shade(colour, 0.92), seen && { seen }]
        quad(at(a, outer, 0), at(b, outer, WAVE), at(b, inner, WAVE), at(a, inner, 0), colour, look)
        quad(at(b, outer, WAVE), at(c, outer, 0), at(c, inner, 0), at(b, inner, WAVE), other, look)
      }
      // From afar nobody sees that a roof sags.
      piece(reach, SAG, 'near')
      piece(SAG, TOP, 'near')
      piece(reach, TOP, 'far')
    }
    // What is seen from the street: the edge of the tiles and the boards below them.
    const edges = Math.max(1, Math.round((end - start) / 1.2))
    for (let i = 0; i < edges; i++) {
      const [a, b] = [i, i + 1].map((n) => start + ((end - start) * n) / edges) as [number, number]
      quad(at(a, reach, -0.09), at(b, reach, -0.09), at(b, reach, 0.02), at(a, reach, 0.02), shade(TILE, 0.8))
      if (reach > 1.02)
        quad(at(b, reach, -0.09), at(a, reach, -0.09), at(a, 1, -0.1), at(b, 1, -0.1), shade(TIMBER, 0.9))
      if (open)
        quad(
          at(b, 1, -0.1),
          at(a, 1, -0.1),
          at(a, 0, -0.12),
          at(b, 0, -0.12),
          shade(TIMBER, 0.8 + 0.15 * (i % 2)),
        )
    }
  }

  // The ridge, with lifted ends.
  const top = height((from + to) / 2, 0)
  const ends = [start, start + 0.5, end - 0.5, end]
  for (let i = 0; i < 3; i++) {
    const [a, b] = [ends[i], ends[i + 1]] as [number, number]
    const [ya, yb] = [i === 0 ? 0.2 : 0, i === 2 ? 0.2 : 0]
    const ring = (along: number, lift: number): Spot[] =>
      [
        [0.11, -0.06],
        [0.08, 0.2],
        [-0.08, 0.2],
        [-0.11, -0.06],
      ].map(([across, up]) => place(along, middle + (across as number), top + (up as number) + lift))
    const [one, other] = [ring(a, ya), ring(b, yb)]
    for (let k = 0; k < 3; k++) {
      const [p, q, r, s] = [one[k], other[k], other[k + 1], one[k + 1]] as [Spot, Spot, Spot, Spot]
      if (east) mesh.quad(p, q, r, s, TILE)
      else mesh.quad(q, p, s, r, TILE)
    }
    if (i !== 1) {
      const cut = i === 0 ? one : other
      const [p, q, r, s] = cut as [Spot, Spot, Spot, Spot]
      if ((i === 0) === east) mesh.quad(p, q, r, s, TILE_LIGHT)
      else mesh.quad(s, r, q, p, TILE_LIGHT)
    }
  }

  // The ends.
  for (const end of [0, 1] as const) {
    const along = end ? to : from
    const outward = end ? 1 : -1
    const faces = (a: Spot, b: Spot, c: Spot, d: Spot, colour: Colour | readonly Colour[]) =>
      outward > 0 === east ? mesh.quad(b, a, d, c, colour) : mesh.quad(a, b, c, d, colour)
    if (steps[end]) {
      steppedWall(scene, roof, along, outward, place)
      continue
    }
    const parts = 6
    for (let i = 0; i < parts; i++) {
      const [a, b] = [i, i + 1].map((n) => low + ((high - low) * n) / parts) as [number, number]
      const y = (across: number) => height((from + to) / 2, Math.abs(across - middle) / half) - 0.04
      faces(
        place(along, a, eave - 0.1),
        place(along, b, eave - 0.1),
        place(along, b, y(b)),
        place(along, a, y(a)),
        mix(PLASTER, STAIN, 0.25),
      )
    }
    // Boards along the roof's end.
    const tip = along + outward * (over[end] - 0.02)
    for (const side of [-1, 1]) {
      const line = [1.12, 0.6, 0].map(
        (share) => [middle + side * share * half, height(along, share)] as const,
      )
      for (let i = 0; i < 2; i++) {
        const [p, q] = [line[i], line[i + 1]] as [readonly [number, number], readonly [number, number]]
        const [a, b] = side < 0 ? [p, q] : [q, p]
        faces(
          place(tip, a[0], a[1] - 0.16),
          place(tip, b[0], b[1] - 0.16),
          place(tip, b[0], b[1] + 0.03),
          place(tip, a[0], a[1] + 0.03),
          shade(TIMBER, 0.9),
        )
      }
    }
  }
}

/** The white wall that steps up above a roof's end and keeps fire from the neighbours. */
function steppedWall(
  scene: Scene,
  { low, high, eave, pitch = 0.56, over }: Roof,
  along: number,
  outward: number,
  place: (along: number, across: number, y: number) => Spot,
): void {
  const { mesh } = scene
  const middle = (low + high) / 2
  const half = (high - low) / 2
  const rise = half * pitch
  const THICK = 0.3
  const levels = half > 3 ? 3 : 2
  const [back, front] =
    outward > 0 ? [along - THICK + 0.02, along + 0.02] : [along - 0.02, along + THICK - 0.02]
  /** The wall's own faces; where its parts meet, they reach over each other. */
  const part = (a: number, b: number, bottom: number, top: number) => {
    const [from, to] = [a - OVERLAP, b + OVERLAP]
    const corners: [number, number][] = [
      [back, from],
      [back, to],
      [front, to],
      [front, from],
    ]
    // Counter-clockwise from above whichever way the ridge runs.
    if (place(1, 0, 0)[0] === 0) corners.reverse()
    corners.forEach(([x, z], i) => {
      const [u, v] = corners[(i + 1) % 4] as [number, number]
      mesh.sheet(place(x, z, bottom), place(u, v, bottom), place(u, v, top), place(x, z, top), 0.85, WHITE)
    })
  }
  const box = (a: number, b: number, bottom: number, top: number, grow: number, colour: Colour) => {
    const ring = (y: number): Spot[] => {
      const corners: Spot[] = [
        place(back - grow, b + grow, y),
        place(front + grow, b + grow, y),
        place(front + grow, a - grow, y),
        place(back - grow, a - grow, y),
      ]
      // Counter-clockwise from above whichever way the ridge runs.
      const [p, q, r] = corners as [Spot, Spot, Spot]
      const turn = (q[0] - p[0]) * (r[2] - q[2]) - (q[2] - p[2]) * (r[0] - q[0])
      return turn > 0 ? corners.reverse() : corners
    }
    scene.pillar(ring(bottom), ring(top), colour)
    if (grow > 0) {
      const under = ring(bottom).reverse() as [Spot, Spot, Spot, Spot]
      mesh.quad(...under, shade(colour, 0.7))
    }
  }
  for (let level = 0; level < levels; level++) {
    const outer = 1 - level / levels
    const inner = level + 1 < levels ? 1 - (level + 1) / levels : 0
    const top = eave + rise * (1 - inner * 0.9) + 0.42
    for (const side of inner === 0 ? [0] : [-1, 1]) {
      const reach = level === 0 ? Math.min(over[2], over[3]) * 0.7 : 0
      const [a, b] =
        side === 0
          ? [middle - outer * half, middle + outer * half]
          : side < 0
            ? [middle - outer * half - reach, middle - inner * half]
            : [middle + inner * half, middle + outer * half + reach]
      part(a, b, eave - 0.25, top)
      box(a, b, top, top + 0.12, 0.09, TILE)
      box(a + 0.05, b - 0.05, top + 0.12, top + 0.24, -0.04, TILE_LIGHT)
    }
  }
}
