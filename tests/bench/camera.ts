import { readFileSync } from 'node:fs'
import {
  BufferAttribute,
  BufferGeometry,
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
import { openMap } from '../maps'
import { startRules } from '../roles'
import { PLACES } from '../town'

// Somebody walks through the streets of the town, looks where he goes, and then looks round wherever one can
// stand: how often does a house cover his picture?

const SIZES = [
  [1334, 750],
  [1623, 750],
] as const
const WALKS = 60
const LONGEST = 1500
const STEP = 0.06
const TICKS_A_LOOK = 12
/** Places anywhere on the ground, views from each, and ticks until he looks at one. */
const STANDS = 300
const VIEWS = 4
const VIEW_TICKS = 45
/** He looks so far ahead, sways by so much, and turns by so many degrees in a tick at most. */
const AHEAD = 2.5
const SWAY = 0.6
const FASTEST_TURN = 2.5
/** Of the picture. */
const [COLUMNS, ROWS] = [16, 9]
/** Nearer than this to the lens, and how much of the picture that may cover. */
const NEAR = 1
const MUCH = 0.1
const FIGURES = {
  isHidden: 'a quarter of the figure is hidden',
  isCovered: 'a house near the lens covers a tenth',
  isCut: 'the lens looks through a wall',
}
/** Places on the figure. */
const BODY = [0.25, 0.7, 1.1, 1.5].flatMap((up) => [-0.22, 0.22].map((aside) => [aside, up] as const))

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
cameraScript.followRole(role)

const eye = new Vector3()
const ahead = new Vector3()
const way = new Vector3()
const point = new Vector3()

/** How far before the lens something hides a point; nothing does at an endless distance. */
function hiddenAt(): number {
  way.subVectors(point, eye)
  const away = way.length()
  const depth = way.normalize().dot(ahead)
  const hit = town.raycastFirst(new Ray(eye, way), FrontSide, camera.near / depth, away)
  return hit ? hit.distance * depth : Number.POSITIVE_INFINITY
}

function look(shape: number): { isHidden: boolean; isCovered: boolean; isCut: boolean } {
  camera.updateWorldMatrix(true, false)
  camera.getWorldPosition(eye)
  camera.getWorldDirection(ahead)
  const right = new Vector3(1, 0, 0).transformDirection(camera.matrixWorld)
  const hidden = BODY.filter(([aside, up]) => {
    point.copy(role.position).addScaledVector(right, aside)
    point.y += up
    return hiddenAt() < Number.POSITIVE_INFINITY
  })
  const high = Math.tan(MathUtils.degToRad(camera.fov / 2))
  let covered = 0
  for (let i = 0; i < COLUMNS * ROWS; i++) {
    const [x, y] = [((i % COLUMNS) + 0.5) / COLUMNS, (Math.floor(i / COLUMNS) + 0.5) / ROWS]
    point.set((2 * x - 1) * high * shape, (2 * y - 1) * high, -1).multiplyScalar(NEAR)
    point.applyMatrix4(camera.matrixWorld)
    if (hiddenAt() < NEAR) covered++
  }
  return {
    isHidden: hidden.length >= BODY.length / 4,
    isCovered: covered > MUCH * COLUMNS * ROWS,
    isCut: camera.near > NEAR / 2,
  }
}

/** Turns the view toward where the way leads. */
function turn(points: readonly Vector3[], tick: number): void {
  const to = points.find((place) => place.distanceTo(role.position) > AHEAD) ?? (points.at(-1) as Vector3)
  const { x, z } = role.position
  const wanted = -MathUtils.radToDeg(Math.atan2(x - to.x, z - to.z) + SWAY * Math.sin(tick / 90))
  const left = MathUtils.euclideanModulo(wanted - cameraScript.bodyRtY + 180, 360) - 180
  if (tick === 0) cameraScript.setCameraRotaion(true, wanted)
  else cameraScript.bodyRtY += MathUtils.clamp(left * STEP, -FASTEST_TURN, FASTEST_TURN)
}

for (const [width, height] of SIZES) {
  engine.stage.resize(width, height)
  const chance = new Chance(5)
  const anywhere = () => {
    const [x, z] = PLACES[Math.floor(chance.next() * PLACES.length)] as readonly [number, number]
    return new Vector3(x, 2, z)
  }
  const walking: ReturnType<typeof look>[] = []
  for (let walk = 0; walk < WALKS; walk++) {
    const path = NavMeshMgr.instance.findPath(true, anywhere(), anywhere())
    const points = path.pathPoints.map(({ x, y, z }) => new Vector3(x, y, z))
    path.recover()
    role.position.copy(points.shift() ?? role.position)
    for (let tick = 0; points[0] && tick < LONGEST; tick++) {
      turn(points, tick)
      const step = points[0].clone().sub(role.position)
      if (step.length() < STEP) role.position.copy(points.shift() as Vector3)
      else role.position.add(step.setLength(STEP))
      await run(TICK_MS)
      if (tick % TICKS_A_LOOK === 0) walking.push(look(width / height))
    }
  }
  const standing: ReturnType<typeof look>[] = []
  const { faces } = NavMeshMgr.instance.lastG
  for (let stand = 0; stand < STANDS; stand++) {
    const { a, b, c } = faces[Math.floor(chance.next() * faces.length)] as (typeof faces)[number]
    const corners = [a, b, c].map((corner) => NavMeshMgr.instance.lastG.vertices[corner] as Vector3)
    role.position.set(0, 0, 0)
    for (const corner of corners) role.position.addScaledVector(corner, 1 / 3)
    cameraScript.setCameraRotaion(true, 360 * chance.next())
    for (let view = 0; view < VIEWS; view++) {
      cameraScript.bodyRtY += 360 / VIEWS
      await run(VIEW_TICKS * TICK_MS)
      standing.push(look(width / height))
    }
  }
  for (const [what, looks] of Object.entries({ walking, standing })) {
    for (const [test, name] of Object.entries(FIGURES)) {
      const share = looks.filter((seen) => seen[test as keyof typeof FIGURES]).length / looks.length
      const value = Number((100 * share).toFixed(2))
      console.log(
        JSON.stringify({ name: `${what}, ${width} x ${height}: ${name}`, value, unit: '% of the time' }),
      )
    }
  }
}
