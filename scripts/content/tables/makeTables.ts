import type { TableName } from '../../../src/data/tables/Tables'
import { jsonFiles, readJson, writeText } from '../files'
import { checkTables, withStandIns } from './checkTables'
import { completeTable } from './completeTable'
import { Files } from './Files'
import type { Content } from './Rule'

const SOURCE = 'content/tables'

/** Everything in `content/tables/`, every row whole. */
export function readTables(faults: string[]): Content['tables'] {
  const tables: Partial<Record<TableName, unknown>> = {}
  for (const file of jsonFiles(SOURCE)) {
    const name = file.slice(0, -'.json'.length) as TableName
    readJson(`${SOURCE}/${file}`, faults, (value) => {
      tables[name] = completeTable(name, value)
    })
  }
  return tables as Content['tables']
}

/** The tables go to the game checked, whole, and without the spaces that make them readable. */
export function makeTables(): string[] {
  const faults: string[] = []
  const content: Content = { tables: readTables(faults), files: Files.ofProject() }
  faults.push(...checkTables(content))
  // This comes before the first write, so a single fault leaves all the output files as they were.
  if (faults.length > 0) return faults
  for (const [name, table] of Object.entries(withStandIns(content))) {
    writeText(`public/res/cfg/${name}.json`, JSON.stringify(table))
  }
  return faults
}
