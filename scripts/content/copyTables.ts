import type { TableName } from '../../src/data/tables'
import { jsonFiles, readJson, removeFile, writeText } from './files'
import { completeTable } from './tables/completeTable'

const TARGET = 'public/res/cfg'

/** content/tables/*.json go to the game with every row whole, and without the spaces that make them readable. */
export function copyTables(): string[] {
  const faults: string[] = []
  const tables = jsonFiles('content/tables')
  for (const file of tables) {
    readJson(`content/tables/${file}`, faults, (value) =>
      writeText(`${TARGET}/${file}`, JSON.stringify(completeTable(file.slice(0, -5) as TableName, value))),
    )
  }
  for (const file of jsonFiles(TARGET)) if (!tables.includes(file)) removeFile(`${TARGET}/${file}`)
  return faults
}
