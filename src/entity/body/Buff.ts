import { CfgMgr } from '../../data/tables/CfgMgr'
import type { BuffCfg } from '../../data/tables/combat'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../role/RoleEntity'

/** A timed change of a role. Its classes are registered under "BuffData" and the buff's id. */
export interface Buff {
  cfg: Readonly<BuffCfg>
  /** Who caused it. */
  originEntity: RoleEntity
  /** Who carries it. */
  targetEntity: RoleEntity
  /** In ticks; a duration of -1 has no end. */
  readonly enterTime: number
  readonly curTime: number
  readonly durationTime: number

  enter(): void
  exit(): void
  update(): void
  isExpired(): boolean
  /** A buff that has not begun yet, from the same origin. */
  clone(): Buff
}

/** The buffs with these ids as their origin gives them. Those that are data only are left out. */
export function makeBuffs(ids: readonly number[], origin: RoleEntity, prefix = 'BuffData'): Buff[] {
  const buffs: Buff[] = []
  for (const id of ids) {
    const BuffClass = engine.classes.find<new () => Buff>(prefix + id)
    if (!BuffClass) continue
    const buff = new BuffClass()
    buff.cfg = CfgMgr.instance.getBuffCfgById(id)
    buff.originEntity = origin
    buffs.push(buff)
  }
  return buffs
}
