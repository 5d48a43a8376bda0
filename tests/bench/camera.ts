import { readFileSync } from 'node:fs'
import {
  BufferAttribute,
  BufferGeometry,
  DoubleSide,
  FrontSide,
  MathUtils,
  Mesh,
  Object3D,
  type PerspectiveCamera,
  Ray,
  Vector3,
} from 'three'
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js'
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import { MeshBVH } from 'three-mesh-bvh'
import { Chance } from '../../src/engine/Chance'
import { engine } from '../../src/engine/engine'
import { TICK_MS } from '../../src/engine/GameTimer'
import { run } from '../../src/engine/node/startNode'
import { NavMeshMgr } from '../../src/ground/NavMeshMgr'
import { Cutaway } from '../../src/world/looks/Cutaway'
import { openMap } from '../maps'
import { startRules } from '../roles'

// Somebody does what players do near walls, at places all over the town: how often is his figure lost, how much of the
// picture is not the street, and does the camera jump?

const SIZES = { desktop: [1334, 750], phone: [1623, 750] } as const
const PLACES = 120
/** Each of them lasts four seconds, of which every so manieth tick is looked at. */
const TICKS = 240
const TICKS_A_LOOK = 12
/** Of the picture. */
const [COLUMNS, ROWS] = [16, 9]
/** What the view meets farther off behind a cut wall is dark. */
const DARK_FROM = 30

/** Places on a figure, as heights, and how far they are from its middle to both sides. */
interface Body {
  heights: readonly number[]
  aside: number
}
const HUMAN: Body = { heights: [0.25, 0.7, 1.1, 1.5], aside: 0.22 }
const FALLEN: Body = { heights: [0.15, 0.35, 0.6, 0.8], aside: 0.22 }
const KING: Body = { heights: [0.4, 1, 1.6, 2.2], aside: 0.35 }

/** Steps in units a tick. */
const RUN = 4.2 / 60
const KING_RUN = 4.4 / 60
const CRAWL = 0.8 / 60

interface Situation {
  view: string
  body: Body
  /** Moves the role and turns the view, with the direction from the camera to him. */
  act: (tick: number, ahead: Vector3) => void
  /** Begins with his back to the nearest wall. */
  isAtWall?: boolean
}

/** What is drawn of the town and does not fade before a camera. */
async function readTown(): Promise<MeshBVH> {
  Object.assign(globalThis, { self: globalThis })
  const file = readFileSync(new URL('../../public/res/3d/town.glb', import.meta.url))
  const { scene } = await new GLTFLoader()
    .setMeshoptDecoder(MeshoptDecoder)
    .parseAsync(new Uint8Array(file).buffer, '')
  scene.updateMatrixWorld(true)
  const corners: number[] = []
  const corner = new Vector3()
  scene.traverse((mesh) => {
    if (!(mesh instanceof Mesh) || !['town', 'panes'].includes(mesh.material.name)) return
    const { index, attributes, userData } = mesh.geometry as BufferGeometry
    const isLamp = (i: number) =>
      mesh.material.name === 'panes' && Math.abs((attributes.color?.getW(i) ?? 0) - 14 / 15) < 0.02
    for (let i = 0; index && i < (userData.near ?? index.count); i++) {
      if (isLamp(index.getX(i - (i % 3)))) continue
      corner.fromBufferAttribute(attributes.position as BufferAttribute, index.getX(i))
      corners.push(...corner.applyMatrix4(mesh.matrixWorld).toArray())
    }
  })
  const places = new BufferAttribute(new Float32Array(corners), 3)
  return new MeshBVH(new BufferGeometry().setAttribute('position', places))
}

await startRules()
const { cameraScript, curMap } = await openMap(101)
const town = await readTown()
const camera = cameraScript.camera as PerspectiveCamera
const role = new Object3D()
curMap.scene3d.add(role)
const nav = NavMeshMgr.instance

const eye = new Vector3()
const way = new Vector3()
const point = new Vector3()
const step = new Vector3()

/** Steps toward the camera, or to a side of it by so many degrees. */
function go(ahead: Vector3, speed: number, degrees = 180): void {
  step.copy(ahead).setY(0).setLength(speed)
  step.applyAxisAngle(Object3D.DEFAULT_UP, MathUtils.degToRad(degrees))
  nav.walk(role.position, step)
}

