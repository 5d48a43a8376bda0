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

/** Corners that are as near and look the same way get one light, whatever they belong to: so walls show no seams. */
const POINT = 0.02
const SAME_WAY = 0.97
/** Light is gathered over as much of a wall as lies around one of its corners. */
const AROUND = 0.42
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
  // Windows and paper flowers shine softly; only lamps throw pools of light that coarse pieces would tear.
  mesh.cutSheets(lights.filter(({ halo, power }) => halo && power > 0.5).map((light) => light.at))
  console.log(`${mesh.looks.length} triangles before the mirror`)
  const corners = mesh.places.length / 3
  const world = shared(corners * 3)
  for (let i = 0; i < corners; i++) {
    const { x, z } = toWorld(mesh.places[i * 3] as number, mesh.places[i * 3 + 2] as number)
    world.set([x, mesh.places[i * 3 + 1] as number, z], i * 3)
  }

  const count = mesh.looks.length
  const places: number[] = []
  const normals: number[] = []
  const thin: number[] = []
  const reaches: number[] = []
  /** Faces at each point. */
  const faces: number[] = []
  const pointOf = new Int32Array(count * 3).fill(-1)
  const known = new Map<string, number[]>()
  const solid: number[] = []
  mesh.looks.forEach((look, face) => {
    const [a, b, c] = mesh.triangles.slice(face * 3, face * 3 + 3) as [number, number, number]
    // Pictures lie flat on walls: they would only darken what is right behind them.
    const isFlat = look.material === 'water' || (look.material === 'panes' && !look.isWall)
    if (!look.shines && !isFlat && look.seen !== 'far') solid.push(a, b, c)
    if (look.shines || look.material === 'water') return
    const at = (corner: number, axis: number) => world[corner * 3 + axis] as number
    const u = [0, 1, 2].map((i) => at(b, i) - at(a, i)) as [number, number, number]
    const v = [0, 1, 2].map((i) => at(c, i) - at(a, i)) as [number, number, number]
    const n = [u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0]] as const
    const size = Math.hypot(...n)
    if (size < 1e-9) return
    const across = Math.sqrt(size)
    const isThin = look.thin ? 1 : 0
    for (const [k, corner] of [a, b, c].entries()) {
      const key = `${isThin} ${[0, 1, 2].map((i) => Math.round(at(corner, i) / POINT)).join()}`
      const there = known.get(key) ?? []
      known.set(key, there)
      let point = there.find(
        (other) => n.reduce((sum, p, i) => sum + p * (normals[other * 3 + i] as number), 0) > SAME_WAY * size,
      )
      if (point === undefined) {
        point = thin.push(isThin) - 1
        places.push(0, 0, 0)
        normals.push(...n.map((p) => p / size))
        reaches.push(0)
        faces.push(0)
        there.push(point)
      }
      // A little inside its faces: at their edge a corner often touches a neighbour.
      const inward = Math.min(0.3, 0.07 / across)
      for (let i = 0; i < 3; i++) {
        const middle = (at(a, i) + at(b, i) + at(c, i)) / 3
        places[point * 3 + i] =
          (places[point * 3 + i] as number) + at(corner, i) + (middle - at(corner, i)) * inward
      }
      faces[point] = (faces[point] as number) + 1
      reaches[point] = Math.max(reaches[point] as number, Math.min(AROUND, across / 2))
      pointOf[face * 3 + k] = point
    }
  })
  const points = places.map((sum, i) => sum / (faces[Math.floor(i / 3)] as number))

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
    reaches: Float32Array.from(reaches),
    thin: Uint8Array.from(thin),
    solid: { positions: world, indices },
    lamps,
    rays,
  }
  const light = await inParallel(job, thin.length)

  lightCovered(light, pointOf)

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
      return point < 0 ? own : 1 - Math.exp(-EXPOSURE * own * (light[point * 4 + i] as number))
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

/** Below this share in the open, a corner lies behind something. */
const OPEN = 0.4

/**
 * Corners behind posts and little roofs, which nobody sees, take the light of the corners next to them: else it would
 * show where a triangle reaches out from there.
 */
function lightCovered(light: Float32Array, pointOf: Int32Array): void {
  const sums = new Map<number, [number, number, number, number]>()
  const openness = (point: number) => light[point * 4 + 3] as number
  for (let round = 0; round < 2; round++) {
    sums.clear()
    for (let i = 0; i < pointOf.length; i++) {
      const point = pointOf[i] as number
      if (point < 0 || openness(point) >= OPEN) continue
      const face = i - (i % 3)
      const sum = sums.get(point) ?? [0, 0, 0, 0]
      sums.set(point, sum)
      for (const other of pointOf.subarray(face, face + 3)) {
        if (openness(other) < OPEN) continue
        for (let k = 0; k < 3; k++) sum[k] = (sum[k] as number) + (light[other * 4 + k] as number)
        sum[3]++
      }
    }
    for (const [point, [r, g, b, count]] of sums) {
      if (count > 0) light.set([r / count, g / count, b / count, 1], point * 4)
    }
  }
}

/** Each thread builds the tree of the whole town for itself, so each gets one long piece of work. */
async function inParallel(job: Omit<BakeJob, 'from' | 'to'>, count: number): Promise<Float32Array> {
  const light = new Float32Array(count * 4)
  const parts = availableParallelism()
  const work = Array.from({ length: parts }, async (_, part) => {
    const [from, to] = [part, part + 1].map((n) => Math.floor((count * n) / parts)) as [number, number]
    const done = await new Promise<Float32Array>((resolve, reject) => {
      const worker = new Worker(START, { eval: true, workerData: { ...job, from, to } })
      worker.once('message', resolve)
      worker.once('error', reject)
    })
    light.set(done, from * 4)
  })
  await Promise.all(work)
  return light
}
