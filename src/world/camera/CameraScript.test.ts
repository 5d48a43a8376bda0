/*
 * Runs the match camera in a simulated engine and checks where it ends up, tick by tick. Each test
 * starts with a new engine, ray caster, role and touch area, then moves the role, adds walls or
 * sends pointer and key input, and lets time pass with `run`. Poses are read in world space after
 * that, because the camera follows only in its update. The first tick of following places the
 * camera; later ones glide, so many tests run one tick before they disturb anything.
 */
import { Object3D, PerspectiveCamera, Quaternion, Vector3 } from 'three'
import { beforeEach, expect, test } from 'vitest'
import { GlobalSetting, resetSettings } from '../../core/GlobalSetting'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { Box } from '../../engine/display/Box'
import { Ease } from '../../engine/Ease'
import { TICK_MS } from '../../engine/GameTimer'
import { type NodeRuntime, run, startNode } from '../../engine/node/startNode'
import { addScript } from '../../engine/scene/Script'
import { localEuler, rotationOf, worldPosition, worldRotation } from '../../engine/scene/transform'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { Cutaway } from '../looks/Cutaway'
import { CameraScript } from './CameraScript'

let engine: NodeRuntime
let script: CameraScript
let role: Object3D
let view: Box

beforeEach(() => {
  resetSettings()
  engine = startNode()
  RayCastMgr.instance = new RayCastMgr()
  // The script takes the root's first child as its camera, so that must be there before the script
  // is added.
  const root = new Object3D()
  root.add(new PerspectiveCamera(60))
  script = addScript(root, CameraScript)
  role = new Object3D()
  view = engine.stage.addChild(new Box())
  view.width = 1334
  view.height = 750
  view.mouseEnabled = true
  script.setTouchView(view)
})

/**
 * Each call fills a new vector, so a position kept from earlier does not change with the camera.
 */
const place = () => worldPosition(script.camera, new Vector3())
const behind = () => place().sub(worldPosition(script.body, new Vector3()))

const cutaway = () => Cutaway.of(script.camera) as Cutaway

function addWall(z: number): Object3D {
  const wall = new Object3D()
  wall.position.set(0, 2, z)
  // The wall may still be moved, turned or hidden after this: the tests below count on rays
  // meeting it as its node is at that time.
  engine.physics.add(wall, { group: CollisionGroup.SolidGroup, box: [0, 0, 0, 20, 6, 0.2] })
  return wall
}

test('the camera stands behind the role, farther off only on narrow screens', async () => {
  script.followRole(role)
  // The first three shapes are no narrower than the design's and keep 2.9. At 1024 x 768 the shape
  // is about 0.75 of it, which adds 2 * 0.75 = 1.5 and gives 4.4.
  for (const [width, height, radius] of [
    [1334, 750, 2.9],
    [1920, 1080, 2.9],
    [2400, 1080, 2.9],
    [1024, 768, 4.4],
  ] as const) {
    engine.stage.resize(width, height)
    await run(TICK_MS)
    expect(behind().length(), `${width} x ${height}`).toBeCloseTo(radius, 2)
  }
  engine.stage.resize(1334, 750)
  const pitch = (kind: string) => {
    script.followRole(role, kind)
    return [script.radius, script.height, script.cameraRtX]
  }
  // The order matters: "treasure" is no known kind and has no pitch of its own, so it keeps the 20
  // that "downed" has set.
  expect([pitch('boss'), pitch('downed'), pitch('treasure'), pitch('normal')]).toEqual([
    [3.2, 2, 10],
    [2, 1, 20],
    [2.2, 1.55, 20],
    [2.9, 1.7, 10],
  ])
  // The evolved boss keeps the player's view, and the camera glides to its new distance.
  script.setCameraAngles(40, 5)
  script.followRole(role, 'boss', false, true)
  expect([script.radius, script.bodyRtY, script.cameraRtX]).toEqual([2.9, 40, 5])
  await run(300)
  expect([script.radius, script.height]).toEqual([3.2, 2])
})

