import { jsonFiles, readJson, removeFile, writeText } from './files'

const TARGET = 'public/res/cfg'

/** content/tables/*.json go to the game without the spaces that make them readable. */
export function copyTables(): string[] {
  const faults: string[] = []
  const tables = jsonFiles('content/tables')
  for (const file of tables) {
    readJson(`content/tables/${file}`, faults, (value) =>
      writeText(`${TARGET}/${file}`, JSON.stringify(value)),
    )
  }
  for (const file of jsonFiles(TARGET)) if (!tables.includes(file)) removeFile(`${TARGET}/${file}`)
  return faults
}
