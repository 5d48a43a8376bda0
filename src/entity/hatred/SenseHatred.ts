import { BuffId } from '../../core/names/Ids'
import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { MonsterCfg } from '../../data/tables/roles'
import type { EnmityValues } from '../../data/tables/values'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { GameMgr } from '../../match/GameMgr'
import type { RoleEntity } from '../role/RoleEntity'
import { HatredSource } from './HatredSource'

/** `effectValueType` of values that are shares. */
const SHARE = 2

/** Hatred of whom the ghost perceives: the more, the nearer the human is. */
export abstract class SenseHatred extends HatredSource {
  // For the human that is looked at now: how far it is perceived, what a tick adds at no distance, and how much
  // less at each unit.
  protected reach = 0
  protected gain = 0
  protected fall = 0

  /** Whether the ghost itself perceives that human. */
  protected abstract perceives(ghost: RoleEntity, index: number): boolean

  protected measure(target: RoleEntity, reach: number, gain: number, fall: number): void {
    this.reach = reach
    this.gain = gain
    this.fall = fall
    if (!target.attrSystem.hasBuff(BuffId.Stealth)) return
    const cfg = CfgMgr.instance
    const effect = cfg.getEffectCfgById(cfg.getBuffCfgById(BuffId.Stealth).createEffectID[0] as number)
    const change = (value: number, by: number) =>
      effect.effectValueType === SHARE ? value * (1 + by) : value + by
    this.reach = change(reach, effect.effectValue1 as number)
    this.gain = change(gain, effect.effectValue2 as number)
    this.fall = this.gain / this.reach
  }

  /** Puppets tell all ghosts whom they perceive. */
  protected isToldByPuppet(index: number): boolean {
    for (const ghost of GameMgr.instance.monsterCampEntitys) {
      if (ghost.roleData.type === EntityType.Puppet && this.perceives(ghost, index)) return true
    }
    return false
  }

  /** The ghost's own record: another one once it has evolved. */
  protected get cfg(): MonsterCfg {
    return this._sys.entity.roleData.cfg as MonsterCfg
  }

  protected enmity(key: keyof EnmityValues): number {
    return CfgMgr.instance.getEnmityTriggerCfg()[key].value
  }
}

/** The tables tell gains and losses by the second. */
export const perTick = (value: number) => value / TICKS_A_SECOND
