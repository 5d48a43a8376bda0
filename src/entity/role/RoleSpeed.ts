import { GlobalSetting } from '../../core/GlobalSetting'
import { AttrName, EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Range } from '../../data/tables/columns'
import type { MonsterCfg, RoleCfg } from '../../data/tables/roles'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import type { AttrSystem } from '../body/AttrSystem'
import type { StateSystem } from '../body/StateSystem'
import { RoleBody } from './RoleBody'
import type { RoleData } from './RoleData'

/** How a role goes, and the rows of `global` that say how fast its clip plays then. */
const CLIP_RATES = {
  run: 'monsterRun',
  walk: 'roleWalk',
  sneak: 'roleSneak',
  explore: 'roleExplore',
  crawl: 'roleCrawl',
} as const
export type Pace = keyof typeof CLIP_RATES

/** Exploring with the cheat on. */
const CHEAT_SPEED = 5

/** How fast a role goes, and its clips with it. */
export abstract class RoleSpeed extends RoleBody {
  abstract roleData: RoleData
  abstract attrSystem: AttrSystem
  abstract stateSystem: StateSystem
  /** Speed at which a buff drives it, in units a second. */
  beConSpeed = 0

  /** The most that the role can do now, in units a second: by what it does, its record and its buffs. */
  getSpeed(): number {
    const { attrSystem, pace, roleData, stateSystem } = this
    if (stateSystem.isPinned) return 0
    if (stateSystem.isbeBuffCon) return this.beConSpeed
    if (pace === 'explore' && GlobalSetting.gua) return CHEAT_SPEED
    return attrSystem.speedOf((roleData.cfg as RoleCfg & MonsterCfg)[`${pace}Speed` as const])
  }

  /** What it gains in a second until then. */
  getAcceleration(): number {
    return (this.roleData.cfg as RoleCfg & MonsterCfg)[`${this.pace}AddSpeed` as const]
  }

  /**
   * Way of this tick along the node's forward, which models face against: never above 0. `frames` are the ticks
   * that the role has walked. Who simply walks goes as fast as `override` says.
   */
  getSpeed_new(frames: number, override = 0): number {
    const reached = this.stateSystem.moveV0 + (this.getAcceleration() * frames) / TICKS_A_SECOND
    const speed = (this.pace === 'walk' && override) || Math.min(this.getSpeed(), reached)
    return -speed / TICKS_A_SECOND
  }

  get pace(): Pace {
    const { isExploring, isSneak } = this.stateSystem
    if (this.roleData.type !== EntityType.Player) return 'run'
    if (isSneak) return 'sneak'
    if (isExploring) return 'explore'
    return this.attrSystem.getData(AttrName.healthPoint) > 0 ? 'walk' : 'crawl'
  }

  /** How fast a clip plays for a speed in units a second. */
  getRoleActAnimatorSpeed(speed: number, sneaking = false, running = false): number {
    if (this.roleData.type !== EntityType.Player) return this.getBossActAnimatorSpeed(speed, running)
    return this.clipRate(speed, sneaking ? 'sneak' : this.pace)
  }

  /** The same for a human who goes in a way of his own. */
  clipRate(speed: number, pace: Pace): number {
    const cfg = CfgMgr.instance.getGlobalCfg()
    const name = CLIP_RATES[pace]
    return Math.abs(toRate(speed, cfg[`speedRateRange_${name}`].value, cfg[`actionRateRange_${name}`].value))
  }

  getBossActAnimatorSpeed(speed: number, running = false): number {
    if (this.roleData.type === EntityType.Puppet) return this.getPuppetAniSpeed(speed)
    const cfg = CfgMgr.instance.getGlobalCfg()
    return running
      ? toRate(speed, cfg.speedRateRange_monsterRun.value, cfg.actionRateRange_monsterRun.value)
      : toRate(speed, cfg.speedRateRange_monsterWalk.value, cfg.actionRateRange_monsterWalk.value)
  }

  getPuppetAniSpeed(speed: number): number {
    const cfg = CfgMgr.instance.getGlobalCfg()
    return toRate(speed, cfg.speedRateRange_puppetWalk.value, cfg.actionRateRange_puppetWalk.value)
  }

  getRoleActAnimatorSpeedArrs(speed: number, speeds: Range, rates: Range): number {
    return toRate(speed, speeds, rates) / TICKS_A_SECOND
  }
}

/** Maps a speed linearly; beyond the range the line goes on. */
function toRate(speed: number, [slow, fast]: Range, [low, high]: Range): number {
  return ((Math.abs(speed) - slow) * (high - low)) / (fast - slow) + low
}
