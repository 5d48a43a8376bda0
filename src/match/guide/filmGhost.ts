/*
 * Raises the ghost's soul count so that it changes form before the camera, then turns it to the
 * player's human, pauses it again and flies the camera back. Until that pause, a frame loop owned
 * by the scenes drives its updates.
 */
import { Quaternion, Vector3 } from 'three'
import { engine } from '../../engine/engine'
import { forward, worldPosition, worldRotation } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../GameMgr'

const FLIGHT_MS = 800
const AWAY = 2
/** More than it takes to turn into the next form. */
const SOULS = 51

/** Something has woken, and grows while he looks. Nobody else moves. */
export async function filmGhost(scenes: object, ghost: RoleEntity): Promise<void> {
  const { mapMgr, roleEntity } = GameMgr.instance
  const { cameraScript } = mapMgr
  const act = () => ghost.update()
  ghost.sp.visible = ghost.canOverlap = true
  ghost.setPause(false)
  ghost.gameInfo.soakUpNum += SOULS
  engine.timer.frameLoop(1, scenes, act, [], 'entities')
  // Models look along +z.
  const eye = forward(ghost.sp, new Vector3()).multiplyScalar(-AWAY)
  eye.add(worldPosition(ghost.visionNode, new Vector3()))
  cameraScript.markCamPos()
  // A three.js camera looks along its own -z, so from the ghost's +z side the ghost's own rotation
  // makes it face the ghost.
  void cameraScript.moveToFixedPosWithRt(eye, worldRotation(ghost.sp, new Quaternion()), FLIGHT_MS)
  await engine.timer.wait(FLIGHT_MS, scenes)
  // A change of form that outlasts the 800 ms flight holds the camera here until it is done.
  while (ghost.isEvolve) await engine.timer.waitFrames(1, scenes)
  engine.timer.clear(scenes, act)
  if (roleEntity) ghost.stateSystem.AiPickPropRotationEuler(roleEntity.sp.position)
  ghost.setPause(true)
  void cameraScript.backToMarkPos(FLIGHT_MS)
  await engine.timer.wait(FLIGHT_MS, scenes)
  cameraScript.endFixedShot()
}
