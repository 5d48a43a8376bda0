import {
  AmbientLight,
  type Object3D,
  type PerspectiveCamera,
  Quaternion,
  Scene,
  SkinnedMesh,
  Vector3,
  type Vector4,
} from 'three'
import { engine } from '../engine'
import { removeAllComponents } from './components'
import type { Effect } from './Effect'
import { worldPosition, worldRotation } from './transform'

/** three.js gives a surface its full colour under ambient light of this strength. */
const FULL_LIGHT = Math.PI

/** A world of its own: a map, or the model behind a menu. Any number may exist; a `SceneNode` shows one. */
export class Scene3D extends Scene {
  /** Light from everywhere; its `color` is what white surfaces show in it. */
  readonly ambient = new AmbientLight(0xffffff, FULL_LIGHT)

  constructor() {
    super()
    this.add(this.ambient)
  }
}

const view = new Vector3()
const turn = new Quaternion()
const place = new Vector3()

export class Scenes {
  /** Of all scenes, and of nodes that stand in none. */
  readonly effects = new Set<Effect>()
  /** Draws all that stands in a scene once, unseen, so that no later frame waits for it. Null where nothing is drawn. */
  prepare: ((scene: Scene) => void) | null = null

  /**
   * Where a point of the world is seen on the stage: `x` and `y` in its coordinates, `w` the distance
   * ahead of the camera, below 0 for what lies behind it, `z` from 0 at the near plane to 1 at the far one.
   */
  project(point: Vector3, camera: PerspectiveCamera, out: Vector4): Vector4 {
    const { width, height } = engine.stage
    view.copy(point).sub(worldPosition(camera, place)).applyQuaternion(worldRotation(camera, turn).invert())
    const ahead = -view.z
    const pixels = height / 2 / Math.tan((camera.fov * Math.PI) / 360)
    const { near, far } = camera
    return out.set(
      width / 2 + (view.x / ahead) * pixels,
      height / 2 - (view.y / ahead) * pixels,
      (far * (ahead - near)) / (ahead * (far - near)),
      ahead,
    )
  }

  /** Takes a node out of the world for good, with everything below it: colliders, scripts, timers, tweens. */
  destroyNode(node: Object3D): void {
    node.removeFromParent()
    const nodes: Object3D[] = []
    node.traverse((each) => nodes.push(each))
    for (const each of nodes) {
      removeAllComponents(each)
      engine.poses.untrack(each)
      // Every copy has bones of its own; their picture on the GPU goes with them.
      if (each instanceof SkinnedMesh) each.skeleton.dispose()
      for (const owner of [each, each.position, each.rotation, each.quaternion, each.scale]) {
        engine.owners.clear(owner)
      }
    }
  }
}
