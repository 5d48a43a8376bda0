import { EntityType } from '../../core/names/MatchEnums'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { MonsterCfg, RoleCfg, SkinMonsterCfg, SkinRoleCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'

const POOL_SIGN = 'RoleData'
const make = () => new RoleData()

/** Who a role of the match is: made with the roster, before the role itself. */
export class RoleData {
  type = EntityType.Player
  /** Place in its list of the roster. */
  index = 0
  /** The player's own. */
  isMe = false
  isGhostRecord = false

  /** A copy of the table's row: what the role is without its buffs. */
  cfg!: RoleCfg | MonsterCfg
  skinCfg!: SkinRoleCfg | SkinMonsterCfg
  skinId = 0
  iconId = 0
  /** Ids of the skills that it brings along. */
  suitSkills: readonly number[] = []

  // What is left to the role: `AttrSystem` changes it
  HP = 100
  MaxHP = 100
  enlivenerNum = 100
  maxEnlivenerNum = 100
  /** How often a ghost has drained it. */
  strugleTimes = 0
  value2 = false

  /** A bot's; without one the skin's name is shown. */
  nickName: string | null = null
  fakeIconId = 0
  fakeIconUrl = ''
  modelUrl = ''
  GhostModelUrl = ''
  normalTexture = ''
  zombieTexture = ''
  mappingIconUrl = ''
  gamingIconUrl = ''
  dialogIconUrl = ''
  countIconUrl = ''
  awardIconUrl = ''

  /** Nothing of an earlier use is left in it. */
  static create(): RoleData {
    return Object.assign(engine.pool.take(POOL_SIGN, make), BLANK)
  }

  /** Takes the numbers, pictures and model of a skin, be it a human's or a ghost's. */
  wear(skinId: number): this {
    const { instance: cfgMgr } = CfgMgr
    const human = cfgMgr.getSkinRoleCfgById(skinId)
    const ghost = cfgMgr.getSkinMonsterCfgById(skinId)
    const cfg = human ? cfgMgr.getRoleCfgById(human.roleID) : cfgMgr.getMonsterCfgById(ghost.monsterID)
    this.cfg = { ...cfg }
    this.skinCfg = human ?? ghost
    this.skinId = this.iconId = skinId
    this.HP = this.MaxHP = cfg.healthPoint
    this.enlivenerNum = this.maxEnlivenerNum = 'enlivenerNum' in cfg ? cfg.enlivenerNum : 0
    this.normalTexture = this.skinCfg.normalTexture
    this.zombieTexture = human?.zombieTexture ?? ''
    this.modelUrl = cfgMgr.getSkinModelUrl(skinId)
    this.GhostModelUrl = cfgMgr.getSkinModelGhostUrl(skinId)
    this.mappingIconUrl =
      cfgMgr.getSkinRoleMappingIconUrl(skinId) || cfgMgr.getSkinMonsterMappingIconUrl(skinId)
    this.gamingIconUrl =
      cfgMgr.getSkinRoleGammingIconUrl(skinId) || cfgMgr.getSkinMonsterGammingIconUrl(skinId)
    this.dialogIconUrl = cfgMgr.getSkinGammingDialogIconUrl(skinId)
    this.countIconUrl = cfgMgr.getCountIconUrl(skinId)
    this.awardIconUrl = cfgMgr.getAwardIconUrl(skinId)
    return this
  }

  recover(): void {
    engine.pool.give(POOL_SIGN, this)
  }

  getName(): string {
    return this.nickName ?? this.skinCfg.name
  }
}

const BLANK: Readonly<RoleData> = new RoleData()
