import { SkillId } from '../../core/names/Ids'
import { Vec3 } from '../../core/space/Vec3'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { EffectCfg, SkillCfg } from '../../data/tables/combat'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../role/RoleEntity'
import { type Buff, makeBuffs } from './Buff'

const POOL_SIGN = 'SkillData'
const make = () => new SkillData()

/** One skill of one role. Every use takes a clone and gives it back. */
export class SkillData {
  private static _id = 0

  /** Of the record, not of the skill: that is `skillCfg.id`. */
  readonly id = SkillData._id++
  /** Where it is aimed at, or released. */
  readonly pos = new Vec3()
  /** For a clone, `id` of the record that it was first made from; else -1. */
  copyOrginId = -1
  /** Who releases it. */
  originEntity!: RoleEntity
  skillCfg!: Readonly<SkillCfg>
  effectCfgs: readonly Readonly<EffectCfg>[] = []
  /** Patterns of the buffs that it gives to whom it hits... */
  buffCfgs: readonly Buff[] = []
  /** ...and to its owner. */
  selfBuffCfgs: readonly Buff[] = []
  /** 1: who is hit breaks off whatever he does. */
  harmDefenseIntervention: 0 | 1 = 0
  releaseTime = -1
  /** The slot that it lies in. */
  _index = -1
  /** Its action has played out. */
  isFinish = false

  static create(): SkillData {
    const skill = engine.pool.take(POOL_SIGN, make)
    skill.pos.set(0, 0, 0)
    skill.copyOrginId = skill.releaseTime = skill._index = -1
    skill.effectCfgs = skill.buffCfgs = skill.selfBuffCfgs = []
    skill.harmDefenseIntervention = 0
    skill.isFinish = false
    return skill
  }

  /** The skill with that id as the owner has it; null when the table has none. */
  static build(id: number, owner: RoleEntity): SkillData | null {
    const cfg = CfgMgr.instance.getSkillById(id)
    if (!cfg) return null
    const skill = SkillData.create()
    skill.originEntity = owner
    skill.skillCfg = cfg
    skill.effectCfgs = cfg.effectID.map((effectId) => CfgMgr.instance.getEffectCfgById(effectId))
    skill.buffCfgs = makeBuffs(cfg.buffID, owner)
    skill.selfBuffCfgs = makeBuffs(cfg.selfBuffID, owner, 'SelfBuffData')
    const isFelt =
      String(id).startsWith('5') ||
      id === SkillId.SneakAttack ||
      skill.effectCfgs.some((effect) => effect.harmDefenseIntervention === 1)
    skill.harmDefenseIntervention = isFelt ? 1 : 0
    return skill
  }

  clone(): SkillData {
    const copy = SkillData.create()
    copy.pos.copy(this.pos)
    copy.copyOrginId = this.copyOrginId < 0 ? this.id : this.copyOrginId
    copy.originEntity = this.originEntity
    copy.skillCfg = this.skillCfg
    copy.effectCfgs = this.effectCfgs
    copy.buffCfgs = this.buffCfgs
    copy.selfBuffCfgs = this.selfBuffCfgs
    copy.harmDefenseIntervention = this.harmDefenseIntervention
    copy.releaseTime = this.releaseTime
    copy._index = this._index
    return copy
  }

  recover(): void {
    engine.pool.give(POOL_SIGN, this)
  }
}
