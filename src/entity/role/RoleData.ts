import { EntityType } from '../../core/names/MatchEnums'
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

  /** A copy of the table's row, as buffs change it. */
  cfg!: RoleCfg | MonsterCfg
  skinCfg!: SkinRoleCfg | SkinMonsterCfg
  skinId = 0
  iconId = 0
  /** Ids of the skills that it brings along. */
  suitSkills: readonly number[] = []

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

  recover(): void {
    engine.pool.give(POOL_SIGN, this)
  }

  getName(): string {
    return this.nickName ?? this.skinCfg.name
  }
}

const BLANK: Readonly<RoleData> = new RoleData()
