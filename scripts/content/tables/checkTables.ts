/*
 * Holds the tables against their rules, first cell by cell, then row by row, then over all rows,
 * and gathers the faults as lines of text. `checkTables` chooses the rules by the table's name and
 * hands down a reporter that puts this name in front. `withStandIns` goes by the same rules, but
 * builds rows in which a rule's `use` has replaced the value. It checks nothing, and several `use`
 * methods cast their value without a look, so it needs tables that have passed the check.
 */
import { type CfgKey, CfgPath } from '../../../src/core/names/CfgPath'
import type { TableName } from '../../../src/data/tables/Tables'
import type { Columns, Content, Rule } from './Rule'
import { combat } from './rules/combat'
import { goods, goodsInGroups } from './rules/goods'
import { maps, mapsInGroups } from './rules/maps'
import { checkBoxInfo, checkScenesInfo } from './rules/places'
import { roles, rolesInGroups } from './rules/roles'
import type { RowFault, TableRules } from './rules/TableRules'
import { texts } from './rules/texts'
import { values } from './rules/values'

type AnyRules = TableRules<Record<string, unknown>>
type Rows = Record<string, Columns>

/**
 * Three shapes of tables: here each key has one row, in `GROUPS` a list of rows, and in `VALUES` a
 * single `value` with a rule of its own. If two of the spread objects named the same table, the
 * later one would win.
 */
const ROWS = { ...roles, ...combat, ...maps, ...goods, ...texts } as unknown as Partial<
  Record<TableName, AnyRules>
>
const GROUPS = { ...rolesInGroups, ...mapsInGroups, ...goodsInGroups } as unknown as Partial<
  Record<TableName, AnyRules>
>
const VALUES = values as unknown as Partial<Record<TableName, Record<string, Rule<unknown>>>>

type Report = (fault: RowFault) => void

function checkColumns(
  row: string,
  columns: Columns,
  rules: Record<string, Rule<unknown>>,
  content: Content,
  report: Report,
): void {
  for (const [column, rule] of Object.entries(rules)) {
    // `in` asks whether the column is there, not what it holds: a null goes to the rule and is
    // shown as null, and only an absent column is missing.
    const fault = column in columns ? rule.check(columns[column], content, columns) : 'is missing'
    if (fault) report([row, column, fault])
  }
  for (const column of Object.keys(columns))
    if (!(column in rules)) report([row, column, 'is not a column of this table'])
}

function checkRows(rows: Rows, rules: AnyRules, content: Content, report: Report): void {
  let faults = 0
  const count: Report = (fault) => {
    faults++
    report(fault)
  }
  for (const [key, row] of Object.entries(rows)) {
    // `faults` counts for the whole table, so this mark tells whether the row at hand added any. A
    // bad row does not keep the next one from its own row rule.
    const before = faults
    checkColumns(key, row, rules.columns, content, count)
    // Columns that are wrong by themselves say nothing together.
    const fault = faults === before && rules.row?.(row, content)
    // A row rule answers with column and reason only; a table rule names its row itself.
    if (fault) count([key, ...fault])
  }
  // A single fault in any row skips this, because sums and sequences over rows need cells that are
  // right by themselves.
  const fault = faults === 0 && rules.table?.(Object.values(rows), content)
  if (fault) report(fault)
}

/** All that is wrong with the tables, as "table · row · column reason". */
export function checkTables(content: Content): string[] {
  const faults: string[] = []
  // Goes by the names in `CfgPath` and not by those in the content, or an absent table would go
  // unnoticed.
  for (const name of Object.keys(CfgPath) as CfgKey[]) {
    const report: Report = ([row, column, reason]) => faults.push(`${name} · ${row} · ${column} ${reason}`)
    const table = content.tables[name] as unknown
    if (!table) {
      faults.push(`${name} is missing: content/tables/${name}.json`)
      continue
    }
    // A table of an unexpected shape can make the code throw, for example a group that is no list
    // and so has no `map`. That becomes one more fault, and the tables after it are still checked.
    try {
      if (ROWS[name]) checkRows(table as Rows, ROWS[name], content, report)
      const groups = GROUPS[name]
      if (groups) {
        for (const [group, rows] of Object.entries(table as Record<string, Columns[]>)) {
          // Rows in a list have no key, so group and place make one, as in `1, number 2`. Each
          // group is checked by itself, its table rule included.
          checkRows(
            Object.fromEntries(rows.map((row, i) => [`${group}, number ${i + 1}`, row])),
            groups,
            content,
            report,
          )
        }
      }
      if (VALUES[name]) {
        // Turns the table into one row, `{ pause: { value: 3 } }` into `{ pause: 3 }`, so that
        // `checkColumns` also finds missing and unknown keys.
        const named = Object.entries(table as Rows).map(([key, { value }]) => [key, value])
        checkColumns('value', Object.fromEntries(named), VALUES[name], content, report)
      }
      const places =
        name === 'scenesInfo'
          ? checkScenesInfo(content.tables.scenesInfo, content)
          : name === 'boxInfo_100' || name === 'boxInfo_101'
            ? checkBoxInfo(content.tables[name], content)
            : undefined
      if (places) report(places)
    } catch (error) {
      faults.push(`${name} cannot be read: ${error instanceof Error ? error.message : error}`)
    }
  }
  return faults
}

/** The tables as the game gets them: files that nobody has made yet are replaced by what stands in for them. */
export function withStandIns(content: Content): Content['tables'] {
  // Each rule sees the row as it was, not the cells already replaced, so a folder that depends on
  // another column is the same as in `check`. An empty text from `use` is kept, as `??` gives way
  // only to null and undefined.
  const useRow = (row: Columns, rules: Record<string, Rule<unknown>>) =>
    Object.fromEntries(
      Object.entries(row).map(([column, value]) => [
        column,
        rules[column]?.use?.(value, content, row) ?? value,
      ]),
    )
  const useAll = (rows: object, use: (row: Columns, key: string) => unknown) =>
    Object.fromEntries(Object.entries(rows).map(([key, row]) => [key, use(row, key)]))

  return useAll(content.tables, (table, name) => {
    const rows = ROWS[name as TableName]
    const groups = GROUPS[name as TableName]
    const named = VALUES[name as TableName]
    if (rows) return useAll(table, (row) => useRow(row, rows.columns))
    if (groups)
      return useAll(table, (list) => (list as unknown as Columns[]).map((row) => useRow(row, groups.columns)))
    // The rule hangs on the row's key here, so it is passed as the rule of the column `value`, and
    // other columns stay as they are.
    if (named) return useAll(table, (row, key) => useRow(row, { value: named[key] as Rule<unknown> }))
    return table
  }) as unknown as Content['tables']
}
