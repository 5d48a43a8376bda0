/*
 * Fills the list with the prefabs that have a file and draws the chosen one in a canvas that the
 * mouse can turn. Renderer, scene and camera last as long as the room; a choice swaps the model in
 * the scene and makes a new mixer, which the animation loop reads on each frame. Models come from
 * a shared cache, so each is cloned before nodes are hidden or colours swapped. The function
 * handed back ends the loop and the resize listener.
 */
import { AnimationMixer, GridHelper, Mesh, SkinnedMesh, WebGLRenderer } from 'three'
import { OrbitControls } from 'three/addons/controls/OrbitControls.js'
import { clone } from 'three/addons/utils/SkeletonUtils.js'
import type { Room } from './gallery'
import { hideInactive, loadModel, night, prefabTable } from './night'
import { paintPuppet } from './sheet'

/** Every prefab with a file, each with its clips; the mouse turns it. */
export async function showModels({ things, stage, details }: Room): Promise<() => void> {
  const table = await prefabTable()
  const renderer = new WebGLRenderer({ antialias: true })
  const { scene, camera } = night()
  scene.add(new GridHelper(20, 20, 0x4d6b76, 0x2c3d45))
  const controls = new OrbitControls(camera, renderer.domElement)
  const facts = document.createElement('div')
  facts.id = 'facts'
  stage.append(renderer.domElement, facts)

  let mixer: AnimationMixer | undefined
  // Kept from one call of show to the next, so that switching the puppet look leaves the camera
  // where the mouse put it.
  let shown: { name: string; puppet: boolean } | undefined

  const mark = (list: HTMLElement, name: string) => {
    for (const button of list.children) button.classList.toggle('on', button.id === name)
  }
  const entry = (list: HTMLElement, name: string, note: string, act: () => void) => {
    const button = document.createElement('button')
    button.id = name
    button.innerHTML = `${name}<small>${note}</small>`
    button.onclick = act
    list.append(button)
  }

  async function show(name: string, puppet = false): Promise<void> {
    const file = await loadModel(name)
    // SkeletonUtils binds the copied skins to the copied bones; Object3D's own clone would leave
    // them on the bones of the cached model.
    const root = clone(file.root)
    hideInactive(root, table, name)
    if (puppet) paintPuppet(root)
    // filter makes a new array, so removing a child does not disturb the walk.
    for (const old of scene.children.filter((child) => child.name === 'shown')) scene.remove(old)
    root.name = 'shown'
    scene.add(root)
    mixer = new AnimationMixer(root)
    let triangles = 0
    let meshes = 0
    let colours = false
    root.traverse((node) => {
      if (!(node instanceof Mesh || node instanceof SkinnedMesh)) return
      meshes++
      // Three indices make a triangle: 3600 of them count as 1200. A geometry without an index
      // adds nothing.
      triangles += (node.geometry.index?.count ?? 0) / 3
      colours ||= node.geometry.hasAttribute('color_1')
    })
    facts.textContent = `${name}: ${triangles} triangles, ${meshes} draw calls, ${Math.round(file.bytes / 1024)} KB`
    if (shown?.name !== name) {
      controls.target.set(0, 0.9, 0)
      camera.position.set(0, 1.6, 5)
    }
    shown = { name, puppet }
    mark(things, name)
    details.replaceChildren()
    if (colours) entry(details, 'puppet look', puppet ? 'on' : 'off', () => show(name, !puppet))
    const lengths = table[name]?.clips ?? {}
    for (const clip of file.clips) {
      // The table's length wins; without one the clip's seconds become milliseconds, 1.5 giving
      // 1500.
      const length = lengths[clip.name]
      entry(details, clip.name, `${length ?? Math.round(clip.duration * 1000)}`, () => {
        mixer?.stopAllAction()
        mixer?.clipAction(clip).play()
        mark(details, clip.name)
      })
    }
    details.querySelector<HTMLElement>('#idlestand')?.click()
  }

  const names = Object.keys(table).filter((name) => table[name]?.file)
  for (const name of names.sort()) entry(things, name, '', () => show(name))
  if (names[0]) await show(names.includes('r_1001') ? 'r_1001' : names[0])

  const resize = () => {
    const { clientWidth, clientHeight } = stage
    renderer.setSize(clientWidth, clientHeight)
    camera.aspect = clientWidth / clientHeight
    camera.updateProjectionMatrix()
  }
  resize()
  addEventListener('resize', resize)
  // Taken after the first model has loaded, so the wait does not count as animation time.
  let last = performance.now()
  renderer.setAnimationLoop((now) => {
    mixer?.update((now - last) / 1000)
    last = now
    controls.update()
    renderer.render(scene, camera)
  })
  return () => {
    renderer.setAnimationLoop(null)
    renderer.dispose()
    removeEventListener('resize', resize)
  }
}
