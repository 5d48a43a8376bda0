import type { TableName } from '../../../src/data/tables'

type Columns = Record<string, unknown>

/** Each key stands for one value. */
const VALUES: readonly TableName[] = ['global', 'enmityTrigger', 'deedDecision', 'pictrue']
/** Each key names a row, in words. */
const NAMED: readonly TableName[] = ['action', 'sound', 'soundGeneral']
/** Lists, groups of rows, places of a map: they are written as the game reads them. */
const PLAIN: readonly TableName[] = [
  'scenesInfo',
  'boxInfo_100',
  'boxInfo_101',
  'welfare',
  'dynamicDifficulty',
  'boxCreateConctrol',
  'drumlinModel',
  'pellixModel',
]

/**
 * In `content/tables/` a row never repeats its own key, and leaves out what its table's "default" row says
 * already. The game gets every row whole.
 */
export function completeTable(name: TableName, source: unknown): unknown {
  if (PLAIN.includes(name)) return source
  const { default: common, ...rows } = source as Record<string, Columns>
  const complete = (key: string, row: unknown) => {
    if (VALUES.includes(name)) return { key, value: row }
    const own = row as Columns
    if (NAMED.includes(name)) return { key, ...common, ...own }
    return { id: name === 'effectControl' ? [Number(key)] : Number(key), ...common, ...own }
  }
  return Object.fromEntries(Object.entries(rows).map(([key, row]) => [key, complete(key, row)]))
}
