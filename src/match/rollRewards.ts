import { Utils } from '../core/Utils'
import { PlayerData } from '../data/player/PlayerData'
import { CfgMgr } from '../data/tables/CfgMgr'
import { GoodType, type RewardPoolEntry } from '../data/tables/goods'
import { engine } from '../engine/engine'
import type { MatchState } from './MatchState'

export interface Reward {
  id: number
  num: number
  tip?: true
}

interface RollRules {
  /** Rolls of the match after which this one gives nothing: bundles may hold bundles. */
  most: number
  /** Without it, as many as the pool says. */
  picks?: number
  /** Only what the player lacks, and nothing is opened. */
  isNew?: true
  tip?: true
}

/** Bundles of fragments, of which the player gets none twice. */
const PIECE_BUNDLES = [804, 808]

/** Draws from a pool of the tables and adds what comes out to `rewards`. A bundle is a pool with its own id. */
export function rollRewards(
  match: MatchState,
  rewards: Reward[],
  poolId: number,
  rules: RollRules,
): Reward[] {
  const { instance: cfgMgr } = CfgMgr
  const pool = cfgMgr.getRewardPoolCfg()?.[poolId]
  const control = cfgMgr.getRewardPoolControlCfg()?.[poolId]
  if (!pool || match.runRamdomTime++ >= rules.most) return rewards
  const entries = rules.isNew ? pool.filter(({ goodsID }) => !isOwned(goodsID)) : pool
  const { most } = rules
  if (entries.length === 0) {
    const { alternative } = control ?? {}
    for (let i = 0; alternative && i < alternative.num; i++) {
      rollRewards(match, rewards, alternative.id, { most })
    }
    return rewards
  }
  const picks = rules.picks ?? control?.packagePoolGetNum ?? 1
  for (const { goodsID: id, goodsNum: num } of draw(entries, picks)) {
    if (rules.isNew || cfgMgr.getGoodsCfgById(id).goodType !== GoodType.pack) {
      rewards.push(rules.tip ? { id, num, tip: true } : { id, num })
      continue
    }
    const isNew = PIECE_BUNDLES.includes(id) || undefined
    for (let i = 0; i < num; i++) rollRewards(match, rewards, id, { most, isNew })
  }
  return rewards
}

function isOwned(id: number): boolean {
  const { instance: player } = PlayerData
  return player.hasSkin(id) || player.hasRolePuzzlePiece(id)
}

function draw(entries: readonly RewardPoolEntry[], count: number): RewardPoolEntry[] {
  const sums = [0]
  for (const { weight } of entries) sums.push((sums.at(-1) as number) + weight)
  const places = Utils.weightedPicks(sums, count, engine.freeChance)
  return places.map((place) => entries[place - 1] as RewardPoolEntry)
}
