import { Vector3 } from 'three'
import { GhostKingClip } from '../../core/names/ClipNames'
import { GhostStage } from '../../core/names/MatchEnums'
import { SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { CfgMgr } from '../../data/tables/CfgMgr'
import { engine } from '../../engine/engine'
import {
  setWorldPosition,
  setWorldRotation,
  worldPosition,
  worldRotation,
} from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { MachineEffect, type MachineEntity } from '../../entity/things/MachineEntity'
import { GameMgr } from '../GameMgr'
import { endEffects } from './makePortal'
import { viewOf } from './pedestals'

const SHOT_MS = 2000
/** How long the ghost is drawn into the portal, and when the match is over. */
const DRAWN_MS = 7000
const OVER_MS = 8000
/** Of the way that is left, in each tick. */
const DRIFT = 0.008

const SEALED_CLIP = 'end'
/** Opacity of a ghost that nobody has to look for any more. */
const SOLID = 0.9

/** What the player reads meanwhile: a human, or the ghost itself. */
const WON = '你赢了！莲台正在封印厉鬼'
const LOST = '有人走到了出口，莲台正在封印你'

/** The pedestals seal the ghost, one after the other, and the portal takes it in. */
export async function playSeal(boss: RoleEntity): Promise<void> {
  const { gameViewMgr, match, machines, mapMgr } = GameMgr.instance
  gameViewMgr.setTips(true, boss.isMainRole ? LOST : WON)
  // Who hunted hears that it is over.
  if (boss.isMainRole) SoundMgr.instance.stopBGM()
  const { curMap, cameraScript, camera } = mapMgr
  cameraScript.setFixedAni(true)
  curMap.ef_pattern_start.visible = false
  boss.playAni(CfgMgr.instance.getActionCfgById(GhostKingClip.idleshow_2), true)
  await engine.timer.when(UIMgr.playDarkPageAni(true, 300, 50), match)
  cut()
  await engine.timer.wait(200, match)
  curMap.changeToCamera(camera)
  for (const [i, machine] of machines.entries()) {
    if (i > 0) cut()
    film(machine)
    await engine.timer.wait(SHOT_MS, match)
  }

  curMap.changeToCamera(curMap.portalCamera)
  cut()
  await engine.timer.wait(200, match)
  SoundMgr.instance.playSoundByName('seSkillSeal')
  for (const effect of [...endEffects(), curMap.portal]) effect.visible = true
  drawIn(boss)
  await engine.timer.wait(OVER_MS, match)
}

/** The picture comes out of the dark anew. */
function cut(): void {
  void UIMgr.playDarkPageAni(false, 300, 100)
}

function film(machine: MachineEntity): void {
  const { camera } = GameMgr.instance.mapMgr
  SoundMgr.instance.playSoundByName('seSealShot')
  const { position, rotation } = viewOf(machine)
  setWorldPosition(camera, position)
  setWorldRotation(camera, rotation)
  engine.poses.cut(camera)
  machine.setEffectActive(true, MachineEffect.End)
}

function drawIn(boss: RoleEntity): void {
  const { match, mapMgr, playerCampEntitys, portalPos } = GameMgr.instance
  const { scene3d, portalStandPoint } = mapMgr.curMap
  const { sp } = boss
  // They stand where it comes.
  for (const human of playerCampEntitys) human.sp.visible = false
  scene3d.add(sp)
  if (boss.isPhase === GhostStage.Wraith) boss.tweenVisibilityOwn(0, SOLID)
  if (portalPos) sp.position.copy(portalPos)
  worldRotation(portalStandPoint, sp.quaternion)
  sp.visible = true
  engine.poses.cut(sp)
  boss.resetAniName()
  boss.playAniByName(SEALED_CLIP, false)
  const goal = worldPosition(portalStandPoint, new Vector3())
  const drift = () => sp.position.lerp(goal, DRIFT)
  engine.timer.frameLoop(1, match, drift)
  engine.timer.once(DRAWN_MS, match, () => {
    engine.timer.clear(match, drift)
    sp.visible = false
  })
}
