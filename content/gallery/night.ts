/*
 * Loads the game's models and its prefab table, and sets up the night scene in which models are
 * looked at. Models pass through one cache for the whole page, so whoever wants to change a root
 * clones it first. hideInactive then matches the table's tree to the nodes by name.
 */
import type { AnimationClip } from 'three'
import {
  Color,
  DirectionalLight,
  Fog,
  HemisphereLight,
  type Material,
  type Object3D,
  PerspectiveCamera,
  PointLight,
  Scene,
  SkinnedMesh,
} from 'three'
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js'
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import type { PrefabTable } from '../../src/engine/scene/PrefabTable'

/** Where the game's files are, seen from this page. */
const RES = '../../res/'

/** The light of the game's night: the moon from one side, a lantern from the other. */
export function night(): { scene: Scene; camera: PerspectiveCamera } {
  const scene = new Scene()
  scene.background = new Color('#1d2a33')
  scene.fog = new Fog('#1d2a33', 12, 60)
  scene.add(new HemisphereLight('#c7dbe4', '#4a4650', 1.9))
  const moon = new DirectionalLight('#e4eef0', 2.2)
  moon.position.set(-3, 5, 3)
  const rim = new DirectionalLight('#7fb2c8', 1.4)
  rim.position.set(2, 3, -4)
  const lantern = new PointLight('#f2a65a', 5, 9)
  lantern.position.set(2.2, 1.6, 1.6)
  scene.add(moon, rim, lantern)
  return { scene, camera: new PerspectiveCamera(30, 1, 0.05, 120) }
}

interface Loaded {
  root: Object3D
  clips: AnimationClip[]
  bytes: number
}

const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder)
/**
 * Holds promises, not results, so a second request made during a load joins the first.
 */
const files = new Map<string, Promise<Loaded>>()

async function fetchModel(name: string): Promise<Loaded> {
  const reply = await fetch(`${RES}3d/${name}.glb`)
  if (!reply.ok) throw new Error(`3d/${name}.glb answers ${reply.status}`)
  const data = await reply.arrayBuffer()
  const file = await loader.parseAsync(data, '')
  file.scene.traverse((node) => {
    // GLTFLoader turns depth writing off for blended materials; with it on, near parts of a figure
    // can cover those drawn later behind them.
    if (node instanceof SkinnedMesh) (node.material as Material).depthWrite = true
  })
  // A file may name another model whose clips it shares. These follow its own, and come through
  // the cache, so many figures can use one set.
  const shared = (file.asset as { extras?: { clips?: string } }).extras?.clips
  const clips = [...file.animations, ...(shared ? (await loadModel(shared)).clips : [])]
  return { root: file.scene, clips, bytes: data.byteLength }
}

export function loadModel(name: string): Promise<Loaded> {
  let file = files.get(name)
  if (!file) {
    file = fetchModel(name)
    files.set(name, file)
  }
  return file
}

export async function prefabTable(): Promise<PrefabTable> {
  return (await fetch(`${RES}prefabs.json`)).json()
}

/** Nodes that begin inactive are hidden, as in the game. */
export function hideInactive(root: Object3D, table: PrefabTable, name: string): void {
  const walk = (data: NonNullable<PrefabTable[string]>['root']) => {
    // Hiding a node hides all below it in three; the kids are still walked, so they keep their own
    // flag if a parent is shown later.
    if (data.off) for (const node of named(root, data.name)) node.visible = false
    for (const kid of data.kids ?? []) walk(kid)
  }
  const data = table[name]
  if (data) walk(data.root)
}

function named(root: Object3D, name: string): Object3D[] {
  const found: Object3D[] = []
  root.traverse((node) => {
    // GLTFLoader may alter a node's name to suit animation paths and keeps the original in
    // userData, so both are compared.
    if (node.userData.name === name || node.name === name) found.push(node)
  })
  return found
}
