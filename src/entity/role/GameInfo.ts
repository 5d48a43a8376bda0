import { engine } from '../../engine/engine'
import type { RoleData } from './RoleData'

const POOL_SIGN = 'GameInfo'
const make = () => new GameInfo()

/** What a role has done in the match. */
export class GameInfo {
  playerData!: RoleData

  goodKarmaNum = 0
  /** A ghost's evil karma: what it gains and spends. */
  soakUpNum = 0

  attackNum = 0
  /** Normal attacks that hit. */
  hitCount = 0
  damageDealt = 0
  beDamageNum = 0
  /** How often it was brought down, and how many it brought down. */
  collapseNum = 0
  hitDownNum = 0
  sneakNum = 0
  pinMonsterTime = 0

  openTreasureNum = 0
  /** Jewels that it lit pedestals with, submitted to the mode, and took out again. */
  inlayJewelNum = 0
  submitJewelNum = 0
  removeinstallnum = 0

  /** Rescues begun, and completed. */
  treatCount = 0
  helpOtherNum = 0
  mainRoleHideNum = 0

  callNum = 0
  summonMonsterNum = 0
  killPlayerNum = 0
  changePlayerNum = 0
  killBossinWraithNum = 0
  killBossinghostNum = 0
  killBossinghostKingNum = 0

  flag_tryHiding = false
  flag_hitWithHiding = false
  flag_fallDown = false

  /** All at 0. */
  static create(): GameInfo {
    return Object.assign(engine.pool.take(POOL_SIGN, make), BLANK)
  }

  recover(): void {
    engine.pool.give(POOL_SIGN, this)
  }
}

const BLANK: Readonly<GameInfo> = new GameInfo()
