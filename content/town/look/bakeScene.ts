import { availableParallelism } from 'node:os'
import { Worker } from 'node:worker_threads'
import { toWorld } from '../grid'
import type { BakeJob } from './light'
import type { Look } from './Mesh'
import type { Scene } from './Scene'

/** Triangles in the world with the light on them; three corners each, none shared. */
export interface Lit {
  /** Nine numbers a triangle. */
  places: Float32Array
  /** Red, green, blue and gloss of each corner. */
  colours: Float32Array
  /** Place on the sheet of pictures, two numbers a corner. */
  sheetPlaces: Float32Array
  looks: Look[]
}

/** Points that are as near and look the same way get one light. */
const POINT = 0.01
const EXPOSURE = 1.25
/** How far a lamp of power 1 reaches. */
const REACH = 6.5

/** A thread of its own must learn to read TypeScript first. */
const START = `import('tsx/esm/api').then(({ register }) => {
  register()
  return import(${JSON.stringify(new URL('./lightWorker.ts', import.meta.url).href)})
})`

const shared = (length: number) => new Float32Array(new SharedArrayBuffer(length * 4))

/** Lets the moon, the sky and all lamps shine on a scene. */
export async function bakeScene({ mesh, lights }: Scene, rays: number): Promise<Lit> {
  // Windows shine softly from within; only lamps throw pools of light that coarse pieces would tear.
  mesh.cutSheets(lights.filter((light) => light.halo).map((light) => light.at))
  console.log(`${mesh.looks.length} triangles before the mirror`)
  const corners = mesh.places.length / 3
  const world = shared(corners * 3)
  for (let i = 0; i < corners; i++) {
    const { x, z } = toWorld(mesh.places[i * 3] as number, mesh.places[i * 3 + 2] as number)
    world.set([x, mesh.places[i * 3 + 1] as number, z], i * 3)
  }

  const count = mesh.looks.length
  const points: number[] = []
  const normals: number[] = []
  const thin: number[] = []
  const pointOf = new Int32Array(count * 3).fill(-1)
  const known = new Map<string, number>()
  const solid: number[] = []
  mesh.looks.forEach((look, face) => {
    const [a, b, c] = mesh.triangles.slice(face * 3, face * 3 + 3) as [number, number, number]
    // Pictures lie flat on walls: they would only darken what is right behind them.
    const isFlat = look.material === 'water' || look.material === 'panes'
    if (!look.shines && !isFlat && look.seen !== 'far') solid.push(a, b, c)
    if (look.shines || look.material === 'water') return
    const at = (corner: number, axis: number) => world[corner * 3 + axis] as number
    const u = [0, 1, 2].map((i) => at(b, i) - at(a, i)) as [number, number, number]
    const v = [0, 1, 2].map((i) => at(c, i) - at(a, i)) as [number, number, number]
    const n = [u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0]] as const
    const size = Math.hypot(...n)
    if (size < 1e-9) return
    const middle = [0, 1, 2].map((i) => (at(a, i) + at(b, i) + at(c, i)) / 3) as [number, number, number]
    const across = Math.sqrt(size)
    for (const [k, corner] of [a, b, c].entries()) {
      // A little inside the face: its corners often touch a neighbour.
      const inward = Math.min(0.3, 0.07 / across)
      const place = [0, 1, 2].map(
        (i) => at(corner, i) + ((middle[i] as number) - at(corner, i)) * inward,
      ) as [number, number, number]
      const key = `${place.map((p) => Math.round(p / POINT / 4)).join()}|${n.map((p) => Math.round((p / size) * 8)).join()}`
      let point = known.get(key)
      if (point === undefined) {
        point = thin.push(look.thin ? 1 : 0) - 1
        points.push(...place)
        normals.push(...n.map((p) => p / size))
        known.set(key, point)
      }
      pointOf[face * 3 + k] = point
    }
  })

  const lamps = shared(lights.length * 7)
  lights.forEach(({ at: [px, y, pz], colour, power }, i) => {
    const { x, z } = toWorld(px, pz)
    lamps.set([x, y, z, ...colour.map((value) => value * power), REACH * Math.sqrt(power)], i * 7)
  })
  const pointPlaces = shared(points.length)
  pointPlaces.set(points)
  const pointNormals = shared(normals.length)
  pointNormals.set(normals)
  const indices = new Uint32Array(new SharedArrayBuffer(solid.length * 4))
  indices.set(solid)
  const job = {
    points: pointPlaces,
    normals: pointNormals,
    thin: Uint8Array.from(thin),
    solid: { positions: world, indices },
    lamps,
    rays,
  }
  const light = await inParallel(job, thin.length)

  const lit: Lit = {
    places: new Float32Array(count * 9),
    colours: new Float32Array(count * 12),
    sheetPlaces: new Float32Array(count * 6),
    looks: mesh.looks,
  }
  const colourOf = (face: number, k: number): number[] => {
    const corner = mesh.triangles[face * 3 + k] as number
    const point = pointOf[face * 3 + k] as number
    const colour = [0, 1, 2].map((i) => {
      const own = mesh.colours[corner * 3 + i] as number
      return point < 0 ? own : 1 - Math.exp(-EXPOSURE * own * (light[point * 3 + i] as number))
    })
    return [...colour, mesh.gloss[corner] as number]
  }
  const write = (face: number, corners: [corner: number, colour: number[]][]) => {
    corners.forEach(([corner, colour], k) => {
      lit.places.set(world.subarray(corner * 3, corner * 3 + 3), face * 9 + k * 3)
      lit.colours.set(colour, face * 12 + k * 4)
      lit.sheetPlaces.set(mesh.sheetPlaces.slice(corner * 2, corner * 2 + 2), face * 6 + k * 2)
    })
  }
  for (let face = 0; face < count; face++) {
    const corners = [0, 1, 2].map((k) => [mesh.triangles[face * 3 + k], colourOf(face, k)]) as [
      number,
      number[],
    ][]
    const [i, j, k] = corners as [[number, number[]], [number, number[]], [number, number[]]]
    const next = mesh.triangles.slice(face * 3 + 3, face * 3 + 6)
    if (next[0] !== i[0] || next[1] !== k[0]) {
      write(face, corners)
      continue
    }
    // Two halves of a quad: they part where the light changes less, else shadows grow teeth.
    const l: [number, number[]] = [next[2] as number, colourOf(face + 1, 2)]
    const step = (a: [number, number[]], b: [number, number[]]) =>
      Math.abs((a[1][0] as number) - (b[1][0] as number)) +
      Math.abs((a[1][1] as number) - (b[1][1] as number))
    const turned = step(j, l) < step(i, k)
    write(face, turned ? [i, j, l] : [i, j, k])
    write(face + 1, turned ? [j, k, l] : [i, k, l])
    face++
  }
  return lit
}

/** Each thread builds the tree of the whole town for itself, so each gets one long piece of work. */
async function inParallel(job: Omit<BakeJob, 'from' | 'to'>, count: number): Promise<Float32Array> {
  const light = new Float32Array(count * 3)
  const parts = availableParallelism()
  const work = Array.from({ length: parts }, async (_, part) => {
    const [from, to] = [part, part + 1].map((n) => Math.floor((count * n) / parts)) as [number, number]
    const done = await new Promise<Float32Array>((resolve, reject) => {
      const worker = new Worker(START, { eval: true, workerData: { ...job, from, to } })
      worker.once('message', resolve)
      worker.once('error', reject)
    })
    light.set(done, from * 3)
  })
  await Promise.all(work)
  return light
}