/** The way on which he runs through the streets. */
let path: Vector3[] = []

/** Runs along his way and looks there. */
function runOn(tick: number): void {
  const next = path[0]
  if (!next) return
  if (step.subVectors(next, role.position).length() < RUN) role.position.copy(path.shift() as Vector3)
  else role.position.add(step.setLength(RUN))
  const to =
    path.find((place) => place.distanceTo(role.position) > 2.5) ?? (path.at(-1) as Vector3 | undefined)
  if (!to) return
  const { x, z } = role.position
  const wanted = -MathUtils.radToDeg(Math.atan2(x - to.x, z - to.z) + 0.6 * Math.sin(tick / 90))
  const left = MathUtils.euclideanModulo(wanted - cameraScript.bodyRtY + 180, 360) - 180
  if (tick === 0) cameraScript.setCameraRotaion(true, wanted)
  else cameraScript.bodyRtY += MathUtils.clamp(left * 0.06, -2.5, 2.5)
}

const turn = () => {
  cameraScript.bodyRtY += 360 / TICKS
}

const SITUATIONS: Record<string, Situation> = {
  'toward the camera': { view: 'normal', body: HUMAN, act: (_, ahead) => go(ahead, RUN) },
  'turning at a wall': { view: 'normal', body: HUMAN, act: turn, isAtWall: true },
  'along a wall': {
    view: 'normal',
    body: HUMAN,
    isAtWall: true,
    act: (tick, ahead) => {
      if (tick === 0) cameraScript.setCameraRotaion(true, cameraScript.bodyRtY + 90)
      go(ahead, RUN, 0)
    },
  },
  'round corners': { view: 'normal', body: HUMAN, act: runOn },
  'on the ground': {
    view: 'downed',
    body: FALLEN,
    isAtWall: true,
    act: (tick, ahead) => {
      turn()
      if (tick > TICKS / 2) go(ahead, CRAWL)
    },
  },
  'as a king': { view: 'boss', body: KING, act: (_, ahead) => go(ahead, KING_RUN) },
}

/** Distance at which the picture begins in a direction of length 1, behind the walls that the camera looks through. */
const startOf = (direction: Vector3) => Cutaway.of(camera)?.beginsAt(direction) ?? 0

interface Look {
  isLost: boolean
  isUnseen: boolean
  isInside: boolean
  isDark: boolean
}

function look({ heights, aside }: Body, shape: number): Look {
  camera.updateWorldMatrix(true, false)
  camera.getWorldPosition(eye)
  const right = new Vector3(1, 0, 0).transformDirection(camera.matrixWorld)
  const high = Math.tan(MathUtils.degToRad(camera.fov / 2))
  let inPicture = 0
  let seen = 0
  for (const height of heights) {
    for (const side of [-aside, aside]) {
      point.copy(role.position).addScaledVector(right, side)
      point.y += height
      way.copy(point).applyMatrix4(camera.matrixWorldInverse)
      const depth = -way.z
      if (depth < camera.near || Math.abs(way.x) > depth * high * shape || Math.abs(way.y) > depth * high)
        continue
      inPicture++
      const away = way.subVectors(point, eye).length()
      way.divideScalar(away)
      const start = Math.max(startOf(way), (camera.near * away) / depth)
      if (start >= away || !town.raycastFirst(new Ray(eye, way), FrontSide, start, away)) seen++
    }
  }
  let inside = 0
  let dark = 0
  for (let i = 0; i < COLUMNS * ROWS; i++) {
    const [x, y] = [((i % COLUMNS) + 0.5) / COLUMNS, (Math.floor(i / COLUMNS) + 0.5) / ROWS]
    way.set((2 * x - 1) * high * shape, (2 * y - 1) * high, -1)
    const near = camera.near * way.length()
    way.transformDirection(camera.matrixWorld)
    const start = startOf(way)
    // The ground before it is seen, too.
    const isGround = start > 0 && eye.y + start * way.y < role.position.y
    if (start >= DARK_FROM) dark++
    else if (!isGround) {
      const hit = town.raycastFirst(new Ray(eye, way), DoubleSide, Math.max(start, near))
      if (hit?.face && hit.face.normal.dot(way) > 0) inside++
    }
  }
  const all = 2 * heights.length
  const cells = COLUMNS * ROWS
  return {
    isLost: inPicture < all / 2 || seen < inPicture / 2,
    isUnseen: seen < all / 4,
    isInside: inside > cells / 10,
    isDark: dark > cells / 4,
  }
}

