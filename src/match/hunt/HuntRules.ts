import type { PlayerData } from '../../data/player/PlayerData'
import type { Kindling } from '../../entity/things/jewelInPedestal'

/** In what the two big matches differ, beside what their player sees and taps. */
export interface HuntRules {
  /** How many the boss can summon. */
  readonly smallGhosts: number
  /** The player's first: souls wait all over the map. */
  isFirstMatch(player: PlayerData): boolean
  /** How many are in each area is then fixed. */
  readonly hasFixedFirstSouls: boolean
  /** Doors of areas with souls stand open when it begins; in the first match all do. */
  readonly opensDoors: boolean
  /** A soul that comes back is seen at once. */
  readonly showsNewSouls: boolean
  /** The player sees an unlocked pedestal, while all wait, and hears of it. Else only bots learn of it. */
  readonly showsPedestals: boolean
  readonly kindling: Kindling
  /** Column of the map's table with the ways that bot humans know. */
  readonly botWays: 'patrolPointSmallKey' | 'patrolPointBossKey'
}
