import { randomBytes } from 'node:crypto'
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs'

interface StoredModule {
  /** Its version. */
  updatetime: number
  /** When the game sent it, by the server's clock. */
  ts: number
  data: string
}

export interface Role {
  id: number
  name: string
  modules: Record<string, StoredModule>
}

/** What outlasts the server's run. */
export interface Records {
  /** The keys with which games speak to it. */
  key: string
  signKey: string
  /** The last version that was given out. */
  updatetime: number
  lastRole: number
  /** The roles of each account. */
  accounts: Record<string, Role[]>
}

export const newRecords = (): Records => ({
  key: randomBytes(16).toString('hex'),
  signKey: randomBytes(16).toString('hex').toUpperCase(),
  updatetime: 0,
  lastRole: 0,
  accounts: {},
})

/** Takes the records from their file, or begins them. */
export function openRecords(file: string): Records {
  if (existsSync(file)) return JSON.parse(readFileSync(file, 'utf8'))
  const records = newRecords()
  saveRecords(file, records)
  return records
}

/** Whole or not at all. */
export function saveRecords(file: string, records: Records): void {
  const aside = `${file}.new`
  writeFileSync(aside, JSON.stringify(records, null, 1))
  renameSync(aside, file)
}