/** Anywhere on the ground, each part of it as often as it is large. */
function anywhere(chance: Chance): Vector3 {
  const { faces, vertices } = nav.lastG
  const cornersOf = ({ a, b, c }: (typeof faces)[number]) =>
    [a, b, c].map((corner) => vertices[corner]) as [Vector3, Vector3, Vector3]
  const sizes = faces.map((face) => {
    const [a, b, c] = cornersOf(face)
    return Math.abs((b.x - a.x) * (c.z - a.z) - (b.z - a.z) * (c.x - a.x))
  })
  let left = chance.next() * sizes.reduce((sum, size) => sum + size)
  let chosen = 0
  while (left > (sizes[chosen] as number)) left -= sizes[chosen++] as number
  const face = faces[chosen] as (typeof faces)[number]
  const [a, b, c] = cornersOf(face)
  let [u, v] = [chance.next(), chance.next()]
  if (u + v > 1) [u, v] = [1 - u, 1 - v]
  return a
    .clone()
    .multiplyScalar(1 - u - v)
    .addScaledVector(b, u)
    .addScaledVector(c, v)
}

/** Goes to the nearest wall, and looks away from it. */
function goToWall(): void {
  const from = role.position.clone()
  let nearest = Number.POSITIVE_INFINITY
  for (let angle = 0; angle < 360; angle += 15) {
    const place = from.clone()
    const direction = new Vector3(0, 0, 1).applyAxisAngle(Object3D.DEFAULT_UP, MathUtils.degToRad(angle))
    // Half as far ahead as he would come without a wall.
    for (let i = 0; i < 100 && place.clone().sub(from).dot(direction) > (i - 1) * 0.1; i++)
      nav.walk(place, step.copy(direction).multiplyScalar(0.1))
    const distance = place.distanceTo(from)
    if (distance >= nearest) continue
    nearest = distance
    role.position.copy(place)
    cameraScript.setCameraRotaion(true, -angle)
  }
}

const figures = { isLost: 0, isUnseen: 0, isInside: 0, isDark: 0 }
const NAMES: Record<keyof typeof figures, string> = {
  isLost: 'the figure is lost',
  isUnseen: 'less than a quarter of it is seen',
  isInside: 'a tenth of the picture is a house from inside',
  isDark: 'a quarter of the picture is dark',
}
const print = (name: string, value: number, unit: string) =>
  console.log(JSON.stringify({ name, value: Number(value.toFixed(2)), unit }))

for (const [screen, [width, height]] of Object.entries(SIZES)) {
  engine.stage.resize(width, height)
  const all: Look[] = []
  for (const [name, { view, body, act, isAtWall }] of Object.entries(SITUATIONS)) {
    const chance = new Chance(43)
    const looks: Look[] = []
    let jump = 0
    for (let place = 0; place < PLACES; place++) {
      role.position.copy(anywhere(chance))
      const found = nav.findPath(true, role.position, anywhere(chance))
      path = found.pathPoints.map(({ x, y, z }) => new Vector3(x, y, z))
      found.recover()
      cameraScript.followRole(role, view)
      cameraScript.setCameraRotaion(true, 360 * chance.next())
      if (isAtWall) goToWall()
      const last = new Vector3()
      const ahead = new Vector3()
      for (let tick = 0; tick < TICKS; tick++) {
        act(tick, camera.getWorldDirection(ahead))
        await run(TICK_MS)
        if (tick > 1) jump = Math.max(jump, last.distanceTo(camera.position))
        last.copy(camera.position)
        if (tick % TICKS_A_LOOK === TICKS_A_LOOK - 1) looks.push(look(body, width / height))
      }
    }
    report(`${name}, ${screen}`, looks)
    print(`${name}, ${screen}: largest jump`, jump, 'units')
    all.push(...looks)
  }
  report(`in all, ${screen}`, all)
}

function report(name: string, looks: readonly Look[]): void {
  for (const [test, what] of Object.entries(NAMES)) {
    const share = looks.filter((each) => each[test as keyof Look]).length / looks.length
    print(`${name}: ${what}`, 100 * share, '% of the time')
  }
}