test('a drag turns the view; ten full turns never spin back', async () => {
  script.followRole(role)
  script.addControl()
  const { stage } = engine
  const yaw = () => localEuler(script.body, new Vector3()).y
  stage.pointer('down', 5, 700, 400)
  // The other thumb has the joystick.
  stage.pointer('down', 6, 100, 600)
  stage.pointer('move', 6, 300, 100)
  // 500 pixels down would add 100 degrees of pitch, but it stops at 30; the way back up stops at
  // -20. The camera's own angle is the negative of that.
  stage.pointer('move', 5, 700, 900)
  await run(TICK_MS)
  expect(localEuler(script.camera, new Vector3()).x).toBeCloseTo(-30)
  stage.pointer('move', 5, 700, -200)
  await run(TICK_MS)
  expect(localEuler(script.camera, new Vector3()).x).toBeCloseTo(20)

  let last = yaw()
  // 360 moves of 30 pixels turn 10 degrees each, 3600 in all. The yaw must fall in every tick, so
  // it may not wrap at a full turn.
  for (let x = 700; x < 700 + 3600 * 3; x += 30) {
    stage.pointer('move', 5, x + 30, -200)
    await run(TICK_MS)
    expect(yaw()).toBeLessThan(last)
    last = yaw()
  }
  stage.pointer('leave', 5, 0, 0)
  await run(500)
  expect(yaw()).toBeCloseTo(-180 - 3600)
  // The next finger turns on.
  for (const x of [700, 730]) stage.pointer(x === 700 ? 'down' : 'move', 4, x, 400)
  stage.pointer('up', 4, 730, 400)
  expect(script.bodyRtY).toBe(180 + 3610)
  // A script that asks for an angle gets it the short way round.
  script.setCameraRotaion(false, 200)
  await run(TICK_MS)
  expect(Math.abs(yaw() + 200)).toBeLessThan(20)

  // Control is taken away in the middle of a drag.
  stage.pointer('down', 7, 700, 400)
  script.removeControl()
  // The script has forgotten finger 7, so its move changes nothing, although it was never lifted.
  stage.pointer('move', 7, 900, 400)
  expect(script.bodyRtY).toBe(200)
  script.addControl()
  stage.pointer('down', 8, 700, 400)
  stage.pointer('move', 8, 730, 400)
  expect(script.bodyRtY).toBe(210)
})

test('with his back to a wall one sees the role whole, through the wall', async () => {
  script.followRole(role)
  await run(TICK_MS)
  const free = place()
  // The side is read from the camera, so the wall comes behind the role whichever way the view
  // begins.
  const away = Math.sign(free.z)
  const wall = addWall(away * 0.4)
  await run(1000)
  const { isOpen, begins, darkness } = cutaway()
  expect([isOpen, darkness]).toEqual([true, 0])
  // 1.5 is the height of the eyes in the normal view and 2 the nearest distance it allows. Only
  // darkness would shorten that, and here there is none.
  expect(place().distanceTo(new Vector3(0, 1.5, 0))).toBeCloseTo(2)
  // The picture begins at the side of the wall on which he stands.
  expect(1 / (begins[64] as number)).toBeCloseTo(Math.abs(place().z) - 0.3)
  wall.visible = false
  await run(2000)
  expect(cutaway().isOpen).toBe(false)
  expect(place().distanceTo(free)).toBeLessThan(0.01)
})

