import {
  type AnimationAction,
  type AnimationClip,
  AnimationMixer,
  type Camera,
  Frustum,
  type Material,
  Matrix4,
  Mesh,
  type Object3D,
  SkinnedMesh,
  Texture,
} from 'three'
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js'
import { type GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import { clone } from 'three/addons/utils/SkeletonUtils.js'
import { engine } from '../engine'
import { TICK_MS } from '../GameTimer'
import type { Progress } from '../Host'
import { Animator, type Playing } from '../scene/Animator'
import { componentOf } from '../scene/components'
import type { PrefabFile } from '../scene/Prefabs'
import { unpacked } from './unpacked'

/** A moving body reaches beyond the sphere around its pose at rest, and must not vanish at the screen's edge. */
const REACH = 1.5

const gltf = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder)

/** Models as they are drawn, by the root of each copy. */
const models = new WeakMap<Object3D, Model>()

/** What is seen of a prefab. */
export class WebPrefab implements PrefabFile {
  constructor(
    private readonly root: Object3D,
    private readonly clips: readonly AnimationClip[],
  ) {}

  copy(): Object3D {
    const copy = clone(this.root)
    if (this.clips.length > 0) models.set(copy, new Model(copy, this.clips))
    return copy
  }

  /** Takes it from the graphics card. A copy that is still seen would bring it there again. */
  free(): void {
    this.root.traverse((node) => {
      if (!(node instanceof Mesh)) return
      node.geometry.dispose()
      for (const value of Object.values(node.material)) if (value instanceof Texture) value.dispose()
    })
  }
}

type FetchFile = (url: string, progress?: Progress) => Promise<ArrayBuffer>

/** Loads GLB files, and once for all the clips that several models share. */
export class PrefabLoader {
  private readonly shared = new Map<string, Promise<AnimationClip[]>>()

  constructor(private readonly fetchFile: FetchFile) {}

  async load(url: string, progress: Progress): Promise<WebPrefab> {
    const { asset, scene, animations } = await this.parse(url, progress)
    const root = scene.children[0]
    if (!root || scene.children.length > 1) throw new Error(`${url} needs exactly one root node`)
    root.updateMatrixWorld(true)
    const looks = new Map<Material, Material>()
    root.traverse((node) => {
      if (node instanceof Mesh) node.material = dressed(node.material, looks)
      if (!(node instanceof SkinnedMesh)) return
      // A body that can fade still hides its own back.
      node.material.depthWrite = true
      node.computeBoundingSphere()
      if (node.boundingSphere) node.boundingSphere.radius *= REACH
    })
    // A file may name another one beside it that holds its clips; those of its own go before them.
    const clips = (asset as { extras?: { clips?: string } }).extras?.clips
    const folder = url.slice(0, url.lastIndexOf('/') + 1)
    const shared = clips ? await this.clipsOf(`${folder}${clips}.glb`) : []
    return new WebPrefab(root, [...animations, ...shared])
  }

  private clipsOf(url: string): Promise<AnimationClip[]> {
    let clips = this.shared.get(url)
    if (!clips) {
      clips = this.parse(url).then((file) => file.animations)
      this.shared.set(url, clips)
      clips.catch(() => this.shared.delete(url))
    }
    return clips
  }

  private async parse(url: string, progress?: Progress): Promise<GLTF> {
    const file = await gltf.parseAsync(await unpacked(await this.fetchFile(url, progress)), '')
    // The loader gives nodes and tracks names of its own; here they get those of the file again.
    const names = new Map<string, string>()
    file.scene.traverse((node) => {
      const { name } = node.userData
      if (typeof name !== 'string') return
      names.set(node.name, name)
      node.name = name
      node.userData = {}
    })
    for (const clip of file.animations) {
      for (const track of clip.tracks) {
        track.name = track.name.replace(/^[^.]*/, (name) => names.get(name) ?? name)
      }
    }
    return file
  }
}

/** Meshes of a file share their materials, and go on sharing them. */
function dressed(material: Material, looks: Map<Material, Material>): Material {
  const look = looks.get(material) ?? engine.prefabs.dress(material)
  looks.set(material, look)
  return look
}

const projection = new Matrix4()
const view = new Frustum()

/** Moves the bones of every model that the camera sees to where its animator is, `blend` of the way into the tick. */
export function poseModels(scene: Object3D, camera: Camera, blend: number): void {
  view.setFromProjectionMatrix(
    projection.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse),
  )
  scene.traverseVisible((node) => {
    const model = models.get(node)
    const animator = model && componentOf(node, Animator)
    if (animator && model.isIn(view)) model.pose(animator, blend)
  })
}

class Model {
  private readonly mixer: AnimationMixer
  private readonly actions = new Map<string, AnimationAction>()
  private former: readonly (AnimationAction | null)[] = []
  private readonly skin: SkinnedMesh | undefined

  constructor(
    root: Object3D,
    private readonly clips: readonly AnimationClip[],
  ) {
    this.mixer = new AnimationMixer(root)
    this.skin = root.getObjectByProperty('isSkinnedMesh', true) as SkinnedMesh | undefined
  }

  isIn(view: Frustum): boolean {
    const { skin } = this
    skin?.updateWorldMatrix(true, false)
    return !skin || view.intersectsObject(skin)
  }

  pose(animator: Animator, blend: number): void {
    const { current, previous, fade } = animator
    if (!current) return
    const behind = animator.enabled ? (1 - blend) * TICK_MS * animator.speed : 0
    const now = [
      this.play(animator, current, fade, behind),
      previous && fade < 1 ? this.play(animator, previous, 1 - fade, behind) : null,
    ]
    for (const action of this.former) if (action && !now.includes(action)) action.stop()
    this.former = now
    this.mixer.update(0)
  }

  private play(animator: Animator, playing: Playing, weight: number, behind: number): AnimationAction | null {
    const action = this.action(playing.clip)
    if (!action) return null
    const length = action.getClip().duration
    const time = Math.max(0, animator.timeOf(playing) - behind) / 1000
    action.time = animator.clips.once.includes(playing.clip) ? Math.min(time, length) : time % (length || 1)
    action.setEffectiveWeight(weight)
    action.play()
    return action
  }

  private action(name: string): AnimationAction | null {
    let action = this.actions.get(name)
    if (!action) {
      const clip = this.clips.find((other) => other.name === name)
      if (!clip) return null
      action = this.mixer.clipAction(clip)
      this.actions.set(name, action)
    }
    return action
  }
}
