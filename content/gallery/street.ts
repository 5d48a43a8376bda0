/*
 * Draws a cast of models in the town at several distances, as strips of one canvas. Renderer, town
 * and camera are set up once; for each distance the cast is cloned, dressed, posed, drawn and
 * taken away again. The camera stands still, and the cast moves along WAY.
 */
import { AnimationMixer, Mesh, type Object3D, PerspectiveCamera, Vector3, WebGLRenderer } from 'three'
import { clone } from 'three/addons/utils/SkeletonUtils.js'
import { Scene3D } from '../../src/engine/scene/Scenes'
import { groundLight } from '../../src/world/looks/GroundLight'
import { dressSurface } from '../../src/world/looks/materials'
import { dressTown } from '../../src/world/looks/TownLook'
import { hideInactive, loadModel, prefabTable } from './night'

interface Street {
  cast: string[]
  /** Units from the match's camera, a picture each. */
  distances: number[]
  clip?: string
  at?: number
  /** Degrees by which the cast turns away from the camera. */
  turn?: number
  width: number
  height: number
}

/** From the landing over the lake: nothing stands between. */
const FROM = new Vector3(-101.1, 2, 12.2)
/**
 * Both ends have height 2, so WAY is level, about (0.54, 0, 0.84), and ASIDE is as long as it.
 */
const WAY = new Vector3(-84.8, 2, 37.4).sub(FROM).normalize()
const ASIDE = new Vector3(-WAY.z, 0, WAY.x)
/** Of the match's camera, as it follows a human. */
const CAMERA = { height: 2.2, pitch: 10, fov: 60 }

/** The cast side by side in the town, as the match shows it. */
export async function drawStreet(stage: HTMLElement, street: Street): Promise<void> {
  const { cast, distances, clip = 'idlestand', at = 0.2, turn = 0, width, height } = street
  // The loop waits for models between strips; without the preserved buffer the browser could drop
  // those already drawn.
  const renderer = new WebGLRenderer({ antialias: true, preserveDrawingBuffer: true })
  renderer.setSize(width, height * distances.length)
  renderer.setScissorTest(true)
  stage.append(renderer.domElement)
  const table = await prefabTable()
  const town = (await loadModel('town')).root.children[0] as Object3D
  const scene = new Scene3D()
  scene.add(town)
  dressTown(scene, town, () => 5000)
  groundLight.enter(town)
  const camera = new PerspectiveCamera(CAMERA.fov, width / height, 0.1, 90)
  camera.position.copy(FROM).setY(FROM.y + CAMERA.height)
  // Aims at a point 10 units ahead and 10 · tan 10° ≈ 1.76 lower: from height 4.2 down to about
  // 2.44.
  camera.lookAt(
    FROM.clone()
      .addScaledVector(WAY, 10)
      .setY(FROM.y + CAMERA.height - 10 * Math.tan(CAMERA.pitch / 57.3)),
  )
  for (const [row, distance] of distances.entries()) {
    const shown: Object3D[] = []
    for (const [n, name] of cast.entries()) {
      const file = await loadModel(name)
      const root = clone(file.root)
      hideInactive(root, table, name)
      root.traverse((node) => {
        if (node instanceof Mesh) node.material = dressSurface(node.material)
      })
      const place = FROM.clone().addScaledVector(WAY, distance)
      // Centres the row: three stand at -1.05, 0 and 1.05, two at ±0.525.
      root.position.copy(place.addScaledVector(ASIDE, (n - (cast.length - 1) / 2) * 1.05))
      root.rotation.y = Math.atan2(-WAY.x, -WAY.z) + (turn * Math.PI) / 180
      const action = file.clips.find((one) => one.name === clip)
      if (action) {
        const mixer = new AnimationMixer(root)
        mixer.clipAction(action).play()
        // `at` is a share of the clip: 0.2 of two seconds is 0.4 s.
        mixer.setTime(at * action.duration)
      }
      scene.add(root)
      shown.push(root)
    }
    // WebGL counts from the bottom, so the first distance gets the highest y. The scissor keeps
    // each clearing within its strip.
    const y = (distances.length - 1 - row) * height
    renderer.setViewport(0, y, width, height)
    renderer.setScissor(0, y, width, height)
    renderer.render(scene, camera)
    scene.remove(...shown)
  }
}
