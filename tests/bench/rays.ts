/*
 * Times ray casts against a generated landscape of ground, walls and turned gates. One seeded
 * Chance makes the scene and then the rays, so each run meets the same ones; a draw added in
 * between would shift all that follow.
 */
import { Object3D, Scene, Vector3 } from 'three'
import { Chance } from '../../src/engine/Chance'
import { Physics, RayHit } from '../../src/engine/scene/Physics'
import { measure } from './measure'

const GROUND = 1
const WALLS = 2
const RAYS = 1000

/** Hilly ground and a maze of walls: 18,000 triangles each, on 90 by 100 units. */
const WIDTH = 90
const LENGTH = 100

const chance = new Chance(3)
const physics = new Physics()
const scene = new Scene()
physics.scene = scene

function solid(group: number, positions: number[], indices: number[]): void {
  const node = new Object3D()
  scene.add(node)
  physics.add(node, { group, mesh: { positions, indices } })
}

const ground: number[] = []
const groundFaces: number[] = []
const walls: number[] = []
const wallFaces: number[] = []
for (let z = 0; z <= LENGTH; z++) {
  for (let x = 0; x <= WIDTH; x++) {
    ground.push(x, Math.sin(x * 0.7) * Math.cos(z * 0.4) * 0.5, z)
    // The last row and column only close the grid: they give corners to the cells before them and
    // begin none.
    if (x === WIDTH || z === LENGTH) continue
    // A row has 91 corners. The cell at x 2, z 1 begins at 93, and its opposite corner is 93 + 92
    // = 185.
    const corner = z * (WIDTH + 1) + x
    groundFaces.push(corner, corner + 1, corner + WIDTH + 2, corner, corner + WIDTH + 2, corner + WIDTH + 1)
    const first = walls.length / 3
    // Each cell gets one wall, along x or along z with even chances.
    const [endX, endZ] = chance.next() < 0.5 ? [x + 1, z] : [x, z + 1]
    // The foot at -1 lies below the deepest ground, -0.5, so no ray slips under a wall.
    walls.push(x, -1, z, endX, -1, endZ, endX, 3, endZ, x, 3, z)
    wallFaces.push(first, first + 1, first + 2, first, first + 2, first + 3)
  }
}
solid(GROUND, ground, groundFaces)
solid(WALLS, walls, wallFaces)

// The town's twelve gates: each a frame and a blocker, moved with their gate.
for (let i = 0; i < 12; i++) {
  const gate = new Object3D()
  gate.position.set(WIDTH * chance.next(), 0, LENGTH * chance.next())
  gate.rotation.y = 6 * chance.next()
  scene.add(gate)
  for (const x of [-1, 1]) {
    const part = new Object3D()
    gate.add(part)
    physics.add(part, { group: WALLS, box: [x, 1, 0, 1, 2, 0.2] })
  }
}

/**
 * Every other ray points straight down and the rest run level at 1.4, above the highest ground.
 */
const rays = Array.from({ length: RAYS }, (_, i) => ({
  origin: new Vector3(WIDTH * chance.next(), 1.4, LENGTH * chance.next()),
  direction: i % 2 ? new Vector3(0, -10, 0) : new Vector3(chance.next() - 0.5, 0, chance.next() - 0.5),
}))
const hit = new RayHit()
let next = 0
function cast(length: number): void {
  // Starts over after the last ray: 2,500 rounds of 100 calls cast each of them 250 times.
  const ray = rays[next++ % RAYS] as (typeof rays)[number]
  physics.rayCast(ray.origin, ray.direction, length, -1, GROUND | WALLS, hit)
}

await measure('ray of 3 units among 36,000 triangles', () => cast(3), { calls: 100 })
await measure('ray of 50 units among 36,000 triangles', () => cast(50), { calls: 100 })