test('in a corner of two walls the rest is dark, and less of it from where the camera goes', async () => {
  script.followRole(role)
  await run(TICK_MS)
  const away = Math.sign(place().z)
  addWall(away * 0.4)
  const side = addWall(0)
  side.rotation.y = Math.PI / 2
  side.position.x = 0.8
  await run(TICK_MS)
  const dark = cutaway().darkness
  expect(dark).toBeGreaterThan(0.1)
  // In this time the camera can move aside and swing round the head, as far as the darkness it
  // saves outweighs the cost of the angle.
  await run(2000)
  expect(cutaway().darkness).toBeLessThan(dark - 0.05)
  expect(Math.abs(place().x)).toBeLessThan(1.2)
})

test('when a wall comes between because the role walks, the camera glides and looks through it', async () => {
  // A house corner passes between the role and the camera.
  script.followRole(role)
  await run(TICK_MS)
  const house = new Object3D()
  house.position.set(3, 2, Math.sign(place().z) * 2.2)
  // It spans 1.5 to 4.5 along x, and in depth the place where the camera walks. At 0.07 a tick the
  // camera needs about 43 ticks to pass it; the walk of 8.4 ends well beyond.
  engine.physics.add(house, { group: CollisionGroup.SolidGroup, box: [0, 0, 0, 3, 6, 2] })
  let last = behind()
  let opened = 0
  for (let i = 0; i < 120; i++) {
    role.position.x += 0.07
    await run(TICK_MS)
    // Measured from the root, which walks along, so only the arm's own movement counts.
    expect(behind().distanceTo(last)).toBeLessThan(0.15)
    last = behind()
    if (cutaway().isOpen) opened++
  }
  expect(opened).toBeGreaterThan(20)
  expect([last.length(), cutaway().isOpen]).toEqual([expect.closeTo(2.9, 1), false])
})

test('behind a ghost that goes through a moon gate the camera ducks', async () => {
  const lintel = new Object3D()
  lintel.position.set(0, 2.4, 2)
  // Its lower edge is at 2.4 - 0.65 = 1.75, between the eyes at 1.5 and the camera at 2 + 3.2 *
  // sin 10° = 2.56. The camera ducks to 0.5 above the eyes, which is 2.
  engine.physics.add(lintel, { group: CollisionGroup.SolidGroup, box: [0, 0, 0, 20, 1.3, 0.3] })
  script.followRole(role, 'boss')
  await run(TICK_MS)
  const before = place().y
  while (place().z < 2) {
    role.position.z += 0.07
    await run(TICK_MS)
  }
  expect([before, place().y]).toEqual([expect.closeTo(2.56, 1), expect.closeTo(2, 1)])
  // Less than 1, so it still counts as walking; a longer step would place the camera instead of
  // letting it glide.
  role.position.z += 0.5
  await run(1000)
  expect(place().y).toBeCloseTo(before, 1)
})

test('along a wall the camera keeps off it, smoothly, and in a lane it stays in the middle', async () => {
  const addSide = (x: number) => {
    const wall = new Object3D()
    wall.position.set(x, 2, 0)
    engine.physics.add(wall, { group: CollisionGroup.SolidGroup, box: [0, 0, 0, 0.2, 6, 60] })
  }
  script.followRole(role)
  // The wall's face is 3.3 away here, and room is looked for no farther than 4 * 0.45 = 1.8 aside,
  // so the camera does not yet shift.
  role.position.x = 3
  addSide(-0.4)
  await run(TICK_MS)
  expect(place().x).toBeCloseTo(3)
  let last = place().x
  while (role.position.x > 0) {
    role.position.x -= 0.08
    await run(TICK_MS)
    expect(Math.abs(place().x - last)).toBeLessThan(0.1)
    last = place().x
  }
  await run(1000)
  expect(place().x).toBeGreaterThan(0.4)
  expect(cutaway().isOpen).toBe(false)
  // The faces are now at -0.3 and 1.5, so the middle of the lane is at 0.6.
  addSide(1.6)
  await run(1000)
  expect(Math.abs(place().x - 0.6)).toBeLessThan(0.2)
})

