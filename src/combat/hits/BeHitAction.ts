import { Quaternion, Vector3 } from 'three'
import { BTStatus } from '../../ai/framework/BTEnums'
import type { BTGuard } from '../../ai/framework/BTNode'
import { MainRoleAction } from '../../ai/framework/MainRoleAction'
import { EntityType } from '../../core/names/MatchEnums'
import { platform } from '../../data/channel/platform'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkillCfg } from '../../data/tables/combat'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { Slide } from '../Slide'

/** The light of a hit shows on the side from which it came. */
const HIT_OUT = 0.2
const HIT_UP = 0.8
const HIT_MS = 3000
/** In each tick the role turns by this share of what is left. */
const TURN = 0.1

const place = new Vector3()

/** What a role does that was struck. It lasts as long as the skill system keeps the hit, and holds him. */
export abstract class BeHitAction extends MainRoleAction {
  protected readonly slide = new Slide()
  /** Where it is pushed, and how it turns meanwhile. */
  protected readonly way = new Vector3()
  protected readonly facing = new Quaternion()

  constructor(
    precondition: BTGuard,
    protected readonly skillId: number,
  ) {
    super(precondition)
  }

  /** Says where and how far it is pushed. */
  protected abstract react(attacker: RoleEntity, cfg: Readonly<SkillCfg>): void

  override enter(): void {
    const { entity } = this
    const hit = entity.skillSystem.lastBeAttkSkill
    if (!hit) return
    const { originEntity, skillCfg } = hit
    if (this.isMainRole) platform.vibrateLong()
    entity.stateSystem.beAttackMove = true
    entity.playAni(CfgMgr.instance.getActionCfgById(clipOf(entity, skillCfg)), true, 0, false, true)
    this.showHit(originEntity, skillCfg)
    this.react(originEntity, skillCfg)
  }

  override execute(): BTStatus {
    this.entity.sp.quaternion.slerp(this.facing, TURN)
    this.slide.update(this.entity, this.way)
    return BTStatus.Running
  }

  override exit(): void {
    this.slide.start()
    this.entity.stateSystem.beAttackMove = false
  }

  private showHit({ sp }: RoleEntity, { hitEffect, id }: SkillCfg): void {
    const { position } = this.entity.sp
    const { mapMgr } = GameMgr.instance
    place.subVectors(sp.position, position).setLength(HIT_OUT).add(position).y += HIT_UP
    void mapMgr.showEffectForTimeByName(
      hitEffect,
      CfgMgr.instance.getSkillHitEffectUrlById(id),
      place,
      HIT_MS,
    )
  }
}

function clipOf({ roleData }: RoleEntity, { hitAction, hitAction_boss, hitAction_puppet }: SkillCfg): string {
  if (roleData.type === EntityType.Player) return hitAction
  return roleData.type === EntityType.Puppet ? hitAction_puppet : hitAction_boss
}
