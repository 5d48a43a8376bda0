import { MathUtils, Quaternion, Vector3 } from 'three'
import { SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { Vec3 } from '../../core/space/Vec3'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import { lookRotation, worldPosition } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { openSide, viewpoint } from '../../ground/openSide'
import { GameMgr } from '../GameMgr'
import { viewOf } from './pedestals'

// What the camera shows the player while a match stands still. Shots end with the scenes to which they belong.

const BEAM_MS = 6000

const TURN_MS = 1400
/** From there one sees him and who has taken him. */
const BESIDE = { distance: 3.4, height: 1.5 }
/** Middle of who stands. */
const BREAST = 1
/** Degrees from the line between the two, the best first. */
const SIDES = [100, -100, 70, -70, 130, -130, 40, -40]

/** Degrees from behind who is held, the best first. */
const PAST = [50, -50, 75, -75, 35, -35, 100, -100]
const PAST_MS = 700

/** A pedestal stands there for all to see. */
export function raise(machine: MachineEntity): void {
  machine.isHide = false
  if (machine.sp) machine.sp.visible = true
}

/** A pedestal rises. `open` says that it can be lit. */
export async function filmPedestal(scenes: object, machine: MachineEntity, open: () => void): Promise<void> {
  const { cameraScript } = GameMgr.instance.mapMgr
  await engine.timer.wait(100, scenes)
  raise(machine)
  open()
  await engine.timer.wait(100, scenes)
  const { position, rotation } = viewOf(machine)
  cameraScript.markCamPos()
  void cameraScript.moveToFixedPosWithRt(position, rotation, 1000, Ease.sineInOut)
  await engine.timer.wait(2100, scenes)
  void cameraScript.backToMarkPos(1000, Ease.linearNone)
  await engine.timer.wait(1100, scenes)
  cameraScript.endFixedShot()
}

/** A beam opens the portal. */
export async function filmBeam(scenes: object): Promise<void> {
  const { curMap } = GameMgr.instance.mapMgr
  await engine.timer.when(UIMgr.playDarkPageAni(true, 300, 50), scenes)
  curMap.changeToCamera(curMap.patternStartCamera)
  await engine.timer.when(UIMgr.playDarkPageAni(false, 400, 50), scenes)
  SoundMgr.instance.playSoundByName('seEndBeam')
  curMap.ef_pattern_start.visible = true
  await engine.timer.wait(BEAM_MS, scenes)
  curMap.toMainCamera()
}

/** The view turns to whom the ghost has taken, and stays there. Both are seen: nobody is left to hide from. */
export function filmTaken(boss: RoleEntity, { sp: taken }: RoleEntity): void {
  const { cameraScript } = GameMgr.instance.mapMgr
  const feet = taken.position
  const way = MathUtils.radToDeg(Math.atan2(feet.x - boss.sp.position.x, feet.z - boss.sp.position.z))
  const sides = SIDES.map((side) => way + side)
  const side = openSide(feet, sides, BESIDE.distance, BESIDE.height)
  const place =
    side === undefined
      ? worldPosition(cameraScript.camera, new Vector3())
      : viewpoint(feet, side, BESIDE.distance, BESIDE.height)
  const breast = feet.clone().setY(feet.y + BREAST)
  const rotation = lookRotation(place, breast, Vec3.UP, new Quaternion())
  void cameraScript.moveToFixedPosWithRt(place, rotation, TURN_MS, Ease.sineInOut)
  boss.tweenVisibilityOwn(TURN_MS, 1)
}

/** The view turns past a human until he does not hide the ghost that holds him. */
export function showWhoHolds({ sp: held }: RoleEntity, { sp: ghost }: RoleEntity): void {
  const { cameraScript } = GameMgr.instance.mapMgr
  const { distance, height } = cameraScript
  const behind = MathUtils.radToDeg(
    Math.atan2(held.position.x - ghost.position.x, held.position.z - ghost.position.z),
  )
  const sides = PAST.map((degrees) => behind + degrees)
  const side = openSide(held.position, sides, distance, height)
  if (side !== undefined) cameraScript.turnBy(cameraScript.wayTo(side), 0, PAST_MS)
}
