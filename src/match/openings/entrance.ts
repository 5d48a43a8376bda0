import { MathUtils, Vector3 } from 'three'
import { GhostAnimCfg } from '../../core/names/AnimCfg'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { engine } from '../../engine/engine'
import { Animator } from '../../engine/scene/Animator'
import { setLocalEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { recoverNode } from '../../entity/things/recoverNode'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { nodeOf } from '../../world/BaseMap'
import type { Map101 } from '../../world/Map101'

const MIST_MS = 2000
/** Opacity of a ghost that is to be feared: it hides only later. */
const SOLID = 0.9

const EYES = 1.5
/** What is farther off makes a view no wider. */
const FAR = 12
/** Behind who is looked at; with less, the camera stands nearer to him. */
const ROOM = 4
const CAMERA = 0.8
/** Most of what a picture shows, in degrees from its middle. */
const GLANCES = [-30, -15, 0, 15, 30]
const YAWS = Array.from({ length: 24 }, (_, i) => i * 15)

/** Runs an opening. Should the match end meanwhile, the picture does not stay black. */
export function playOpening(match: object, steps: () => Promise<void>): void {
  const forget = engine.owners.onClear(match, UIMgr.uncover)
  engine.timer.sequence(match, () => steps().then(forget))
}

/** Out of the mist steps the boss; then the picture wipes to black. */
export async function playEntrance(map: Map101, boss: RoleEntity): Promise<void> {
  const { bossAppearEffect: effect, mapMgr } = map
  const { match } = mapMgr.gameMgr
  SoundMgr.instance.playSoundByName('bossAppearanceSound')
  boss.sp.visible = false
  const actor = mapMgr.createRoleBySkinId(boss.roleData.skinId)
  actor.visible = false
  const leave = () => {
    boss.resetVisibility()
    recoverNode(actor)
    effect.visible = false
  }
  engine.owners.adopt(match, actor)
  engine.owners.onClear(actor, leave)
  nodeOf(effect, 'r_2000').add(actor)
  effect.visible = true
  await engine.timer.wait(MIST_MS, match)
  actor.visible = true
  // They share their look.
  boss.tweenVisibilityOwn(GhostAnimCfg.appear.time / 2, SOLID)
  Animator.of(actor)?.play(GhostAnimCfg.appear.name)
  await engine.timer.wait(GhostAnimCfg.appear.time, match)
  await engine.timer.when(UIMgr.playPageAni(true), match)
  leave()
}

/**
 * The boss stands where it was seen, from the end of the tick on: until then others may still move it. A camera with
 * this yaw has it from behind.
 */
export function placeBoss({ bossAppearEffect, scene3d }: Map101, boss: RoleEntity, yaw = 0): void {
  scene3d.add(boss.sp)
  boss.sp.visible = true
  engine.timer.callLater(boss, () => {
    boss.sp.position.copy(bossAppearEffect.position)
    setLocalEuler(boss.sp, 0, 180 - yaw, 0)
    engine.poses.cut(boss.sp)
  })
}

/** Yaw of a camera that has room here and an open view: nobody is to begin with a wall before his eyes. */
export function widestYaw(place: Vector3): number {
  const { AllWall, CameraBlockGroup } = CollisionGroup
  const eyes = place.clone().setY(place.y + EYES)
  const ahead = (from: Vector3, yaw: number, distance: number) => {
    const angle = MathUtils.degToRad(yaw)
    return new Vector3(Math.sin(angle), 0, -Math.cos(angle)).multiplyScalar(distance).add(from)
  }
  const see = (from: Vector3, yaw: number) => {
    const hit = RayCastMgr.instance.rayCastFromTo(from, ahead(from, yaw, FAR), AllWall, CameraBlockGroup)
    return hit.succeeded ? hit.distance : FAR
  }
  const worth = (yaw: number) => {
    const room = Math.min(ROOM, see(eyes, yaw + 180))
    const camera = ahead(eyes, yaw + 180, room * CAMERA)
    return room * GLANCES.reduce((sum, glance) => sum + see(camera, yaw + glance), 0)
  }
  return YAWS.reduce((best, yaw) => (worth(yaw) > worth(best) ? yaw : best))
}
