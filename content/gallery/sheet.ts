import { AnimationMixer, Mesh, type Object3D, SkinnedMesh, WebGLRenderer } from 'three'
import { clone } from 'three/addons/utils/SkeletonUtils.js'
import { hideInactive, loadModel, night, prefabTable } from './night'

/** One picture of a contact sheet. */
interface Shot {
  model: string
  clip?: string
  /** Share of the clip. */
  at?: number
  /** Degrees around the model; 0 looks at its face, 180 at its back. */
  turn?: number
  /** Degrees from above. */
  pitch?: number
  /** Units from the model, and the height looked at. */
  from?: number
  height?: number
  /** Degrees of the view's height. */
  fov?: number
  /** Draws the second set of colours, that of a puppet. */
  puppet?: boolean
  /** Nodes to show that begin inactive. */
  show?: string[]
}

interface Sheet {
  shots: Shot[]
  columns: number
  width: number
  height: number
}

/** Draws pictures side by side, to judge a model from all sides or a clip at its moments. */
export async function drawSheet(stage: HTMLElement, { shots, columns, width, height }: Sheet): Promise<void> {
  const renderer = new WebGLRenderer({ antialias: true, preserveDrawingBuffer: true })
  renderer.setSize(columns * width, Math.ceil(shots.length / columns) * height)
  renderer.setScissorTest(true)
  stage.append(renderer.domElement)
  const table = await prefabTable()
  const rows = Math.ceil(shots.length / columns)
  for (const [n, shot] of shots.entries()) {
    const { turn = 0, pitch = 8, from = 5, height: look = 0.85, fov = 24 } = shot
    const { scene, camera } = night()
    const file = await loadModel(shot.model)
    const root = clone(file.root)
    hideInactive(root, table, shot.model)
    if (shot.puppet) paintPuppet(root)
    root.traverse((node) => {
      if (shot.show?.includes(node.name)) node.visible = true
    })
    scene.add(root)
    const clip = file.clips.find((one) => one.name === shot.clip)
    if (clip) {
      const mixer = new AnimationMixer(root)
      mixer.clipAction(clip).play()
      mixer.setTime((shot.at ?? 0) * clip.duration * 0.9999)
    }
    const a = (turn * Math.PI) / 180
    const b = (pitch * Math.PI) / 180
    camera.position.set(
      Math.sin(a) * Math.cos(b) * from,
      look + Math.sin(b) * from,
      Math.cos(a) * Math.cos(b) * from,
    )
    camera.lookAt(0, look, 0)
    camera.fov = fov
    camera.aspect = width / height
    camera.updateProjectionMatrix()
    const x = (n % columns) * width
    const y = (rows - 1 - Math.floor(n / columns)) * height
    renderer.setViewport(x, y, width, height)
    renderer.setScissor(x, y, width, height)
    renderer.render(scene, camera)
  }
}

/** Swaps in the colours that a human has as a puppet. */
export function paintPuppet(root: Object3D): void {
  root.traverse((node) => {
    if (!(node instanceof Mesh || node instanceof SkinnedMesh)) return
    const second = node.geometry.getAttribute('color_1')
    if (!second) return
    node.geometry = node.geometry.clone()
    node.geometry.setAttribute('color', second)
  })
}
