import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { RoleCfg } from '../../data/tables/roles'
import { RoleData } from '../../entity/role/RoleData'

// The records of a roster: who a role of the match will be.

/** A human in one of his skins. */
export function humanRecord(skinId: number): RoleData {
  return Object.assign(RoleData.create().wear(skinId), { type: EntityType.Player })
}

/** The boss in the form in which it begins, with the skills of that form. */
export function bossRecord(skinId: number): RoleData {
  const record = RoleData.create().wear(skinId)
  const { normalAttack, skillID } = record.skinCfg
  return Object.assign(record, {
    type: EntityType.Boss,
    suitSkills: [...skillID, ...normalAttack.slice(0, 1)],
  })
}

/** A small ghost that the boss can summon. */
export function smallGhostRecord(monsterId: number): RoleData {
  const record = RoleData.create().wear(firstSkinOf(monsterId))
  return Object.assign(record, {
    type: EntityType.Monster,
    isGhostRecord: true,
    skinId: monsterId,
    iconId: monsterId,
  })
}

/** As many small ghosts as the boss in this skin may call at a time, if he calls any. */
export function smallGhostRecords(bossSkin: number, count: number): RoleData[] {
  const monster = CfgMgr.instance.getSkinMonsterSummonId(bossSkin)
  return Array.from({ length: monster > 0 ? count : 0 }, (_, index) =>
    Object.assign(smallGhostRecord(monster), { index }),
  )
}

/** What a human becomes: a ghost in his body. */
export function puppetRecord(human: RoleData): RoleData {
  const { puppetID } = human.cfg as RoleCfg
  const record = RoleData.create().wear(firstSkinOf(puppetID))
  const { modelUrl, normalTexture, zombieTexture } = human
  return Object.assign(record, {
    type: EntityType.Puppet,
    isGhostRecord: true,
    iconId: puppetID,
    // A copy of the row: there, puppets have no model.
    skinCfg: { ...record.skinCfg, model: human.skinCfg.model },
    modelUrl,
    normalTexture,
    zombieTexture,
  })
}

const firstSkinOf = (monsterId: number) => CfgMgr.instance.getMonsterCfgById(monsterId).skinID[0] as number
