import type { TableName } from '../../../src/data/tables/Tables'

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
 * In `content/tables/` a row says each thing once: it never repeats its own key, it leaves out what its table's
 * "default" row says already, or what the row says that it is "like". The game gets every row whole.
 */
export function completeTable(name: TableName, source: unknown): unknown {
  if (PLAIN.includes(name)) return source
  const { default: common, ...rows } = source as Record<string, Columns>
  if (VALUES.includes(name)) {
    return Object.fromEntries(Object.entries(rows).map(([key, value]) => [key, { key, value }]))
  }
  const columns = (key: string): Columns => {
    const { like, ...own } = rows[key] as Columns
    if (like === undefined) return { ...common, ...own }
    if (!rows[String(like)]) throw new Error(`row ${key} is like ${like}, which the table lacks`)
    return { ...columns(String(like)), ...own }
  }
  const identity = (key: string): Columns => {
    if (NAMED.includes(name)) return { key }
    return { id: name === 'effectControl' ? [Number(key)] : Number(key) }
  }
  return Object.fromEntries(Object.keys(rows).map((key) => [key, { ...identity(key), ...columns(key) }]))
}
