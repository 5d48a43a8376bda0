import { writeText } from '../files'
import { checkTables } from './checkTables'
import { Files } from './Files'
import { readTables } from './makeTables'

/**
 * Writes content/missing.json anew: what the tables name and nobody has made yet, each with what stands in for
 * it. Stand-ins that are there already stay; choose one for what is new, or leave it empty for nothing.
 */
const files = Files.ofProject()
checkTables({ tables: readTables([]), files })
const missing = [...files.awaited].sort().map((path) => [path, files.missing[path] ?? ''])
writeText('content/missing.json', `${JSON.stringify(Object.fromEntries(missing), null, 2)}\n`)
console.log(`${missing.length} files are still to be made`)
