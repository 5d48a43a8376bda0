import { TriangleTree } from '../../../src/engine/scene/TriangleTree'
import { type Colour, hex, shade } from './colour'

/** What the bake works on: places and normals of points, the triangles that throw shadows, the lamps. */
export interface BakeJob {
  points: Float32Array
  normals: Float32Array
  /** How far around each point its light is gathered. */
  reaches: Float32Array
  /** Paper and leaves: lit from both sides. */
  thin: Uint8Array
  solid: { positions: Float32Array; indices: Uint32Array }
  /** Seven numbers a lamp: place, colour times power, reach. */
  lamps: Float32Array
  /** Into the sky, for each point. */
  rays: number
  from: number
  to: number
}

type Place = readonly [x: number, y: number, z: number]

/** Toward the moon, which stands over the lake. */
const MOON = normal([0.62, 0.6, -0.5])
const MOONLIGHT = shade(hex('#93bfcb'), 1.75)
const ZENITH = shade(hex('#3c6674'), 0.7)
const HORIZON = shade(hex('#54808a'), 0.5)
/** What surfaces that are themselves in the dark give back. */
const SHADE = shade(hex('#4b5a58'), 0.16)

const FAR = 14
const SHADOW_FAR = 60
const MOON_RAYS = 16

/** Rays start so far before their surface: before the plinth of a wall too. */
const LIFT = 0.04
/** A place with the back of a surface so near before it lies inside of something. */
const INSIDE = 0.5
/** For each lamp, of the places around a point. */
const LAMP_RAYS = 5

function normal([x, y, z]: readonly number[]): [number, number, number] {
  const size = Math.hypot(x as number, y as number, z as number)
  return [(x as number) / size, (y as number) / size, (z as number) / size]
}

/** Places around a point, spread evenly over a disc. */
const AROUND = Array.from({ length: 12 }, (_, i) => {
  const around = i * 2.399963
  const out = Math.sqrt((i + 0.5) / 12)
  return [Math.cos(around) * out, Math.sin(around) * out] as const
})

/** Directions over a surface, more of them near its normal, as the surface sees them. */
const hemisphere = (rays: number) =>
  Array.from({ length: rays }, (_, i) => {
    const around = i * 2.399963
    const out = Math.sqrt((i + 0.5) / rays)
    return [Math.cos(around) * out, Math.sin(around) * out, Math.sqrt(1 - out * out)] as const
  })

const moonDisc = Array.from({ length: MOON_RAYS }, (_, i) => {
  const around = (i / MOON_RAYS) * 2 * Math.PI
  return normal([
    MOON[0] + 0.09 * Math.cos(around),
    MOON[1] + 0.09 * Math.sin(around),
    MOON[2] + 0.06 * Math.sin(around * 2),
  ])
})

/**
 * Light on each point: red, green, blue, and the share of its surroundings that lies in the open. Colours run evenly
 * from corner to corner, so each corner gets the mean of the light around it: the edge of a shadow then runs softly
 * over a wall and does not tear along the triangles.
 */
