import { GhostAnimCfg } from '../../core/names/AnimCfg'
import { SoundMgr } from '../../core/SoundMgr'
import { UIMgr } from '../../core/screen/UIMgr'
import { engine } from '../../engine/engine'
import { Animator } from '../../engine/scene/Animator'
import { setLocalEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { recoverNode } from '../../entity/things/recoverNode'
import { nodeOf } from '../../world/BaseMap'
import type { Map101 } from '../../world/Map101'

const MIST_MS = 2000
/** Opacity of a ghost that is to be feared: it hides only later. */
const SOLID = 0.9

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

/** The boss stands where it is born, from the end of the tick on: until then others may still move it. */
export function placeBoss({ scene3d }: Map101, boss: RoleEntity): void {
  scene3d.add(boss.sp)
  boss.sp.visible = true
  engine.timer.callLater(boss, () => {
    boss.sp.position.copy(boss.bornPosData.pos)
    setLocalEuler(boss.sp, 0, 180, 0)
    engine.poses.cut(boss.sp)
  })
}