test('a shot has the camera until it is ended', async () => {
  script.followRole(role)
  await run(TICK_MS)
  const home = place()
  const there = new Vector3(5, 6, 7)
  const turned = rotationOf(-30, 20, 0, new Quaternion())
  let isThere = false
  const shot = script.moveToFixedPosWithRt(there, turned, 350, Ease.sineOut).then(() => {
    isThere = true
  })
  // Resolves at once and leaves the first flight alone, which still needs its 350 ms.
  await script.moveToFixedPosWithRt(new Vector3(), turned, 100, Ease.linearNone, true)
  await run(300)
  expect(isThere).toBe(false)
  await run(100)
  await shot
  // The way is longer than 8, so the flight rises over the roofs, but that rise is 0 again at its
  // end.
  expect(place().distanceTo(there)).toBeLessThan(1e-6)
  expect(worldRotation(script.camera, new Quaternion()).angleTo(turned)).toBeLessThan(1e-6)
  await run(100)
  expect(place().distanceTo(there)).toBeLessThan(1e-6)
  script.endFixedShot()
  // One tick is enough: after a shot the camera is placed, not glided back.
  await run(TICK_MS)
  expect(place().distanceTo(home)).toBeLessThan(1e-6)
  expect(localEuler(script.camera, new Vector3()).toArray().map(Math.round)).toEqual([-10, 0, 0])

  // An opening holds the camera; a shot under way can be broken off.
  void script.moveToFixedPosWithRt(there, turned, 1000)
  await run(100)
  script.IsEnter = false
  script.resetCamera()
  const held = place()
  role.position.x = 3
  await run(100)
  expect(place().distanceTo(held)).toBeLessThan(1e-6)
  script.IsEnter = true
  await run(TICK_MS)
  expect(place().x).toBeCloseTo(home.x + 3)
})

test('who stands before the role is seen through, but not in a shot', async () => {
  script.followRole(role)
  await run(TICK_MS)
  const own = place().distanceTo(new Vector3(0, 1.5, 0))
  // The value is the arm's length less the role's reach: 2.9 - 0.6 = 2.3, while the eyes are about
  // 2.94 away.
  expect(script.camera.userData.seeThrough).toBeGreaterThan(own / 2)
  expect(script.camera.userData.seeThrough).toBeLessThan(own - 0.5)
  void script.moveToFixedPosWithRt(new Vector3(0, 9, 9), new Quaternion(), 1000)
  await run(TICK_MS)
  expect(script.camera.userData.seeThrough).toBe(0)
})

test('looking about from a fixed place goes a little beyond its range and springs back', async () => {
  script.enterOnlyCam()
  const start = localEuler(script.camera, new Vector3()).y
  const turned = () => localEuler(script.camera, new Vector3()).y - start
  engine.stage.pointer('down', 1, 600, 300)
  // 300 pixels would be 30 degrees, but past 10 the turn meets resistance and it ends at 15 at the
  // latest. No tick is needed, as each move turns the camera itself.
  for (let x = 610; x <= 900; x += 10) engine.stage.pointer('move', 1, x, 300)
  expect(Math.abs(turned())).toBeGreaterThan(10)
  expect(Math.abs(turned())).toBeLessThanOrEqual(15)
  engine.stage.pointer('up', 1, 900, 300)
  await run(1000)
  expect(Math.abs(turned())).toBeCloseTo(10)
  script.removeControl()
  expect(script.isOnlyCam).toBe(false)
})

test('keys zoom for those who make the game only, within bounds', async () => {
  script.followRole(role)
  engine.keys.press('o')
  await run(500)
  expect(script.radius).toBe(2.9)
  GlobalSetting.Debug = true
  // The key is still down. At 0.1 a tick it takes 91 ticks from 2.9 to 12, and 110 from there to
  // 1.
  await run(5000)
  expect(script.radius).toBe(12)
  engine.keys.releaseAll()
  engine.keys.press('p')
  await run(5000)
  expect(script.radius).toBe(1)
})