export function bake({
  points,
  normals,
  reaches,
  thin,
  solid,
  lamps,
  rays,
  from,
  to,
}: BakeJob): Float32Array {
  const ways = hemisphere(rays)
  const tree = TriangleTree.of(solid)
  const hit = { distance: 0, nx: 0, ny: 0, nz: 0 }
  const isFree = ([x, y, z]: Place, dx: number, dy: number, dz: number, far: number) => {
    hit.distance = far
    return !tree.cast(x, y, z, dx, dy, dz, hit)
  }
  /** Whether the last ray met a surface from behind. */
  const isBehind = (dx: number, dy: number, dz: number) => hit.nx * dx + hit.ny * dy + hit.nz * dz > 0
  const isInside = (place: Place, dx: number, dy: number, dz: number) =>
    !isFree(place, dx, dy, dz, INSIDE) && isBehind(dx, dy, dz)
  const lampTiles = new Map<string, number[]>()
  const TILE = 8
  for (let i = 0; i < lamps.length; i += 7) {
    const [x, z] = [Math.floor((lamps[i] as number) / TILE), Math.floor((lamps[i + 2] as number) / TILE)]
    for (let a = -1; a <= 1; a++) {
      for (let b = -1; b <= 1; b++) {
        const key = `${x + a},${z + b}`
        const list = lampTiles.get(key)
        if (list) list.push(i)
        else lampTiles.set(key, [i])
      }
    }
  }

  const light = new Float32Array((to - from) * 4)
  for (let point = from; point < to; point++) {
    const at = point * 3
    const [nx, ny, nz] = [normals[at], normals[at + 1], normals[at + 2]] as [number, number, number]
    const middle = [0, 1, 2].map(
      (i) => (points[at + i] as number) + (normals[at + i] as number) * LIFT,
    ) as unknown as Place
    const sum = [0, 0, 0]
    const add = (colour: Colour, by: number) => {
      for (let i = 0; i < 3; i++) sum[i] = (sum[i] as number) + (colour[i] as number) * by
    }

    // A frame around the normal.
    const [ux, uy, uz] = Math.abs(ny) > 0.9 ? normal([1 - nx * nx, -nx * ny, -nx * nz]) : normal([nz, 0, -nx])
    const [vx, vy, vz] = [ny * uz - nz * uy, nz * ux - nx * uz, nx * uy - ny * ux]

    // Corners often lie in a post or behind a beam, where nobody sees them: there the light comes from beside it.
    const [sx, sy, sz] = normal([nx, ny + 1.001, nz])
    const reach = reaches[point] as number
    const places: Place[] = []
    for (const [u, v] of AROUND) {
      const [dx, dy, dz] = [ux * u + vx * v, uy * u + vy * v, uz * u + vz * v]
      const far = Math.hypot(dx, dy, dz)
      const [wx, wy, wz] = [dx / far, dy / far, dz / far]
      if (!isFree(middle, wx, wy, wz, far * reach) && !isBehind(wx, wy, wz)) continue
      const place = [middle[0] + dx * reach, middle[1] + dy * reach, middle[2] + dz * reach] as const
      if (!isInside(place, nx, ny, nz) && !isInside(place, sx, sy, sz)) places.push(place)
    }
    const open = places.length / AROUND.length
    if (open === 0) places.push(middle)
    const placeOf = (i: number) => places[i % places.length] as Place

    let [low, high, dark] = [0, 0, 0]
    ways.forEach(([u, v, w], i) => {
      const dx = ux * u + vx * v + nx * w
      const dy = uy * u + vy * v + ny * w
      const dz = uz * u + vz * v + nz * w
      if (isFree(placeOf(i), dx, dy, dz, FAR) && dy > -0.15) {
        high += Math.max(0, dy)
        low += 1 - Math.max(0, dy)
      } else dark += 0.4 + 0.6 * Math.min(1, hit.distance / FAR)
    })
    add(HORIZON, low / rays)
    add(ZENITH, high / rays)
    add(SHADE, dark / rays)

    const facing = nx * MOON[0] + ny * MOON[1] + nz * MOON[2]
    const moon = thin[point] ? Math.abs(facing) * 0.6 + 0.2 : facing
    if (moon > 0) {
      moonDisc.forEach(([dx, dy, dz], i) => {
        if (isFree(placeOf(i), dx, dy, dz, SHADOW_FAR)) add(MOONLIGHT, moon / MOON_RAYS)
      })
    }

    const lampRays = Math.min(LAMP_RAYS, places.length)
    for (const lamp of lampTiles.get(`${Math.floor(middle[0] / TILE)},${Math.floor(middle[2] / TILE)}`) ??
      []) {
      const reach = lamps[lamp + 6] as number
      const colour = [lamps[lamp + 3], lamps[lamp + 4], lamps[lamp + 5]] as unknown as Colour
      for (let i = 0; i < lampRays; i++) {
        const place = placeOf(Math.floor((i * places.length) / lampRays))
        const dx = (lamps[lamp] as number) - place[0]
        const dy = (lamps[lamp + 1] as number) - place[1]
        const dz = (lamps[lamp + 2] as number) - place[2]
        const square = dx * dx + dy * dy + dz * dz
        if (square > reach * reach) continue
        const distance = Math.sqrt(square)
        const fade = (1 - distance / reach) ** 2 / lampRays
        const cosine = (nx * dx + ny * dy + nz * dz) / distance
        const lit = thin[point] ? 0.35 + 0.4 * Math.abs(cosine) : (cosine + 0.15) / 1.15
        // A share gets everywhere, over the other walls.
        add(colour, (0.05 * fade) / (square + 1.2))
        if (lit > 0 && isFree(place, dx / distance, dy / distance, dz / distance, distance - 0.05)) {
          add(colour, (lit * fade) / (square + 0.25))
        }
      }
    }
    light.set([...sum, open], (point - from) * 4)
  }
  return light
}
