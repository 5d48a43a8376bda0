/*
 * Picks the triangles near the water that could show in it, copies them flipped and darkened, and
 * joins two scenes into one. Four lists run in step: a triangle has nine numbers of place, twelve
 * of colour, six of sheet place and one look, so whatever drops or reorders triangles must do it
 * in all of them.
 */
import { CELL, COLUMNS, cellAt, ROWS, toWorld } from '../grid'
import type { Lit } from './bakeScene'
import { WATER_Y } from './water'

/** What stands so near the water is seen in it. */
const REACH = 5
/** Smaller triangles would not be told apart there. */
const SMALLEST = 0.016
const DIM = 0.62

/** The town once more, upside down below the water: a mirror that needs no second picture. */
export function mirrored(lit: Lit): Lit {
  const shores: [number, number][] = []
  for (let row = 0; row < ROWS; row++) {
    for (let column = 0; column < COLUMNS; column++) {
      if (cellAt(column, row) !== '~') continue
      const { x, z } = toWorld((column + 0.5) * CELL, (row + 0.5) * CELL)
      shores.push([x, z])
    }
  }
  const faces: number[] = []
  lit.looks.forEach((look, face) => {
    if (look.material === 'water' || look.seen === 'far') return
    const at = (k: number, i: number) => lit.places[face * 9 + k * 3 + i] as number
    const middle = [0, 1, 2].map((i) => (at(0, i) + at(1, i) + at(2, i)) / 3) as [number, number, number]
    if (middle[1] < WATER_Y) return
    const u = [0, 1, 2].map((i) => at(1, i) - at(0, i)) as [number, number, number]
    const v = [0, 1, 2].map((i) => at(2, i) - at(0, i)) as [number, number, number]
    // Its length is twice the triangle's area, hence the half below. Triangles without area are
    // dropped there before anything is divided by `size`.
    const n = [u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0]] as const
    const size = Math.hypot(...n)
    // From the water one looks up: what faces the sky is not seen.
    if (size / 2 < SMALLEST || n[1] / size > 0.75) return
    let near = Number.POSITIVE_INFINITY
    let shore: [number, number] = [0, 0]
    for (const [x, z] of shores) {
      const way = Math.hypot(middle[0] - x, middle[2] - z)
      if (way < near) {
        near = way
        shore = [x, z]
      }
    }
    // Distances go to the middles of water cells, so half a cell is added. Without any water
    // `near` stays infinite and nothing is mirrored.
    if (near > REACH + CELL / 2) return
    const toShore = n[0] * (shore[0] - middle[0]) + n[2] * (shore[1] - middle[2])
    // Away from the shore, faces turned from the water are dropped, unless they look well
    // downward, are thin or shine. Only the sign of `toShore` counts, so `n` needs no scaling.
    if (near > CELL && toShore < 0 && n[1] / size > -0.5 && !look.thin && !look.shines) return
    faces.push(face)
  })
  const copy = (from: Float32Array, width: number) => {
    const to = new Float32Array(faces.length * width * 3)
    faces.forEach((face, i) => {
      // The other way round, since a mirror turns every face inside out.
      for (const [k, source] of [0, 2, 1].entries()) {
        const start = (face * 3 + source) * width
        to.set(from.subarray(start, start + width), (i * 3 + k) * width)
      }
    })
    return to
  }
  const places = copy(lit.places, 3)
  // Heights are mirrored at the water: what stands 2 above it comes to lie 2 below.
  for (let i = 1; i < places.length; i += 3) places[i] = 2 * WATER_Y - (places[i] as number)
  const colours = copy(lit.colours, 4)
  colours.forEach((value, i) => {
    if (i % 4 < 3) colours[i] = value * DIM
  })
  const looks = faces.map((face) => lit.looks[face] as Lit['looks'][number])
  // The fourth number of a colour is kept for panes only.
  looks.forEach((look, i) => {
    if (look.material === 'panes') return
    for (let k = 0; k < 3; k++) colours[(i * 3 + k) * 4 + 3] = 0
  })
  return { places, colours, sheetPlaces: copy(lit.sheetPlaces, 2), looks }
}

/**
 * All of `a` comes before `b` in every list, so looks still match their triangles.
 */
export function together(a: Lit, b: Lit): Lit {
  const join = (p: Float32Array, q: Float32Array) => {
    const all = new Float32Array(p.length + q.length)
    all.set(p)
    all.set(q, p.length)
    return all
  }
  return {
    places: join(a.places, b.places),
    colours: join(a.colours, b.colours),
    sheetPlaces: join(a.sheetPlaces, b.sheetPlaces),
    looks: [...a.looks, ...b.looks],
  }
}
