import { SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { Ease } from '../../engine/Ease'
import { engine } from '../../engine/engine'
import type { MachineEntity } from '../../entity/things/MachineEntity'
import { GameMgr } from '../GameMgr'
import { viewOf } from './pedestals'

// What the camera shows the player while a match stands still. Shots end with the scenes to which they belong.

const BEAM_MS = 6000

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
