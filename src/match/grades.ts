import { CfgMgr } from '../data/tables/CfgMgr'
import type { AccountGradeCfg, AccountScoreCfg } from '../data/tables/goods'
import type { SettledBoss, SettledHuman } from './SettlementRecord'

/** Rows of both tables below this are for humans, those above it for the ghost. */
const FIRST_GHOST_ROW = 200

/** What is counted of each side, by its row of `accountScore`. Badges stand in this order. */
const COUNTED = {
  human: {
    killBossinWraithNum: 102,
    installNum: 101,
    helpOtherNum: 105,
    killBossinghostNum: 103,
    killBossinghostKingNum: 104,
  },
  ghost: { removeinstallnum: 201, sneakNum: 202, killPlayerNum: 203, changePlayerNum: 204, callNum: 205 },
} as const

/** Something that was done, and how often. */
interface Deed {
  row: Readonly<AccountScoreCfg>
  count: number
}

const isGhost = (settled: SettledHuman | SettledBoss) => 'callNum' in settled

export function deedsOf(settled: SettledHuman | SettledBoss): Deed[] {
  const rows = CfgMgr.instance.getAccountScoreCfg()
  return Object.entries(isGhost(settled) ? COUNTED.ghost : COUNTED.human).map(([counter, id]) => ({
    row: rows[id] as AccountScoreCfg,
    count: Number(settled[counter as keyof typeof settled] ?? 0),
  }))
}

/** Undefined for a score above all that the table knows. */
export function gradeOf(settled: SettledHuman | SettledBoss): Readonly<AccountGradeCfg> | undefined {
  const score = deedsOf(settled).reduce((sum, deed) => sum + pointsOf(deed), 0)
  return Object.values(CfgMgr.instance.getAccountGradeCfg()).find(
    ({ id, outcome, scoreSection: [low, high] }) =>
      id > FIRST_GHOST_ROW === isGhost(settled) && outcome === settled.iswin && low <= score && score <= high,
  )
}

function pointsOf({ row, count }: Deed): number {
  const { coefficient_1, coefficient_2, coefficient_3, coefficient_4, coefficient_5, coefficient_6 } = row
  const curve = coefficient_2 * (coefficient_3 * count + coefficient_4) ** coefficient_5
  return coefficient_1 * count + curve + coefficient_6
}
