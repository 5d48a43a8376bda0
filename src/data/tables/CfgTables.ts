import { type CfgKey, CfgPath } from '../../core/names/CfgPath'
import { engine } from '../../engine/engine'
import type { Table } from './columns'
import type { RewardPoolControl, RewardPoolEntry } from './goods'
import type { PointInfo } from './maps'
import type { SkinMonsterCfg, SkinRoleCfg } from './roles'
import type { Tables } from './Tables'
import type { PictureValues } from './values'

/** An id, also as text or as the one element of a list: some columns hold it so. */
export type Id = number | string | readonly number[]

/**
 * The tables as their files give them, and their records by id. The tables are checked before they ship, so
 * what one of them names exists in the other; for any other id there is no record.
 */
export class CfgTables {
  protected tables = {} as Tables

  /** Takes every table from the loader. Throws with the names of those that are not there. */
  init(): void {
    const keys = Object.keys(CfgPath) as CfgKey[]
    const tables = Object.fromEntries(keys.map((key) => [key, engine.loader.getRes(CfgPath[key])]))
    const missing = keys.filter((key) => !tables[key])
    if (missing.length > 0) throw new Error(`Tables that are not loaded: ${missing.join(', ')}`)
    this.tables = tables as unknown as Tables
  }

  // ---- Whole tables

  getGlobalCfg() {
    return this.tables.global
  }
  getSkillCfg() {
    return this.tables.skill
  }
  getGoodsCfg() {
    return this.tables.goods
  }
  getPropCfg() {
    return this.tables.prop
  }
  getRoleCfg() {
    return this.tables.role
  }
  getMonsterCfg() {
    return this.tables.monster
  }
  getSkinRoleCfg() {
    return this.tables.skinRole
  }
  getSkinMonsterCfg() {
    return this.tables.skinMonster
  }
  getSceneCfg() {
    return this.tables.scene
  }
  getEnmityTriggerCfg() {
    return this.tables.enmityTrigger
  }
  getDeedDecisionCfg() {
    return this.tables.deedDecision
  }
  /** Undefined until the tables are there: a button may click before. */
  getSoundGeneralCfg(): Tables['soundGeneral'] | undefined {
    return this.tables.soundGeneral
  }
  /** The same. Names that `soundGeneral` lacks stand here. */
  getSoundCfg(): Tables['sound'] | undefined {
    return this.tables.sound
  }
  getPlayerLevelCfg() {
    return this.tables.playerLevel
  }
  getAccountScoreCfg() {
    return this.tables.accountScore
  }
  getAccountGradeCfg() {
    return this.tables.accountGrade
  }
  getMastery() {
    return this.tables.mastery
  }
  getDynamicDifficultyCfg() {
    return this.tables.dynamicDifficulty
  }
  getIdReplaceCfg() {
    return this.tables.idReplace
  }
  getKarmaCfg() {
    return this.tables.karma
  }
  getGatePathCfg() {
    return this.tables.gatePath
  }
  getBoxCreateCfg() {
    return this.tables.boxCreate
  }
  getBoxCreateConctrolCfg() {
    return this.tables.boxCreateConctrol
  }
  getwelfare() {
    return this.tables.welfare
  }
  /** A prop whose id is a key of this table is an element jewel. */
  getElementRelevantCfg() {
    return this.tables.elementRelevant
  }
  getDrumlinModelCfg() {
    return this.tables.drumlinModel
  }
  getPellixModelCfg() {
    return this.tables.pellixModel
  }
  /** There are no reward pools yet. */
  getRewardPoolCfg(): { readonly [pool: string]: readonly RewardPoolEntry[] } | undefined {
    return undefined
  }
  getRewardPoolControlCfg(): { readonly [pool: string]: RewardPoolControl } | undefined {
    return undefined
  }

  getSkinRoleCfgArr(): SkinRoleCfg[] {
    return Object.values(this.tables.skinRole)
  }
  getSkinMonsterCfgArr(): SkinMonsterCfg[] {
    return Object.values(this.tables.skinMonster)
  }

  // ---- Records

  getSkillById(id: Id) {
    return record(this.tables.skill, id)
  }
  getBuffCfgById(id: Id) {
    return record(this.tables.buff, id)
  }
  getBulletCfg(id: Id) {
    return record(this.tables.bullet, id)
  }
  getEffectCfgById(id: Id) {
    return record(this.tables.effect, id)
  }
  getMonsterCfgById(id: Id) {
    return record(this.tables.monster, id)
  }
  getRoleCfgById(id: Id) {
    return record(this.tables.role, id)
  }
  getSkinRoleCfgById(id: Id) {
    return record(this.tables.skinRole, id)
  }
  getSkinMonsterCfgById(id: Id) {
    return record(this.tables.skinMonster, id)
  }
  /** A human's skin, else a ghost's. */
  getSkinCfgById(id: Id): SkinRoleCfg | SkinMonsterCfg {
    return this.getSkinRoleCfgById(id) ?? this.getSkinMonsterCfgById(id)
  }
  getSceneCfgById(id: Id) {
    return record(this.tables.scene, id)
  }
  getModeCfgById(id: Id) {
    return record(this.tables.mode, id)
  }
  getAiManagementCfgById(id: Id) {
    return record(this.tables.aiManagement, id)
  }
  getGoodsCfgById(id: Id) {
    return record(this.tables.goods, id)
  }
  getPropCfgById(id: Id) {
    return record(this.tables.prop, id)
  }
  getProbationCfgById(id: Id) {
    return record(this.tables.probation, id)
  }
  getElementRelevantCfgByID(id: Id) {
    return record(this.tables.elementRelevant, id)
  }
  getAnnunciationCfgByID(id: Id) {
    return record(this.tables.annunciation, id)
  }
  getboxPoolCfgById(id: Id) {
    return record(this.tables.boxPool, id)
  }
  getKeyCfgById(id: Id) {
    return record(this.tables.key, id)
  }
  /** Every score has the same level so far. */
  getLevelCfgByScore(_score: number) {
    return record(this.tables.level, 1)
  }
  /** A group of points on a map; the caller knows which kind it is. */
  getSceneInfoCfgByKey<Info extends PointInfo>(key: string): Info {
    return this.tables.scenesInfo[key] as Info
  }
  getPictrueCfgByKey(key: keyof PictureValues) {
    return this.tables.pictrue[key]
  }
}

function record<Row>(table: Table<Row>, id: Id): Readonly<Row> {
  return table[String(id)] as Readonly<Row>
}
