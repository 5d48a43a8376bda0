import {
  DirectionalLight,
  Fog,
  IcosahedronGeometry,
  Mesh,
  MeshLambertMaterial,
  PerspectiveCamera,
} from 'three'
import { Label } from './engine/display/Label'
import { SceneNode } from './engine/display/SceneNode'
import { Scene3D } from './engine/scene/Scenes'
import { startWeb } from './engine/web/startWeb'

const engine = await startWeb(document.getElementById('game') as HTMLElement)

const scene = new Scene3D()
scene.fog = new Fog('#31474f', 4, 14)
scene.ambient.color.set('#31474f')
const moon = new DirectionalLight('#9fc4c9', 2)
moon.position.set(-3, 4, 2)
scene.add(moon)
const camera = new PerspectiveCamera(50, 1, 0.1, 100)
camera.position.z = 6
for (let at = -3; at <= 3; at++) {
  const lantern = new Mesh(
    new IcosahedronGeometry(0.5, 3),
    new MeshLambertMaterial({ color: '#f2a65a', emissive: '#7a3d12' }),
  )
  lantern.position.set(at * 1.4, 0, -Math.abs(at))
  scene.add(lantern)
  engine.poses.track(lantern)
  engine.timer.frameLoop(1, lantern, () => {
    lantern.position.y = Math.sin(engine.timer.now / 900 + at) * 0.3
  })
}

const view = engine.stage.addChild(new SceneNode())
view.left = view.right = view.top = view.bottom = 0
view.scene = scene
view.camera = camera

const title = engine.stage.addChild(new Label('灯河镇'))
title.fontSize = 90
title.color = '#efe6d2'
title.stroke = 3
title.strokeColor = '#12161c'
title.centerX = 0
title.top = 90
