/*
 * Handles a blow that drives its victim along the attacker's line of sight, wherever the victim
 * stood. It only sets the way, the facing and the slide; the base class does the moving in later
 * ticks.
 */
import type { SkillCfg } from '../../data/tables/combat'
import type { SkinRoleCfg } from '../../data/tables/roles'
import { forward } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { playNear } from '../playNear'
import { BeHitAction } from './BeHitAction'

/** A human is pushed the way the blow went, and turns his back to it. */
export class SlideHitAction extends BeHitAction {
  protected override react({ sp }: RoleEntity, cfg: Readonly<SkillCfg>): void {
    const { entity } = this
    const { gameViewMgr } = GameMgr.instance
    playNear(entity, 'seBeHit')
    playNear(entity, (entity.roleData.skinCfg as SkinRoleCfg).hitSound)
    if (this.isMainRole) {
      gameViewMgr.showPropBox(true)
      gameViewMgr.showBuffBox(true)
    }
    // Models look against their forward, so the negated axis is where the attacker looks. Taking
    // his rotation as well makes both face the same way.
    forward(sp, this.way).negate()
    this.facing.copy(sp.quaternion)
    this.slide.start({ speed: cfg.slideSpeed_hit, seconds: cfg.slideSpeedResetTime_hit })
  }
}
