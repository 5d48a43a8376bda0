import { Vector3 } from 'three'
import { playNear } from '../../combat/playNear'
import { EventMgr } from '../../core/EventMgr'
import { GhostKingClip } from '../../core/names/ClipNames'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { EventName } from '../../core/names/EventName'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkinMonsterCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import { forward, localEuler, setLocalEuler } from '../../engine/scene/transform'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { GameMgr } from '../../match/GameMgr'
import { BTStatus } from '../framework/BTEnums'
import { BTEntityPrecondition } from '../framework/BTPrecondition'
import { MainRoleAction } from '../framework/MainRoleAction'
import { playClip } from './playClip'

const STEP_MS = 500
const EFFECT_MS = 2500
const CRY_MS = 100
const PRICE = 1

/** It is clearly seen as it rises, and grows as faint as all wraiths when it goes its way. */
const CLEAR = 0.9
const FADE_MS = 1500

/** So far before the boss the small ghost rises, unless a wall is nearer. */
const AHEAD = 1
const KNEE = 0.4
const GROUND_LIFT = 2
const GROUND_DEPTH = 3

const ahead = new Vector3()
const angles = new Vector3()

/** Off stage, a small ghost waits to be summoned. One who is summoned already and still rises is paused as well. */
const waits = ({ canOverlap }: RoleEntity) => !canOverlap

/** A bot summons whenever it can, and stays until the small ghost has risen. */
export class CanCallCondition extends BTEntityPrecondition {
  override check(): boolean {
    const ghost = this.read('CallEntity')
    if (!ghost) return false
    return waits(ghost) ? this.entity.gameInfo.soakUpNum >= PRICE : ghost.isPause
  }
}

/** The boss summons a small ghost. Once begun, that goes on whatever happens to the boss. */
export class CallAction extends MainRoleAction {
  /** Who is on the way. */
  private called: RoleEntity | null = null

  override enter(): void {
    const ghost = this.read('CallEntity')
    if (!ghost || ghost === this.called || !waits(ghost)) return
    this.called = ghost
    engine.timer.sequence(this.entity, () => this.call(ghost))
  }

  override execute(): BTStatus {
    this.entity.stateSystem.isConcealed = false
    return BTStatus.Running
  }

  override exit(): void {
    if (this.isMainRole) this.write('CallEntity', null)
  }

  private async call(ghost: RoleEntity): Promise<void> {
    const { entity } = this
    const { gameViewMgr, mapMgr } = GameMgr.instance
    const { appearanceSound } = ghost.roleData.skinCfg as SkinMonsterCfg
    const { summonSkill } = entity.roleData.skinCfg as SkinMonsterCfg
    const { hitEffect, releaseEffect } = CfgMgr.instance.getSkillById(summonSkill)
    const pause = () => engine.timer.wait(STEP_MS, entity)
    const show = (effect: string, { sp }: RoleEntity) =>
      void mapMgr.showEffectForTime(effect, sp.position, EFFECT_MS, localEuler(sp, angles))

    playClip(entity, GhostKingClip.summon_2)
    place(ghost, entity)
    await pause()
    playNear(entity, 'seSummon')
    show(releaseEffect, entity)
    await pause()
    EventMgr.instance.event(EventName.CallSuc)
    ghost.sp.visible = ghost.canOverlap = true
    ghost.tweenVisibilityOwn(STEP_MS, CLEAR)
    playClip(ghost, GhostKingClip.idlestand_2)
    if (this.isMainRole) this.count()
    await pause()
    engine.timer.once(CRY_MS, ghost, () => playNear(ghost, appearanceSound))
    show(hitEffect, ghost)
    await engine.timer.wait(playClip(ghost, GhostKingClip.taunt_2), entity)
    ghost.bttree.reset()
    ghost.setPause(false)
    ghost.tweenVisibility(FADE_MS)
    gameViewMgr.addCallMonsterItem(ghost._callIndex, 0, ghost.lifeTime)
    entity.gameInfo.callNum++
    GameMgr.instance.reducebadKarma(entity, -PRICE)
    this.called = null
  }

  /** The player's order is carried out: he may give the next one. */
  private count(): void {
    const isFirst = ++this.entity.gameInfo.summonMonsterNum === 1
    TrackEvent.trackEvent(isFirst ? 'firstSummon' : 'summon')
    if (!isFirst) TrackEvent.trackEvent('all38')
    this.write('CallEntity', null)
  }
}

/** Puts the small ghost before the boss, face to face. */
function place(ghost: RoleEntity, { sp }: RoleEntity): void {
  const { instance: rays } = RayCastMgr
  const { AllWall, NavMesh } = CollisionGroup
  forward(sp, ahead).negate()
  rays.ray.origin.copy(sp.position).y += KNEE
  rays.ray.direction.copy(ahead)
  const wall = rays.rayCastSync(AllWall, RayCastMgr.wallMask(sp.position.y), AHEAD)
  ahead.multiplyScalar(wall.succeeded ? wall.point.distanceTo(rays.ray.origin) : AHEAD).add(sp.position)
  rays.ray.origin.copy(ahead).y += GROUND_LIFT
  rays.ray.direction.set(0, -1, 0)
  const ground = rays.rayCastSync(NavMesh, NavMesh, GROUND_DEPTH)
  ghost.sp.position.copy(ground.succeeded ? ground.point : sp.position)
  const { x, y, z } = localEuler(sp, angles)
  setLocalEuler(ghost.sp, x, y - 180, z)
  engine.poses.cut(ghost.sp)
}
