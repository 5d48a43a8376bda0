import { CircleGeometry, Fog, Mesh, MeshBasicMaterial, PerspectiveCamera } from 'three'
import { layout } from './engine/layout/layout'
import { Animator } from './engine/scene/Animator'
import { Scene3D } from './engine/scene/Scenes'
import { startWeb } from './engine/web/startWeb'

const MIST = '#31474f'

/** Who stands where, and what he does. */
const CAST = [
  { name: 'r_1001', x: -2.1, z: 0, clip: 'idlestand' },
  { name: 'r_1002', x: -0.8, z: 0.5, clip: 'idlestand' },
  { name: 'r_1003', x: 0.8, z: 0.5, clip: 'idlestand' },
  { name: 'r_1004', x: 2.1, z: 0, clip: 'idlestand' },
  { name: 'r_3002', x: 0, z: -3.5, clip: 'stand' },
]

class FirstView extends layout({
  type: 'View',
  props: { left: 0, right: 0, top: 0, bottom: 0 },
  child: [
    { type: 'SceneNode', props: { var: 'world', left: 0, right: 0, top: 0, bottom: 0 } },
    {
      type: 'Label',
      props: {
        text: '灯河镇',
        font: 'title',
        fontSize: 110,
        color: '#efe6d2',
        stroke: 3,
        strokeColor: '#12161c',
        centerX: 0,
        top: 40,
      },
    },
  ],
}) {}

async function start(): Promise<void> {
  const { loader, prefabs, stage } = await startWeb(document.getElementById('game') as HTMLElement)
  await loader.load(CAST.map(({ name }) => ({ url: `3d/${name}.glb`, type: 'prefab' })))

  const scene = new Scene3D()
  scene.fog = new Fog(MIST, 5, 15)
  const ground = new Mesh(new CircleGeometry(20, 48), new MeshBasicMaterial({ color: '#1c2a30' }))
  ground.rotation.x = -Math.PI / 2
  scene.add(ground)
  for (const { name, x, z, clip } of CAST) {
    const role = prefabs.make(`3d/${name}.glb`)
    if (!role) continue
    role.position.set(x, 0, z)
    Animator.of(role)?.play(clip)
    scene.add(role)
  }
  const camera = new PerspectiveCamera(35, 1, 0.1, 50)
  camera.position.set(0, 1.5, 6.5)

  stage.bgColor = MIST
  const view = stage.addChild(new FirstView())
  view.world.scene = scene
  view.world.camera = camera
}

void start()
