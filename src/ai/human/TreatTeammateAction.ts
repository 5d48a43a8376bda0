/*
 * Runs a timed rescue: begin marks the ally as being treated and starts the clip and two delayed
 * steps, execute shows the progress, and finish gives the health back. The ally is the thing that
 * RitualAction holds from the TreatTarget slot. Duration and restored health both come from the
 * rescuer's own role config, not from the ally's.
 */
import type { Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { HumanAnimCfg } from '../../core/names/AnimCfg'
import { EventName } from '../../core/names/EventName'
import { TrackEvent } from '../../data/channel/TrackEvent'
import type { RoleCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import { ProgressLine } from '../../entity/body/ProgressLine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { BTStatus } from '../framework/BTEnums'
import type { BTGuard } from '../framework/BTNode'
import { RitualAction } from '../rituals/RitualAction'

/** Then he puts a pill into the other one's mouth. */
const PILL_MS = 500

const nameOf = ({ roleData }: RoleEntity) => `封灵师"${roleData.getName()}"`

/** The player's human brings a downed team-mate back to his feet. */
export class TreatTeammateAction extends RitualAction<'TreatTarget'> {
  private readonly progress = new ProgressLine()
  private startControlTime = 0

  constructor(precondition: BTGuard | null) {
    super(precondition, 'TreatTarget')
  }

  private get cfg(): RoleCfg {
    return this.entity.roleData.cfg as RoleCfg
  }

  protected override placeOf({ sp }: RoleEntity): Vector3 {
    return sp.position
  }

  /** He still lies there, and has not been turned. */
  protected override isReady({ stateSystem }: RoleEntity): boolean {
    return stateSystem.isFall && !stateSystem.isPuppet
  }

  protected override begin(ally: RoleEntity): boolean {
    // A refusal comes before any count or flag is touched, so a rescue that never began leaves no
    // trace.
    if (!this.isReady(ally)) return false
    const { entity } = this
    const ms = this.cfg.rescueTime * 1000
    this.startControlTime = engine.timer.now
    TrackEvent.trackEvent('rescue')
    // Counts rescues begun; helpOtherNum in finish counts those completed.
    entity.gameInfo.treatCount++
    ally.stateSystem.isBeTreat = true
    // The last argument is clip time over rescue time: 2000 over 4000 gives 0.5.
    entity.playAni(HumanAnimCfg.treat_else, false, 0, false, true, HumanAnimCfg.treat_else.time / ms)
    this.after(PILL_MS, () => this.playSound('prop_pillUse'))
    this.after(ms, () => this.finish(ally))
    return true
  }

  override execute(): BTStatus {
    super.execute()
    // Read after super.execute(), so that a change made there counts in this same tick.
    const { entity, thing: ally } = this
    if (!ally) return BTStatus.Running
    const { rescueTime } = this.cfg
    // Capped at rescueTime: with 8 seconds to go through, 2500 ms show as 2.5/8.
    const seconds = Math.min((engine.timer.now - this.startControlTime) / 1000, rescueTime) % 60
    this.progress.show(`${nameOf(entity)}正在救${nameOf(ally)}，已用 ${seconds.toFixed(1)}/${rescueTime}秒`)
    return BTStatus.Running
  }

  override exit(): void {
    // A thing still held here means that the rescue was cut short. It is tested before
    // super.exit() does its own clearing up.
    if (this.thing) TrackEvent.trackEvent('rescueBroken')
    super.exit()
  }

  protected override end({ stateSystem }: RoleEntity): void {
    // Takes back the flag from begin and the line that execute draws.
    stateSystem.isBeTreat = false
    this.progress.remove()
  }

  private finish(ally: RoleEntity): void {
    this.leave()
    this.entity.gameInfo.helpOtherNum++
    TrackEvent.trackEvent('all31')
    ally.attrSystem.countHp(this.cfg.rescuedResumeHealth)
    // Both events follow countHp, so listeners find the new health.
    EventMgr.instance.event(EventName.UpdateHeadIcon, ally)
    EventMgr.instance.event(EventName.RoleTreat, ally)
    GameMgr.instance.tell(`${nameOf(ally)}重新站了起来`)
  }
}
