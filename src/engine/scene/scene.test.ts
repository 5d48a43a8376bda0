/*
 * Drives a runtime without a browser through the scene code: prefabs, animators, scripts, the
 * destruction of nodes, projection onto the stage and the blending of poses. Before each test
 * `startNode` gives a fresh engine, and `run` lets its clock advance by so many milliseconds, so
 * what is expected can be reckoned from times and speeds. The prefab test builds runtimes of its
 * own instead, whose host answers loads from memory. Where the engine has arithmetic of its own,
 * as in the projection, three.js' matrices give the number to compare with.
 */
import { Object3D, PerspectiveCamera, Vector3, Vector4 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { NodeHost } from '../node/NodeHost'
import { type NodeRuntime, run, startNode } from '../node/startNode'
import { Runtime } from '../Runtime'
import { Animator } from './Animator'
import { RayHit } from './Physics'
import type { PrefabFile } from './Prefabs'
import type { PrefabTable } from './PrefabTable'
import { Scene3D } from './Scenes'
import { addScript, getScript, removeScript, Script } from './Script'
import { setLocalEuler } from './transform'

let engine: NodeRuntime
beforeEach(() => {
  engine = startNode()
})

/**
 * `door` has something of each kind: a plain node, one that is off, a camera with a child, a
 * collider and clips. `gate` has no clips or colliders itself, so whatever is found in it comes
 * from the door nested at `west`.
 */
const TABLE: PrefabTable = {
  door: {
    file: true,
    root: {
      name: 'door',
      p: [0, 0, 2],
      kids: [
        { name: 'leaf', p: [1, 0, 0] },
        { name: 'broken', off: true },
        { name: 'eye', camera: { fov: 40, near: 1, far: 9 }, kids: [{ name: 'lens' }] },
        { name: 'blocker', collider: { group: 4, box: [0, 1, 0, 2, 2, 2] } },
      ],
    },
    clips: { open: 1000, swing: 500 },
    once: ['open'],
  },
  gate: {
    file: false,
    root: { name: 'gate', kids: [{ name: 'west', p: [9, 0, 0], prefab: '3d/door.glb' }] },
  },
}

/** What a browser loads: the same nodes in another order, and more of them. */
function seen(): Object3D {
  // `broken` and `blocker` are absent here, and `dust` and `glass` are not in the table. A prefab
  // made from this must still begin with the table's children, in the table's order.
  const root = named('door', named('dust'), named('eye', named('glass'), named('lens')), named('leaf'))
  // Differs from the table's place on purpose: the test expects (0, 0, 2), so the table decides
  // where the root stands.
  root.position.set(7, 7, 7)
  return root
}

function named(name: string, ...children: Object3D[]): Object3D {
  const node = new Object3D()
  node.name = name
  if (children.length > 0) node.add(...children)
  return node
}

/** An engine whose prefabs come from `TABLE`, with or without something to see. */
function withPrefabs(file: () => PrefabFile): Runtime {
  // Each load resolves to what `file` returns: an empty object stands for a host with nothing to
  // see, one with `copy` for a host that has a picture.
  class Host extends NodeHost {
    override load = async () => file()
  }
  const runtime = new Runtime(new Host())
  runtime.prefabs.setTable(TABLE)
  return runtime
}

test('a prefab has the same nodes, colliders and clips with a screen and without one', async () => {
  const hit = new RayHit()
  for (const file of [() => ({}), () => ({ copy: seen })]) {
    const { loader, prefabs, physics } = withPrefabs(file)
    // Knowing the table is not enough: both calls give null until the file has been loaded.
    expect([prefabs.make('3d/door.glb'), prefabs.original('3d/door.glb')]).toEqual([null, null])
    await loader.load(['door', 'gate'].map((name) => ({ url: `3d/${name}.glb`, type: 'prefab' })))

    const door = prefabs.make('3d/door.glb') as Object3D
    const names = door.children.map((node) => node.name)
    // The same four names in both rounds of the loop. With a picture, `dust` becomes the fifth
    // child, so index 2 is `eye` either way.
    expect(names.slice(0, 4)).toEqual(['leaf', 'broken', 'eye', 'blocker'])
    expect(door.position.toArray()).toEqual([0, 0, 2])
    expect(door.children.map((node) => node.visible).slice(0, 4)).toEqual([true, false, true, true])
    const eye = door.children[2] as PerspectiveCamera
    expect(eye).toBeInstanceOf(PerspectiveCamera)
    expect([eye.fov, eye.near, eye.far, eye.children[0]?.name]).toEqual([40, 1, 9, 'lens'])
    const animator = Animator.of(door) as Animator
    expect([animator.lengthOf('open'), animator.lengthOf('none')]).toEqual([1000, undefined])
    // What is only seen comes after what rules count on.
    if ('copy' in file()) expect([names.slice(4), eye.children[1]?.name]).toEqual([['dust'], 'glass'])

    // The ray starts at height 9 and falls 9 units at z = 2. What comes back is the parent of the
    // collider's node, which is the root of the door that was met, or false if nothing was.
    const isHit = (x: number) =>
      physics.rayCast(new Vector3(x, 9, 2), new Vector3(0, -1, 0), 9, -1, 4, hit) && hit.collider?.node.parent
    expect(isHit(0)).toBe(door)
    const gate = prefabs.make('3d/gate.glb') as Object3D
    // The ray falls at z = 2, so the gate has to be moved there before its door at x = 9 can be
    // met.
    gate.position.z = 2
    expect(isHit(9)).toBe(gate.children[0])
    expect(Animator.of(gate)?.lengthOf('open')).toBe(1000)

    // The original is one object as long as its file stays loaded.
    const original = prefabs.original('3d/door.glb')
    expect(original).not.toBe(door)
    expect(prefabs.original('3d/door.glb')).toBe(original)
    loader.clearRes('3d/door.glb')
    expect(prefabs.original('3d/door.glb')).toBeNull()
    await loader.load([{ url: '3d/door.glb', type: 'prefab' }])
    // Clearing the file drops the old original, and loading it again builds another. Code that
    // keeps an original across a clear holds an object that is no longer handed out.
    expect(prefabs.original('3d/door.glb')).not.toBe(original)
  }
})

test('an animator follows the game’s clock at its own speed', async () => {
  const animator = Animator.attach(new Object3D(), {
    prefab: 'x',
    lengths: { walk: 1000, sit: 400 },
    once: [],
  })
  expect([animator.clip, animator.normalizedTime]).toEqual(['', 0])
  // The second argument is a share of the clip: it begins at 0.5, and 500 of its 1000 ms bring it
  // to 1.
  animator.play('walk', 0.5)
  await run(500)
  expect(animator.normalizedTime).toBeCloseTo(1)
  animator.speed = 2
  await run(500)
  // At double speed 500 ms count as 1000, one more round. The number goes on to 2 and does not
  // wrap at the end of a clip.
  expect(animator.normalizedTime).toBeCloseTo(2)
  // Two ways to stand still, one after the other: the animator switched off, then the whole clock
  // paused. Neither 500 ms may be caught up on afterwards.
  animator.enabled = false
  await run(500)
  animator.enabled = true
  engine.timer.paused = true
  await run(500)
  engine.timer.paused = false
  expect(animator.normalizedTime).toBeCloseTo(2)

  animator.speed = 1
  // The length of the fade is a share of the new clip: 0.5 of the 400 ms of `sit` is 200 ms, so
  // after 100 ms it is half done.
  animator.crossFade('sit', 0.5)
  expect([animator.clip, animator.previous?.clip, animator.fade]).toEqual(['sit', 'walk', 0])
  await run(100)
  expect(animator.fade).toBeCloseTo(0.5)
  // The clip that fades out keeps running: it stood at 2000 ms and has gone 100 ms further.
  expect(animator.timeOf(animator.previous as never)).toBeCloseTo(2100)
  await run(500)
  expect(animator.fade).toBe(1)
  // Nobody waits for ever for a clip that the model lacks.
  animator.play('fly')
  // An unknown clip counts as played to its end, so code that waits for 1 goes on.
  expect(animator.normalizedTime).toBe(1)

  // However long the model was used before, a clip goes through the same numbers.
  const walk = async () => {
    const course: number[] = []
    animator.play('walk')
    for (const speed of [0.83, 0.9, 1.1]) {
      animator.speed = speed
      await run(100)
      course.push(animator.normalizedTime)
    }
    return course
  }
  const first = await walk()
  await run(60_000)
  // Compared without tolerance. A minute more on the clock must not change even the last digit, as
  // rounding would if the course were reckoned from ever larger times.
  expect(await walk()).toEqual(first)
})

class Turner extends Script {
  updates = 0
  ends = 0
  override onUpdate(): void {
    this.updates++
  }
  override onDestroy(): void {
    this.ends++
  }
}

test('a script is updated every tick while it is on, its node is active and it is not removed', async () => {
  const room = new Object3D()
  const node = new Object3D()
  room.add(node)
  const script = addScript(node, Turner)
  expect([getScript(node, Turner), script.owner]).toEqual([script, node])
  // 50 ms hold three ticks. The count is reset first, so each call tells of its own ticks alone.
  const updatesIn3 = async () => {
    script.updates = 0
    await run(50)
    return script.updates
  }
  expect(await updatesIn3()).toBe(3)
  script.enabled = false
  expect(await updatesIn3()).toBe(0)
  script.enabled = true
  // The parent is hidden, not the node: a script rests as soon as anything above it is invisible.
  room.visible = false
  expect(await updatesIn3()).toBe(0)
  room.visible = true
  // It may clear what it holds itself and lives on.
  engine.timer.clearAll(script)
  // Still three, because the update loop is registered under an object of its own and not under
  // the script.
  expect(await updatesIn3()).toBe(3)
  removeScript(node, Turner)
  // No update follows the removal, `onDestroy` has run exactly once, and the node no longer finds
  // the script.
  expect([await updatesIn3(), script.ends, getScript(node, Turner)]).toEqual([0, 1, null])
})

test('a destroyed node takes everything below it along', async () => {
  const world = new Scene3D()
  const model = new Object3D()
  const part = new Object3D()
  world.add(model)
  model.add(part)
  // Everything hangs on `part`, while `model` above it is what gets destroyed, so the test fails
  // if only the node itself is cleaned up.
  const script = addScript(part, Turner)
  engine.physics.add(part, { group: 1, box: [0, 0, 0, 1, 1, 1] })
  let calls = 0
  engine.timer.loop(10, part, () => calls++)
  // The tween belongs to the position vector and not to the node, so destruction has to clear the
  // owners inside a node as well.
  engine.tweens.to(part.position, { x: 100 }, 1000)
  engine.scenes.destroyNode(model)
  await run(100)
  // `part.position.x` is still 0: the tween was ended before its first step, not merely hidden.
  expect([calls, script.updates, script.ends, part.position.x, model.parent]).toEqual([0, 0, 1, 0, null])
  expect(engine.physics.rayCast(new Vector3(0, 5, 0), new Vector3(0, -1, 0), 9, -1, -1, new RayHit())).toBe(
    false,
  )
})

test('a point is seen on the stage where the drawn picture has it', () => {
  engine.stage.resize(2000, 1000)
  const { width, height } = engine.stage
  // The camera hangs under a moved and turned node, so a projection that read just the camera's
  // own position and rotation would fail.
  const rig = new Object3D()
  rig.position.set(3, 1, 2)
  setLocalEuler(rig, 0, 130, 0)
  const camera = new PerspectiveCamera(50, width / height, 0.1, 100)
  camera.position.set(0, 1, 4)
  setLocalEuler(camera, -20, 0, 0)
  rig.add(camera)
  // The order counts: the inverse is taken from `matrixWorld`, which must include the rig by then.
  camera.updateWorldMatrix(true, false)
  camera.matrixWorldInverse.copy(camera.matrixWorld).invert()
  // The last point lies about 21 units behind the camera, so the sign of `w` is tested too. The
  // others are ahead of it.
  for (const [x, y, z] of [
    [0, 0, 0],
    [5, 2, 4],
    [3, 1, 2],
    [-8, 3, 9],
    [20, 1, -20],
  ] as const) {
    const clip = new Vector4(x, y, z, 1)
      .applyMatrix4(camera.matrixWorldInverse)
      .applyMatrix4(camera.projectionMatrix)
    const out = engine.scenes.project(new Vector3(x, y, z), camera, new Vector4())
    expect(out.w).toBeCloseTo(clip.w)
    // Clip coordinates run from -1 to 1: -1 becomes 0 and 1 becomes the full width. For `y` the
    // sign is turned, as the stage counts downward from its top.
    expect(out.x).toBeCloseTo(((clip.x / clip.w + 1) * width) / 2)
    expect(out.y).toBeCloseTo(((1 - clip.y / clip.w) * height) / 2)
  }
})

test('what was placed, hidden or hung elsewhere in the last tick is not drawn on its way there', async () => {
  const { poses } = engine
  // Both parents stand at the origin, so changing from one to the other does not itself move the
  // node in the world.
  const [old, other] = [new Object3D(), new Object3D()]
  // The last number is the `x` drawn halfway through a tick that took the node from 0 to 10: 5 if
  // it glides, 10 if it must appear at its new place at once.
  const cases: [string, (node: Object3D) => void, drawn: number][] = [
    ['moved', () => {}, 5],
    ['placed', (node) => poses.cut(node), 10],
    ['hung elsewhere', (node) => other.add(node), 10],
  ]
  for (const [name, change, drawn] of cases) {
    const node = new Object3D()
    old.add(node)
    poses.track(node)
    await run(1)
    engine.timer.callLater(node, () => {
      node.position.x = 10
      change(node)
    })
    await run(1)
    poses.blend(0.5)
    node.updateWorldMatrix(true, false)
    // Element 12 of the matrix is the shift along x.
    expect(node.matrixWorld.elements[12], name).toBeCloseTo(drawn)
    // Blending changes what is drawn and not `position`, so rules that read the node in between
    // see the true place.
    expect(node.position.x, name).toBe(10)
    poses.restore()
    node.updateWorldMatrix(true, false)
    expect(node.matrixWorld.elements[12], name).toBeCloseTo(10)
  }
})
