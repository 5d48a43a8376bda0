/*
 * Holds a human in a drain that lasts until something stops it. play() takes the victim from the
 * ghost's database, holds him and gives him the skill's buffs, through which his health drains;
 * update() keeps the stream stretched between the two and looks for a reason to finish. end()
 * undoes what play() set up, and also has to cope with a play() that found no victim. The shared
 * vector way is scratch space that both watch() and update() overwrite, so nothing in it lasts
 * from one to the other.
 */
import { MathUtils, type Object3D, Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { GhostKingClip } from '../../core/names/ClipNames'
import { EventName } from '../../core/names/EventName'
import { Work } from '../../core/names/HudTexts'
import { AttrName } from '../../core/names/MatchEnums'
import { SoundMgr } from '../../core/SoundMgr'
import { Vec3 } from '../../core/space/Vec3'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkillCfg } from '../../data/tables/combat'
import type { Buff } from '../../entity/body/Buff'
import { RoleFallRecord } from '../../entity/body/RoleFallRecord'
import { setTarget } from '../../entity/memory/claims'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { playNear } from '../playNear'
import { checkEvolution } from '../priceOfNextForm'
import { ReleaseSkill } from './ReleaseSkill'

const LOOP_SOUND = 'seSkillDrainB'
const LOOP_DELAY_MS = 500
const END_SOUND = 'seSkillDrainE'
/** Life flows from chest to chest. */
const STREAM = 'er_2000_drain'
const CHEST = 1

const way = new Vector3()

/** A ghost drains a human, from any distance, until he falls or frees himself, or it has enough. */
export class ReleaseSkill6001 extends ReleaseSkill {
  /**
   * No elapsed time exceeds Infinity, so the time limit in execute() does not cut a long drain
   * short.
   */
  protected override readonly longest = Infinity
  private victim: RoleEntity | null = null
  private stream: Object3D | null = null
  /** Of a view in which the victim is ahead. */
  private yaw = 0

  protected override play({ cdTime }: SkillCfg): void {
    const { entity, skill } = this
    const victim = this.read('MonsterSoulSucking')
    entity.skillSystem.setOtherCdByKey(cdTime, this.skillId)
    this.victim = victim
    // Emptying the order here makes the next execute() return before update(), which takes a
    // victim for granted.
    if (!victim) {
      this.finish()
      return
    }
    // Has to come before the first watch(). That call sets the view to bodyRtY + yaw - this.yaw,
    // and with this.yaw equal to bodyRtY the result is exactly the victim's direction.
    if (this.isMainRole) this.yaw = GameMgr.instance.mapMgr.cameraScript.bodyRtY
    this.watch(victim)
    this.playClip(GhostKingClip.absorb_2)
    this.at(LOOP_DELAY_MS, () => playNear(entity, LOOP_SOUND, 0))
    this.stream = GameMgr.instance.mapMgr.showEffect(STREAM, victim.sp.position)
    hold(victim)
    victim.attrSystem.addBuffs(skill.buffCfgs)
    this.showProgress(Work.Drain, drainTime(victim, skill.buffCfgs[0] as Buff))
    if (this.isMainRole) this.holdPlayer(victim)
  }

  protected override update(): void {
    const victim = this.victim as RoleEntity
    const { sp, stateSystem } = victim
    this.watch(victim)
    const { isDead, isFall } = stateSystem
    if (this.stream) {
      this.stream.position.copy(sp.position).y += CHEST
      way
        .copy(this.entity.sp.position)
        .setY(this.entity.sp.position.y + CHEST)
        .sub(this.stream.position)
      // The stream's y axis spans the gap, so chests 3 apart give a scale of 3. The length must be
      // read before normalize() shortens way to 1.
      this.stream.scale.y = way.length()
      this.stream.quaternion.setFromUnitVectors(Vec3.UP, way.normalize())
    }
    // The evolution check comes last, so it is not made in a tick in which the victim is already
    // dead or fallen.
    if (isDead || isFall || checkEvolution(this.entity)) this.finish()
  }

  protected override end(): void {
    const { entity, skill, victim } = this
    GameMgr.instance.mapMgr.recoverEffect(this.stream)
    this.stream = null
    this.write('ArriveAtTargetSoulSuck', false)
    setTarget(entity, 'MonsterSoulSucking', null)
    // Without a victim, play() stopped before the buffs, sounds and controls, so there is nothing
    // further to undo.
    if (!victim) return
    for (const { cfg } of skill.buffCfgs) victim.attrSystem.removeBuffById(cfg.id)
    SoundMgr.instance.stopSoundByName(LOOP_SOUND)
    playNear(entity, END_SOUND)
    release(victim)
    this.hideProgress()
    if (this.isMainRole) this.freePlayer()
  }

  /** The ghost stays turned to him, and the player's view turns with it, wherever his finger has dragged it. */
  private watch(victim: RoleEntity): void {
    this.turnTo(victim)
    if (!this.isMainRole) return
    const { cameraScript } = GameMgr.instance.mapMgr
    const { x, z } = way.subVectors(victim.sp.position, this.entity.sp.position)
    const yaw = -MathUtils.radToDeg(Math.atan2(-x, -z))
    // Adds just the change since the last call, which keeps the player's own dragging. If he has
    // the view at 50 while yaw goes from 30 to 35, it becomes 55.
    cameraScript.setCameraRotaion(false, cameraScript.bodyRtY + yaw - this.yaw)
    this.yaw = yaw
  }

  /** He can do nothing else meanwhile. */
  private holdPlayer(victim: RoleEntity): void {
    const { gameViewMgr } = GameMgr.instance
    EventMgr.instance.event(EventName.RemoveRockControl)
    victim.bttree.database.setData('RoleSoulSucked', this.entity)
    gameViewMgr.showAttkBtn(false)
    gameViewMgr.showBiteBackBtn(false)
  }

  private freePlayer(): void {
    const { gameViewMgr } = GameMgr.instance
    gameViewMgr.showAttkBtn(true)
    gameViewMgr.showBiteBackBtn(true)
    EventMgr.instance.event(EventName.AddRockControl)
  }
}

/** Ms until nothing is left of the human. */
function drainTime({ attrSystem }: RoleEntity, { cfg }: Buff): number {
  const { effectValue1 } = CfgMgr.instance.getEffectCfgById(cfg.createEffectID[0] as number)
  // The effect's value is negative, hence the minus. With 100 health, -15 a dose and an interval
  // of 500 ms, 100 / 15 rounds up to 7 doses, which makes 3500 ms.
  const doses = Math.ceil(attrSystem.getData(AttrName.healthPoint) / -Number(effectValue1))
  return doses * cfg.buffIntervalTime_millisecond
}

/** The player may struggle against it. */
function hold(victim: RoleEntity): void {
  const { bttree, isMainRole, roleData, sp, stateSystem } = victim
  stateSystem.isAbsorb = true
  roleData.strugleTimes++
  if (!isMainRole) return
  const record = RoleFallRecord.create()
  record.entity = victim
  record.pos.copy(sp.position)
  bttree.database.setData('AbsorbOrder', record)
  EventMgr.instance.event(EventName.MainRoleBeAbsorb, [victim, record])
}

function release(victim: RoleEntity): void {
  const { isMainRole, stateSystem } = victim
  // Must be read before the flag is cleared, since the event at the end depends on the old value.
  const isHeld = stateSystem.isAbsorb
  stateSystem.isAbsorb = false
  stateSystem.removeAbsorbEff()
  // Unless he struggled free already, he gets his controls back.
  if (isHeld && isMainRole) EventMgr.instance.event(EventName.RoleStruggleSuc, [victim])
}
