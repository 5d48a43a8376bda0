import { type Material, Object3D, PerspectiveCamera } from 'three'
import { engine } from '../engine'
import type { Loader } from '../Loader'
import { Animator, type ClipSet } from './Animator'
import { attachComponent } from './components'
import { Effect } from './Effect'
import type { NodeData, PrefabData, PrefabTable } from './PrefabTable'

/**
 * What the host's `load` answers for a prefab. The browser's has `copy`, which makes the nodes of the file
 * anew each time: its one root node with everything below, skinned meshes bound to bones of their own,
 * every node under the name that the file gives it. Without a screen there is nothing to copy.
 */
export interface PrefabFile {
  copy?(): Object3D
}

const NO_FILE: PrefabFile = {}

interface Original {
  file: PrefabFile
  node: Object3D
}

/**
 * Models, effects and maps. Their nodes, colliders and clips come from the table and are the same with and
 * without a screen; the file adds what is seen.
 */
export class Prefabs {
  /** What a material of a file looks like in the game. It is asked once for each that is loaded to be drawn. */
  dress = (material: Material): Material => material

  private table: PrefabTable = {}
  private readonly originals = new Map<string, Original>()
  private readonly clips = new Map<string, ClipSet>()

  constructor(private readonly loader: Loader) {
    loader.withoutFile = (url, type) =>
      type === 'prefab' && this.data(url)?.file === false ? NO_FILE : undefined
  }

  setTable(table: PrefabTable): void {
    this.table = table
    this.clips.clear()
  }

  /** What the table says of a prefab. */
  data(url: string): PrefabData | undefined {
    return this.table[prefabName(url)]
  }

  /** The one object of a loaded prefab, used as itself; null when it is not loaded. */
  original(url: string): Object3D | null {
    const file = this.fileOf(url)
    if (!file) return null
    const name = prefabName(url)
    const known = this.originals.get(name)
    // A file that was dropped and loaded again is another one.
    if (known?.file === file) return known.node
    const node = this.make(url)
    if (node) this.originals.set(name, { file, node })
    return node
  }

  /** A new copy with its own animator and colliders; null when the prefab is not loaded. */
  make(url: string): Object3D | null {
    const file = this.fileOf(url)
    if (!file) return null
    const name = prefabName(url)
    const data = this.table[name]
    if (!data) throw new Error(`${url} is not in prefabs.json; run npm run content`)
    const node = this.build(data.root, file.copy?.())
    if (data.clips) {
      const animator = Animator.attach(node, this.clipsOf(name, data))
      if (data.plays) animator.play(data.plays)
    }
    return node
  }

  /** Undefined when it is still to be loaded. */
  private fileOf(url: string): PrefabFile | undefined {
    return this.data(url)?.file === false ? NO_FILE : this.loader.getRes<PrefabFile>(url)
  }

  private clipsOf(name: string, data: PrefabData): ClipSet {
    let clips = this.clips.get(name)
    if (!clips) {
      clips = { prefab: name, lengths: data.clips ?? {}, once: data.once ?? [] }
      this.clips.set(name, clips)
    }
    return clips
  }

  /** Makes a node as the table says, out of the file's node of the same name where there is one. */
  private build(data: NodeData, seen?: Object3D | null): Object3D {
    const { camera, collider, effect, prefab } = data
    // A camera or a copy takes the place of the file's node.
    if (camera || prefab) seen?.removeFromParent()
    if (prefab) {
      seen = this.make(prefab)
      if (!seen) throw new Error(`${data.name} is a copy of ${prefab}, which is not loaded`)
    }
    const rest = seen ? [...seen.children] : []
    const node = camera
      ? new PerspectiveCamera(camera.fov, 1, camera.near, camera.far)
      : (seen ?? new Object3D())
    node.name = data.name
    node.position.set(...(data.p ?? [0, 0, 0]))
    node.quaternion.set(...(data.r ?? [0, 0, 0, 1]))
    node.scale.set(...(data.s ?? [1, 1, 1]))
    node.visible = !data.off
    // Callers find children by their number: those of the table come first, in its order.
    const kids = (data.kids ?? []).map((kid) => {
      const at = rest.findIndex((child) => child.name === kid.name)
      return this.build(kid, at >= 0 ? rest.splice(at, 1)[0] : undefined)
    })
    for (const child of [...kids, ...rest]) node.add(child)
    if (collider) engine.physics.add(node, collider)
    if (effect) attachComponent(node, new Effect(node, effect))
    return node
  }
}

export function prefabName(url: string): string {
  return url.slice(url.lastIndexOf('/') + 1).replace(/\.glb$/, '')
}
