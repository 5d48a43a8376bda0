/** How a match went. `iswin` is seen from each one's own side. */
export interface MatchResult {
  /** The player was the ghost. */
  isBossMode: boolean
  /** The player has won. */
  isWin: boolean
  isbossdie: boolean
  rewardNum?: number
  bossInfo: SettledBoss
  /** In the order of the camp. */
  playerArray: SettledHuman[]
}

/** What a finished match tells its result screens. */
export interface SettlementRecord extends MatchResult {
  /** What it has brought the player. */
  gains: MatchGains
}

/** Every range goes from what the player had before the match to what he has now. */
interface MatchGains {
  /** Of the role that he played. */
  skin: number
  /** All that he ever got. */
  exp: readonly [number, number]
  /** Of that role. */
  mastery: readonly [number, number]
  gold: number
  cap: number
}

interface SettledRole {
  roleName: string
  userName: string
  /** Picture. */
  roleImage: string
  iswin: boolean
}

export interface SettledHuman extends SettledRole {
  installNum: number
  killBossinWraithNum: number
  killBossinghostNum: number
  killBossinghostKingNum: number
  helpOtherNum: number
  pinMonsterTime: number
  /** Dropped out. */
  isDead: boolean
  /** Escaped. */
  isClear: boolean
}

export interface SettledBoss extends SettledRole {
  removeinstallnum: number
  sneakNum: number
  killPlayerNum: number
  changePlayerNum: number
  callNum: number
  /** 0, or below it by the damage that the ghosts have dealt. */
  monsterCampTotalDamage: number
}
